/*
 * Stages one boss fight from a single table row. Load finds the row first, because the placing of
 * the boss and every stat of a unit outside the party read from it. Each reading of the boss's
 * health is copied into User().kingdomHp, and that copy is what a continued fight starts from.
 * When the fight is over, Report either shows the loss at once or sends the win and opens the
 * result when the answer arrives.
 */
#include "modes/kingdom/CapsuleKingdom.h"

#include "battle/kinds/PC.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/mode/Accuracy.h"
#include "battle/show/Background.h"
#include "battle/units/BuffList.h"
#include "model/rules/Tower.h"
#include "model/social/Guild.h"
#include "model/units/NPC.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::STATS;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;
using Global::Data::User;

namespace {

constexpr int TOWER_MAP = 23;
constexpr int BOSS_PLACE = 5;  // a group of the Spwan table
constexpr float FLYING_HEIGHT = 4;
constexpr int WON_SOUND = 10011, LOST_SOUND = 10015;

bool IsPlayers(const Data::Unit& unit) {
    return unit.Group == UNIT_GROUP::PLAYER;
}

}  // namespace

void CapsuleKingdom::Load() {
    SetState(STAGE_STATE::IDLE);
    if (bg) bg->Load(TOWER_MAP, Camera());
    pDesc = Table::Reader().CapsuleKingdom.Find(User().KingdomInfo->idx);
    if (!pDesc) throw GameError("CapsuleKingdom Data is not exist..!");

    // One flag settles both the clock and the boss's starting health, so a continued fight never
    // pairs the short cut in health with the wrong time.
    const bool isContinued = User().kindomRetry > 0;
    PlaceParty();
    PlaceBoss(isContinued);
    Begin(Table::Const(isContinued ? "Kingdom_Continue_Time" : "Kingdom_Time"));
    Global::UI::Panel().StartPanel("CapsuleKingdom");
}

void CapsuleKingdom::PlaceParty() {
    // An index that the inventory no longer holds is skipped, so the party can be smaller than the
    // list.
    for (const int idx : User().KingdomInfo->joins)
        if (const Ref<Net::Character> record = User().CharacterInven().GetOr(idx)) AddCharacter(Make<Data::PC>(record));
}

void CapsuleKingdom::PlaceBoss(bool isContinued) {
    const auto data = Make<Data::NPC>(pDesc.BossID(), pDesc.MonsterLevelInc(), UNIT_GROUP::ENEMY);
    std::optional<Vec3> place = Unit::SpawnPoints::FirstOf(BOSS_PLACE);
    // The point may be absent, and AddBoss is then handed an empty place; only a found one can be
    // raised.
    if (place && data->Desc->AirGround == Enum::UNIT_TYPE_AIRGROUND::AIR) place->y += FLYING_HEIGHT;
    const Ref<Unit::PC> boss = AddBoss(data, pDesc.Weapon(), pDesc.Sprite(), place);
    if (isContinued) boss->SetHP(User().kingdomHp);
}

// How it went is heard as it is decided.
void CapsuleKingdom::OnChangeState(STAGE_STATE prevState, STAGE_STATE nextState) {
    using enum STAGE_STATE;
    BossFight::OnChangeState(prevState, nextState);
    // Only a step out of BATTLE is heard, so the later change to IDLE in ShowResultPanel stays
    // silent. bKillBoss picks the sound, not the state reached.
    if (prevState == BATTLE && (nextState == END || nextState == FAIL || nextState == TIMEOUT))
        Table::PlaySound(bKillBoss ? WON_SOUND : LOST_SOUND, 0.6f);
}

BigInteger CapsuleKingdom::GetBossHp() {
    const BigInteger left = BossFight::GetBossHp();
    User().kingdomHp = left.ToNet();
    return left;
}

float CapsuleKingdom::crit(const Data::Unit& unit, int option) {
    return IsPlayers(unit) ? GameMode::crit(unit, option) : pDesc.CRIT();
}

float CapsuleKingdom::CPOW(const Data::Unit& unit, int option, const BuffList* buffs) {
    return IsPlayers(unit) ? GameMode::CPOW(unit, option, buffs) : pDesc.CPOW();
}

float CapsuleKingdom::HIT(const Data::Unit& unit, const BuffList* buffs) {
    // Only the base value differs by side; buffs go through the same formula for both.
    return Accuracy::Hit(IsPlayers(unit) ? unit.Desc->HIT + unit.GameStats().Get(STATS::HIT) : pDesc.HIT(), buffs);
}

float CapsuleKingdom::DOD(const Data::Unit& unit, const BuffList* buffs) {
    if (IsPlayers(unit)) return GameMode::DOD(unit, buffs);
    const bool hasBuffs = buffs && !buffs->IsEmpty();
    return hasBuffs ? buffs->ApplyBuff(BigInteger(pDesc.DOD()), STATS::DOD, false).ToFloat() : pDesc.DOD();
}

void CapsuleKingdom::Report() {
    // Called for its side effect: the health left at the end is stored before anything else
    // happens.
    GetBossHp();
    if (!bKillBoss) return ShowResultPanel({.isWon = false});
    // Without the record of the beginning there is no gameKey to send, so the win is not reported
    // and no result is shown.
    if (!User().CKBegin) {
        Global::Data::Guild().SetContributionRefresh(true);
        return GoHome();
    }
    const auto win = Make<Net::KingdomClear::Req>();
    win->gameKey = User().CKBegin->gameKey;
    // The party walks off meanwhile, and may have gone home before the answer comes.
    const auto taken = [self = Lease(this)](const Net::KingdomClear::Ack& ack) {
        if (self && self->IsAwaited()) self->ShowResultPanel({.isWon = true, .rewards = ack.rewards});
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        // A refusal is shown even when the mode has gone; only the leaving depends on it.
        if (self && self->IsAwaited()) return self->LeaveBecause(result);
        Net::ShowRefusal(result);
    };
    Data::ReportWin(win, taken, refused);
}

void CapsuleKingdom::ShowResultPanel(UI::TowerResultOpening result) {
    SetState(STAGE_STATE::IDLE);
    UI::Panel& panels = Global::UI::Panel();
    panels.CloseAllSubPanel();
    if (const Ref<BasePanel> fight = panels.GetActiveBasePanel(UI_PANEL::CK_MAIN_PANEL)) fight->EndPanel(true);
    panels.ShowPanel(std::move(result));
    // With the fight panel ended, a result that did not open would leave the player nothing to go
    // on from.
    if (!panels.IsOpen(UI_PANEL::CK_RESULT_PANEL)) GoHome();
}

}  // namespace App::Game
