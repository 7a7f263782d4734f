#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/enums/STATS.h"
#include "core/enums/STAT_TARGET.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Geometry.h"
#include "engine/base/OrderedMap.h"

namespace App::UI {

// Whether a stat stands in a line about a weapon or about a character.
enum class STATS_UNIT_TYPE { WEAPON, CHAR };

// The colours of a weapon grade, and the text key of its name.
struct GradeItem {
    Color inCir, outCir, icon, gradeName, trans;
    std::string text;
};

// What follows the value of a stat: "%", " m/s" or nothing.
class StatsUnitMap {
public:
    void Set(Enum::STAT_TARGET target, Enum::STATS stats, std::string charUnit, std::string wpUnit);  // the first wins
    std::string Get(Enum::STAT_TARGET target, Enum::STATS stats, STATS_UNIT_TYPE unitType) const;

private:
    struct StatsUnit {
        std::string charUnit, wpUnit;
    };

    std::map<std::pair<Enum::STAT_TARGET, Enum::STATS>, StatsUnit> units;
};

// The part of the view cache that never changes. It holds text keys, not texts; read the maps with At.
class DisplayTables {
public:
    using STATS_UNIT_TYPE = UI::STATS_UNIT_TYPE;
    using StatNames = OrderedMap<Enum::STAT_TARGET, OrderedMap<Enum::STATS, std::string>>;

    const OrderedMap<int, GradeItem>& GradeInfo();
    const StatNames& StatsName();
    const StatsUnitMap& StatsUnitInfo();
    const std::vector<std::string>& WeekText() const { return weekText; }  // from Sunday
    const OrderedMap<int, std::string>& DgRewardInfo() const { return dgRewardInfo; }

    // A share is shown times 100: with isRateValue, or when the unit is "%".
    std::string GetStatsString(Enum::STAT_TARGET target, Enum::STATS type, STATS_UNIT_TYPE unitType,
                               const BigInteger& value, bool isRateValue = false, bool isTruncate = true);
    // The value as it is, with two decimals at most, whether or not it is a share.
    std::string GetStatsStringFloat(Enum::STAT_TARGET target, Enum::STATS type, STATS_UNIT_TYPE unitType, float value,
                                    bool isRateValue = false);
    // What a weapon adds. A mere number has a plus, since there is some of it without the weapon.
    std::string GetGainString(Enum::STAT_TARGET target, Enum::STATS type, const BigInteger& value,
                              bool isTruncate = true);
    static Color WeaponProgressbarColor(bool isMaxLv);

protected:
    DisplayTables();

private:
    OrderedMap<int, GradeItem> gradeInfo;
    StatNames statsName;
    std::optional<StatsUnitMap> statsUnitInfo;
    std::vector<std::string> weekText;
    OrderedMap<int, std::string> dgRewardInfo;
};

}  // namespace App::UI
