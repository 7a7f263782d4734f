#include "battle/mode/GameMode.h"
#include "battle/show/Background.h"
#include "battle/show/ZYXAttachment.h"
#include "core/links/Panels.h"
#include "core/scene/Resource.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "tables/Tables.h"

namespace App::Game {

namespace {

constexpr float SEEN_ON_THE_WAY = 6, SEEN_IN_AN_ARENA = 8;  // to a side; else a tall window would show one heap
constexpr float VIEW_UP = 1.9f;                             // brings the path down to the cards
// The last of the party falls no further than this left of the middle.
constexpr float SEEN_BEHIND = 2.5f, LEAN_SPEED = 5;
constexpr std::array<float, 10> DANCE_PLACES{2, -2, 4, -4, 1, -1, 5, -5, 3, -3};
constexpr std::array<float, 2> AIR_DANCE_PLACES{5, -5};

// The camera follows the foremost character: this leaves room for those behind, more in a wide picture.
float Behind(const ::Camera& camera) {
    return 1.3f - 0.45f * camera.HalfWidth();
}

float MapLength() {
    return Table::Const("STAGE_MAP_LENGTH_1");
}

// The node stops at the field's edge, and from there on the view alone follows. Tells how far it has moved.
float LeanTo(float posX, ::Camera& camera) {
    const float wanted = std::min(Behind(camera), posX + SEEN_BEHIND - camera.OwnNode().WorldPosition().x);
    const float most = LEAN_SPEED * Time::Delta();
    const float move = std::clamp(wanted - camera.shift.x, -most, most);
    camera.shift.x += move;
    return move;
}

}  // namespace

void GameMode::SetCamera(const Ref<Node>& node) {
    camera = node;
    mainCam = node->Get<::Camera>();
    mainCam->leastHalfWidth = Rules().cameraFollows ? SEEN_ON_THE_WAY : SEEN_IN_AN_ARENA;
    mainCam->shift = {Rules().cameraFollows ? Behind(*mainCam) : 0, VIEW_UP};
    cameraWidth = mainCam->HalfWidth() * 2 + 1;
    MinX = -9.3f;
    MaxX = MapLength() - cameraWidth;

    Core::Panels& panels = Core::Panels::Inst();
    const bool savesPower = panels.IsActivePowerSavingMode();
    if (savesPower) SetEnabledMainCamera(false);
    panels.SetEnabledUICamera(!savesPower);
}

void GameMode::BoundByCamera() {
    constexpr float MARGIN = 3;
    const float reach = mainCam->HalfWidth() + MARGIN;
    MinX = CameraPos().x - reach;
    MaxX = CameraPos().x + reach;
}

void GameMode::MoveCamera(float posX, bool bInstance) {
    if (!camera || !Rules().cameraFollows || userSelfMove) return;
    cameraTarget = posX;
    const float x = std::min(std::max(posX, MinX + cameraWidth * 0.5f), MaxX);
    const Vec3 now = CameraPos();
    if (bInstance) return camera->SetWorldPosition({x, now.y, now.z});
    if (state != Enum::STAGE_STATE::DANCE) {  // then it follows the helper, who comes from far behind
        const float lean = LeanTo(posX, *mainCam);
        if (bg) bg->BgMove(lean);
    }

    const float distance = std::abs(now.x - x);
    if (distance < 0.2f) return;
    const float speed = std::ceil(distance / Table::Const("Camera_Idle_Speed"));
    ShiftCamera((x < now.x ? -speed : speed) * Time::Delta());
}

void GameMode::DragMoveCamera(float moveSpeed) {
    if (!camera) return;
    userSelfMove = true;
    const float x = CameraPos().x + moveSpeed;
    if (x < MapLength() - 1.4f * cameraWidth && x > -0.5f * cameraWidth) ShiftCamera(moveSpeed);
}

void GameMode::ShiftCamera(float move) {
    camera->Translate({move, 0, 0});
    if (bg) bg->BgMove(move);
}

void GameMode::UnDragMoveCamera() {
    if (!camera) return;
    userSelfMove = false;
    if (Rules().cameraFollows) mainCam->shift.x = Behind(*mainCam);
}

void GameMode::SetEnabledMainCamera(bool on) {
    if (mainCam) mainCam->SetEnabled(on);
}

Vec3 GameMode::CameraPos() const {
    return camera ? camera->WorldPosition() : Vec3();
}

// A flyer uses up a place on the ground too.
float GameMode::GetNextDancePos(Enum::UNIT_TYPE_AIRGROUND airground) {
    const float onGround = DANCE_PLACES[dancePos++ % DANCE_PLACES.size()];
    if (airground != Enum::UNIT_TYPE_AIRGROUND::AIR) return onGround;
    return AIR_DANCE_PLACES[danceAirPos++ % AIR_DANCE_PLACES.size()];
}

void GameMode::ArrageSceneObject(const Ref<Node>& parent) {
    if (!parent) return;
    for (const Ref<Node>& child : parent->Children()) {
        Guard("GameMode.ArrageSceneObject", [&] {
            if (child && !child->Get<ZYXAttachment>()) Global::Manager::Resource().ReleaseOrDestroy(child);
        });
    }
}

}  // namespace App::Game
