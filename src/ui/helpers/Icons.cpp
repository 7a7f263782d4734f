/*
 * Finds sprite names for assets and rewards in constant tables. Each public function picks a
 * column of ASSET_ICONS or REWARD_ICONS, and a kind without a row there is looked up in
 * SHARED_ICONS. Weapons have no row: their name is built from the grade. Shop buffs have none
 * either and take their icon from the Shop table. The small and common variants for rewards differ
 * from the others only in the weapon format they pass on.
 */
#include "ui/helpers/Icons.h"

#include "tables/rows/CArmsBox.h"
#include "tables/rows/CShop.h"

namespace Util {

using App::Enum::ASSET;
using App::Enum::REWARD_TYPE;

namespace {

// One row for an asset with its two icons; the public functions choose between them with a pointer
// to the member. A row here hides any entry for the same asset in SHARED_ICONS.
struct AssetIcons {
    ASSET asset;
    const char *held, *common;
};

constexpr AssetIcons ASSET_ICONS[] = {
    {ASSET::GOLD, "icon_gold_01", "icon_gold_01"},
    {ASSET::DIAMOND, "icon_dia_01", "icon_dia_01"},
    {ASSET::KARMA, "icon_spirit_01", ""},
    {ASSET::STONE, "icon_wstone_01", "icon_wup_01"},
    {ASSET::DUNGEON_KEY, "icon_key01", ""},
    {ASSET::PVP_COIN, "icon_pcoin01", "icon_pcoin02"},
    {ASSET::RAID_POINT, "icon_Rcoin02", "icon_Rcoin02"},
    {ASSET::GOODNIGHT_TICKET, "icon_ticket_gn01", "icon_ticket_gn01"},
    {ASSET::WEAPON_TRANS_TICKET, "icon_ticket_fish", "icon_ticket_cw01"},
    {ASSET::GUILD_GOLD, "icon_guildgold_01", ""},
    {ASSET::REBORN_TICKET, "icon_ticket_cb01", "icon_ticket_cb01"},
    {ASSET::MAP_TICKET, "icon_fuel", "icon_fuel"},
    {ASSET::REBORN_KARMA_X10_BUFF_ITEM, "icon_ticket_expx10", "icon_ticket_expx10"},
    {ASSET::MINE_TICKET, "", "icon_ticket_minedefense_01"},
    {ASSET::MINE_REVIVAL, "", "icon_ticket_minedefense_02"},
    {ASSET::FREE_DIAMOND, "icon_dia_01", "icon_dia_01"},
};

// The reward counterpart of AssetIcons. A reward needs a row here when its shop icon differs from
// the plain one: CAVE_STONE is also in SHARED_ICONS, but only this row gives it "icon_pstone_01"
// in the shop.
struct RewardIcons {
    REWARD_TYPE type;
    const char *plain, *shop;
};

constexpr RewardIcons REWARD_ICONS[] = {
    {REWARD_TYPE::STONE, "icon_wup_01", "icon_wstone_01"},
    {REWARD_TYPE::DIAMOND, "icon_dia_01", "icon_dia_01"},
    {REWARD_TYPE::FREE_DIAMOND, "icon_dia_01", "icon_dia_01"},
    {REWARD_TYPE::GOLD, "icon_gold_01", "icon_gold_02"},
    {REWARD_TYPE::DUNGEON_TICKET, "icon_key01", "icon_key01"},
    {REWARD_TYPE::PVP_TICKET, "icon_pvp01", "icon_pvp01"},
    {REWARD_TYPE::PVP_COIN, "icon_pcoin02", "icon_honor_01"},
    {REWARD_TYPE::RAID_POINT, "icon_Rcoin02", "icon_raid_01"},
    {REWARD_TYPE::GOODNIGHT_TICKET, "icon_ticket_gn01", "icon_ticket_cake"},
    {REWARD_TYPE::WEAPON_TRANS_TICKET, "icon_ticket_cw01", "icon_ticket_fish"},
    {REWARD_TYPE::REBORN_TICKET, "icon_ticket_cb01", "icon_ticket_cb"},
    {REWARD_TYPE::MAP_TICKET, "icon_fuel", "icon_fuel_01"},
    {REWARD_TYPE::REBORN_KARMA_X10_BUFF_ITEM, "icon_ticket_expx10", "icon_ticket_expx10"},
    {REWARD_TYPE::MINE_TICKET, "icon_ticket_minedefense_01", "icon_ticket_minedefense_01"},
    {REWARD_TYPE::MINE_REVIVAL, "icon_ticket_minedefense_02", "icon_ticket_minedefense_02"},
    {REWARD_TYPE::CAVE_STONE, "icon_pup_01", "icon_pstone_01"},
    {REWARD_TYPE::RETURN_USER_KARMA, "icon_spirit_01", "icon_goods_01"},
};

// These have the same number as an asset and as a reward, and one icon for all uses.
constexpr std::pair<ASSET, const char*> SHARED_ICONS[] = {
    {ASSET::MISSION_BOX_TICKET, "icon_mission_box_ticket"},
    {ASSET::MISSION_COIN, "icon_mission_coin_01"},
    {ASSET::MISSION_RESET_TICKET, "icon_mission_reset_ticket"},
    {ASSET::RED_KARMA, "icon_craft_0201"},
    {ASSET::BLUE_KARMA, "icon_craft_0202"},
    {ASSET::KARMA_PIECE, "icon_craft_0301"},
    {ASSET::DRAGON_FOOD_1, "icon_dragon_food_01"},
    {ASSET::RED_TRANSSEAL, "icon_spirit_02"},
    {ASSET::BLUE_TRANSSEAL, "icon_spirit_03"},
    {ASSET::HOLY_STONE, "icon_dia_99"},
    {ASSET::GIFT_POINT, "icon_ticket_guildgift_01"},
    {ASSET::CAVE_TICKET, "icon_ticket_cave_01"},
    {ASSET::CAVE_PIECE, "icon_cave_piece_01"},
    {ASSET::CAVE_MILEAGE, "icon_cave_coin_01"},
    {ASSET::CAVE_STONE, "icon_pup_01"},
    {ASSET::EVENT_COIN_1, "icon_ticket_event_01"},
    {ASSET::EVENT_COIN_2, "icon_ticket_event_02"},
    {ASSET::EVENT_COIN_3, "icon_ticket_event_03"},
    {ASSET::EVENT_COIN_4, "icon_ticket_event_04"},
    {ASSET::EVENT_COIN_5, "icon_ticket_event_04"},
    {ASSET::EVENT_COIN_6, "icon_ticket_event_04"},
    {ASSET::EVENT_COIN_7, "icon_ticket_event_04"},
    {ASSET::EVENT_COIN_8, "icon_ticket_event_01"},
    {ASSET::EVENT_COIN_9, "icon_ticket_event_05"},
    {ASSET::EVENT_COIN_10, "icon_ticket_event_06"},
    {ASSET::EVENT_COIN_11, "icon_ticket_event_07"},
};

// The last resort of both IconOf look-ups; a kind that is not listed here either gives the empty
// name.
std::string SharedIcon(ASSET asset) {
    for (const auto& [kind, icon] : SHARED_ICONS)
        if (kind == asset) return icon;
    return {};
}

// `use` names the column to read, &AssetIcons::held or &AssetIcons::common. The first matching row
// decides, whatever that column holds; only an asset without a row goes on to the shared icons.
std::string IconOf(ASSET asset, const char* AssetIcons::*use) {
    for (const AssetIcons& icons : ASSET_ICONS)
        if (icons.asset == asset) return icons.*use;
    return SharedIcon(asset);
}

// Arms and weapons are settled before the tables: grade 3 with WEAPON_ICON gives
// "icon_weapon_grade_03", and a grade of 0 or less gives the empty name. For other types the grade
// is ignored.
std::string IconOf(REWARD_TYPE type, const char* RewardIcons::*use, const char* weaponFormat, int weaponGrade) {
    if (type == REWARD_TYPE::ARMS || type == REWARD_TYPE::WEAPON)
        return weaponGrade > 0 ? Text::Format(weaponFormat, weaponGrade) : "";
    for (const RewardIcons& icons : REWARD_ICONS)
        if (icons.type == type) return icons.*use;
    // The cast keeps the number and changes only the enum. It finds the right icon because the
    // shared kinds have equal numbers in both enums; a kind whose numbers differ must go into the
    // two separate tables instead.
    return SharedIcon(static_cast<ASSET>(type));
}

constexpr const char* WEAPON_ICON = "icon_weapon_grade_{0:00}";
constexpr const char* SMALL_WEAPON_ICON = "weapon_grade_{0:00}";

// `index` is a Shop row's id for a buff and a weapon's grade for the rest. The heap of stones has
// to be handled before IconOf, whose table would give the single "icon_wstone_01".
std::string ShopIconOf(REWARD_TYPE type, const char* weaponFormat, int index, bool group) {
    if (type == REWARD_TYPE::SHOP_BUFF) return Table::Reader().Shop[index].IconName();
    if (type == REWARD_TYPE::STONE && group) return "icon_wstone_02";
    return IconOf(type, &RewardIcons::shop, weaponFormat, index);
}

}  // namespace

std::string GetAssetTypeIconName(ASSET asset) {
    return IconOf(asset, &AssetIcons::held);
}

std::string GetAssetTypeCommonIconName(ASSET asset) {
    return IconOf(asset, &AssetIcons::common);
}

std::string GetRewardTypeIconName(REWARD_TYPE type, int weaponGrade) {
    return IconOf(type, &RewardIcons::plain, WEAPON_ICON, weaponGrade);
}

std::string GetRewardTypeCommonIconName(REWARD_TYPE type, int weaponGrade) {
    return IconOf(type, &RewardIcons::plain, SMALL_WEAPON_ICON, weaponGrade);
}

std::string GetRewardTypeShopIconName(REWARD_TYPE type, int index, bool group) {
    return ShopIconOf(type, WEAPON_ICON, index, group);
}

std::string GetRewardTypeSmallShopIconName(REWARD_TYPE type, int index, bool group) {
    return ShopIconOf(type, SMALL_WEAPON_ICON, index, group);
}

// For the contents of a box. CAVE_STONE leaves the shop column here and shows its plain
// "icon_pup_01"; apart from buffs, the other types take the usual shop icon.
std::string GetRewardTypeShopIconName(REWARD_TYPE type, const TBL::Data::CArmsBox& boxRow, int index, bool group) {
    if (type == REWARD_TYPE::CAVE_STONE) return GetRewardTypeIconName(type);
    if (type != REWARD_TYPE::SHOP_BUFF) return GetRewardTypeShopIconName(type, index, group);

    constexpr int PLAIN_GOODS = 15;
    // The buff's Shop row is looked for in this order: `index` if the table has it, then the first
    // class type of the box row, then PLAIN_GOODS when the box row is empty.
    const int shopId = Table::Reader().Shop.Contains(index) ? index : boxRow ? boxRow.ClassType(0) : PLAIN_GOODS;
    // PLAIN_GOODS has a fixed icon, however the id was arrived at, so an `index` of 15 ends here
    // as well and that Shop row's own icon name is not read.
    return shopId == PLAIN_GOODS ? "icon_goods_09" : GetRewardTypeShopIconName(type, shopId);
}

}  // namespace Util
