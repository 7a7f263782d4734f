/*
 * Adds up rewards and puts them into a fixed order for display. Sum builds new entries, while
 * InOrder hands on the very items it was given. For costumes, currencies, the shop buff and
 * weapons InOrder takes one entry per kind or id, so a list with repeats should go through Sum
 * first. The list of currencies serves both: it names the kinds that are added up whatever their
 * value, and it gives their order.
 */
#include "screens/rewards/RewardTotals.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCostume.h"

namespace RewardTotals {
namespace {

using enum App::Enum::REWARD_TYPE;
using App::Enum::REWARD_TYPE;
using App::Net::RewardItem;
using App::Net::RewardList;

constexpr int LISTED_SHOP_ITEM = 11;

// clang-format off
constexpr REWARD_TYPE CURRENCIES[] = {
    STONE, DIAMOND, FREE_DIAMOND, GOLD, DUNGEON_TICKET, PVP_TICKET, PVP_COIN, RAID_POINT, GOODNIGHT_TICKET,
    WEAPON_TRANS_TICKET, REBORN_TICKET, MAP_TICKET, MISSION_COIN, MISSION_BOX_TICKET, MISSION_RESET_TICKET,
    RETURN_USER_KARMA, EVENT_COIN_1, EVENT_COIN_2, EVENT_COIN_3, EVENT_COIN_4, EVENT_COIN_5, EVENT_COIN_6,
    EVENT_COIN_7, EVENT_COIN_8, EVENT_COIN_9, EVENT_COIN_10, EVENT_COIN_11, REBORN_KARMA_X10_BUFF_ITEM, RED_KARMA,
    BLUE_KARMA, KARMA_PIECE, DRAGON_FOOD_1, MINE_TICKET, MINE_REVIVAL, RED_TRANSSEAL, BLUE_TRANSSEAL, HOLY_STONE,
    GIFT_POINT, CAVE_MILEAGE, CAVE_PIECE, CAVE_STONE, CAVE_TICKET};
// clang-format on

std::vector<int> WeaponsFromTheBestDown() {
    // Weapons with a plain grade outside 1 to this maximum are dropped here, and so InOrder does
    // not list them.
    const int best = Table::ConstInt("Max_Weapon_Grade");
    std::vector<std::pair<int, int>> weapons;
    for (const auto [id, row] : Table::Reader().Arms)
        if (const int grade = App::Enum::PlainGrade(row.Grade()); grade >= 1 && grade <= best)
            weapons.emplace_back(grade, id);
    // The stable sort keeps the table's order within a grade: ids 1, 2 and 3 with grades 2, 3 and
    // 2 come out as 2, 1, 3.
    std::ranges::stable_sort(weapons, std::greater(), &std::pair<int, int>::first);
    std::vector<int> ids;
    for (const auto& [grade, id] : weapons) ids.push_back(id);
    return ids;
}

}  // namespace

RewardList Sum(const RewardList& rewards) {
    RewardList totals;
    for (const Ref<RewardItem>& reward : rewards) {
        // A currency matches by kind alone, anything else by kind and value. Weapon 7 won once and
        // then twice becomes one entry of 3, while weapon 8 stays apart.
        const bool isCurrency = std::ranges::count(CURRENCIES, static_cast<REWARD_TYPE>(reward->type)) > 0;
        const auto same = std::ranges::find_if(totals, [&](const auto& total) {
            return total->type == reward->type && (isCurrency || total->value == reward->value);
        });
        // The first of its kind is copied, so that later additions do not change the caller's
        // item. They are added as doubles, which keeps the sum from overflowing an int before
        // ToInt converts it.
        if (same == totals.end())
            totals.push_back(Make<RewardItem>(reward->type, reward->count, reward->value));
        else
            (*same)->count = ToInt(1.0 * (*same)->count + reward->count);
    }
    return totals;
}

RewardList InOrder(const RewardList& rewards, const std::vector<REWARD_TYPE>& leftOut) {
    RewardList listed;
    // Without a value any value matches. The kinds left out are tested here, so the rule holds for
    // all the steps below.
    const auto isOf = [&](REWARD_TYPE type, std::optional<int> value) {
        return [&, type, value](const Ref<RewardItem>& reward) {
            return reward->type == static_cast<int>(type) && (!value || reward->value == *value) &&
                   !std::ranges::count(leftOut, type);
        };
    };
    const auto add = [&](REWARD_TYPE type, int value) {
        const auto first = std::ranges::find_if(rewards, isOf(type, value));
        if (first != rewards.end()) listed.push_back(*first);
    };

    // The table gives the order, so a costume without a row in it is not listed.
    for (const auto [id, row] : Table::Reader().Costume) add(COSTUME, id);
    // Boxes and heroes are all copied, in the order in which they came.
    std::ranges::copy_if(rewards, std::back_inserter(listed), isOf(ARMS_BOX, {}));
    std::ranges::copy_if(rewards, std::back_inserter(listed), isOf(CHARACTER, {}));
    for (const REWARD_TYPE currency : CURRENCIES) {
        // Searched from the back, so the latest entry counts: of two GOLD entries with 10 and then
        // 30, the one with 30 is listed.
        const auto last = std::ranges::find_if(rewards.rbegin(), rewards.rend(), isOf(currency, {}));
        if (last != rewards.rend()) listed.push_back(*last);
    }
    add(SHOP_BUFF, LISTED_SHOP_ITEM);
    for (const int weapon : WeaponsFromTheBestDown()) add(ARMS, weapon);
    return listed;
}

}  // namespace RewardTotals
