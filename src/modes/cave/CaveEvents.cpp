// What the party meets every ten metres: fights, gifts, stalls and forks. Coins have a file of their own.
#include <map>

#include "battle/kinds/NPC.h"
#include "core/links/Panels.h"
#include "engine/base/Dice.h"
#include "engine/base/Numbers.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"
#include "tables/rows/CSpwan.h"
#include "tables/texts/UIText.h"

namespace App::Game {

using enum Enum::CAVE_EVENT_TYPE;
using Unit::GameUnit;

namespace {

// Events that will ask the dice: the record must name them before they do.
bool Draws(Enum::CAVE_EVENT_TYPE type) {
    return type == LUCKY_COIN || type == SHOP || type == RANDOM_EVENT || type == FORK;
}

}  // namespace

// Makes the event current and either acts on it now or lays an item in the way that acts when the
// party reaches it. With atOnce, as after a fork, a gift is handed over without an item. A missing
// event just lets the party run on.
void Cave::SetCaveEvent(TBL::Data::CCaveEvent event, bool atOnce, bool isLoad) {
    if (!event) return SetModeRun();
    currentEvent = event;
    caveEventType = static_cast<Enum::CAVE_EVENT_TYPE>(event.EventType());
    // With atOnce every event is saved; otherwise only those that draw, and not while a run is
    // being loaded. A heal lying on the way is thus not saved here, a stall is.
    if (atOnce || (!isLoad && Draws(caveEventType))) SaveCaveDataAt(false);

    const auto gift = [&](void (Cave::*take)(float), float value) {
        // Running comes first because the coin and shop callbacks may pause. In the other order, a
        // gift taken at once would lose its pause.
        SetModeRun();
        // Holds its own copy of the method pointer, since the item calls it long after this
        // function has returned.
        const auto taken = [this, take](float amount) { std::invoke(take, this, amount); };
        if (atOnce) return taken(value);
        const auto item = Make<Unit::PickUpItem>();
        item->Show(event.EffectSkin(), taken, value);
        caveItemList.push_back(item);
    };
    switch (caveEventType) {
        case BATTLE_NORMAL:
        case BATTLE_BOSS: return StartBattle();
        case GAUGE: return gift(&Cave::PickedUpFillDashGauge, event.Value());
        case HEAL: return gift(&Cave::PickedUpHealItem, event.Value());
        case REVIVE: return gift(&Cave::PickedUpReviveItem, event.Value());
        case LUCKY_COIN: return gift(&Cave::ShowLuckyCoin, event.Value());
        // Passes the event's index instead of its value, so that ShowShopPanel can tell whether
        // this stall still belongs to the current event.
        case SHOP: return gift(&Cave::ShowShopPanel, static_cast<float>(event.Idx()));
        // The picked event replaces this one as the current event and sets the mode itself. It
        // counts as new even in a loaded run, so it is saved if it draws.
        case RANDOM_EVENT: SetModePause(); return SetCaveEvent(ceManager.PickRndEvent(), atOnce, false);
        case FORK: return PlaceForkSign();
        case NONE: return SetModeRun();
        default: return gift(&Cave::PickedUpBox, event.Value());
    }
}

// A boss ends the dash; anybody else is run down by it.
void Cave::StartBattle() {
    if (caveEventType == BATTLE_BOSS) StopDash();
    InitMonsters();
    // In a dash the mode stays as it is, and the party does not stop for the monsters.
    if (!IsDashing()) SetModeMove();
}

void Cave::InitMonsters() {
    const auto info = ceManager.PickMonsterCaveLevelInfo(currentEvent);
    const std::vector<int> buffs = info ? info.MobBuffID() : std::vector<int>();
    monLv = caveEventType == BATTLE_NORMAL ? monsterLevel : bossLevel;
    std::map<int, int> placed;  // by position
    for (const auto& row : ceManager.GetCaveLevelData()) {
        const int pos = Table::Reader().Spwan[row.PosID()].Pos();
        // Counts the monsters at each position from 0. Rows at positions 2, 5, 2 get the numbers
        // 0, 0, 1, and 1, 1, 2 as the last argument.
        const int seqNo = placed[pos]++;
        const Ref<Unit::NPC> monster = AddMonster(row.MonsterID(), monLv, pos, seqNo, seqNo + 1);
        monster->LookAt(GameUnit::LOOK_LEFT);
        for (const int group : buffs) monster->ApplyBuffs(group);
    }
    // Arms OnCaveBattleWin again for this fight.
    isBattleWon = false;
}

void Cave::OnCaveBattleWin() {
    // A second call for the same fight ends here, so the reward is given once. The box is gained
    // before the save, which therefore includes it.
    if (std::exchange(isBattleWon, true)) return;
    if (currentEvent.ClearReward() > 0) GainBox(currentEvent.ClearReward());
    SaveCaveDataAt(true);
    SetModeRun();
}

void Cave::GainBox(int boxId) {
    record->AddRewardArmbox(boxId);
    if (CaveScreen* screen = Screen()) screen->DisplayBoxCount(record->GetRewardCount(), true);
}

void Cave::PickedUpBox(float value) {
    // The value is a box id; zero or less means no box, and no message either.
    if (value <= 0) return;
    Core::Panels::Inst().ShowToast(Util::UIText("UI_Cave_Collected_Box"));
    GainBox(ToInt(value));
}

void Cave::PickedUpFillDashGauge(float value) {
    Core::Panels::Inst().ShowToast(Text::Format(Util::UIText("UI_Cave_Collected_Gauge"), value));
    AddDashGauge(value);
}

void Cave::PickedUpHealItem(float value) {
    // The value is a share: 0.25 is shown as 25, while HealAllPC gets 0.25.
    Core::Panels::Inst().ShowToast(Text::Format(Util::UIText("UI_Cave_Collected_HP"), FloorToInt(value * 100)));
    HealAllPC(value);
}

void Cave::PickedUpReviveItem(float value) {
    Core::Panels::Inst().ShowToast(Util::UIText("UI_Cave_Collected_Revive"));
    ReviveAllPC(value);
}

// A stall that the party has left behind sells nothing.
void Cave::ShowShopPanel(float event) {
    if (ToInt(event) != currentEvent.Idx()) return;
    const auto goods = ceManager.PickCaveShopProduct(currentEvent);
    // Tested before the pause, so a stall without goods doesn't stop the run.
    if (goods.empty()) return;
    SetModePause();
    Core::Panels::Inst().Show(CaveOffer{.goods = goods, .distance = totalDistanceTraveled});
}

void Cave::PlaceForkSign() {
    SetModeRun();
    const auto sign = Make<Unit::ForkItem>();
    sign->Show([this] { ShowForkPanel(); });
    caveItemList.push_back(sign);
}

void Cave::ShowForkPanel() {
    // The branches are picked only when the party reaches the sign. A set currentFork means that a
    // choice is open.
    currentFork = ceManager.PickCaveForked(currentEvent);
    if (!currentFork) return;
    SetModePause();
    if (CaveScreen* screen = Screen()) screen->ShowFork(currentFork);
}

void Cave::OnForkClicked(int branch) {
    if (!currentFork || branch < 0 || branch >= currentFork.CaveEventIDLength()) return;
    // The fork is cleared before the event starts, so a second click finds nothing to choose.
    const int event = std::exchange(currentFork, {}).CaveEventID(branch);
    SetCaveEvent(Table::Reader().CaveEvent[event], true, false);
}

// The game's dice choose, not the run's own, which the server could then not follow.
void Cave::AutoChooseFork() {
    // Takes the same way as a click, with the same checks and the same save. Without an open fork
    // no dice are thrown.
    if (currentFork) OnForkClicked(Dice::Game().Below(0, static_cast<int>(currentFork.CaveEventIDLength())));
}

}  // namespace App::Game
