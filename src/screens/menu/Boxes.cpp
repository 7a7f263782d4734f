/*
 * Sorts the account's boxes into kinds and works out how many can be unsealed. Count builds on
 * Held and Held on KindOf, so a new rule in KindOf reaches the lists and the totals alike.
 */
#include "screens/menu/Boxes.h"

#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArmsBox.h"

namespace Boxes {
namespace {

constexpr int LOCKED_TYPE = 900;

}  // namespace

Kind KindOf(int boxId) {
    const auto* rows = Table::GenData().ArmBox.GetBox(boxId);
    // Boxes without rows or a description end here, so Held can sort the other kinds without
    // checking for either.
    if (!rows || rows->empty() || !Table::GenData().ArmsBoxDesc[boxId]) return Kind::UNKNOWN;
    if (rows->front().BoxType() == LOCKED_TYPE) return Kind::LOCKED;
    return Table::Reader().Pet_EggUpgrade.Contains(boxId) ? Kind::PET : Kind::NORMAL;
}

std::vector<int> Held(Kind kind) {
    std::vector<int> ids;
    for (const auto& [id, count] : Global::Data::User().BoxInven())
        if (count > 0 && KindOf(id) == kind) ids.push_back(id);
    // OpenSequence decides first, DisplaySequence among equals.
    std::ranges::stable_sort(ids, {}, [](int id) {
        return std::pair(Table::GenData().ArmBox.GetBox(id)->front().OpenSequence(),
                         Table::GenData().ArmsBoxDesc[id].DisplaySequence());
    });
    return ids;
}

int Count(Kind kind) {
    int count = 0;
    for (const int id : Held(kind)) count += Global::Data::User().BoxInven()[id];
    return count;
}

int Unsealable(const TBL::Data::CChangeableBox& row) {
    App::Data::User& user = Global::Data::User();
    const BigInteger tickets = user.Assets()[static_cast<App::Enum::ASSET>(row.AssetForOpen())]->Value();
    // With 25 tickets at 10 each, 2 boxes are affordable; if only 1 is held, the result is 1. The
    // max keeps an amount of 0 from dividing by zero.
    const BigInteger affordable = tickets / std::max(1, row.AssetAmount());
    return ToInt(affordable.min(user.BoxInven().GetOr(row.BoxDefault())).ToDouble());
}

bool CanUnseal() {
    return std::ranges::any_of(Table::Reader().ChangeableBox.Values(),
                               [](const auto row) { return Unsealable(row) > 0; });
}

}  // namespace Boxes
