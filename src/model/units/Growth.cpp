/*
 * Works out what a hero's growth has cost and applies a grade that the server has granted. SpentOn
 * adds up the grades reached, then the levels of active and passive skills, with karma and seals
 * counted apart. TakeGrade writes the balances first and then lets the hero open skills and
 * announce the grade.
 */
#include "model/units/Growth.h"

#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CCharacter.h"

namespace App::Data {
namespace {

using Enum::ASSET;

bool HasColour(int hero, int colour) {
    const auto row = Table::Reader().Character.Find(hero);
    return row && row.Attribute() == colour;
}

}  // namespace

ASSET SealOf(int hero) {
    constexpr int RED = 1;
    // A hero without a row counts as blue here, while KarmaOf below gives such a hero red karma.
    return HasColour(hero, RED) ? ASSET::RED_TRANSSEAL : ASSET::BLUE_TRANSSEAL;
}

ASSET KarmaOf(int hero) {
    constexpr int BLUE = 2;
    return HasColour(hero, BLUE) ? ASSET::BLUE_KARMA : ASSET::RED_KARMA;
}

bool TakesSeals(const TBL::Data::CPassive& passive) {
    constexpr int TRANSCENDENCE = 1;
    return passive.Category() == TRANSCENDENCE;
}

// What a missing price answers, -1, counts as nothing.
GrowthPrice SpentOn(const Net::Character& hero) {
    const Table::Manager& prices = Table::Manager::Inst();
    // The helper's grades and passives cost no seals.
    const bool takesSeals = !Table::Reader().Helper.Contains(hero.idx);
    GrowthPrice spent;
    for (int grade = 1; grade <= hero.grade.ToInt(); ++grade) {
        spent.karma += prices.GetGradeCost(grade).max(0);
        if (takesSeals && grade >= Table::ConstInt("CHAR_OVERGRADE"))
            spent.seals += std::max(0, prices.GetOverGradeCost(grade));
    }
    // Level n stands for the step from n to n + 1. A skill at level 3 costs steps 1 and 2 when it
    // opens at grade 0, but steps 0, 1 and 2 when it opens later. A skill missing from the record
    // costs nothing.
    const auto addLevels = [&](const Ref<Net::Skill>& skill, int openGrade, auto priceOf) {
        // The first level of what a hero starts with was free.
        for (int level = openGrade == 0; skill && level < skill->level; ++level) spent.karma += priceOf(level).max(0);
    };
    for (const auto& row : Table::GenData().Active.GetOr(hero.idx))
        if (row.IsSkill() != 0)
            addLevels(hero.active.GetOr(row.SeqNo()), row.OpenGrade(),
                      [&](int level) { return prices.GetActiveUpCost(row.ID(), level); });
    for (const auto& row : Table::GenData().Passive.GetOr(hero.idx))
        addLevels(hero.passive.GetOr(row.ID()), row.OpenGrade(), [&](int level) {
            // Seals are added on the side, since addLevels sums only the karma that is returned.
            if (takesSeals && TakesSeals(row))
                spent.seals += std::max(0, prices.GetPassiveUpTransSeal(row.ID(), level));
            return prices.GetPassiveUpCost(row.ID(), level);
        });
    return spent;
}

void TakeGrade(int idx, const Net::PcGradeUp::Ack& ack) {
    User& user = Global::Data::User();
    // The answer holds what remains, not what was paid, so the balances are replaced. This comes
    // before GradeUp, whose listeners may read them.
    user.Assets()[ASSET::KARMA]->SetCost(ack.karmaRemain->value);
    user.Assets()[ASSET::RED_TRANSSEAL]->SetCost(ack.redTransSeal->value);
    user.Assets()[ASSET::BLUE_TRANSSEAL]->SetCost(ack.blueTransSeal->value);
    if (const Ref<PC> hero = user.FindPC(idx)) hero->GradeUp(ack.grade);
}

}  // namespace App::Data
