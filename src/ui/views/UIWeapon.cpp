/*
 * Counts owned weapons by transcendence and makes their views on demand from the inventory.
 */
#include "ui/views/UIWeapon.h"

#include "core/enums/WEAPON_GRADE.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "ui/views/Data.h"

namespace App::UI {

namespace {

const Net::WeaponInven& Inventory() {
    return Global::Data::User().WeaponInven();
}

}  // namespace

// A weapon counts for every step up to its own: table grade 4 at step 3 adds one to {4,1}, {4,2}
// and {4,3}.
TransCount::TransCount() {
    for (const auto& [id, weapon] : Inventory())
        if (const auto row = Table::Reader().Arms.Find(weapon->Idx()))
            for (int step = 1; step <= weapon->Grade(); ++step) ++counts[{row.Grade(), step}];
}

// Call it after the weapon has been raised. Only the new step is added, as the lower ones are
// already counted.
void TransCount::PlusTransCount(int idx, int) {
    const Ref<WeaponItem> view = Global::UI::Data().Weapon()[idx];
    if (const int step = view->Base()->Grade(); step > 0) ++counts[{view->GetGrade(), step}];
}

int TransCount::GetCount(int wpGrade, int transGrade) const {
    const auto found = counts.find({wpGrade, transGrade});
    return found == counts.end() ? 0 : found->second;
}

Ref<WeaponItem> UIWeapon::operator[](int idx) {
    SetKey(idx);
    return items.At(idx);
}

bool UIWeapon::ContainsKey(int idx) {
    SetKey(idx);
    return items.Contains(idx);
}

// An existing view is kept, not rebuilt; for a weapon not owned nothing is made.
void UIWeapon::SetKey(int idx) {
    if (items.Contains(idx)) return;
    if (const auto owned = Inventory().GetOr(idx)) items.Set(idx, Make<WeaponItem>(*owned));
}

int UIWeapon::GetWeaponTotalCount() const {
    return std::ranges::count_if(Inventory(), [](const auto& entry) {
        const auto row = Table::Reader().Arms.Find(entry.second->Idx());
        return row && row.Grade() != Enum::WEAPON_GRADE::Holy;
    });
}

}  // namespace App::UI
