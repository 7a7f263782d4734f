/*
 * Applies the reward entries of server replies to the loaded account and lists weapons for draws.
 * Each entry is first tried as a wallet currency, and otherwise a switch on its type hands it to
 * the inventory, ticket or shop it belongs to. An entry may carry a record from the server, which
 * is preferred to its plain value and count where both would serve. The weapon lists are cached by
 * grade and type, but which characters the player owns is checked on each call.
 */
#include "model/rules/ArmBox.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/json/NJson.h"
#include "core/links/Panels.h"
#include "core/log/AppLogger.h"
#include "model/user/Links.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

namespace App::Game {
namespace {

using Enum::ASSET;
using Enum::REWARD_TYPE;

// Currencies whose reward and asset differ in name or number need a pair here. Several rewards may
// share a balance, as both kinds of diamond do. A type without a pair goes on to the switch in
// Give.
constexpr std::pair<REWARD_TYPE, ASSET> WALLET_REWARDS[] = {
    {REWARD_TYPE::STONE, ASSET::STONE},
    {REWARD_TYPE::DIAMOND, ASSET::DIAMOND},
    {REWARD_TYPE::FREE_DIAMOND, ASSET::DIAMOND},
    {REWARD_TYPE::GOLD, ASSET::GOLD},
    {REWARD_TYPE::PVP_COIN, ASSET::PVP_COIN},
    {REWARD_TYPE::RAID_POINT, ASSET::RAID_POINT},
    {REWARD_TYPE::GOODNIGHT_TICKET, ASSET::GOODNIGHT_TICKET},
    {REWARD_TYPE::WEAPON_TRANS_TICKET, ASSET::WEAPON_TRANS_TICKET},
    {REWARD_TYPE::REBORN_TICKET, ASSET::REBORN_TICKET},
    {REWARD_TYPE::PET_FOOD_COMMON, ASSET::PET_FOOD},
    {REWARD_TYPE::CHANGE_DRUG, ASSET::CHANGE_DRUG},
    {REWARD_TYPE::PET_EGG_POTION, ASSET::PET_EGG_POTION},
    {REWARD_TYPE::REBORN_KARMA_X10_BUFF_ITEM, ASSET::REBORN_KARMA_X10_BUFF_ITEM},
    {REWARD_TYPE::MISSION_BOX_TICKET, ASSET::MISSION_BOX_TICKET},
    {REWARD_TYPE::MISSION_COIN, ASSET::MISSION_COIN},
    {REWARD_TYPE::RED_KARMA, ASSET::RED_KARMA},
    {REWARD_TYPE::BLUE_KARMA, ASSET::BLUE_KARMA},
    {REWARD_TYPE::KARMA_PIECE, ASSET::KARMA_PIECE},
    {REWARD_TYPE::DRAGON_FOOD_1, ASSET::DRAGON_FOOD_1},
    {REWARD_TYPE::RED_TRANSSEAL, ASSET::RED_TRANSSEAL},
    {REWARD_TYPE::BLUE_TRANSSEAL, ASSET::BLUE_TRANSSEAL},
    {REWARD_TYPE::HOLY_STONE, ASSET::HOLY_STONE},
    {REWARD_TYPE::GIFT_POINT, ASSET::GIFT_POINT},
    {REWARD_TYPE::CAVE_PIECE, ASSET::CAVE_PIECE},
    {REWARD_TYPE::CAVE_MILEAGE, ASSET::CAVE_MILEAGE},
    {REWARD_TYPE::CAVE_STONE, ASSET::CAVE_STONE},
};

std::optional<ASSET> WalletKindOf(REWARD_TYPE type) {
    // The cast relies on both enums giving the event coins 1 to 11 the same numbers, so a change
    // to one must be made in the other.
    if (type >= REWARD_TYPE::EVENT_COIN_1 && type <= REWARD_TYPE::EVENT_COIN_11) return static_cast<ASSET>(type);
    for (const auto& [reward, asset] : WALLET_REWARDS)
        if (reward == type) return asset;
    return {};
}

// The record that came with an entry; none when it has none that can be read.
template <class Record>
Ref<Record> RecordOf(const Net::RewardItem& reward) {
    return reward._result ? NJson::Decode<Record>(*reward._result) : nullptr;
}

// A record holds the value to set, so taking it twice leaves the same balance. Without one, the
// count is applied to the balance at hand.
void GiveAsset(Data::Asset& balance, const Net::RewardItem& reward) {
    if (const auto record = RecordOf<Net::Asset>(reward))
        balance.SetCost(record->value);
    else
        balance.Calculator(reward.count);
}

// Nothing happens without an item. Its gold, if it has some, goes to the wallet, and the shop
// buffs are reset only after the item is in Shops.
void GiveShopItem(Data::User& user, const Ref<Net::ShopReward>& item) {
    if (!item) return;
    if (item->golds) user.Assets()[ASSET::GOLD]->Calculator(BigInteger(item->golds->cost));
    user.Shops().Add(item->Index(), item);
    user.ResetShopBuff();
}

// A refill that is due comes first, or it would swallow the new ones.
void GiveTickets(Net::TicketBase& tickets, int count) {
    // The cap keeps the sum within an int: with 2147483640 tickets held and 10 given, only 7 are
    // added.
    tickets.AddTicket(std::min(count, std::numeric_limits<int>::max() - tickets.Count()));
}

void GiveMapTickets(Data::User& user, int count) {
    GiveTickets(*user.MapTicket(), count);
    // The map selection shows the ticket count only while it is open, so a closed panel gives null
    // and is left alone.
    if (auto* screen = Core::Panels::Inst().As<Data::MapTicketScreen>(Enum::UI_PANEL::MAP_SELECTION_PANEL))
        screen->MapSelectionRefresh(false);
}

void GiveBoxes(Data::User& user, const Net::RewardItem& reward) {
    // The record brings a total along with index and count; an entry without one passes 0 in its
    // place.
    if (const auto record = RecordOf<ArmBox::RewardBox>(reward))
        user.AddBoxInven(record->idx, record->count, record->total);
    else
        user.AddBoxInven(reward.value, reward.count, 0);
}

void Give(Data::User& user, const Net::RewardItem& reward) {
    const auto type = static_cast<REWARD_TYPE>(reward.type);
    // Wallet currencies leave here, so a case for one of them in the switch below would not be
    // reached.
    if (const auto kind = WalletKindOf(type)) return GiveAsset(*user.Assets()[*kind], reward);

    switch (type) {
        case REWARD_TYPE::ARMS:
        case REWARD_TYPE::WEAPON: return user.AddWeaponInven(reward.value, reward.count);
        case REWARD_TYPE::CHARACTER:
            // Heroes and battle pets share one reward type and are told apart by index: from
            // CHAR_INDEX_01 upwards it is a pet.
            return reward.value >= Enum::BATTLE_PET::CHAR_INDEX_01 ? user.AddBattlePet(reward.value)
                                                                   : user.AddPC(reward.value);
        case REWARD_TYPE::HELPER: return user.AddHelper(reward.value);
        case REWARD_TYPE::DUNGEON_TICKET: return GiveTickets(*user.DungeonTicket(), reward.count);
        case REWARD_TYPE::PVP_TICKET: return GiveTickets(*user.PvPTicket(), reward.count);
        case REWARD_TYPE::MISSION_RESET_TICKET: return GiveTickets(*user.MissionResetTicket(), reward.count);
        case REWARD_TYPE::MINE_TICKET: return GiveTickets(*user.MineTicket(), reward.count);
        case REWARD_TYPE::MINE_REVIVAL: return GiveTickets(*user.MineRevivalTicket(), reward.count);
        case REWARD_TYPE::CAVE_TICKET: return GiveTickets(*user.CaveTicket(), reward.count);
        case REWARD_TYPE::MAP_TICKET: return GiveMapTickets(user, reward.count);
        case REWARD_TYPE::SHOP_BUFF: return GiveShopItem(user, RecordOf<Net::ShopReward>(reward));
        case REWARD_TYPE::ARMS_BOX: return GiveBoxes(user, reward);
        case REWARD_TYPE::COSTUME:
            // A costume comes only from its record; the entry's value and count are not used in
            // its place.
            if (const auto costume = RecordOf<Net::Costume>(reward)) user.CostumeMap().Set(costume);
            return;
        // An unknown type is passed over without an error, so the other entries still count.
        default: return;
    }
}

}  // namespace

void ArmBox::ApplyRewardList(const Net::RewardList& rewardList) {
    std::exception_ptr firstError;
    // The loop runs over a copy of the list, so a change to the caller's list while rewards are
    // given cannot disturb it.
    for (const Ref<Net::RewardItem>& reward : Net::RewardList(rewardList)) {
        try {
            Give(Global::Data::User(), *reward);
        } catch (const std::exception& error) {
            // Each failure is logged here, since only the first one reaches the caller.
            AppLogger::OnException(error);
            if (!firstError) firstError = std::current_exception();
        }
    }
    // A caller's steps after this call run only if no entry failed, though the entries that worked
    // stay applied.
    if (firstError) std::rethrow_exception(firstError);
}

void ArmBox::ApplyReward(const Ref<Net::Pet>& pet) {
    Global::Data::User().AddPet(pet);
}

std::vector<int> ArmBox::GetArmList(int rarity, int classType) {
    const auto& arms = Table::Reader().Arms;
    // The pair as asked for is the key, zeros included. A pair without weapons is cached as an
    // empty list and not searched again.
    const auto [cached, isNew] = armMap.try_emplace({rarity, classType});
    if (isNew)
        for (const auto [id, row] : arms)
            if ((classType == 0 || row.Type() == classType) && (rarity == 0 || row.Grade() == rarity))
                cached->second.push_back(id);

    // A copy is filtered, because the player may gain characters later. For grade 3 and type 0 the
    // cache keeps all weapons of grade 3, and each call drops those of characters not owned by
    // then.
    std::vector<int> weapons = cached->second;
    if (classType == 0)
        std::erase_if(weapons, [&](int id) {
            // A weapon type that CharType assigns to no character is dropped as well.
            const int* owner = Table::GenData().CharType.Find(arms[id].Type());
            return !owner || !Global::Data::User().CharacterInven().Contains(*owner);
        });
    return weapons;
}

}  // namespace App::Game
