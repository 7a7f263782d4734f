/*
 * Shows a weapon entry as an ordinary box entry with a coloured name, then lists each weapon that
 * matches the filter with an equal share of the chance. The names come from a scan of the whole
 * Arms table.
 */
#include "screens/chances/DefaultWeaponPercentItem.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/draw/Label.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "ui/helpers/Formats.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DefaultWeaponInSideItem) {
    FIELD(labelName, labelRate);
}

DESCRIBE(DefaultWeaponPercentItem) {
    FIELD(w_grid, weaponPref);
}

namespace {

// Grades 15 and 18 share the colours of 5 and 8; an unlisted grade is white.
const char* GradeColour(int rarity) {
    switch (App::Enum::PlainGrade(rarity)) {
        case 1: return "177,177,177,255";
        case 2: return "148,230,27,255";
        case 3: return "17,157,255,255";
        case 4: return "115,36,249,255";
        case 5:
        case 15: return "255,110,19,255";
        case 6: return "227,0,0,255";
        case 7: return "255,52,186,255";
        case 8:
        case 18: return "255,222,38,255";
        default: return "255,255,255,255";
    }
}

std::vector<std::string> WeaponNames(const WeaponFilter& filter) {
    std::vector<std::string> names;
    for (const auto [id, weapon] : Table::Reader().Arms) {
        const int kind = filter.isPetWeapon ? weapon.HolySeason() : weapon.Type();
        // The grade must match in every case, while a charBoxType of 0 lets any kind through.
        if (weapon.RealGrade() == filter.rarity && (filter.charBoxType == 0 || kind == filter.charBoxType))
            names.push_back(weapon.Name());
    }
    return names;
}

}  // namespace

void DefaultWeaponInSideItem::SetData(const std::string& name, const std::string& rate) {
    labelName->SetText(name);
    labelRate->SetText(rate);
}

void DefaultWeaponPercentItem::SetData(const BoxChance& chance, const WeaponFilter& filter) {
    labelName->tint = Util::ConvertColor(GradeColour(filter.rarity));
    DefaultAssetPercentItem::SetData(chance);

    const std::vector<std::string> names = WeaponNames(filter);
    const auto lines = Rows<DefaultWeaponInSideItem>(w_grid, weaponPref, names.size());
    // A chance of 12 per cent over five weapons gives 2.40% each. With no match the loop does not
    // run, so nothing is divided by zero.
    for (size_t i = 0; i < names.size(); ++i)
        lines[i]->SetData(names[i], PercentText(chance.rate / static_cast<float>(names.size())));
}
