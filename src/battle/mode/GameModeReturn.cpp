/*
 * Takes the battle back to the map and runs the house animation at the start. On return the party
 * plays its effects, returnFxCount counts those still running, and the last one to finish opens
 * the map. The house animation holds the battle paused under its own reason, START_HOUSE, which is
 * lifted when the animation ends or the house is destroyed.
 */
#include "battle/kinds/Helper.h"
#include "battle/kinds/Pet.h"
#include "battle/mode/BattleScreens.h"
#include "battle/mode/GameMode.h"
#include "battle/mode/Spread.h"
#include "battle/show/HouseAnimation.h"
#include "core/links/Panels.h"
#include "core/scene/Resource.h"
#include "engine/motion/tween/Tweens.h"
#include "tables/Sounds.h"

namespace App::Game {

using Enum::UI_PANEL;
using Enum::UNIT_GROUP;

namespace {

constexpr int RETURN_SOUND = 10016;
constexpr float LONGEST_RETURN = 3;

void GoToMap() {
    Core::Panels& panels = Core::Panels::Inst();
    panels.End(UI_PANEL::SMALL_CONNECTING_PANEL);
    // Both the effects and the fallback timer come here; if the map is already open, only the
    // connecting panel closes.
    if (panels.SceneName() != "Map") panels.LoadScene("Map", true);
}

}  // namespace

void GameMode::OnRecvMapGameReturn() {
    // The map comes at the latest then, whatever fails below.
    returnFallback.Kill();
    // The timer can outlive the mode, hence the lease. With the count at 0, effects that finish
    // late no longer open the map.
    returnFallback = Tweens::Later(LONGEST_RETURN, [self = Lease(this)] {
        if (self) self->returnFxCount = 0;
        GoToMap();
    });

    Core::Panels& panels = Core::Panels::Inst();
    Table::PlaySound(RETURN_SOUND);
    if (auto* menu = panels.As<SideMenuScreen>(UI_PANEL::OPEN_MENU_PANEL)) menu->SetClose();
    timers.CancelAllTimer(true);  // a ready or end timer would start a stage of the run that is over
    if (state == Enum::STAGE_STATE::WAIT) Spread::Return(*this);  // it may have run out of the picture
    SetState(Enum::STAGE_STATE::IDLE);
    // Sets riders down before their return effects begin.
    ReleaseJumpEffect();
    DestroyStartHouse();
    Resume();
    panels.Show(UI_PANEL::SMALL_CONNECTING_PANEL);

    for (const Ref<Unit::GameUnit>& enemy : UnitsOf(UNIT_GROUP::ENEMY)) enemy->FreeSceneObject();
    RemoveAllProjectiles();

    const UnitList party = Party();
    // The full count stands before the first effect starts, so one that finishes at once cannot
    // open the map early. With an empty party, or if an effect fails to start, the fallback timer
    // opens it.
    returnFxCount = static_cast<int>(party.size());
    for (const Ref<Unit::GameUnit>& unit : party)
        Guard("GameMode.OnRecvMapGameReturn", [&] { unit->PlayReturnFx(On(this, &GameMode::OnCompleteReturnFx)); });
    // The pet's effect is not counted, and nobody waits for it.
    if (pet) Guard("GameMode.OnRecvMapGameReturn", [&] { pet->PlayReturnFx(nullptr); });
}

void GameMode::OnCompleteReturnFx() {
    if (returnFxCount <= 0 || --returnFxCount > 0) return;
    returnFallback.Kill();
    GoToMap();
}

void GameMode::PlayStartHouseAnimation() {
    RemoveStartHouse();
    Pause(Core::Pauser::START_HOUSE);
    const bool plays = Guard("GameMode.PlayStartHouseAnimation", [&] {
        startHouse = Global::Manager::Resource().LoadResource("Effects/Common/Skeletal/HouseAnimation", true);
        startHouse->SetActive(true);
        startHouse->SetWorldPosition({-6, -0.8f, 0});
        startHouse->Get<HouseAnimation>()->Init(UnitsOf(UNIT_GROUP::PLAYER), helper,
                                                On(this, &GameMode::OnCompleteStartHouseAnimation));
    });
    // Without the animation no end event would come, and the battle would stay paused.
    if (!plays) DestroyStartHouse();
}

void GameMode::OnCompleteStartHouseAnimation() {
    Resume(Core::Pauser::START_HOUSE);
}

void GameMode::DestroyStartHouse() {
    RemoveStartHouse();
    OnCompleteStartHouseAnimation();
}

// Units that are still inside or on the way out are put at their places first.
void GameMode::RemoveStartHouse() {
    // The field is emptied first, so a call that comes in during Abort finds no house.
    const Ref<Node> house = std::exchange(startHouse, {});
    if (!house) return;
    if (const Ref<HouseAnimation> animation = house->Get<HouseAnimation>()) animation->Abort();
    house->Destroy();
}

void GameMode::AddEffect(const Ref<Node>& effect) {
    // Entries that have become empty are dropped here, which keeps the list from growing with each
    // effect.
    std::erase(gameEffects, nullptr);
    gameEffects.push_back(effect);
}

}  // namespace App::Game
