/*
 * Works out how much a party gets done a minute on one mission, and how many chances of a reward
 * that brings. A hero's stat comes from the character's row and the bonuses that the caller's
 * function supplies, and MissionUtil turns it into points. The party's sum adds what all owned
 * heroes and the shop give, then the bonus hero, then the loss for empty places. That order
 * matters, as the later steps multiply what the earlier ones added.
 */
#include "model/rules/MissionPower.h"

#include <cmath>

#include "core/numbers/BigInteger.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/rules/MissionUtil.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"

namespace App::Data {

using Enum::STAT_TARGET;
using Enum::STATS;
using Global::Data::User;

std::vector<std::string> MissionPower::Sum::Parts() const {
    std::vector<std::string> texts;
    for (const float part : {members, everybody, shop, bonusHero, emptyPlaces})
        texts.push_back(Text::Of(part, "0.###"));
    return texts;
}

// Takes what it needs out of the mission here and keeps no hold on it, so a later change to the
// mission does not show in this object.
MissionPower::MissionPower(const Net::SoloMission& mission, BonusOf bonusOf)
    : row(Table::Reader().Mission[mission.missionTableIndex]),
      bonus(Table::Reader().MissionCharBonus.Find(mission.charBonusTableIndex)),
      places(mission.maximumCharacterParticipation),
      target(MissionUtil::TargetOf(mission)),
      bonusHero(mission.characterIndex),
      bonusOf(std::move(bonusOf)) {}

float MissionPower::WithGrade(int hero, float base, float share) const {
    const auto grade = static_cast<float>(User().CharacterInven()[hero]->grade.ToInt());
    const float factor = std::pow(Table::Const("CHAR_GRADEUP_INC_PAR1"), grade);
    return (BigInteger(base) * BigInteger(factor) * BigInteger(share + 1)).ToFloat();
}

// The base stats take flat bonuses before grade and share multiply them, and DEF and MDEF draw on
// the same flat bonus. The next four add the sum as it is.
float MissionPower::CalculateStatValue(int hero, STAT_TARGET target, STATS type) const {
    const float sum = bonusOf(hero, target, type);
    const auto own = Table::Reader().Character[hero];
    const auto withBase = [&](float base, STATS more) {
        return WithGrade(hero, base + bonusOf(hero, target, more), sum);
    };
    switch (type) {
        using enum STATS;
        case HP: return withBase(own.HP(), BASE_HP);
        case ATK: return withBase(own.ATK(), BASE_ATK);
        case DEF: return withBase(own.DEF(), BASE_DEF);
        case MDEF: return withBase(own.MDEF(), BASE_DEF);
        case CRIT: return sum + own.CRIT();
        case CPOW: return sum + own.CPOW();
        case DOD: return sum + own.DOD();
        case HIT: return std::max(0.f, sum + own.HIT());
        // A shorter delay is the better one, so the bonus divides, and the row's limit keeps it
        // from falling any lower.
        case ATTDELAY: return std::max(own.MaxATTDELAY(), own.ATTDELAY() / (sum + 1));
        case MOVSPD: return (sum + 1) * own.MOVSPD();
        default: return sum;
    }
}

// Runs over the whole inventory, so heroes who stay at home count too and the result is the same
// for any party.
float MissionPower::GetGroupMissionStat(STATS type) const {
    float sum = 0;
    for (const auto& [idx, hero] : User().CharacterInven())
        sum += bonusOf(static_cast<int>(idx), STAT_TARGET::GROUP, type);
    return sum;
}

float MissionPower::Of(int hero) const {
    if (!User().CharacterInven().Contains(hero)) return 0;
    const auto asked = static_cast<STATS>(row.Type());
    return MissionUtil::CalculateStat(asked, CalculateStatValue(hero, STAT_TARGET::UNIT, asked)) +
           CalculateStatValue(hero, STAT_TARGET::UNIT, STATS::MISSION_STAT_UP);
}

// Expects heroes whom the player has; only the overload for a single hero checks that. Each part
// is stored as the difference it makes, so the five together give perMinute.
MissionPower::Sum MissionPower::Of(const std::vector<int>& party) const {
    const auto asked = static_cast<STATS>(row.Type());
    Sum sum;
    for (const int hero : party)
        sum.members += MissionUtil::CalculateStat(asked, CalculateStatValue(hero, STAT_TARGET::UNIT, asked));
    for (const int hero : party) sum.members += CalculateStatValue(hero, STAT_TARGET::UNIT, STATS::MISSION_STAT_UP);
    sum.everybody = GetGroupMissionStat(STATS::MISSION_STAT_UP);
    sum.shop = static_cast<float>(User().ShopBuff().Get(Enum::SHOP_BUFF::MISSION_POWER_UP));

    const float together = sum.members + sum.everybody + sum.shop;
    const float raised = WithBonusHero(party, together);
    sum.bonusHero = raised - together;
    // With 3 places, 2 heroes and a penalty of 0.2, a power of 50 becomes 40, and emptyPlaces
    // holds -10.
    const int empty = places - static_cast<int>(party.size());
    sum.perMinute = raised * (1 - static_cast<float>(empty) * Table::Const("Mission_Penalty_Unoccupied"));
    sum.emptyPlaces = sum.perMinute - raised;
    return sum;
}

float MissionPower::WithBonusHero(const std::vector<int>& party, float power) const {
    if (!bonus || bonus.BonusStat() != static_cast<int>(STATS::MISSION_STAT_UP)) return power;
    if (std::ranges::count(party, bonusHero) == 0) return power;
    switch (bonus.CalcType()) {
        case ADDED: return power + bonus.Value();
        case MULTIPLIED: return power * (bonus.Value() + 1);
        default: return power;
    }
}

// If the target is 600 and the power 50, one chance takes 12 minutes, and a limit of 60 minutes
// gives 5. The first check keeps both divisions from a zero.
int MissionPower::ChancesWith(float perMinute) const {
    if (perMinute <= 0 || target == 0) return 0;
    const float minutesForOne = static_cast<float>(target) / perMinute;
    return FloorToInt(Table::Const("Mission_Time_Max") / minutesForOne);
}

}  // namespace App::Data
