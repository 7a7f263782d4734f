#include "core/enums/SKILL_KIND.h"
#include "model/units/Growth.h"
#include "net/operations/Characters.h"
#include "net/operations/Returns.h"
#include "practice/Handler.h"
#include "tables/Manager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CReborn.h"
#include "tables/rows/CStandby.h"

namespace Practice {
namespace {

constexpr int AT_ANY_GRADE = -1;  // the column StartGrade of Passive

// What the step from one level of a skill to the next takes. A price of -1: there is no such step.
struct SkillStep {
    BigInteger karma;
    int seals = 0;
    int grade = 0;
};

SkillStep StepOf(int heroIdx, SKILL_KIND kind, int skill, int level) {
    const Table::Manager& prices = Table::Manager::Inst();
    if (kind == SKILL_KIND::STANDBY)
        return {prices.GetStandbyUpCost(skill, level), 0, level + Table::Reader().Standby[skill].StartGrade() + 1};

    if (kind == SKILL_KIND::PASSIVE) {
        const auto row = Table::Reader().Passive[skill];
        return {prices.GetPassiveUpCost(skill, level),
                App::Data::TakesSeals(row) ? prices.GetPassiveUpTransSeal(skill, level) : 0,
                row.StartGrade() == AT_ANY_GRADE ? 0 : level + row.StartGrade() + 1};
    }
    for (const auto& row : Table::GenData().Active.At(heroIdx))
        if (row.SeqNo() == skill) return {prices.GetActiveUpCost(row.ID(), level), 0, level + row.StartGrade() + 1};
    throw Refusal(NOT_OWNED);
}

const SkillMap& SkillsOf(const Character& hero, SKILL_KIND kind) {
    Require(IsDefined(kind));
    return kind == SKILL_KIND::ACTIVE ? hero.active : kind == SKILL_KIND::PASSIVE ? hero.passive : hero.standby;
}

}  // namespace

// Standby skills are not paid back, and so they stay. That who travels keeps his grades is the client's rule: here a
// change of the party is only heard of with the next stage.
HANDLE(KarmaInit) {
    const Ref<Character> hero = player.Hero(req.idx);
    Require(player.PartyLv() >= Table::ConstInt("Karma_Init_Party_Level"));
    Require(hero->grade.ToInt() > 0);
    ack.remain =
        player.Remain(player.Pay(ASSET::DIAMOND, Table::Reader().Reborn[hero->grade.ToInt()].KarmaInitPrice()));

    const App::Data::GrowthPrice spent = App::Data::SpentOn(*hero);
    hero->grade.SetValue(0);
    hero->active.Clear();
    hero->passive.Clear();
    Player::OpenSkills(*hero);

    ack.helper = hero.As<Helper>();
    if (!ack.helper) {
        ack.character = hero;
        player.Give(App::Data::SealOf(req.idx), spent.seals);
    }
    ack.karma = player.Give(ASSET::KARMA, spent.karma);
    ack.redTransSeal = player.Holding(ASSET::RED_TRANSSEAL);
    ack.blueTransSeal = player.Holding(ASSET::BLUE_TRANSSEAL);
}

HANDLE(PcGradeUp) {
    const Ref<Character> hero = player.Hero(req.idx);
    Require(req.grade == hero->grade.ToInt() + 1 && req.grade <= Table::ConstInt("CHAR_MAX_GRADE"));

    ack.karmaRemain = player.Pay(ASSET::KARMA, Table::Manager::Inst().GetGradeCost(req.grade));
    if (req.grade >= Table::ConstInt("CHAR_OVERGRADE") && !hero.As<Helper>())
        player.Pay(App::Data::SealOf(req.idx), Table::Manager::Inst().GetOverGradeCost(req.grade));
    hero->grade.SetValue(req.grade);
    Player::OpenSkills(*hero);
    player.Achieve(ACHIEVE_TYPE::CHAR_GRADE_UP, 1, req.idx);

    ack.redTransSeal = player.Holding(ASSET::RED_TRANSSEAL);
    ack.blueTransSeal = player.Holding(ASSET::BLUE_TRANSSEAL);
    ack.grade = req.grade;
}

HANDLE(PcSkillLevelUp) {
    const Ref<Character> hero = player.Hero(req.idx);
    const auto kind = static_cast<SKILL_KIND>(req.kind);
    Player::OpenSkills(*hero);
    const Ref<Skill> skill = SkillsOf(*hero, kind).GetOr(req.skill);
    Require(static_cast<bool>(skill), NOT_OWNED);
    Require(req.after > skill->level);

    // From the level that the server knows, so that a report that got lost is paid for with the next.
    for (; skill->level < req.after; ++skill->level) {
        const SkillStep step = StepOf(req.idx, kind, req.skill, skill->level);
        Require(hero->grade.ToInt() >= step.grade);
        player.Pay(ASSET::KARMA, step.karma);
        if (step.seals != 0) player.Pay(App::Data::SealOf(req.idx), step.seals);
        player.Did(Deed::CHARACTER_SKILL_LV_UP);
    }
    ack.remain = player.Holding(ASSET::KARMA);
    ack.redTransSealRemain = player.Holding(ASSET::RED_TRANSSEAL);
    ack.blueTransSealRemain = player.Holding(ASSET::BLUE_TRANSSEAL);
    ack.level = skill->level;
}

}  // namespace Practice
