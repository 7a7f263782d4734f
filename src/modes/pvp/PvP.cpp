/*
 * Runs a duel between two parties and reports its end to the server. Load takes the match, builds
 * both sides and enters each character's full health in endReq; deaths turn those entries into
 * "0". NextTick then follows the state: Fight in BATTLE, the report in END or FAIL, and a
 * countdown in WAIT. The answer arrives through the callbacks of Report, as a result or as a
 * refusal that may lead to another try. A set match marks a duel still open: once ForgetMatch has
 * cleared it, later answers no longer count as results.
 */
#include "modes/pvp/PvP.h"

#include "battle/kinds/PC.h"
#include "battle/mode/Accuracy.h"
#include "battle/show/Background.h"
#include "battle/units/BuffList.h"
#include "core/time/CUtils.h"
#include "engine/base/Dice.h"
#include "model/rules/Duels.h"
#include "model/units/ModePC.h"
#include "model/user/User.h"
#include "modes/common/DeckParty.h"
#include "modes/common/WayHome.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

namespace App::Game {

using Enum::DECK_SLOT;
using Enum::STAGE_STATE;
using Enum::STATS;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;
using Global::Data::User;

namespace {

constexpr int ARENA = 11;  // of the StageBG table
constexpr int RAGE_SOUND = 10004;
constexpr float READY_DELAY = 2.9f, ZOOM_DELAY = 0.2f, SECONDS_TO_RESEND = 1;
constexpr int MOST_ENEMY_RAGES = 3;
constexpr const char* FALLEN = "0";

}  // namespace

// What a unit has of one stat.
struct PvP::Stat {
    float base;
    STATS flat, share, duelShare;
    float growth, adjust;
};

void PvP::ShowArena() {
    if (bg) bg->Load(ARENA, Camera());
}

// The order counts: match, accountLv and endReq must be set before the two Init calls, which fill
// endReq and ask for health, while the stat formulas read accountLv.
void PvP::Load() {
    match = User().pvpInfo;
    if (!match) throw GameError("There is no match");
    prevPoint = User().PvP()->points;
    // The first row of the league is kept; with none, accountLv stays the empty row.
    for (const auto row : Table::Reader().AccountLv.Values())
        if (!accountLv && row.PvPLeague() == User().PvP()->league) accountLv = row;
    remainTime = Table::Const("PvP_Time");
    endReq = Make<Net::PvPGameEnd::Req>();
    endReq->gameKey = match->gameKey;

    InitPC();
    InitOpponent();
    timers.AddTimer(READY_DELAY, readyEvt);
    OnLoad(0);
    InitRage();
    Global::UI::Panel().StartPanel("PvP");
    After(ZOOM_DELAY, [this] {
        if (bg) bg->InitCameraZoom();
    });
    BoundByCamera();
}

void PvP::InitPC() {
    User().ModifyStats();
    const DeckParty party(DECK_SLOT::PVP);
    // Characters whom the party cannot supply are left out of the report too. The value is full
    // health, not what remains at the end, so a survivor's entry stays as it is entered here.
    for (const int idx : User().PvP()->team)
        if (const auto data = party.Find<Data::PvP>(idx, UNIT_GROUP::PLAYER))
            endReq->player.Add(idx, AddCharacter(data)->MaxHP().ToNet());
}

void PvP::InitOpponent() {
    const DeckParty party(match->account, DECK_SLOT::PVP, match->stats);
    for (const int idx : match->account->pvp->team)
        if (const auto data = party.Find<Data::PvP>(idx, UNIT_GROUP::ENEMY))
            endReq->opponent.Add(idx, AddCharacter(data)->MaxHP().ToNet());
}

void PvP::NextTick() {
    switch (State()) {
        case STAGE_STATE::BATTLE: return Fight();
        case STAGE_STATE::END:
        // WAIT follows at once, so this branch does not run again on the next tick and waitAck
        // starts to run down.
        case STAGE_STATE::FAIL: GameEnd(false); return SetState(STAGE_STATE::WAIT);
        case STAGE_STATE::WAIT: return WaitForAnswer();
        default: return;
    }
}

// The clock stands in a pause, as the fighters do; the server's goes on.
void PvP::Fight() {
    if (!IsPause()) remainTime -= deltaTime * TimeScale();
    // Two ends are told apart: past the server's ttl the report says timeout, while a clock run
    // down to 0 is reported without it.
    const bool hasExpired = match->ttl < Global::Utils().Secs();
    if (hasExpired || remainTime <= 0) {
        remainTime = 0;
        GameEnd(hasExpired);
        SetState(STAGE_STATE::IDLE);
        return StandStill();
    }
    Works();
    Guard("PvP.CheckEnemyRage", [this] { CheckEnemyRage(); });
}

void PvP::StandStill() {
    for (const UNIT_GROUP side : {UNIT_GROUP::PLAYER, UNIT_GROUP::ENEMY}) {
        for (const Ref<Unit::GameUnit>& unit : UnitsOf(side)) {
            if (unit->IsDead()) continue;
            unit->SetState(Enum::UNIT_STATE::IDLE);
            unit->SetAni(Enum::UNIT_ANI::IDLE);
        }
    }
}

void PvP::WaitForAnswer() {
    // Not scaled by TimeScale, unlike the fight's clock. It starts at 10, and OnRefused adds a
    // second for each resend.
    waitAck -= deltaTime;
    if (waitAck >= 0) return;
    ForgetMatch();
    SetState(STAGE_STATE::IDLE);
    Global::UI::Panel().LoadStageScene(false);
}

void PvP::OnConfirmGiveUp() {
    if (State() != STAGE_STATE::BATTLE || bEnd) return;
    // The report then has none of the player's characters standing; the next tick sends it from
    // END.
    for (auto& [idx, hp] : endReq->player) hp = FALLEN;
    SetState(STAGE_STATE::END);
}

// A summon is in neither list.
void PvP::OnUnitDead(Unit::GameUnit& unit) {
    auto& side = unit.GENERIC() == Enum::UNIT_GENERIC::PC_UNIT ? endReq->player : endReq->opponent;
    if (side.Contains(unit.Data()->Idx())) side.Set(unit.Data()->Idx(), FALLEN);
    GameMode::OnPcDead(0);
}

bool PvP::BeginRageMode(Unit::GameUnit& unit) {
    if (!GameMode::BeginRageMode(unit)) return false;
    AddEnemyRage();
    return true;
}

void PvP::OnRageGained() {
    if (rage->count > 1) AddEnemyRage();
}

// The opponent answers a rage, and one that the player saves up.
void PvP::AddEnemyRage() {
    // One answer can be pending at a time and three granted in a duel; further rages of the player
    // go unanswered.
    if (rageEnemy.count > 0 || rageEnemy.last >= MOST_ENEMY_RAGES) return;
    ++rageEnemy.last;
    rageEnemy.count = 1;
    rageEnemy.time = Dice::Game().Between(2, 5);
}

// The opponent's rage lasts as long as their own lantern makes it.
void PvP::CheckEnemyRage() {
    if (rageEnemy.count == 0 || IsPause()) return;
    rageEnemy.time -= deltaTime * TimeScale();
    if (rageEnemy.time > 0) return;
    rageEnemy.count = 0;
    const UnitList& enemies = UnitsOf(UNIT_GROUP::ENEMY);
    if (enemies.empty()) return;
    // A base of 10 and 5 from the opponent's shop make 15 seconds.
    const double seconds = Table::Const("RAGEMODE_DURATION") + match->stats->shops[Enum::SHOP_BUFF::RAGE_TIME_UP];
    enemies[Dice::Game().Below(0, static_cast<int>(enemies.size()) - 1)]->BeginRageMode(static_cast<float>(seconds));
    Table::PlaySound(RAGE_SOUND);
}

void PvP::GameEnd(bool hasExpired) {
    endReq->timeout = hasExpired;
    // Later calls only change the timeout flag; a resend calls Report directly and so gets past
    // this lock.
    if (!std::exchange(bSentEndReq, true)) Report();
}

// The player may have gone home before the answer comes.
void PvP::Report() {
    const auto taken = [self = Lease(this)](const Net::PvPGameEnd::Ack& ack) {
        if (self && self->match) self->GameEndRecv(ack);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self && self->match) return self->OnRefused(result);
        Net::ShowRefusal(result);
    };
    Data::ReportDuel(endReq, taken, refused);
}

// The result screen compares with the match, which is forgotten afterwards.
void PvP::GameEndRecv(const Net::PvPGameEnd::Ack& ack) {
    constexpr int WON = 1;
    SetState(STAGE_STATE::IDLE);
    OnEnd(0, ack.pvpResult == WON, Ref(&ack));
    ForgetMatch();
    UI::Panel& panels = Global::UI::Panel();
    if (!panels.IsOpen(UI_PANEL::PVP_RESULT_PANEL)) panels.LoadStageScene(false);
}

// Nobody goes home before the report has left.
void PvP::OnRefused(const std::string& result) {
    if (result == Net::Result::WAITING) {
        // Makes up for the second of waiting, so that resending does not use up the time in
        // WaitForAnswer.
        waitAck += SECONDS_TO_RESEND;
        return After(SECONDS_TO_RESEND, [this] { Report(); });
    }
    ForgetMatch();
    SetState(STAGE_STATE::IDLE);
    GoHomeBecause(result);
}

void PvP::ForgetMatch() {
    // Only the match goes. endReq stays, so Info() can still be read after this.
    match = nullptr;
    User().pvpNext = nullptr;
    User().pvpInfo = nullptr;
}

BigInteger PvP::Grown(const Data::Unit& unit, int grade, const Stat& stat) {
    const Net::Stats& gains = unit.GameStats();
    // Base 100, flat gain 20, grade factor 2 and two shares of 0.25 make 120 * 2 * 1.5 = 360: the
    // shares add up rather than multiply. Below, level 0 is passed for everybody, so growth does
    // not depend on a character's own level.
    const BigInteger value = BigInteger(stat.base + gains.Get(stat.flat)) * BigInteger(unit.GetGradeParam(grade)) *
                             BigInteger(gains.Get(stat.share) + 1 + gains.Get(stat.duelShare));
    return calculateByLevel(value, stat.growth, 0) * BigInteger(stat.adjust);
}

BigInteger PvP::maxHp(const Data::Unit& unit, int, int grade) {
    return Grown(unit, grade,
                 {unit.Desc->HP, STATS::BASE_HP, STATS::HP, STATS::PVP_HP, unit.Desc->HP_inc, accountLv.PvPHPadjust()});
}

BigInteger PvP::atk(const Data::Unit& unit, int, int grade) {
    return Grown(
        unit, grade,
        {unit.Desc->ATK, STATS::BASE_ATK, STATS::ATK, STATS::PVP_ATK, unit.Desc->ATT_inc, accountLv.PvPATKadjust()});
}

BigInteger PvP::Def(const Data::Unit& unit, int, int grade) {
    return Grown(
        unit, grade,
        {unit.Desc->DEF, STATS::BASE_DEF, STATS::DEF, STATS::PVP_DEF, unit.Desc->DEF_inc, accountLv.PvPDEFadjust()});
}

BigInteger PvP::Mdef(const Data::Unit& unit, int, int grade) {
    // Only the base value and the MDEF share are its own; flat gain, duel share, growth and league
    // factor are those of Def.
    return Grown(
        unit, grade,
        {unit.Desc->MDEF, STATS::BASE_DEF, STATS::MDEF, STATS::PVP_DEF, unit.Desc->DEF_inc, accountLv.PvPDEFadjust()});
}

float PvP::HIT(const Data::Unit& unit, const BuffList* buffs) {
    return Accuracy::Hit(unit.Desc->HIT + unit.GameStats().Get(STATS::HIT), buffs);
}

float PvP::MOVSPD(const Data::Unit& unit, const BuffList* buffs, int option) {
    // Buffs cannot carry a unit past its own Max_MOVSPD.
    return std::min(GameMode::MOVSPD(unit, buffs, option), unit.Desc->Max_MOVSPD);
}

}  // namespace App::Game
