#include "model/units/Growth.h"

#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/rows/CCharacter.h"

namespace App::Data {
namespace {

using Enum::ASSET;

const Table::Manager& Prices() {
    return Table::Manager::Inst();
}

// `add` gets each learned passive and each level that it was raised from.
template <class Add>
void ForEachPassiveStep(const PC& hero, Add add) {
    for (const auto row : Table::GenData().Passive.GetOr(hero.Idx()))
        if (const auto held = hero.Passive().GetOr(row.ID()))
            for (int level = 0; level < held->level; ++level) add(row, level);
}

bool HasColour(int hero, int colour) {
    const auto row = Table::Reader().Character.Find(hero);
    return row && row.Attribute() == colour;
}

}  // namespace

ASSET SealOf(int hero) {
    constexpr int RED = 1;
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
BigInteger KarmaSpentOn(const PC& hero) {
    BigInteger sum;
    for (int grade = 1; grade <= hero.Grade(); ++grade) sum += Prices().GetGradeCost(grade).max(0);
    for (const auto& [seqNo, skill] : hero.Active) {
        if (skill->Desc.IsSkill() == 0) continue;
        // The first level of a skill that a hero starts with was free.
        for (int level = skill->Desc.OpenGrade() == 0; level < skill->Level(); ++level)
            sum += Prices().GetActiveUpCost(skill->Desc.ID(), level).max(0);
    }
    ForEachPassiveStep(hero, [&](auto row, int level) { sum += Prices().GetPassiveUpCost(row.ID(), level).max(0); });
    return sum;
}

int SealsSpentOn(const PC& hero) {
    const int first = Table::ConstInt("CHAR_OVERGRADE");
    if (hero.Grade() < first) return 0;
    int sum = 0;
    for (int grade = first; grade <= std::min(hero.Grade(), Table::ConstInt("CHAR_MAX_GRADE")); ++grade)
        sum += std::max(Prices().GetOverGradeCost(grade), 0);
    ForEachPassiveStep(hero, [&](auto row, int level) {
        if (TakesSeals(row)) sum += std::max(Prices().GetPassiveUpTransSeal(row.ID(), level), 0);
    });
    return sum;
}

void TakeGrade(int idx, const Net::PcGradeUp::Ack& ack) {
    User& user = Global::Data::User();
    user.Assets()[ASSET::KARMA]->SetCost(ack.karmaRemain->value);
    user.Assets()[ASSET::RED_TRANSSEAL]->SetCost(ack.redTransSeal->value);
    user.Assets()[ASSET::BLUE_TRANSSEAL]->SetCost(ack.blueTransSeal->value);
    if (const Ref<PC> hero = user.FindPC(idx)) hero->GradeUp(ack.grade);
}

}  // namespace App::Data
