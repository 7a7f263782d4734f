/*
 * Looks up prices and rows in the loaded tables through Reader(), which throws until the load has
 * reached END. A skill price takes two lookups: the skill's own row gives the level limit, the
 * offset into SkillLvUp and the price group, and PriceOf then picks one price from the SkillLvUp
 * row. GetQuestRef keeps what it has read; the other methods here read the tables again on each
 * call.
 */
#include "tables/Manager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CQuestRef.h"
#include "tables/rows/CReborn.h"
#include "tables/rows/CSkillLvUp.h"
#include "tables/rows/CStandby.h"

// The half of Table::Manager that turns rows into prices.
namespace Table {
namespace {

constexpr int NO_STEP = -1;

// Price groups count from 1. One that the row lacks must not read as "free".
BigInteger PriceOf(TBL::Data::CSkillLvUp step, int priceGroup) {
    // With three prices in the row, groups 1 to 3 read Cost(0) to Cost(2), while 0 and 4 throw.
    if (priceGroup < 1 || priceGroup > step.CostLength())
        throw GameError(Text::Format("SkillLvUp row {0} has no price group {1}", step.Level(), priceGroup));
    return step.Cost(priceGroup - 1);
}

}  // namespace

BigInteger Manager::GetActiveUpCost(int idx, int level) const {
    const auto skill = Reader().Active[idx];
    // With MaxLevel 10 and StartGrade 2, level 7 still has a price and level 8 gives -1.
    if (level >= skill.MaxLevel() - skill.StartGrade()) return NO_STEP;
    // The lower bound makes level 0 with StartPrice 0 read row 1 instead of row 0.
    return PriceOf(Reader().SkillLvUp[std::max(1, level + skill.StartPrice())], skill.PriceGroup());
}

BigInteger Manager::GetPassiveUpCost(int idx, int level) const {
    const auto skill = Reader().Passive[idx];
    // A StartGrade of -1 counts as 0, so MaxLevel 10 ends the steps at level 10 and not at 11.
    if (level >= skill.MaxLevel() - (skill.StartGrade() == -1 ? 0 : skill.StartGrade())) return NO_STEP;
    return PriceOf(Reader().SkillLvUp[level + skill.StartPrice()], skill.PriceGroup());
}

int Manager::GetPassiveUpTransSeal(int idx, int level) const {
    const auto skill = Reader().Passive[idx];
    if (level >= skill.MaxLevel() - skill.StartGrade()) return NO_STEP;
    return Reader().SkillLvUp[std::max(1, level + skill.StartPrice())].TransSeal();
}

BigInteger Manager::GetStandbyUpCost(int idx, int level) const {
    const auto skill = Reader().Standby[idx];
    if (level >= skill.MaxLevel() - skill.StartGrade()) return NO_STEP;
    return PriceOf(Reader().SkillLvUp[level + skill.StartPrice()], skill.PriceGroup());
}

BigInteger Manager::GetGradeCost(int grade) const {
    // Find gives a row that tests false for an unknown grade, which becomes -1 here instead of an
    // exception.
    const auto row = Reader().Reborn.Find(grade);
    return row ? BigInteger(row.Cost()) : BigInteger(NO_STEP);
}

int Manager::GetOverGradeCost(int grade) const {
    const auto row = Reader().Reborn.Find(grade);
    return row ? row.TransSeal() : NO_STEP;
}

const Ganerate::Quest::Item& Manager::GetQuestRef(int lvl) {
    if (const auto known = questRef.find(lvl); known != questRef.end()) return known->second;
    const auto row = Reader().QuestRef[lvl];
    const Ganerate::Quest::Item item{.lvl = lvl, .questCost = row.QuestCost(), .lvlUpCost = row.LvlUpCost()};
    // An unordered_map does not move its elements when it grows, so references handed out earlier
    // outlive this insert.
    return questRef.emplace(lvl, item).first->second;
}

BigInteger Manager::GetQuestReward(int lvl) const {
    return Reader().QuestRef[lvl].QuestReward();
}

double Manager::GetQuestCoolTime(int lvl) const {
    return Reader().QuestRef[lvl].CoolTime();
}

TBL::Data::CCharacter Manager::GetCharacterInfo(int idx) const {
    return Reader().Character[idx];
}

TBL::Data::CHelper Manager::GetHelperInfo(int idx) const {
    return Reader().Helper[idx];
}

TBL::Data::CActive Manager::GetSkillInfo(int idx) const {
    return Reader().Active[idx];
}

}  // namespace Table
