/*
 * Shows one stat as its name, its value now and its value after the next step, or as a locked row.
 * The setters differ in what they take as the next step, level + 1 or grade + 1, in when a dash
 * replaces a value, and in how numbers are written. Each hides the row for a null stat and
 * otherwise goes through Show, which resets the row. Highlight and lock are therefore set after
 * Show.
 */
#include "screens/weapons/upgrade/WeaponUpStatItem.h"

#include "core/Global.h"
#include "core/enums/WEAPON_APPLY.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Arranger.h"
#include "net/records/StatsList.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/views/Data.h"
#include "ui/views/UIWeapon.h"

// The optional parts may be missing from a row, which is why each use of them is tested first; the
// labels are used without a test.
DESCRIBE(WeaponUpStatItem) {
    FIELD(labelStatName, labelBeforeStat, labelAfterStat, labellock);
    OPTIONAL_FIELD(lockObj, highLightObj, gridLock, animator);
}

namespace {

constexpr char NOTHING[] = "-";

std::string BigText(const App::Stats& stats, float value) {
    return Global::UI::Data().GetGainString(stats.Target(), stats.Type(), value, false);
}

std::string ValueText(const App::Stats& stats, float value) {
    if (stats.Type() != App::Enum::STATS::MISSION_STAT_UP) return BigText(stats, value);
    return Global::UI::Data().GetStatsStringFloat(stats.Target(), stats.Type(), App::UI::STATS_UNIT_TYPE::WEAPON,
                                                  value);
}

bool IsOwned(int weaponIdx) {
    return Global::UI::Data().Weapon().ContainsKey(weaponIdx);
}

// The weapon is the player's own, at the highest level of its step.
bool IsCapped(int weaponIdx, int level) {
    // Ownership is tested first because the weapon is dereferenced next. A weapon that is not
    // owned never counts as capped.
    return IsOwned(weaponIdx) && Global::UI::Data().Weapon()[weaponIdx]->isMaxLv(level);
}

// If Transcendence_Max were 5, grade 4 would still have a next step and grade 5 would not.
bool IsLastStep(int grade) {
    return grade >= Table::ConstInt("Transcendence_Max");
}

// Low levels are moved in, so that they stand below the high ones.
std::string WithLevel(const char* key, int level) {
    const std::string& language = Global::Info().Language;
    // Level 7 gets one blank in front in JP, two in TH and three in other languages; level 10 and
    // above get none.
    const int blanks = level >= 10 ? 0 : language == "JP" ? 1 : language == "TH" ? 2 : 3;
    return std::string(blanks, ' ') + Text::Format(Util::UIText(key), level);
}

std::string LockText(WeaponUpStatItem::LockType type, int level) {
    using enum WeaponUpStatItem::LockType;
    // This text has no level in it. Of the other types only NEED_SET_LEVEL speaks of the set; the
    // rest use the weapon level text.
    if (type == NEED_SET) return Util::UIText("NEED_SET_WEAPON_DESC");
    return WithLevel(type == NEED_SET_LEVEL ? "NEED_SET_WEAPON_LEVEL" : "UI_ETC_231", level);
}

}  // namespace

// Undoes what an earlier call left on the row: a hidden node comes back and a lock goes away.
void WeaponUpStatItem::Show(const App::Stats& stats, const std::string& before, const std::string& after) {
    GetNode()->SetActive(true);
    if (lockObj) lockObj->SetActive(false);
    for (const auto& label : {labelStatName, labelBeforeStat, labelAfterStat})
        label->GetNode()->Parent()->SetActive(true);
    labelStatName->SetText(Util::NameOfStat(stats));
    labelBeforeStat->SetText(before);
    labelAfterStat->SetText(after);
}

// A stat of a set is highlighted even when it opens at level 1. The default animation is played
// before the flash, so the flash is the last one started: red for a worn stat that opens late,
// blue otherwise.
void WeaponUpStatItem::Highlight(const App::Stats& stats, bool isOpen, bool isSet) {
    const bool opensLate = stats.OpenLevel() > 1;
    if (highLightObj) highLightObj->SetActive(opensLate || isSet);
    if (!animator || !(opensLate || isSet)) return;
    const bool isWorn = opensLate && stats.EquipPossess() == static_cast<int>(App::Enum::WEAPON_APPLY::EQUIP);
    if (opensLate) animator->Play("UI_ck_weaponinfo_openstat_default");
    if (isOpen) animator->Play(isWorn ? "UI_ck_weaponinfo_openstat_red" : "UI_ck_weaponinfo_openstat_blue");
}

void WeaponUpStatItem::SetData(int weaponIdx, int level, int grade, const Stats& stats, bool isOpen, bool isSet) {
    if (!stats) return GetNode()->SetActive(false);
    Show(*stats, ValueText(*stats, stats->GetValue(level, grade)),
         IsCapped(weaponIdx, level) ? NOTHING : ValueText(*stats, stats->GetValue(level + 1, grade)));
    Highlight(*stats, isOpen, isSet);
}

void WeaponUpStatItem::SetHolyTransData(int weaponIdx, int level, int grade, const Stats& stats, bool isOpen) {
    if (!stats) return GetNode()->SetActive(false);
    // The last step counts only for an owned weapon; SetTransData goes by the grade alone.
    const bool isLast = IsOwned(weaponIdx) && (IsLastStep(grade) || IsCapped(weaponIdx, level));
    Show(*stats, ValueText(*stats, stats->GetValue(level, grade)),
         isLast ? NOTHING : ValueText(*stats, stats->GetValue(level, grade + 1)));
    Highlight(*stats, isOpen, false);
}

// The weapon index is not needed, since the level cap plays no part here. The panel uses this for
// owned weapons only.
void WeaponUpStatItem::SetTransData(int, int level, int grade, const Stats& stats) {
    if (!stats) return GetNode()->SetActive(false);
    Show(*stats, BigText(*stats, stats->GetValue(level, grade)),
         IsLastStep(grade) ? NOTHING : BigText(*stats, stats->GetValue(level, grade + 1)));
    if (highLightObj) highLightObj->SetActive(false);
}

void WeaponUpStatItem::ShowOffer(int weaponIdx, int level, int grade, const Stats& stats, TextOf textOf) {
    if (!stats) return GetNode()->SetActive(false);
    // At level 0 there is no present value, so the row reads a dash and then the value of level 1.
    Show(*stats, level < 1 ? NOTHING : textOf(*stats, stats->GetValue(level, grade)),
         IsCapped(weaponIdx, level) ? NOTHING : textOf(*stats, stats->GetValue(level + 1, grade)));
    if (highLightObj) highLightObj->SetActive(false);
}

void WeaponUpStatItem::SetDataHotDeal(int weaponIdx, int level, int grade, const Stats& stats) {
    ShowOffer(weaponIdx, level, grade, stats, ValueText);
}

void WeaponUpStatItem::SetDataWeaponInfo(int weaponIdx, int level, int grade, const Stats& stats) {
    ShowOffer(weaponIdx, level, grade, stats, BigText);
}

void WeaponUpStatItem::SetLocked(int weaponIdx, int level, int, const Stats& stats, LockType lockType) {
    if (!stats) return GetNode()->SetActive(false);
    const int opensAt = stats->OpenLevel();
    // A row can be locked although its level is reached, when the set is what is missing. With
    // opensAt 10, level 4 shows a dash and the value at 10, while an owned weapon at level 12
    // shows the values at 12 and 13. The lower bound of 1 keeps level 0 from ever counting as
    // reached. Values are taken at grade 0, whatever the weapon's grade.
    const bool isReached = level >= std::max(opensAt, 1);
    const int next = isReached && IsOwned(weaponIdx) ? level + 1 : opensAt;
    Show(*stats, isReached ? BigText(*stats, stats->GetValue(level, 0)) : NOTHING,
         IsCapped(weaponIdx, level) ? NOTHING : BigText(*stats, stats->GetValue(next, 0)));
    // Must follow Show, which switches the lock off.
    if (lockObj) lockObj->SetActive(true);
    if (highLightObj) highLightObj->SetActive(false);
    labellock->SetText(LockText(lockType, opensAt));
    if (gridLock) gridLock->Reposition();
}
