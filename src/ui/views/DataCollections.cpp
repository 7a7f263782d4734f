/*
 * Sums what a unit gains from owned weapons and costumes, lists the costumes a character is shown,
 * and finds the account badge of a level. The sums, the list and the check for what is left to buy
 * share OwnedGroups, so that they agree on which costumes still count. Nothing is cached here:
 * each call goes through the account and the tables again.
 */
#include <map>
#include <set>

#include "core/enums/HELPER.h"
#include "core/enums/SALE_PERIOD.h"
#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CAccountLv.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CCostume.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/rows/CHelper.h"
#include "ui/views/Data.h"

namespace App::UI {

using Enum::SALE_PERIOD;
using Enum::STAT_TARGET;
using Enum::STATS;
using Global::Data::User;
using Table::Reader;

namespace {

// The groups of which a character has a costume. One that has expired gives nothing, and hides nothing, or it could
// never be had again.
std::set<int> OwnedGroups(const std::vector<int>& costumes) {
    std::set<int> groups;
    // An id without a table row is passed over, and two valid costumes of one group leave a single
    // entry in the set.
    for (const int id : costumes)
        if (const auto row = Reader().Costume.Find(id); row && User().CostumeMap().IsValiate(id))
            groups.insert(row.CostumeGID());
    return groups;
}

bool IsOnSaleNow(const TBL::Data::CCostume& costume) {
    const LocalTime now = Global::Utils().ToLocalTime();
    // Both ends belong to the window, so the very moment of SaleEnd is still on sale.
    return LocalTime::TryParse(costume.SaleStart()).value_or(LocalTime()) <= now &&
           now <= LocalTime::TryParse(costume.SaleEnd()).value_or(LocalTime());
}

int WeaponTypeOf(int idx) {
    // The helper has a table of its own, so its index must be caught before the lookup in
    // Character.
    if (idx == Enum::HELPER::CHAR_INDEX) return Reader().Helper[idx].UnitType();
    return Reader().Character[idx].UnitType();
}

}  // namespace

Data::CollectionStats Data::GetWeaponColletionStats(int idx) {
    CollectionStats sum;
    const int type = WeaponTypeOf(idx);
    for (const auto& [id, weapon] : User().WeaponInven()) {
        if (weapon->Type() != type) continue;
        // Each weapon counts with its own level and grade. Two that give 3 and 5 to the same
        // target and type add up to 8.
        for (const Ref<Stats>& stat : weapon->GetStatList(Enum::WEAPON_APPLY::HAVE))
            sum[stat->Target()][stat->Type()] += stat->GetValue(weapon->StatLevel(), weapon->Grade());
    }
    return sum;
}

Data::CollectionStats Data::GetColletionStats(int idx) {
    CollectionStats sum = GetWeaponColletionStats(idx);
    // Of two that differ only in how long they last, one counts.
    for (const int group : OwnedGroups(User().CostumeMap().GetList(idx)))
        for (const auto ability : GetCostumeAbilitys(group))
            sum[static_cast<STAT_TARGET>(ability.Target())][static_cast<STATS>(ability.Type())] += ability.Parameter();
    return sum;
}

float Data::GetCollectionStat(int idx, STAT_TARGET target, STATS type) {
    // Works out the entire sum for one value; a caller that needs several does better to keep the
    // result of GetColletionStats.
    return GetColletionStats(idx).GetOr(target).Get(type);
}

std::vector<TBL::Data::CCostume_Ability> Data::GetCostumeAbilitys(int group) {
    return Table::GenData().CostumeAblility.GetOr(group);
}

std::vector<int> Data::GetCharCostumeList(int charIdx) {
    const std::vector<int> owned = User().CostumeMap().GetList(charIdx);
    const std::set<int> groups = OwnedGroups(owned);
    // Sorts by CostumeIndex. A plain map would drop the second of two costumes with the same
    // index.
    std::multimap<int, int> ordered;
    for (const auto [id, row] : Reader().Costume) {
        if (row.Character() != charIdx || row.Saleperiod() == SALE_PERIOD::NEVER) continue;
        // `owned` is not filtered by validity, so a costume that has expired still counts as once
        // owned.
        if (row.Saleperiod() == SALE_PERIOD::ONCE_OWNED && !std::ranges::count(owned, id)) continue;
        // Say costumes 1 and 2 share a group. While 1 is valid it is listed and 2 is hidden; once
        // 1 expires, both are listed again if their sale period allows it.
        if (User().CostumeMap().IsValiate(id) || !groups.contains(row.CostumeGID()))
            ordered.emplace(row.CostumeIndex(), id);
    }
    std::vector<int> list;
    for (const auto& [place, id] : ordered) list.push_back(id);
    return list;
}

bool Data::IsAllCostumeBuy(int charIdx) {
    const std::set<int> groups = OwnedGroups(User().CostumeMap().GetList(charIdx));
    // A costume is left to buy if its group isn't owned and it either has no sale window or is
    // inside it now. An empty list gives true.
    return std::ranges::none_of(GetCharCostumeList(charIdx), [&](int id) {
        const auto row = Reader().Costume[id];
        return !groups.contains(row.CostumeGID()) && (row.Saleperiod() != SALE_PERIOD::IN_A_WINDOW || IsOnSaleNow(row));
    });
}

bool Data::IsAllCostumeBuy() {
    return std::ranges::all_of(User().CharacterInven(), [](const auto& entry) { return IsAllCostumeBuy(entry.first); });
}

bool Data::IsHaveGroupCostume(int group) {
    return std::ranges::any_of(User().CostumeMap(), [&](const auto& entry) {
        const auto row = Reader().Costume.Find(entry.second->idx);
        // Looks through the costumes of all characters; an expired one doesn't count.
        return row && row.CostumeGID() == group && User().CostumeMap().IsValiate(entry.second->idx);
    });
}

std::string Data::GetAccountIcon(int level) {
    std::string icon;
    // Relies on rows in rising order of their starting level. With rows from 1, 10 and 20, level
    // 15 gets the icon of 10, or that of 1 if row 10 is not in use. A level below the first row
    // gives an empty name.
    for (const auto [from, row] : Reader().AccountLv) {
        if (!row.Use()) continue;
        if (from > level) break;
        icon = row.IconName();
    }
    return icon;
}

std::string Data::GetAccountBg(int level) {
    std::string ground;
    // Does not look at Use, so a row that is skipped for the icon still sets the background.
    for (const auto [from, row] : Reader().AccountLv) {
        if (from > level) break;
        ground = row.BGStyle();
    }
    return ground;
}

std::string Data::GetAccountIcon() {
    return GetAccountIcon(User().PartyLv());
}

std::string Data::GetAccountBg() {
    return GetAccountBg(User().PartyLv());
}

}  // namespace App::UI
