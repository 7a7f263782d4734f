#pragma once

#include <functional>
#include <vector>

#include "core/enums/STATS.h"
#include "core/enums/STAT_TARGET.h"
#include "net/records/SoloMission.h"
#include "tables/rows/CMission.h"
#include "tables/rows/CMissionCharBonus.h"

namespace App::Data {

// What heroes get done on a mission, by the stat that it asks for.
class MissionPower {
public:
    // Of the column CalcType: how the bonus of the hero asked for by name counts.
    enum CalcType { ONLY_SHOWN = 1, ADDED = 2, MULTIPLIED = 3 };

    // The sum of a hero's bonuses of that kind, from whatever the player owns and the hero has learnt.
    using BonusOf = std::function<float(int hero, Enum::STAT_TARGET target, Enum::STATS type)>;

    // A party's power a minute and what it is made of.
    struct Sum {
        float members = 0, everybody = 0, shop = 0, bonusHero = 0, emptyPlaces = 0;
        float perMinute = 0;

        std::vector<std::string> Parts() const;  // as texts, in that order
    };

    // A mission without a row in the tables throws.
    MissionPower(const Net::SoloMission& mission, BonusOf bonusOf);

    float Of(int hero) const;  // 0 for a hero whom the player does not have
    Sum Of(const std::vector<int>& party) const;
    // How often such a party reaches the mission's target, if it stays as long as it can.
    int ChancesWith(float perMinute) const;

    float CalculateStatValue(int hero, Enum::STAT_TARGET target, Enum::STATS type) const;

    const TBL::Data::CMission row;
    const TBL::Data::CMissionCharBonus bonus;  // may be the empty one

private:
    float GetGroupMissionStat(Enum::STATS type) const;
    float WithGrade(int hero, float base, float share) const;
    float WithBonusHero(const std::vector<int>& party, float power) const;

    int places, target, bonusHero;
    BonusOf bonusOf;
};

}  // namespace App::Data
