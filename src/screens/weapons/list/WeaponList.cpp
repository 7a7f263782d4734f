/*
 * Collects the weapon ids that suit a unit and shows them as rows of a wrapping list. Both forms
 * of Init pick the ids from the arms table and hand them to Show, which stores them in
 * curWeaponList; the wrap then calls FillRow with an index into that list. Later changes, such as
 * a new mark or a redraw, go only to the rows that Rows finds active.
 */
#include "screens/weapons/list/WeaponList.h"

#include "core/enums/HELPER.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/widgets/Listener.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponItem.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(WeaponList) {
    FIELD(weaponWrap);
}

namespace {

using TBL::Data::CArms;

constexpr int ROWS = 12;
using App::Enum::WEAPON_GRADE;
constexpr int FROM_THE_GUILD = 2;

bool Owns(int weapon) {
    return Global::Data::User().WeaponInven().Contains(weapon);
}

template <class Filter>
std::vector<int> Collect(Filter belongs) {
    std::vector<int> weapons;
    for (const auto [id, row] : Table::Reader().Arms)
        if (belongs(row)) weapons.push_back(id);
    return weapons;
}

}  // namespace

int WeaponList::UnitTypeOf(int unit) {
    // The helper's type stands in a table of its own, other units are looked up among the
    // characters.
    return unit == App::Enum::HELPER::CHAR_INDEX ? Table::Reader().Helper[unit].UnitType()
                                                 : Table::Reader().Character[unit].UnitType();
}

std::vector<int> WeaponList::WeaponsOf(int unit, bool isHoly, bool isHelper) {
    return Collect([&, type = UnitTypeOf(unit)](const CArms& row) {
        if (row.Type() != type) return false;
        // Holy is tested before helper, so with both flags set the holy weapons are listed.
        if (isHoly) return row.Grade() == WEAPON_GRADE::Holy || row.Guild() == FROM_THE_GUILD;
        if (isHelper) return row.Grade() == WEAPON_GRADE::Treasure;
        return row.Grade() != WEAPON_GRADE::Holy || row.Guild() != FROM_THE_GUILD;
    });
}

void WeaponList::Init(int charIdx, bool isHoly, bool isHelper) {
    nowCharIdx = charIdx;
    itemSelectAction = nullptr;
    Show(WeaponsOf(charIdx, isHoly, isHelper));
}

void WeaponList::Init(int charIdx, Handler<int> action) {
    nowCharIdx = charIdx;
    itemSelectAction = std::move(action);
    std::vector<int> weapons = Collect([&, type = UnitTypeOf(charIdx)](const CArms& row) {
        return row.Type() == type && row.Grade() != WEAPON_GRADE::Treasure && row.Grade() != WEAPON_GRADE::Mythic;
    });
    // A stable sort keeps table order within a grade: grades 3, 1, 3 become 1, 3, 3 with the two
    // 3s in their old order.
    std::ranges::stable_sort(weapons, {}, [](int weapon) { return Table::Reader().Arms[weapon].Grade(); });
    Show(std::move(weapons));
}

void WeaponList::Show(std::vector<int> weapons) {
    // Stored before the wrap is shown, because FillRow reads its weapons from here.
    curWeaponList = std::move(weapons);
    static constexpr char ROW[] = "UI/Weapon/WeaponItem";
    weaponWrap->Show<WeaponItem>(Template::Find(ROW), ROWS, static_cast<int>(curWeaponList.size()),
                                 On(this, &WeaponList::FillRow));
}

void WeaponList::FillRow(WeaponItem& row, int index) {
    row.GetNode()->SetName(Text::Of(curWeaponList.at(index)));
    row.Init(nowCharIdx, curWeaponList.at(index), weaponWrap);
    // A row may have been raised for another weapon before, so it is lowered on each fill. The
    // action is handed over even when empty, which drops one left from an earlier list.
    row.UnselectItem();
    row.SetSelectAcion(itemSelectAction);
    Listener::Of(row.GetNode())->onClick = On(&row, &WeaponItem::SelectItem);
}

std::vector<Ref<WeaponItem>> WeaponList::Rows() const {
    std::vector<Ref<WeaponItem>> rows;
    for (const Ref<Node>& row : weaponWrap->GetNode()->ChildrenView())
        if (row->IsActive()) rows.push_back(row->Get<WeaponItem>());
    return rows;
}

void WeaponList::UnselectWeapon() {
    for (const auto& row : Rows()) row->UnselectItem();
}

void WeaponList::EqiupWeapon() {
    for (const auto& row : Rows()) row->SetMarkEquip();
}

void WeaponList::RefreshWeapon(int weaponIdx, bool isForce) {
    // By force each row is given its own weapon, which gets it past the comparison in
    // WeaponItem::RefreshWeapon.
    for (const auto& row : Rows()) row->RefreshWeapon(isForce ? row->WeaponIndex() : weaponIdx);
}

int WeaponList::OwnedNeighbour(const std::vector<int>& weapons, int nowIdx, bool isPrev) {
    const auto here = std::ranges::find(weapons, nowIdx);
    if (isPrev) {
        // Without this, a weapon that is not in the list would count as standing past its end, and
        // the last owned one would be returned.
        if (here == weapons.end()) return -1;
        // The reversed iterator starts at the element before `here`. In 4, 7, 9 with 4 and 9
        // owned, going back from 9 skips 7 and gives 4.
        const auto before = std::find_if(std::reverse_iterator(here), weapons.rend(), Owns);
        return before == weapons.rend() ? -1 : *before;
    }
    // Going forward, a weapon that is not in the list leads to the first owned one.
    const auto after = std::find_if(here == weapons.end() ? weapons.begin() : here + 1, weapons.end(), Owns);
    return after == weapons.end() ? -1 : *after;
}
