/*
 * Books rewards into the account and builds the records by which the client applies them. Grant
 * sends each kind to the part of the account that holds it: tickets, wallet, weapons, heroes, shop
 * items or boxes. Where the client needs more than kind and count, the outcome goes along as JSON
 * in _result.
 */
#include "core/enums/BATTLE_PET.h"
#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Numbers.h"
#include "practice/account/Player.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

std::optional<CONTENT_PRICE_TYPE> TicketOf(REWARD_TYPE type) {
    for (const auto& ticket : TICKETS)
        if (ticket.reward == type) return ticket.kind;
    return std::nullopt;
}

// A kind of reward that goes into the wallet has the name of its asset.
std::optional<ASSET> AssetOf(REWARD_TYPE type) {
    if (type == REWARD_TYPE::PET_FOOD_COMMON) return ASSET::PET_FOOD;
    // The two enums are matched by name, so a new asset needs a reward type of the same name to be
    // granted. Numbers that are no reward type, which a cast in the list version can bring, give
    // nothing.
    return IsDefined(type) ? ParseEnum<ASSET>(EnumName(type)) : std::nullopt;
}

}  // namespace

Ref<RewardItem> Player::Grant(REWARD_TYPE type, int count, int value) {
    Require(count > 0);
    auto reward = Make<RewardItem>(static_cast<int>(type), count, value);

    if (const auto ticket = TicketOf(type)) {
        AddTickets(*ticket, count);
    } else if (const auto asset = AssetOf(type)) {
        const Ref<Asset> balance = Give(*asset, count);
        // The client knows its gold better than the server does, and adds the count.
        if (asset != ASSET::GOLD) reward->_result = Json::Encode(balance);
    } else if (type == REWARD_TYPE::ARMS || type == REWARD_TYPE::WEAPON) {
        AddWeapon(value, count);
    } else if (type == REWARD_TYPE::CHARACTER) {
        // Heroes and battle pets share this kind; indexes from CHAR_INDEX_01 upwards are pets.
        value >= BATTLE_PET::CHAR_INDEX_01 ? AddBattlePet(value) : AddHero(value);
    } else if (type == REWARD_TYPE::HELPER) {
        AddHelper(value);
    } else if (type == REWARD_TYPE::COSTUME) {
        reward->_result = Json::Encode(AddCostume(value));
    } else if (type == REWARD_TYPE::SHOP_BUFF) {
        reward->_result = Json::Encode(AddShopItem(value, count));
    } else if (type == REWARD_TYPE::ARMS_BOX) {
        RewardBox box;
        box.idx = value;
        box.count = count;
        // The reply carries both the count added and the total now owned: 5 boxes and 2 more give
        // count 2 and total 7.
        box.total = account->boxInven.Set(value, ToInt(static_cast<double>(account->boxInven.GetOr(value)) + count));
        reward->_result = Json::Encode(box);
    } else {
        throw GameError("No account can hold a reward of the kind " + EnumName(type));
    }
    return reward;
}

// Returns new records with their results filled in; the given ones stay unchanged.
RewardList Player::Grant(const RewardList& rewards) {
    RewardList granted;
    for (const auto& reward : rewards)
        granted.push_back(Grant(static_cast<REWARD_TYPE>(reward->type), reward->count, reward->value));
    return granted;
}

// Uses the first speed-up in the shop table with the factor 3 and prolongs what is left: 100
// seconds and 60 more make 160. Gives null when the table has no such row.
Ref<Shop> Player::GiveSpeed(int seconds) {
    constexpr float GALLOP = 3;
    for (const auto [id, row] : Table::Reader().Shop) {
        if (row.Type() != SHOP_BUFF::TIME_SCALE_UP || row.ShopPar() != GALLOP) continue;
        Ref<Shop> item = account->shops.GetOr(id);
        if (!item) account->shops.Add(id, item = Make<Shop>(id));
        item->SetLevel(1);
        item->SetTTL(item->TTL() + static_cast<float>(seconds));
        return item;
    }
    return nullptr;
}

}  // namespace Practice
