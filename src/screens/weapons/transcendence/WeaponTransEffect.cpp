/*
 * Fills a table of what transcended weapons give, one row for each entry in GRADES. Each row sets
 * the weapons risen to each step against those owned in the grade, and adds up the bonus. Init
 * reads the account afresh, so it has to run again after a change.
 */
#include "screens/weapons/transcendence/WeaponTransEffect.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/views/UIWeapon.h"

DESCRIBE(WeaponTransEffect) {
    FIELD(infoItems);
}

DESCRIBE_RECORD(WeaponTransEffect::Item) {
    FIELD(labelEffectTitle, labelEffect, labelsTransGrade, labelsTransCount, progressBars);
}

namespace {

using App::Enum::PET_GRADES_ABOVE;

// The order is that of the rows on the screen, with 8 before 6. infoItems needs an entry for each.
constexpr int GRADES[] = {1, 2, 3, 4, 5, 8, 6};

// A pet's part counts with the plain weapons of its grade.
int CountOwned(int grade) {
    return std::ranges::count_if(Global::Data::User().WeaponInven(), [grade](const auto& weapon) {
        const auto row = Table::Reader().Arms.Find(weapon.second->Idx());
        return row && App::Enum::PlainGrade(row.Grade()) == grade;
    });
}

}  // namespace

void WeaponTransEffect::Init() {
    for (size_t i = 0; i < std::size(GRADES); ++i) infoItems.at(i).SetData(GRADES[i]);
}

void WeaponTransEffect::Item::SetData(int grade) {
    const auto row = Table::Reader().ArmsTranscendence.Find(grade);
    // A grade without steps leaves its row as it was.
    if (!row) return;
    App::UI::Data& data = Global::UI::Data();
    // The first target and stat name and format the whole row, all steps included.
    const auto target = static_cast<App::Enum::STAT_TARGET>(row.Target(0));
    const auto stat = static_cast<App::Enum::STATS>(row.Type(0));
    const auto asText = [&](float value) {
        return data.GetStatsString(target, stat, App::UI::STATS_UNIT_TYPE::WEAPON, BigInteger(value));
    };
    labelEffectTitle->SetKey(data.StatsName().At(target).At(stat));

    const int owned = CountOwned(grade);
    const App::UI::TransCount& risen = data.Weapon().transCount;
    float total = 0;
    for (int i = 0; i < Table::ConstInt("Transcendence_Max"); ++i) {
        const int step = i + 1;
        // Steps count from 1 while the table's parameters and the labels count from 0. Pet parts
        // are kept under their own grades, so they are added here to match CountOwned.
        const int count = risen.GetCount(grade, step) + risen.GetCount(grade + PET_GRADES_ABOVE, step);
        labelsTransGrade.at(i)->SetText(
            Text::Format(Util::UIText("UI_TRANS_PER_NUMBER_TEXT"), step, asText(row.Parameter(i))));
        labelsTransCount.at(i)->SetText(Text::Format("{0}/{1}", count, owned));
        // The test for 0 also keeps an unowned grade from dividing 0 by 0.
        progressBars.at(i)->SetValue(count == 0 ? 0 : static_cast<float>(count) / static_cast<float>(owned));
        // Bonuses of 5 and 10 with 3 and 1 weapons at those steps give 5 * 3 + 10 * 1 = 25.
        total += row.Parameter(i) * static_cast<float>(count);
    }
    labelEffect->SetText(asText(total));
}
