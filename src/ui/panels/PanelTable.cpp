#include "ui/panels/PanelTable.h"

#include "engine/content/loader/SourceReader.h"
#include "ui/panels/base/BasePanel.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

// id, path, isAutoClose, isStop, isStopCamera, isAbleRage
constexpr UIPanelData ROWS[] = {
    {MAIN_PANEL, "UI/MainPanel", 0, 0, 0, 0},
    {GAME_INFO_PANEL, "UI/GameInfoPanel", 1, 1, 1, 1},
    {TERMS_PANEL, "UI/Common/TermsPanel", 0, 0, 0, 0},
    {OPEN_MENU_PANEL, "UI/OpenMenuPanel", 0, 0, 0, 0},
    {MAP_SELECTION_PANEL, "UI/MapSelectionPanel", 0, 0, 0, 0},
    {GAME_QUIT_PANEL, "UI/Common/GameQuitPanel", 1, 1, 0, 0},
    {POPUP_PANEL, "UI/Common/PopupPanel", 1, 1, 0, 1},
    {RESULT_POPUP_PANEL, "UI/Common/ResultPopupPanel", 1, 1, 0, 1},
    {ALERT_PANEL, "UI/Common/AlertPanel", 1, 1, 0, 1},
    {CHAET_PANEL, "UI/Common/CheatPanel", 1, 1, 0, 1},
    {GRADE_UP_PANEL, "UI/Common/GradeUpPanel", 1, 1, 0, 1},
    {COLLECTION_PANEL, "UI/Common/ColletionPanel", 1, 1, 0, 1},
    {HOTDEAL_PANEL, "UI/Shop/HotDealPanel", 1, 1, 1, 1},
    {RETRUN_PANEL, "UI/Common/ReturnPanel", 1, 1, 0, 1},
    {RETRUNED_PANEL, "UI/Common/ReturnedPanel", 1, 0, 1, 0},
    {ACCOUNT_INFO_PANEL, "UI/Account/AccountInfoPanel", 1, 1, 0, 1},
    {ACHI_PANEL, "UI/Achi/AchiPanel", 1, 1, 0, 1},
    {OFFLINE_REWARD_PANEL, "UI/Common/OfflineRewardPanel", 1, 0, 0, 1},
    {BOX_OPEN_PANEL, "UI/Shop/BoxOpenPanel", 1, 1, 0, 1},
    {OPTION_PANEL, "UI/Common/OptionPanel", 1, 1, 0, 1},
    {NICK_NAME_PANEL, "UI/Common/NickNamePanel", 1, 1, 0, 1},
    {SHORT_TIME_PANEL, "UI/Common/ShortTimeMsgPanel", 0, 0, 0, 0},
    {RETURN_KARMA_PANEL, "UI/Common/ReturnKarmaPanel", 1, 1, 1, 1},
    {COSUTME_INFO_PANEL, "UI/Character/CostumeInfoPanel", 1, 1, 1, 1},
    {AUTO_PREVENTION_POPUP_PANEL, "UI/Common/AutoPreventionPopupPanel", 1, 1, 1, 1},
    {RETURN_RESERVATION_PANEL, "UI/Common/ReturnReservationPanel", 1, 1, 0, 1},
    {ACCOUNT_LEVEL_INFO_PANEL, "UI/Account/AccountLevelInfoPanel", 1, 1, 0, 1},
    {REWARD_PANEL, "UI/Reward/RewardPanel", 1, 1, 1, 1},
    {QUIZ_PANEL, "UI/Reward/QuizPanel", 1, 1, 1, 1},
    {REWARD_INFO_PANEL, "UI/Reward/RewardInfoPanel", 1, 1, 1, 1},
    {FACEBOOK_SHARE_PANEL, "UI/Reward/FackbookSharePanel", 1, 1, 1, 1},
    {SHOP_PANEL, "UI/ShopPanel", 1, 1, 1, 1},
    {GAMESPEED_SHOP_PANEL, "UI/Shop/GameSpdSalePanel", 1, 1, 1, 1},
    {BUFF_SHOP_BUY_PANEL, "UI/Shop/BuffShopBuyPanel", 1, 1, 1, 1},
    {BUY_ITEM_INFO_PNAEL, "UI/Shop/BuyItemInfoPanel", 1, 1, 0, 1},
    {PVP_SHOP_SINGLE_INFO_PANEL, "UI/Shop/PvPShopSingleInfoPanel", 1, 1, 1, 1},
    {SINGLE_WEAPON_BUY_PANEL, "UI/Shop/SingleWeaponBuyPanel", 1, 1, 1, 1},
    {RAID_SHOP_SINGLE_INFO_PANEL, "UI/Shop/RaidShopSingleInfoPanel", 1, 1, 1, 1},
    {BUY_PACKAGE_INFO_PANEL, "UI/Shop/BuyPackageInfoPanel", 1, 1, 0, 1},
    {DUNGEON_PANEL, "UI/DgPanel", 1, 1, 1, 1},
    {DUNGEON_REWARD_INFO_PANEL, "UI/Dungeon/DgRewardInfoPanel", 1, 1, 1, 1},
    {DUNGEON_QUIT_PANEL, "UI/Dungeon/DgQuitPanel", 1, 0, 0, 1},
    {DUNGEON_FORK_PANEL, "UI/Dungeon/DgForkPanel", 0, 0, 0, 1},
    {DUNGEON_REWARD_RESET_PANEL, "UI/Dungeon/DgRewardResetPanel", 1, 0, 0, 0},
    {DUNGEON_CLEAR_PANEL, "UI/Dungeon/DgClearPanel", 0, 0, 0, 1},
    {DUNGEON_PARTY_SELECT_PANEL, "UI/Dungeon/DgPartyListPanel", 0, 0, 0, 1},
    {INFO_POPUP_PANEL, "UI/Dungeon/InfoPopupPanel", 1, 1, 1, 1},
    {DUNGEON_CLEAR_CHAIN_PANEL, "UI/Dungeon/DgClearChainPanel", 0, 0, 0, 1},
    {GUILD_PANEL, "UI/Guild/GuildPanel", 1, 1, 0, 1},
    {GUILD_CHATING_PANEL, "UI/Guild/GuildChatingPanel", 0, 0, 0, 0},
    {GUILD_CREATE_PANEL, "UI/Guild/GuildCreatePanel", 1, 1, 0, 1},
    {GUILD_REWARD_INFO_PANEL, "UI/Guild/GuildRewardInfoPanel", 1, 1, 0, 1},
    {GUILD_JOIN_PANEL, "UI/Guild/GuildJoinListPanel", 1, 1, 0, 1},
    {GUILD_INFO_PANEL, "UI/Guild/GuildInfoPanel", 1, 1, 0, 1},
    {GUILD_COMMON_PANEL, "UI/Guild/GuildCommonPanel", 1, 1, 0, 1},
    {GUILD_USER_INFO_PANEL, "UI/Guild/GuildUserInfoPanel", 1, 1, 0, 1},
    {GUILD_MSG_PANEL, "UI/Guild/GuildMsgPanel", 1, 1, 0, 1},
    {GOLDEN_BELL_SHOP_PANEL, "UI/Guild/GoldenBellPanel", 1, 1, 1, 1},
    {GOLDEN_BELL_BUY_PANEL, "UI/Guild/GoldenBuyPanel", 1, 1, 1, 1},
    {GUILD_GOLD_INFO_PANEL, "UI/Guild/HelpInfoPanel", 1, 1, 1, 1},
    {GUILD_DONATION_PANEL, "UI/Guild/DonationPanel", 1, 1, 1, 1},
    {GUILD_EVENT_ALARM_PANEL, "UI/Guild/GuildEventAlarmPanel", 1, 1, 1, 1},
    {GUILD_ORE_CHALLENGE_PANEL, "UI/Guild/GuildOreChallengePanel", 1, 1, 1, 1},
    {PVP_PANEL, "UI/PvP/PvPInfoPanel", 1, 1, 1, 1},
    {PVP_MAIN_PANEL, "UI/PvP/PvPMainPanel", 0, 0, 0, 0},
    {PVP_TICKET_BUY_PANEL, "UI/PvP/PvPTicketBuyPanel", 1, 1, 1, 1},
    {PVP_RESULT_PANEL, "UI/PvP/PvPResultPanel", 0, 1, 1, 1},
    {WEAPON_SELECT_PANEL, "UI/Weapon/WeaponSetSelecter", 0, 0, 0, 0},
    {WEAPON_SAVE_PANEL, "UI/Weapon/WeaponSavePanel", 1, 1, 1, 1},
    {WEAPON_UPGRADE_PANEL, "UI/Weapon/WeaponUpPanel", 1, 1, 0, 1},
    {WEAPONTRANS_PANEL, "UI/Weapon/WeaponTransPanel", 1, 1, 1, 1},
    {WEAPON_MYTHIC_PANEL, "UI/Weapon/WeaponCraftPanel", 1, 1, 1, 1},
    {WEAPON_MYTHIC_GET_DUSTS_PANEL, "UI/Weapon/WeaponCraftSalvagePanel", 1, 1, 0, 1},
    {RANK_PANEL, "UI/Rank/RankInfoPanel", 1, 1, 1, 1},
    {NETWORK_NOT_REACHED, "UI/Common/PopupPanel", 1, 1, 0, 1},
    {APPLICATION_QUIT, "UI/Common/PopupPanel", 1, 1, 0, 1},
    {APPLICATION_UPGRADE, "UI/Common/PopupPanel", 1, 1, 0, 1},
    {CONNECTING_PANEL, "UI/Common/ConnectPanel", 0, 1, 1, 1},
    {SMALL_CONNECTING_PANEL, "UI/Common/SmallConnectPanel", 1, 1, 1, 1},
    {CONFRIM_PANEL, "UI/Common/ConfirmPanel", 1, 1, 1, 1},
    {BLOCK_PANEL, "UI/Common/BlockPanel", 1, 1, 1, 1},
    {SYSTEM_POPUP_PANEL, "UI/Common/SystemPopupPanel", 0, 0, 0, 0},
    {MIMICEVENT_POPUP_PANEL, "UI/Common/MimicEventPopupPanel", 0, 0, 0, 0},
    {GOODNIGHT_SHOP_PANEL, "UI/Goodnight/GoodnightShopPanel", 1, 0, 0, 0},
    {GOODNIGHT_PANEL, "UI/Goodnight/GoodnightPanel", 0, 0, 0, 0},
    {GOODNIGHT_OUT_PANEL, "UI/Goodnight/GoodnightOutPanel", 0, 0, 0, 0},
    {GOODNIGHT_INFO_PANEL, "UI/Goodnight/GoodnightInfoPanel", 1, 0, 0, 0},
    {RAID_PANEL, "UI/Raid/RaidPanel", 1, 1, 1, 1},
    {RAID_MAIN_PANEL, "UI/Raid/RaidMainPanel", 0, 0, 0, 0},
    {RAID_INFO_PANEL, "UI/Raid/RaidInfoPanel", 1, 1, 1, 1},
    {RAID_DAMAGE_RANK_PANEL, "UI/Raid/RaidDamageRankPanel", 1, 1, 1, 1},
    {RAID_DAMAGE_RANK_PARTY_PANEL, "UI/Raid/RaidDamageRankPartyDetailPanel", 1, 1, 1, 1},
    {RAID_RESULT_PANEL, "UI/Raid/RaidResultPanel", 0, 1, 1, 1},
    {CK_PANEL, "UI/CapsuleKingdom/CKPanel", 1, 1, 1, 1},
    {CK_PARTY_PANEL, "UI/CapsuleKingdom/CKPartyListPanel", 1, 1, 1, 1},
    {CK_MAIN_PANEL, "UI/CapsuleKingdom/CKMainPanel", 0, 0, 0, 0},
    {CK_RESULT_PANEL, "UI/CapsuleKingdom/CKResultPanel", 0, 1, 1, 1},
    {CK_INFO_PANEL, "UI/CapsuleKingdom/CKInfoPanel", 1, 1, 1, 1},
    {CK_REWARD_INFO_PANEL, "UI/CapsuleKingdom/CKWeaponPoolPanel", 1, 1, 1, 1},
    {EVENT_PANEL, "UI/Event/EventPanel", 1, 1, 1, 1},
    {EVENT_REWARD_INFO_PANEL, "UI/Event/EventRewardInfoPanel", 1, 1, 1, 1},
    {EVENT_PAYMENT_INFO_PANEL, "UI/Event/PaymentInfoPanel", 1, 1, 1, 1},
    {EVENT_ONEDAY_INFO_PANEL, "UI/Event/OneDayInfoPanel", 1, 1, 1, 1},
    {PLANET_FUEL_BUY_PANEL, "UI/Planet/PlanetFuelBuyPanel", 1, 0, 0, 0},
    {PET_CHANGE_DRUG_PANEL, "UI/Pet/PetChangeEffectPanel", 1, 0, 0, 0},
    {PET_RELEASE_PANEL, "UI/Pet/PetReleasePanel", 1, 0, 0, 0},
    {PET_INFO_PANEL, "UI/Pet/PetInfoPanel", 1, 1, 0, 1},
    {REWARD_INVENTORY_PANEL, "UI/Reward/RewardInventoryPanel", 0, 0, 0, 0},
    {EGG_OPEN_PANEL, "UI/Reward/EggOpenPanel", 1, 1, 0, 1},
    {MAIN_LUCKY_COIN_PANEL, "UI/MainLuckyCoinPanel", 1, 1, 1, 1},
    {PARTY_SELECT_PANEL, "UI/PartyListPanel", 0, 0, 0, 1},
    {BLACKOUT_PANEL, "UI/BlackoutPanel", 0, 0, 0, 0},
    {MAP_CLEAN_UP_PANEL, "UI/Reward/MapCleanUpPanel", 0, 0, 0, 0},
    {MISSION_PANEL, "UI/Mission/MissionPanel", 1, 1, 0, 1},
    {MISSION_IN_PROGRESS_PANEL, "UI/Mission/MissionInProgressPanel", 1, 1, 0, 1},
    {MISSION_RESET_PANEL, "UI/Mission/MissionListResetPopupPanel", 1, 1, 0, 1},
    {MISSION_PELLORAN_PANEL, "UI/Mission/MissionPelloranPanel", 1, 1, 0, 1},
    {NICK_PROHIBIT_PANEL, "UI/Common/NickProhibitPanel", 1, 1, 0, 1},
    {STARTDASH_PANEL, "UI/Event/EventStartDash", 1, 1, 1, 1},
    {STARTDASH_REWARD_INFO_PANEL, "UI/Event/EventStartDashRewardInfoPanel", 1, 1, 1, 1},
    {STARTSTAGE_PANEL, "UI/StartStage", 0, 0, 0, 0},
    {MINE_DEFENCE_SETTING_PANEL, "UI/MineDefense/MineDefensePanel", 1, 1, 1, 1},
    {MINE_DEFENCE_MAIN_PANEL, "UI/MineDefense/MineDefenseMainPanel", 0, 0, 1, 1},
    {MINE_DEFENCE_RESULT_PANEL, "UI/MineDefense/MineDefenseResultPanel", 0, 1, 1, 1},
    {MINE_DEFENCE_REWARD_INFO_PANEL, "UI/MineDefense/MineDefenseDailyRewardInfoPanel", 1, 1, 1, 1},
    {MINE_DEFENCE_BUY_SLOT_ITEM_PANEL, "UI/MineDefense/MineDefenseSlotItemBuyPanel", 1, 1, 1, 1},
    {MINE_DEFENCE_RANK_REWARD_INFO_PANEL, "UI/Common/RewardPopupPanel", 1, 1, 1, 1},
    {MINE_DEFENCE_RANK_INFO_PANEL, "UI/MineDefense/MineDefenseRankInfoPanel", 1, 1, 1, 1},
    {MINE_DEFENCE_RANK_PARTY_DETAIL_PANEL, "UI/MineDefense/MineDefenseRankPartyDetailPanel", 1, 1, 1, 1},
    {CAVE_GOODS_PANEL, "UI/Cave/CaveGoodsPanel", 1, 1, 1, 1},
    {CAVE_SETTING_PANEL, "UI/Cave/CaveSettingPanel", 1, 1, 1, 1},
    {CAVE_RESULT_PANEL, "UI/Cave/CaveResultPanel", 0, 1, 1, 1},
    {CAVE_RANK_INFO_PANEL, "UI/Cave/CaveRankInfoPanel", 1, 1, 1, 1},
    {CAVE_MAIN_PANEL, "UI/Cave/CaveMainPanel", 0, 0, 1, 1},
    {CAVE_RANK_PARTY_DETAIL_PANEL, "UI/Cave/CaveRankPartyDetailPanel", 1, 1, 1, 1},
    {ACCOUNT_CK_SEASON_DETAIL_PANEL, "UI/Account/AccountCKSeasonPopupPanel", 1, 1, 1, 1},
    {RATE_INFO_PANEL, "UI/Percent/CommonPercentInfoPanel", 1, 1, 0, 1},
    {DAILY_QUEST_PANEL, "UI/Quest/QuestPanel", 1, 1, 1, 1},
    {DUNGEON_MAIN_PANEL, "UI/Dungeon/DgMainPanel", 0, 0, 0, 0},
    {DUNGEON_JOIN_PANEL, "UI/Dungeon/DgJoinPanel", 0, 0, 0, 0},
};

bool IsPanelClass(const SourceComponent& component) {
    for (const TypeInfo* type = TypeInfo::Find(component.element.tag); type; type = type->base)
        if (type == &BasePanel::StaticType()) return true;
    return false;
}

}  // namespace

std::span<const UIPanelData> PanelTable::Rows() {
    return ROWS;
}

const UIPanelData* PanelTable::Find(Enum::UI_PANEL id) {
    const auto row = std::ranges::find(ROWS, id, &UIPanelData::id);
    return row == std::end(ROWS) ? nullptr : row;
}

bool PanelTable::IsBuilt(const UIPanelData& row) {
    SourceReader reader;
    return reader.FindPath(row.path) && std::ranges::any_of(reader.Read(row.path).components, IsPanelClass);
}

}  // namespace App::UI
