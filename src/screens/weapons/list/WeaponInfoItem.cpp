/*
 * Fills one row of weapon stats with a name and a value, and for a locked stat also with the
 * reason. SetData and SetLocked both go through Show, which hides the row without a stat and
 * switches the lock and highlight nodes where the layout has them.
 */
#include "screens/weapons/list/WeaponInfoItem.h"

#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "net/records/StatsList.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

DESCRIBE(WeaponInfoItem) {
    FIELD(labelTitle, labelStat);
    OPTIONAL_FIELD(goLock, goHighlight, labelLock);
}

namespace {

using App::Enum::STATS;

std::string NameText(const App::Stats& stats) {
    const auto* names = Global::UI::Data().StatsName().Find(stats.Target());
    return Util::UIText(names ? names->GetOr(stats.Type()) : std::string());
}

std::string ValueText(const App::Stats& stats, float value) {
    App::UI::Data& data = Global::UI::Data();
    constexpr auto WEAPON = App::UI::STATS_UNIT_TYPE::WEAPON;
    if (stats.Type() == STATS::MISSION_STAT_UP)
        return data.GetStatsStringFloat(stats.Target(), stats.Type(), WEAPON, value);
    // These two stats are cut down to whole numbers, so 2.7 becomes 2. MISSION_STAT_UP has already
    // returned above with its value uncut.
    if (stats.Type() == STATS::CORVANE_MOVE_MIN || stats.Type() == STATS::CORVANE_MOVE_MAX) value = std::floor(value);
    return data.GetGainString(stats.Target(), stats.Type(), value);
}

std::string LockText(WeaponInfoItem::LockType type, int level) {
    using enum App::Enum::BATTLE_PET_LOCK_WEAPON_TYPE;
    if (type == NEED_SET) return Util::UIText("NEED_SET_WEAPON_DESC");
    const std::string text =
        Text::Format(Util::UIText(type == NEED_SET_LEVEL ? "NEED_SET_WEAPON_LEVEL" : "UI_ETC_231"), level);
    // One-digit levels get three leading spaces: level 5 is padded, level 10 is not.
    return level < 10 ? "   " + text : text;
}

}  // namespace

void WeaponInfoItem::SetData(int level, int grade, const Ref<App::Stats>& stats, bool isActivateSet) {
    // A set stat lights up while the set is active, another one only if it opens above level 1, so
    // a stat held from level 1 stays unlit.
    Show(level, grade, stats, false, stats && (stats->IsSetStat() ? isActivateSet : stats->OpenLevel() > 1));
}

void WeaponInfoItem::SetLocked(int level, int grade, const Ref<App::Stats>& stats, LockType lockType) {
    Show(level, grade, stats, true, false);
    if (stats && labelLock) labelLock->SetText(LockText(lockType, level));
}

void WeaponInfoItem::Show(int level, int grade, const Ref<App::Stats>& stats, bool locked, bool lit) {
    GetNode()->SetActive(static_cast<bool>(stats));
    if (goLock) goLock->SetActive(locked);
    if (goHighlight) goHighlight->SetActive(lit);
    if (!stats) return;
    labelTitle->SetText(NameText(*stats));
    labelStat->SetText(ValueText(*stats, stats->GetValue(level, grade)));
}
