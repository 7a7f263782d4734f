/*
 * Carries the party to another stage. StageJump plays an effect and hangs the units' views on its
 * two points. The effect's key event sets them down again and loads the force for the user's
 * stage, and its end event releases it. The field isRiding is shared by these steps and tells
 * whether the views still hang on the effect, so the end event can make up for a key event that
 * did not come. The warp arrival effect and the list of flying soul orbs are looked after here
 * too, each in a field that is emptied before its nodes are let go.
 */
#include "battle/kinds/Helper.h"
#include "battle/kinds/Pet.h"
#include "battle/kinds/Shaman.h"
#include "battle/managers/Battle.h"
#include "battle/mode/BattleScreens.h"
#include "battle/mode/GameMode.h"
#include "battle/show/Background.h"
#include "battle/show/SoulAnimation.h"
#include "battle/show/ZYXAttachment.h"
#include "core/links/Panels.h"
#include "core/pools/GlobalPool.h"
#include "core/scene/Resource.h"
#include "core/scene/Scene.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Dice.h"
#include "model/rules/Runs.h"
#include "model/units/Unit.h"
#include "model/user/User.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/rows/CEffects.h"

namespace App::Game {

using Enum::UI_PANEL;
using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Unit::GameUnit;

namespace {

constexpr int JUMP_EFFECT = 9108;
constexpr int JUMP_SOUND = 10010, WARP_ARRIVAL_SOUND = 10012;
constexpr Vec3 WARP_ARRIVAL_PLACE{-8, -0.75f, 0};
constexpr Vec3 FAR_RIGHT{100, 0, 0};

float Between(float low, float high) {
    return Dice::Game().Between(low, high);
}

// Moves a node along x only; its height and depth stay. An empty node is ignored.
void PutAtX(const Ref<Node>& node, float x) {
    if (!node) return;
    const Vec3 now = node->WorldPosition();
    node->SetWorldPosition({x, now.y, now.z});
}

// Hangs a unit and a glow of its own on a point of the jump effect.
void Ride(GameUnit& unit, const Ref<Node>& point, Vec2 offset) {
    const Ref<Node> view = unit.Viewer();
    if (!view) return;
    // Takes x and y from the effect's point but keeps the unit's own z, so the depth it is drawn
    // at does not change.
    const Vec3 place{point->WorldPosition().x + offset.x, point->WorldPosition().y + offset.y, view->WorldPosition().z};
    view->SetParent(point, Node::KEEP_WORLD);
    view->SetWorldPosition(place);
    unit.SetAni(UNIT_ANI::CORVAYNE_JUMP, 0);
    unit.LookAt(FAR_RIGHT);

    // The glow becomes a child of the point, not of the unit, and that is where LeaveJumpEffect
    // looks for it.
    const Ref<Node> warp = Global::Manager::Resource().LoadResource("Effects/Common/eff_Warp", true);
    warp->SetParent(point);
    warp->SetWorldPosition(place);
    warp->SetLocalScale(Vec3::One());
}

// Ends the orb's flight before the node goes back to the resources. An empty orb is ignored, so
// leases that have run out may be passed in.
void PutOut(const Ref<Node>& orb) {
    if (!orb) return;
    if (const Ref<SoulAnimation> flight = orb->Get<SoulAnimation>()) flight->Release();
    Global::Manager::Resource().ReleaseOrDestroy(orb);
}

}  // namespace

// False as well when no jumper is on the player's side.
bool GameMode::IsJumperDie() const {
    const Ref<GameUnit> jumper = GetUnit(Global::Pool::GetTavikooIndex());
    return jumper && jumper->State() == Enum::UNIT_STATE::DEAD;
}

void GameMode::SetMusicVolume(float volume) {
    if (Audio && (volume > 0 || GameOption::Bgm())) Audio->SetVolume(volume);
}

void GameMode::JumpOffReward() {
    Guard("GameMode.JumpOffReward", [&] {
        // Stand-by characters go here while the player's summons stay. The jumper is therefore
        // looked up afterwards, and one on stand-by is no longer found. The first unit of the
        // player's side then sends the effect, and with an empty side at() throws, which leaves
        // the state as it was.
        ClearWithoutPC(false);
        Ref<GameUnit> jumper = GetUnit(Global::Pool::GetTavikooIndex());
        if (jumper)
            jumper->SetAni(UNIT_ANI::CORVAYNE_JUMP, 0);
        else
            jumper = UnitsOf(UNIT_GROUP::PLAYER).at(0);

        // The state has to be set before StageJump, because without an effect that call runs the
        // whole arrival before it returns.
        SetState(Enum::STAGE_STATE::JUMP);
        SetMusicVolume(0);
        // Empty means the jump is already over, so there is no rush to announce.
        if (!StageJump(*jumper)) return;

        if (auto* main = Core::Panels::Inst().As<RushScreen>(UI_PANEL::MAIN_PANEL))
            main->SetRushStageInfo(Data::StagesToDouble());
    });
}

// Returns the running effect, or nothing if it could not be started and the jump was finished on
// the spot.
Ref<Node> GameMode::StageJump(GameUnit& sender) {
    Guard("GameMode.StageJump", [&] {
        ReleaseJumpEffect();
        ReleaseAllSoulAnimations();
        if (bg) bg->SetActive(false);
        const auto row = Table::Reader().Effects.Find(JUMP_EFFECT);
        if (!row) return;

        Table::PlaySound(JUMP_SOUND);
        // The camera goes back to x 0 before CameraPos is read for the effect's place.
        PutAtX(camera, 0);
        jumpEffect =
            sender.ApplyEffect(row, CameraPos(), On(this, &GameMode::OnJumpEnd), On(this, &GameMode::OnJumpKeyEvent));
        if (!jumpEffect) return;

        sender.GiveAway(jumpEffect);
        // Set before boarding, so that if boarding fails halfway, the views already attached are
        // still put down later.
        isRiding = true;
        BoardJumpEffect();
        if (const Ref<::Background>& shown = Global::Manager::Battle().Now()->Bg()) shown->UpdateShowMapFx(false);
    });

    // Without its effect nothing would ever end the jump.
    if (!jumpEffect) {
        // Same order as in a played jump. The key event clears isRiding, so the end does not run
        // the arrival a second time.
        OnJumpKeyEvent();
        OnJumpEnd();
    }
    return jumpEffect;
}

void GameMode::BoardJumpEffect() {
    const Ref<Node> front = jumpEffect->FindBelow("point1");
    const Ref<Node> back = jumpEffect->FindBelow("point2");
    // A jumper on stand-by does not ride but waits at this x, one further left for each rider
    // listed before. With the camera at 0 and two riders ahead, the place is -2.
    float standByX = CameraPos().x;
    float place = 0;
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) {
        const bool isJumper = Global::Pool::IsTavikoo(unit->Data()->Idx());
        if (isJumper && unit->Data()->IsStandBy) {
            PutAtX(unit->Viewer(), standByX);
            unit->SetAni(UNIT_ANI::CORVAYNE_JUMP, 0);
        } else {
            // The jumper rides on the front point, the others on the back one. Their spread grows
            // with the place in the list: the first gets exactly 0, the third (place 2) something
            // between -1 and 3.
            if (isJumper)
                Ride(*unit, front, {0, Between(-1, 0.5f)});
            else
                Ride(*unit, back, {Between(place * -0.5f, place * 1.5f), Between(-1.3f, 0)});
            standByX -= 1;
        }
        place += 1;
    }
    if (helper) Ride(*helper, back, {Between(-4.5f, -1.5f), -2.6f});
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::BATTLE_PET)) Ride(*unit, back, {Between(-4.5f, -1.5f), -0.5f});
    if (pet) Ride(*pet, back, {Between(0.5f, 3), -2.2f});
}

// The helper, the player's side and the battle pets.
UnitList GameMode::Party() const {
    // The pet is not included, so callers treat it separately.
    UnitList party;
    if (helper) party.push_back(helper);
    for (const UNIT_GROUP side : {UNIT_GROUP::PLAYER, UNIT_GROUP::BATTLE_PET})
        party.insert(party.end(), UnitsOf(side).begin(), UnitsOf(side).end());
    return party;
}

// The riders stay where they are in the world; their glows go.
void GameMode::LeaveJumpEffect() {
    // Views still attached when the effect is released would go with it, so they move over to the
    // pool's node.
    const auto putDown = [](const GameUnit& unit) {
        if (const Ref<Node> view = unit.Viewer()) view->SetParent(Global::Manager::Scene().GoPool, Node::KEEP_WORLD);
    };
    // Clearing the flag while reading it makes a second call leave the views alone.
    if (std::exchange(isRiding, false)) {
        for (const Ref<GameUnit>& unit : Party()) putDown(*unit);
        if (pet) putDown(*pet);
    }

    if (!jumpEffect) return;
    for (const char* name : {"point1", "point2"})
        if (const Ref<Node> point = jumpEffect->FindBelow(name))
            for (const Ref<Node>& child : point->Children())
                if (child->Name().find("eff") != std::string::npos) child->Destroy();
}

// The riders must get off first. The field is emptied in the same step as the release, so no later
// call works on a node that was given back.
void GameMode::ReleaseJumpEffect() {
    LeaveJumpEffect();
    Global::Manager::Resource().ReleaseOrDestroy(std::exchange(jumpEffect, {}));
}

void GameMode::OnJumpKeyEvent() {
    Guard("GameMode.OnJumpKeyEvent", [&] {
        // Setting down and loading have a guard each, so trouble with one body does not keep the
        // next stage from loading.
        LeaveJumpEffect();
        if (bg) bg->SetActive(true);
        const auto arrive = [](GameUnit& unit, float x) {
            unit.SetAni(UNIT_ANI::IDLE, 0);
            PutAtX(unit.Viewer(), x);
        };
        for (const Ref<GameUnit>& unit : Party()) arrive(*unit, -20);
        if (pet) arrive(*pet, -20.5f);
    });
    Guard("GameMode.OnJumpKeyEvent", [&] {
        // Set ahead of LoadForce and cleared once ShowWarpArrival has put up its effect.
        isWarpArrival = true;
        LastStageNo = Global::Data::User().Stage();
        LoadForce(LastStageNo, false);
        if (auto* main = Core::Panels::Inst().LoadAs<RushScreen>(UI_PANEL::MAIN_PANEL)) main->OnEndWarpProcess();
    });
}

void GameMode::OnJumpEnd() {
    if (isRiding) OnJumpKeyEvent();  // the effect was cut short
    SetMusicVolume(1);
    ReleaseJumpEffect();
}

void GameMode::ShowWarpArrival() {
    // While one arrival effect is showing, a further call changes nothing, not even the flag.
    if (fxWarpArrival) return;
    Manager::Resource& resources = Global::Manager::Resource();
    fxWarpArrival = resources.LoadResource("Effects/Common/Battle/eff_Warp_Arrival", true);
    fxWarpArrival->SetActive(true);
    fxWarpArrival->Get<ZYXAttachment>()->OnEndEvent = On(this, &GameMode::OnEndWarpArrival);
    fxWarpArrival->SetWorldPosition(WARP_ARRIVAL_PLACE);
    isWarpArrival = false;
    Table::PlaySound(WARP_ARRIVAL_SOUND);
}

void GameMode::OnEndWarpArrival() {
    // The field is emptied first, so a repeated end event does nothing and the next arrival can
    // load a new effect.
    if (const Ref<Node> effect = std::exchange(fxWarpArrival, {})) Global::Manager::Resource().Release(effect, false);
}

void GameMode::InitSoulAnimation(Vec3 pos) {
    const Ref<Node> orb = Global::Manager::Resource().LoadResource("Effects/PC/PC08/eff_GetSoul", true);
    orb->SetLocalScale(Vec3::One());
    orb->SetWorldPosition(pos);
    // Listed before Init, so the orb can be released even if its flight fails to start.
    soulAnimations.push_back(orb);
    orb->Get<SoulAnimation>()->Init(this);
}

void GameMode::ReleaseSoulAnimation(Ref<Node> orb) {
    // Entries whose orb has already gone are cleared out on the same pass.
    std::erase_if(soulAnimations, [&](const Lease<Node>& flying) { return !flying || flying == orb; });
    PutOut(orb);
}

void GameMode::ReleaseAllSoulAnimations() {
    // The list is taken away before the loop, so a call back into ReleaseSoulAnimation cannot
    // change what is being walked.
    for (const Lease<Node>& orb : std::exchange(soulAnimations, {})) PutOut(orb);
    if (const auto shaman = GetUnit(Enum::PC_TYPE::ORVELIN).As<Unit::Shaman>()) shaman->UpdateMainPanel();
}

}  // namespace App::Game
