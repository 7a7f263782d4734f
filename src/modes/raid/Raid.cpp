/*
 * Runs a raid fight on top of BossFight: a party and its bench against one boss. Load reads the
 * raid's row, places both sides and starts the clock. StepFight and OnPcDead both call
 * StandByToActive, which sends in the next hero from standBy and restarts the wait. At the end
 * OnBattleEnd empties the bench, and Report sends the boss's health and the damage, or skips the
 * server for practice. The four strength formulas share Grown, which treats boss and players
 * differently.
 */
#include "modes/raid/Raid.h"

#include "battle/kinds/PC.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/mode/Accuracy.h"
#include "battle/show/Background.h"
#include "battle/units/BuffList.h"
#include "model/rules/Raids.h"
#include "model/units/ModePC.h"
#include "model/units/NPC.h"
#include "model/user/User.h"
#include "modes/common/DeckParty.h"
#include "tables/Tables.h"
#include "tables/rows/CSkillMove.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::STATS;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;
using Global::Data::User;

namespace {

constexpr int ARENA = 22, NIGHTMARE_ARENA = 25;  // of the StageBG table
constexpr int BOSS_PLACES = 4;                   // a group of the Spwan table
constexpr float BENCH_X = -200, ENTRY_X = -13;

}  // namespace

// What a unit has of one stat.
struct Raid::Stat {
    float base;
    STATS flat, share, raidShare;
    int64_t bossRate;
};

void Raid::Load() {
    SetState(STAGE_STATE::IDLE);
    if (!User().RaidInfo || !User().RaidBegin) throw GameError("RAID INFO or BEGIN IS NULL..");
    // Needed before any unit is placed: the buffs, the boss and the stat formulas read raidDesc.
    raidDesc = Table::Reader().Guild_Raid.Find(User().RaidIndex);
    if (!raidDesc) throw GameError("RAID DESC IS NULL..");
    const bool isNightmare = raidDesc.RaidGrade() >= Table::ConstInt("Raid_NightmareLv");
    if (bg) bg->Load(isNightmare ? NIGHTMARE_ARENA : ARENA, Camera());

    PlaceParty();
    PlaceBoss();
    lastJoinStandy = Table::Const("Raid_Char_Enter_Time");
    Begin(Table::Const("Raid_Time"));
    Global::UI::Panel().StartPanel("Raid");
}

void Raid::PlaceParty() {
    const DeckParty party(Enum::DECK_SLOT::RAID);
    const Ref<Net::Account::RaidJoin> team = User().RaidJoins()[raidDesc.Index()];
    for (const int idx : team->join)
        if (const auto data = party.Find<Data::Raid>(idx)) AddCharacter(data)->ApplyBuffs(raidDesc.TeamBuff());
    for (const int idx : team->standBy) {
        const auto data = party.Find<Data::Raid>(idx);
        if (!data) continue;
        const Ref<Unit::PC> unit = AddCharacter(data);
        // Benched heroes are real units, parked at x -200 and flagged as waiting. They get
        // TeamBuff2 where the fighters got TeamBuff.
        data->IsStandBy = true;
        unit->GameUnit::Spawn(unit->Position().WithX(BENCH_X));
        unit->ApplyBuffs(raidDesc.TeamBuff2());
        standBy.emplace_back(unit);
    }
}

void Raid::PlaceBoss() {
    const Net::RaidBossBeginAck& begin = *User().RaidBegin;
    raidBoss = AddBoss(Make<Data::NPC>(begin.boss, 1, UNIT_GROUP::ENEMY), raidDesc.Weapon(), raidDesc.Sprite(),
                       Unit::SpawnPoints::AtPos(BOSS_PLACES, begin.boss));
    // In practice the boss keeps the health he was made with; a real fight goes on from the health
    // in RaidBegin.
    if (begin.practice != 1) raidBoss->SetHP(begin.hp);
}

void Raid::StepFight() {
    lastJoinStandy -= deltaTime * TimeScale();
    if (lastJoinStandy < 0) StandByToActive();
    BossFight::StepFight();
}

void Raid::StandByToActive() {
    // Restarted first, whoever called. With a wait of 30 seconds, a death after 12 brings the next
    // hero in at once and the one after that 30 seconds later, not 18.
    lastJoinStandy = Table::Const("Raid_Char_Enter_Time");
    if (standBy.empty()) return;
    const Lease<Unit::PC> next = standBy.front();
    // Taken off before the check, so that a hero who is gone is not tried again.
    standBy.erase(standBy.begin());
    if (!next) return;
    OnPcBattleEnter(next->Data()->Idx());
    next->GameUnit::Spawn(next->Position().WithX(ENTRY_X));
    next->Data()->IsStandBy = false;
}

void Raid::OnPcDead(Unit::PC& pc) {
    BossFight::OnPcDead(pc);
    // Asked after BossFight::OnPcDead, so nobody runs in if that death has ended the fight.
    if (State() == STAGE_STATE::BATTLE && !bEnd) StandByToActive();
}

// Heroes who never ran in are reported too, and a win clears the bench.
void Raid::OnBattleEnd(bool pcWin) {
    // The bench is emptied first, and the qualified call passes over Raid's own OnPcDead, so
    // reporting a hero here cannot send another one in.
    for (const auto& unit : std::exchange(standBy, {}))
        if (unit) BossFight::OnPcDead(*unit);
    BossFight::OnBattleEnd(pcWin);
}

// A boss who has left the field alive has what he came with, less what he was dealt.
BigInteger Raid::GetBossHp() {
    if (bKillBoss || raidBoss) return BossFight::GetBossHp();
    // From 1000, with 300 and 200 dealt by two heroes, 500 are left; damage beyond that stops at
    // zero.
    BigInteger left = User().RaidBegin->hp;
    for (const auto& [idx, amount] : GetDamage()) left -= amount;
    return left.max(BigInteger::Zero);
}

void Raid::Report() {
    // Practice has no answer to wait for, so bKillBoss decides; otherwise the server's killed flag
    // does.
    if (User().RaidBegin->practice == 1) return ShowResultPanel(bKillBoss);
    const auto report = Make<Net::RaidBossEnd::Req>();
    report->gameKey = User().RaidBegin->gameKey;
    report->boss = User().RaidBegin->boss;
    report->hp = GetBossHp().ToNet();
    for (const auto& [idx, amount] : GetDamage()) report->damage.Add(idx, amount.ToNet());

    // The party walks off meanwhile, and may have gone home before the answer comes.
    const auto taken = [self = Lease(this)](const Net::RaidBossEnd::Ack& ack) {
        if (self && self->IsAwaited()) self->ShowResultPanel(ack.killed == 1);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self && self->IsAwaited()) return self->LeaveBecause(result);
        Net::ShowRefusal(result);
    };
    Data::ReportFight(report, taken, refused);
}

void Raid::ShowResultPanel(bool isKilled) {
    SetState(STAGE_STATE::IDLE);
    UI::Panel& panels = Global::UI::Panel();
    panels.CloseAllSubPanel();
    panels.ShowPanel(UI::RaidResultOpening{isKilled});
    if (!panels.IsOpen(UI_PANEL::RAID_RESULT_PANEL)) GoHome();
}

bool Raid::BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const {
    return runner.Data()->Group == UNIT_GROUP::PLAYER && row.EnableInRaid() == 0;
}

BigInteger Raid::Grown(const Data::Unit& unit, int grade, const Stat& stat) {
    const Net::Stats& gains = unit.GameStats();
    const BigInteger value(stat.base + gains.Get(stat.flat));
    // The boss leaves out grade and shares: base 1000, no flat gain and a rate of 3 make 3000.
    if (unit.Group != UNIT_GROUP::PLAYER) return value * BigInteger(stat.bossRate);
    return value * BigInteger(unit.GetGradeParam(grade)) *
           BigInteger(gains.Get(stat.share) + 1 + gains.Get(stat.raidShare));
}

BigInteger Raid::maxHp(const Data::Unit& unit, int, int grade) {
    return Grown(unit, grade, {unit.Desc->HP, STATS::BASE_HP, STATS::HP, STATS::RAID_HP, raidDesc.HPRate()});
}

BigInteger Raid::atk(const Data::Unit& unit, int, int grade) {
    return Grown(unit, grade, {unit.Desc->ATK, STATS::BASE_ATK, STATS::ATK, STATS::RAID_ATK, raidDesc.ATKRate()});
}

BigInteger Raid::Def(const Data::Unit& unit, int, int grade) {
    return Grown(unit, grade, {unit.Desc->DEF, STATS::BASE_DEF, STATS::DEF, STATS::RAID_DEF, raidDesc.DEFRate()});
}

BigInteger Raid::Mdef(const Data::Unit& unit, int, int grade) {
    // Flat gain, raid share and rate are those of Def; only the base and the MDEF share differ.
    return Grown(unit, grade, {unit.Desc->MDEF, STATS::BASE_DEF, STATS::MDEF, STATS::RAID_DEF, raidDesc.DEFRate()});
}

float Raid::HIT(const Data::Unit& unit, const BuffList* buffs) {
    // The boss hits by his table value alone; gains count for players only.
    const float own = unit.Group == UNIT_GROUP::PLAYER ? unit.GameStats().Get(STATS::HIT) : 0;
    return Accuracy::Hit(unit.Desc->HIT + own, buffs);
}

}  // namespace App::Game
