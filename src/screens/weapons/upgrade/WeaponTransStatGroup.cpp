/*
 * Fills the block that compares the present state of an owned weapon with one more transcendence:
 * the bonus its grade earns together, and its level cap. SetData() picks the step to describe,
 * counts the weapons that have reached it, and multiplies the step's parameter by that count. It
 * reads the counts kept in the weapon view data, so these must be up to date before it is called.
 */
#include "screens/weapons/upgrade/WeaponTransStatGroup.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/UIWeapon.h"

DESCRIBE_RECORD(WeaponTransStatGroup) {
    FIELD(go, upgradeNextObj1, upgradeNextObj2, labelTransCollectionEffectTitle, labelTransGradeEffectNow);
    FIELD(labelTransGradeEffectNext, labelCollectionEffectNow, labelCollectionEffectNext);
}

namespace {

using Global::Data::User;

// The weapons of a grade that have come so far. From epic on the battle pets' parts count with them.
int CountAtStep(int plain, int step) {
    using enum App::Enum::WEAPON_GRADE;
    const App::UI::TransCount& counts = Global::UI::Data().Weapon().transCount;
    // Parts are counted under their own grade, PET_GRADES_ABOVE higher, so a grade in this range
    // needs two lookups.
    const bool withParts = plain >= Epic && plain <= Artifact;
    return counts.GetCount(plain, step) + (withParts ? counts.GetCount(plain + App::Enum::PET_GRADES_ABOVE, step) : 0);
}

int CountOwned(int plainGrade) {
    return static_cast<int>(std::ranges::count_if(User().WeaponInven(), [&](const auto& entry) {
        const auto row = Table::Reader().Arms.Find(entry.second->Idx());
        return row && App::Enum::PlainGrade(row.Grade()) == plainGrade;
    }));
}

}  // namespace

void WeaponTransStatGroup::SetData(int weaponIdx, bool isComplete) {
    const int grade = Table::Reader().Arms[weaponIdx].Grade();
    currentGrade = App::Enum::PlainGrade(grade);
    const auto steps = Table::Reader().ArmsTranscendence.Find(currentGrade);
    SetActive(static_cast<bool>(steps));
    // A grade without a row has no steps; leaving here also keeps the owned weapon from being
    // looked up.
    if (!steps) return;

    App::UI::Data& data = Global::UI::Data();
    const int reached = User().WeaponInven()[weaponIdx]->Grade();
    // Before the step the block describes the coming one, after it the one just made: reached 2
    // gives step 3, and once that is done reached 3 gives step 3 again. The table's lists start at
    // zero, hence step - 1 below.
    const int step = isComplete ? reached : reached + 1;
    const int count = CountAtStep(currentGrade, step), owned = CountOwned(currentGrade);
    const auto target = static_cast<App::Enum::STAT_TARGET>(steps.Target(step - 1));
    const auto type = static_cast<App::Enum::STATS>(steps.Type(step - 1));
    const auto* names = data.StatsName().Find(target);
    labelTransCollectionEffectTitle->SetText(Text::Format(
        Util::UIText("UI_WEAPON_TRANS_COLLECT_EFFECT_TEXT"), Util::UIText(data.GradeInfo().At(currentGrade).text), step,
        count, owned, Util::UIText(names ? names->GetOr(type) : std::string())));

    const auto gainOf = [&](int weapons) {
        const float gain = steps.Parameter(step - 1) * static_cast<float>(weapons);
        return data.GetStatsString(target, type, App::UI::STATS_UNIT_TYPE::WEAPON, gain);
    };
    labelCollectionEffectNow->SetText(gainOf(count));
    // One weapon more at this step: with a parameter of 2 and 4 such weapons, 8 now and 10 next.
    labelCollectionEffectNext->SetText(gainOf(count + 1));

    // The caps go by the full grade, not the plain one, and are indexed by steps done, so entry 0
    // is the cap before the first.
    const auto levels = Table::Reader().ArmsLvUp[grade];
    const bool isLast = isComplete && reached >= Table::ConstInt("Transcendence_Max");
    labelTransGradeEffectNow->SetText(Text::Of(levels.LvCap(reached)));
    labelTransGradeEffectNext->SetText(isLast ? "-" : Text::Of(levels.LvCap(reached + 1)));
}
