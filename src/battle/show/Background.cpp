/*
 * Builds the scenery of a battle from a StageBG row and steers the main camera over it. Load picks
 * the row and hands its prefab to Show, which keeps the places it has built as children of the
 * stage node and switches between them; SetStartPoint then fits layers and camera to the field,
 * except in arenas. Map effects hang on the camera's node instead of the stage. InitStageDirect
 * reads the row that Load remembered, so Load comes first. The zooms and the opening pan move the
 * same camera through tweens.
 */
#include "battle/show/Background.h"

#include "battle/managers/Background.h"
#include "battle/managers/Battle.h"
#include "battle/mode/SceneRules.h"
#include "battle/show/BackgroundInfo.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/motion/figure/Figure.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Tables.h"
#include "tables/rows/CStageBG.h"

DESCRIBE(Background) {}

namespace {

constexpr float MARGIN = 25;  // of scenery, left of the field
constexpr Vec3 CAMERA_HOME{0, 0, -10};

// Its pictures repeat instead of stretching.
void Lengthen(Node& layer, float ratio) {
    layer.SetLocalScale(layer.LocalScale() * Vec3(ratio, 1, 1));
    for (const Ref<Renderer>& renderer : layer.GetAllBelow<Renderer>()) renderer->textureScale.x *= ratio;
}

// Shifts its picture so that one repeat has its middle at that x, and frames the sky's light as it was drawn to.
void CentreOn(Node& layer, float x) {
    Renderer& picture = *layer.Get<Renderer>();
    // The picture's coordinate at a local x, from -0.5 to 0.5, is (x + 0.5) * scale + offset;
    // solving for 0.5 gives the offset. At local 0.1 and scale 4 it is 0.5 - 2.4 = -1.9.
    picture.textureOffset.x = 0.5f - (layer.ToLocal({x, 0}).x + 0.5f) * picture.textureScale.x;
}

Ref<Node> Place(const std::string& name, const Ref<Node>& parent) {
    const Ref<Node> made = Global::Manager::Background().LoadResource(name).Instantiate(parent);
    // Show finds a built place again by this name, and Load compares it with the row's prefab.
    made->SetName(name);
    made->ResetLocal();
    return made;
}

}  // namespace

const Ref<Node>& Background::Stage() {
    if (!_stage) _stage = Node::Create("BGGrp");
    return _stage;
}

const Ref<Node>& Background::BgEffect() {
    // MainCamera() runs first because it fills the mainCamera used after it. Without a camera the
    // node gets no parent.
    if (!_bgEffect) _bgEffect = Node::Create("BgEffect", MainCamera() ? mainCamera->GetNode() : nullptr);
    return _bgEffect;
}

const Ref<Camera>& Background::MainCamera() {
    if (!mainCamera) mainCamera = Camera::Main();
    return mainCamera;
}

void Background::Load(int id, const Ref<Camera>& mainCam) {
    mapID = id;
    const auto row = Table::Reader().StageBG[id];
    // Set before Show, whose first call hangs the effect node on this camera.
    if (mainCam) mainCamera = mainCam;
    const std::string& scene = Scenes::ActiveName();
    // The same prefab again leaves both the place and its effect as they are.
    if (!curGO || curGO->Name() != row.MapPrefab()) Show(row.MapPrefab(), row.MapEffect(), scene == "Cave");
    if (!App::Game::SceneRules::Of(scene).isArena) SetStartPoint();
}

void Background::Show(const std::string& prefab, const std::string& effect, bool isCave) {
    Ref<Node> place = Stage()->FindChild(prefab);
    if (!place) place = Place(prefab, Stage());
    // Hides the former place, so it must come before curGO changes. The new one is loaded earlier
    // still: if that throws, the old place stays in view.
    SetActive(false);
    curGO = place;
    SetActive(true);

    front = isCave ? nullptr : place->FindChild("Front");
    back = isCave ? nullptr : place->FindChild("Back");
    backgroundInfo = isCave ? place->Get<BackgroundInfo>() : nullptr;
    if (backgroundInfo) backgroundInfo->Init();

    BgEffect()->SetActive(false);
    if (effect.empty()) return;
    _bgEffect->DestroyChildren();
    Global::Manager::Background().LoadResource(effect).Instantiate(_bgEffect);
    _bgEffect->SetActive(true);
}

void Background::SetStartPoint() {
    const float frontX = front->WorldPosition().x;
    const float length = static_cast<float>(Table::Const("STAGE_MAP_LENGTH_1")) + MARGIN;
    // The front's x scale becomes the length itself, so a second call gets ratio 1 and stretches
    // nothing further.
    const float ratio = length / front->LocalScale().x;
    Lengthen(*front, ratio);
    Lengthen(*back, ratio);
    back->SetWorldPosition(back->WorldPosition().WithX(frontX));
    // Puts the left edge of a layer centred on the stage MARGIN beyond a point one unit outside
    // the view. With a constant of 100 and a half width of 10, length is 125 and x is 62.5 - 11 -
    // 25 = 26.5, which leaves the edge at -36.
    Stage()->SetWorldPosition({length / 2 - (MainCamera()->HalfWidth() + 1) - MARGIN, 0, 0});
    // Comes after the stretching and the move, since ToLocal depends on both.
    CentreOn(*back, mainCamera->shift.x + 1);
    mainCamera->OwnNode().SetWorldPosition(CAMERA_HOME);
}

void Background::BgMove(float move) {
    // There is no back layer in the cave, where BgLoop moves the scenery instead. A move of 3
    // shifts the layer by 2.
    if (back) back->Translate({move / backMoveSpd, 0});
}

void Background::BgLoop(float moveSpd, float deltaTime) {
    if (backgroundInfo) backgroundInfo->Loop(moveSpd, deltaTime);
}

void Background::ChangeEffTint(float percent) {
    if (backgroundInfo) backgroundInfo->SetColorTintFade(percent);
}

void Background::SetActive(bool on) {
    if (curGO) curGO->SetActive(on);
}

void Background::UpdateShowMapFx(bool show) {
    if (_bgEffect) _bgEffect->SetActive(show);
}

void Background::ZoomOut(float factor) {
    if (!MainCamera()) return;
    const float size = mainCamera->SetSize();
    // The factor is relative: from a size of 4, 1.5 ends at 6 after half a second.
    Tweens::Value(this, size, size * factor, 0.5f, [this](float now) { UpdateOrthographicCameraSize(now); })
        .With(Ease::IN_EXPO)
        .OwnedBy(mainCamera);
}

void Background::UpdateOrthographicCameraSize(float size) {
    if (MainCamera()) mainCamera->SetOrthographicSize(size);
}

void Background::SetCameraZoom(float parcent) {
    if (MainCamera()) mainCamera->SetOrthographicSize(mainCamera->SetSize() * parcent);
}

void Background::InitCameraBattleOpeningAnimation() {
    const auto pan = [this](float side) {
        MainCamera()->OwnNode().SetLocalPosition(CAMERA_HOME.WithX(5 * side));
        return Tweens::LocalMoveX(mainCamera->GetNode(), 10 * side, 1).With(Ease::OUT_SINE);
    };
    const Action zoomOut(this, [this] {
        mainCamera->OwnNode().SetLocalPosition(CAMERA_HOME);
        InitCameraZoom();
    });
    // The camera goes from -5 to -10, jumps to 5 and goes on to 10, a second each; then it returns
    // home and zooms. The lambdas are captured by copy because they run after this method has
    // returned.
    pan(-1).OnComplete(Action(this, [pan, zoomOut] { pan(1).OnComplete(zoomOut); }));
}

void Background::InitStageDirect() {
    const auto row = Table::Reader().StageBG[mapID];
    if (direct) direct->Destroy();
    direct = Place(row.MapDirect(), Stage());
    direct->SetLocalPosition({0, -0.6f, 0.02f});

    const Ref<Figure> figure = direct->GetBelow<Figure>();
    // Read once, so a later change of the battle's speed does not reach the figure from here.
    figure->timeScale = Global::Manager::Battle().Now()->TimeScale();
    figure->ClearAnimation();
    // Two names with times 2 and 1 are queued as first, first, second, none of them looping.
    for (int key = 0; key < static_cast<int>(row.KeyNameLength()); ++key)
        for (int pass = 0; pass < row.KeyTime(key); ++pass) figure->Queue(0, row.KeyName(key), false);
}

void Background::OnDestroy() {
    // The places and the direct figure go with the stage; the effect node is no child of it and
    // needs its own call. The fields are read directly, because the accessors would create what is
    // missing.
    for (const Ref<Node>& made : {_stage, _bgEffect})
        if (made) made->Destroy();
}
