/*
 * Holds the table of panels and the look-ups over it. Each row joins an id and a resource path to
 * the effects of that panel, and the table is a constant of the program, so nothing has to be
 * filled in before use. Rows gives the whole table and Find a single row by id. IsBuilt goes on
 * from a row to the source at its path, and asks IsPanelClass about the components found there.
 */
#include "ui/panels/PanelTable.h"

#include "engine/content/loader/SourceReader.h"
#include "ui/panels/base/BasePanel.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;
using enum PanelKind;

// The preset with all four flags off; the kind isn't named, so it stays SCREEN. A row takes it
// whole and can't alter one member beside it. A panel that differs in a single flag needs a list
// of its own, as DUNGEON_FORK_PANEL has, which turns off three and leaves isAbleRage true.
constexpr PanelEffects NOTHING{.isAutoClose = false, .isStop = false, .isStopCamera = false, .isAbleRage = false};
// The flags of NOTHING with the kind NOTICE. Kind and flags are separate: GUILD_EVENT_ALARM_PANEL
// is a NOTICE too, but its row names only the kind, so its four flags stay true, and TOAST would
// not be the same there.
constexpr PanelEffects TOAST{
    .isAutoClose = false, .isStop = false, .isStopCamera = false, .isAbleRage = false, .kind = NOTICE};

// A row has one part for each base of UIPanelData: the inner braces give id and path, what follows
// gives the effects. Without a second part the defaults hold, so HOTDEAL_PANEL has four true flags
// and the kind SCREEN; GAME_QUIT_PANEL turns off isStopCamera and isAbleRage and keeps the other
// two true. Named members must stand in the order PanelEffects declares them, or the row doesn't
// compile. A path doesn't identify a row: POPUP_PANEL and APPLICATION_QUIT share one, yet the
// first is a MESSAGE and the second a SCREEN.
constexpr UIPanelData ROWS[] = {
    {{MAIN_PANEL, "UI/MainPanel"}, NOTHING},
    {{GAME_INFO_PANEL, "UI/GameInfoPanel"}},
    {{TERMS_PANEL, "UI/Common/TermsPanel"}, NOTHING},
    {{OPEN_MENU_PANEL, "UI/OpenMenuPanel"}, NOTHING},
    {{MAP_SELECTION_PANEL, "UI/MapSelectionPanel"}, NOTHING},
    {{GAME_QUIT_PANEL, "UI/Common/GameQuitPanel"}, {.isStopCamera = false, .isAbleRage = false}},
    {{POPUP_PANEL, "UI/Common/PopupPanel"}, {.isStopCamera = false, .kind = MESSAGE}},
    {{RESULT_POPUP_PANEL, "UI/Common/ResultPopupPanel"}, {.isStopCamera = false, .kind = MESSAGE}},
    {{ALERT_PANEL, "UI/Common/AlertPanel"}, {.isStopCamera = false}},
    {{CHAET_PANEL, "UI/Common/CheatPanel"}, {.isStopCamera = false}},
    {{GRADE_UP_PANEL, "UI/Common/GradeUpPanel"}, {.isStopCamera = false}},
    {{COLLECTION_PANEL, "UI/Common/ColletionPanel"}, {.isStopCamera = false}},
    {{HOTDEAL_PANEL, "UI/Shop/HotDealPanel"}},
    {{RETRUN_PANEL, "UI/Common/ReturnPanel"}, {.isStopCamera = false}},
    {{RETRUNED_PANEL, "UI/Common/ReturnedPanel"}, {.isStop = false, .isAbleRage = false}},
    {{ACCOUNT_INFO_PANEL, "UI/Account/AccountInfoPanel"}, {.isStopCamera = false}},
    {{ACHI_PANEL, "UI/Achi/AchiPanel"}, {.isStopCamera = false}},
    {{OFFLINE_REWARD_PANEL, "UI/Common/OfflineRewardPanel"}, {.isStop = false, .isStopCamera = false}},
    {{BOX_OPEN_PANEL, "UI/Shop/BoxOpenPanel"}, {.isStopCamera = false}},
    {{OPTION_PANEL, "UI/Common/OptionPanel"}, {.isStopCamera = false}},
    {{NICK_NAME_PANEL, "UI/Common/NickNamePanel"}, {.isStopCamera = false}},
    {{SHORT_TIME_PANEL, "UI/Common/ShortTimeMsgPanel"}, TOAST},
    {{RETURN_KARMA_PANEL, "UI/Common/ReturnKarmaPanel"}},
    {{COSUTME_INFO_PANEL, "UI/Character/CostumeInfoPanel"}},
    {{AUTO_PREVENTION_POPUP_PANEL, "UI/Common/AutoPreventionPopupPanel"}},
    {{RETURN_RESERVATION_PANEL, "UI/Common/ReturnReservationPanel"}, {.isStopCamera = false}},
    {{ACCOUNT_LEVEL_INFO_PANEL, "UI/Account/AccountLevelInfoPanel"}, {.isStopCamera = false}},
    {{REWARD_PANEL, "UI/Reward/RewardPanel"}},
    {{QUIZ_PANEL, "UI/Reward/QuizPanel"}},
    {{REWARD_INFO_PANEL, "UI/Reward/RewardInfoPanel"}, {.kind = MESSAGE}},
    {{FACEBOOK_SHARE_PANEL, "UI/Reward/FackbookSharePanel"}},
    {{SHOP_PANEL, "UI/ShopPanel"}},
    {{GAMESPEED_SHOP_PANEL, "UI/Shop/GameSpdSalePanel"}},
    {{BUFF_SHOP_BUY_PANEL, "UI/Shop/BuffShopBuyPanel"}},
    {{BUY_ITEM_INFO_PNAEL, "UI/Shop/BuyItemInfoPanel"}, {.isStopCamera = false}},
    {{PVP_SHOP_SINGLE_INFO_PANEL, "UI/Shop/PvPShopSingleInfoPanel"}},
    {{SINGLE_WEAPON_BUY_PANEL, "UI/Shop/SingleWeaponBuyPanel"}},
    {{RAID_SHOP_SINGLE_INFO_PANEL, "UI/Shop/RaidShopSingleInfoPanel"}},
    {{BUY_PACKAGE_INFO_PANEL, "UI/Shop/BuyPackageInfoPanel"}, {.isStopCamera = false}},
    {{DUNGEON_PANEL, "UI/DgPanel"}},
    {{DUNGEON_REWARD_INFO_PANEL, "UI/Dungeon/DgRewardInfoPanel"}},
    {{DUNGEON_QUIT_PANEL, "UI/Dungeon/DgQuitPanel"}, {.isStop = false, .isStopCamera = false}},
    {{DUNGEON_FORK_PANEL, "UI/Dungeon/DgForkPanel"}, {.isAutoClose = false, .isStop = false, .isStopCamera = false}},
    {{DUNGEON_REWARD_RESET_PANEL, "UI/Dungeon/DgRewardResetPanel"},
     {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{DUNGEON_CLEAR_PANEL, "UI/Dungeon/DgClearPanel"}, {.isAutoClose = false, .isStop = false, .isStopCamera = false}},
    {{DUNGEON_PARTY_SELECT_PANEL, "UI/Dungeon/DgPartyListPanel"},
     {.isAutoClose = false, .isStop = false, .isStopCamera = false}},
    {{INFO_POPUP_PANEL, "UI/Dungeon/InfoPopupPanel"}},
    {{DUNGEON_CLEAR_CHAIN_PANEL, "UI/Dungeon/DgClearChainPanel"},
     {.isAutoClose = false, .isStop = false, .isStopCamera = false}},
    {{GUILD_PANEL, "UI/Guild/GuildPanel"}, {.isStopCamera = false}},
    {{GUILD_CHATING_PANEL, "UI/Guild/GuildChatingPanel"}, NOTHING},
    {{GUILD_CREATE_PANEL, "UI/Guild/GuildCreatePanel"}, {.isStopCamera = false}},
    {{GUILD_REWARD_INFO_PANEL, "UI/Guild/GuildRewardInfoPanel"}, {.isStopCamera = false}},
    {{GUILD_JOIN_PANEL, "UI/Guild/GuildJoinListPanel"}, {.isStopCamera = false}},
    {{GUILD_INFO_PANEL, "UI/Guild/GuildInfoPanel"}, {.isStopCamera = false}},
    {{GUILD_COMMON_PANEL, "UI/Guild/GuildCommonPanel"}, {.isStopCamera = false}},
    {{GUILD_USER_INFO_PANEL, "UI/Guild/GuildUserInfoPanel"}, {.isStopCamera = false}},
    {{GUILD_MSG_PANEL, "UI/Guild/GuildMsgPanel"}, {.isStopCamera = false}},
    {{GOLDEN_BELL_SHOP_PANEL, "UI/Guild/GoldenBellPanel"}},
    {{GOLDEN_BELL_BUY_PANEL, "UI/Guild/GoldenBuyPanel"}},
    {{GUILD_GOLD_INFO_PANEL, "UI/Guild/HelpInfoPanel"}},
    {{GUILD_DONATION_PANEL, "UI/Guild/DonationPanel"}},
    {{GUILD_EVENT_ALARM_PANEL, "UI/Guild/GuildEventAlarmPanel"}, {.kind = NOTICE}},
    {{GUILD_ORE_CHALLENGE_PANEL, "UI/Guild/GuildOreChallengePanel"}},
    {{PVP_PANEL, "UI/PvP/PvPInfoPanel"}},
    {{PVP_MAIN_PANEL, "UI/PvP/PvPMainPanel"}, NOTHING},
    {{PVP_TICKET_BUY_PANEL, "UI/PvP/PvPTicketBuyPanel"}},
    {{PVP_RESULT_PANEL, "UI/PvP/PvPResultPanel"}, {.isAutoClose = false}},
    {{WEAPON_SELECT_PANEL, "UI/Weapon/WeaponSetSelecter"}, NOTHING},
    {{WEAPON_SAVE_PANEL, "UI/Weapon/WeaponSavePanel"}},
    {{WEAPON_UPGRADE_PANEL, "UI/Weapon/WeaponUpPanel"}, {.isStopCamera = false}},
    {{WEAPONTRANS_PANEL, "UI/Weapon/WeaponTransPanel"}},
    {{WEAPON_MYTHIC_PANEL, "UI/Weapon/WeaponCraftPanel"}},
    {{WEAPON_MYTHIC_GET_DUSTS_PANEL, "UI/Weapon/WeaponCraftSalvagePanel"}, {.isStopCamera = false}},
    {{RANK_PANEL, "UI/Rank/RankInfoPanel"}},
    {{NETWORK_NOT_REACHED, "UI/Common/PopupPanel"}, {.isStopCamera = false, .kind = MESSAGE}},
    {{APPLICATION_QUIT, "UI/Common/PopupPanel"}, {.isStopCamera = false}},
    {{APPLICATION_UPGRADE, "UI/Common/PopupPanel"}, {.isStopCamera = false}},
    {{CONNECTING_PANEL, "UI/Common/ConnectPanel"}, {.isAutoClose = false, .kind = BUSY}},
    {{SMALL_CONNECTING_PANEL, "UI/Common/SmallConnectPanel"}, {.kind = BUSY}},
    {{CONFRIM_PANEL, "UI/Common/ConfirmPanel"}, {.kind = MESSAGE}},
    {{BLOCK_PANEL, "UI/Common/BlockPanel"}},
    {{SYSTEM_POPUP_PANEL, "UI/Common/SystemPopupPanel"}, TOAST},
    {{MIMICEVENT_POPUP_PANEL, "UI/Common/MimicEventPopupPanel"}, TOAST},
    {{GOODNIGHT_SHOP_PANEL, "UI/Goodnight/GoodnightShopPanel"},
     {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{GOODNIGHT_PANEL, "UI/Goodnight/GoodnightPanel"}, NOTHING},
    {{GOODNIGHT_OUT_PANEL, "UI/Goodnight/GoodnightOutPanel"}, NOTHING},
    {{GOODNIGHT_INFO_PANEL, "UI/Goodnight/GoodnightInfoPanel"},
     {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{RAID_PANEL, "UI/Raid/RaidPanel"}},
    {{RAID_MAIN_PANEL, "UI/Raid/RaidMainPanel"}, NOTHING},
    {{RAID_INFO_PANEL, "UI/Raid/RaidInfoPanel"}},
    {{RAID_DAMAGE_RANK_PANEL, "UI/Raid/RaidDamageRankPanel"}},
    {{RAID_DAMAGE_RANK_PARTY_PANEL, "UI/Raid/RaidDamageRankPartyDetailPanel"}},
    {{RAID_RESULT_PANEL, "UI/Raid/RaidResultPanel"}, {.isAutoClose = false}},
    {{CK_PANEL, "UI/CapsuleKingdom/CKPanel"}},
    {{CK_PARTY_PANEL, "UI/CapsuleKingdom/CKPartyListPanel"}},
    {{CK_MAIN_PANEL, "UI/CapsuleKingdom/CKMainPanel"}, NOTHING},
    {{CK_RESULT_PANEL, "UI/CapsuleKingdom/CKResultPanel"}, {.isAutoClose = false}},
    {{CK_INFO_PANEL, "UI/CapsuleKingdom/CKInfoPanel"}},
    {{CK_REWARD_INFO_PANEL, "UI/CapsuleKingdom/CKWeaponPoolPanel"}},
    {{EVENT_PANEL, "UI/Event/EventPanel"}},
    {{EVENT_REWARD_INFO_PANEL, "UI/Event/EventRewardInfoPanel"}},
    {{EVENT_PAYMENT_INFO_PANEL, "UI/Event/PaymentInfoPanel"}},
    {{EVENT_ONEDAY_INFO_PANEL, "UI/Event/OneDayInfoPanel"}},
    {{PLANET_FUEL_BUY_PANEL, "UI/Planet/PlanetFuelBuyPanel"},
     {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{PET_CHANGE_DRUG_PANEL, "UI/Pet/PetChangeEffectPanel"},
     {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{PET_RELEASE_PANEL, "UI/Pet/PetReleasePanel"}, {.isStop = false, .isStopCamera = false, .isAbleRage = false}},
    {{PET_INFO_PANEL, "UI/Pet/PetInfoPanel"}, {.isStopCamera = false}},
    {{REWARD_INVENTORY_PANEL, "UI/Reward/RewardInventoryPanel"}, NOTHING},
    {{EGG_OPEN_PANEL, "UI/Reward/EggOpenPanel"}, {.isStopCamera = false}},
    {{MAIN_LUCKY_COIN_PANEL, "UI/MainLuckyCoinPanel"}},
    {{PARTY_SELECT_PANEL, "UI/PartyListPanel"}, {.isAutoClose = false, .isStop = false, .isStopCamera = false}},
    {{BLACKOUT_PANEL, "UI/BlackoutPanel"}, NOTHING},
    {{MAP_CLEAN_UP_PANEL, "UI/Reward/MapCleanUpPanel"}, NOTHING},
    {{MISSION_PANEL, "UI/Mission/MissionPanel"}, {.isStopCamera = false}},
    {{MISSION_IN_PROGRESS_PANEL, "UI/Mission/MissionInProgressPanel"}, {.isStopCamera = false}},
    {{MISSION_RESET_PANEL, "UI/Mission/MissionListResetPopupPanel"}, {.isStopCamera = false}},
    {{MISSION_PELLORAN_PANEL, "UI/Mission/MissionPelloranPanel"}, {.isStopCamera = false}},
    {{NICK_PROHIBIT_PANEL, "UI/Common/NickProhibitPanel"}, {.isStopCamera = false}},
    {{STARTDASH_PANEL, "UI/Event/EventStartDash"}},
    {{STARTDASH_REWARD_INFO_PANEL, "UI/Event/EventStartDashRewardInfoPanel"}},
    {{STARTSTAGE_PANEL, "UI/StartStage"}, NOTHING},
    {{MINE_DEFENCE_SETTING_PANEL, "UI/MineDefense/MineDefensePanel"}},
    {{MINE_DEFENCE_MAIN_PANEL, "UI/MineDefense/MineDefenseMainPanel"}, {.isAutoClose = false, .isStop = false}},
    {{MINE_DEFENCE_RESULT_PANEL, "UI/MineDefense/MineDefenseResultPanel"}, {.isAutoClose = false}},
    {{MINE_DEFENCE_REWARD_INFO_PANEL, "UI/MineDefense/MineDefenseDailyRewardInfoPanel"}},
    {{MINE_DEFENCE_BUY_SLOT_ITEM_PANEL, "UI/MineDefense/MineDefenseSlotItemBuyPanel"}},
    {{MINE_DEFENCE_RANK_REWARD_INFO_PANEL, "UI/Common/RewardPopupPanel"}},
    {{MINE_DEFENCE_RANK_INFO_PANEL, "UI/MineDefense/MineDefenseRankInfoPanel"}},
    {{MINE_DEFENCE_RANK_PARTY_DETAIL_PANEL, "UI/MineDefense/MineDefenseRankPartyDetailPanel"}},
    {{CAVE_GOODS_PANEL, "UI/Cave/CaveGoodsPanel"}},
    {{CAVE_SETTING_PANEL, "UI/Cave/CaveSettingPanel"}},
    {{CAVE_RESULT_PANEL, "UI/Cave/CaveResultPanel"}, {.isAutoClose = false}},
    {{CAVE_RANK_INFO_PANEL, "UI/Cave/CaveRankInfoPanel"}},
    {{CAVE_MAIN_PANEL, "UI/Cave/CaveMainPanel"}, {.isAutoClose = false, .isStop = false}},
    {{CAVE_RANK_PARTY_DETAIL_PANEL, "UI/Cave/CaveRankPartyDetailPanel"}},
    {{ACCOUNT_CK_SEASON_DETAIL_PANEL, "UI/Account/AccountCKSeasonPopupPanel"}},
    {{RATE_INFO_PANEL, "UI/Percent/CommonPercentInfoPanel"}, {.isStopCamera = false}},
    {{DAILY_QUEST_PANEL, "UI/Quest/QuestPanel"}},
    {{DUNGEON_MAIN_PANEL, "UI/Dungeon/DgMainPanel"}, NOTHING},
    {{DUNGEON_JOIN_PANEL, "UI/Dungeon/DgJoinPanel"}, NOTHING},
};

// Tells whether a component's class is BasePanel or descends from it. It starts at the type found
// for the element's tag and follows base upwards, so a subclass counts however deep it lies, and
// no list of panel classes has to be kept here.
bool IsPanelClass(const SourceComponent& component) {
    // A null type ends the loop, whether Find gave it at the start or the chain of bases ran out.
    // Types are compared by address, so this relies on one TypeInfo for a class. BasePanel itself
    // matches in the first pass, a direct subclass in the second.
    for (const TypeInfo* type = TypeInfo::Find(component.element.tag); type; type = type->base)
        if (type == &BasePanel::StaticType()) return true;
    return false;
}

}  // namespace

// Gives a view, not a copy: the span points into ROWS and carries its length, so a new row reaches
// callers without a count to update. The array lasts as long as the program, so the view may be
// kept.
std::span<const UIPanelData> PanelTable::Rows() {
    return ROWS;
}

// Searches from the top of the table, so the cost grows with the number of rows. The pointer leads
// into ROWS and isn't the caller's to free. Callers must allow for null: UI_PANEL::NONE, which a
// BasePanel holds before its first Init, has no row.
const UIPanelData* PanelTable::Find(Enum::UI_PANEL id) {
    // The last argument is a projection, so the search compares the id member of each row and not
    // the row itself. If two rows had the same id, the upper one would win.
    const auto row = std::ranges::find(ROWS, id, &UIPanelData::id);
    // A failed search gives the position one past the last row, which must not be read, so callers
    // get nullptr instead.
    return row == std::end(ROWS) ? nullptr : row;
}

// Tells whether a row's path leads to a source that holds a panel. The reader must find the path,
// and at least one component there must be of a panel class. A source without components gives
// false, as any_of does for an empty range.
bool PanelTable::IsBuilt(const UIPanelData& row) {
    SourceReader reader;
    // The order counts: the source is read only once FindPath has succeeded, so an unknown path
    // gives false without a call of Read. The row's id plays no part, so rows that share a path
    // ask the same question.
    return reader.FindPath(row.path) && std::ranges::any_of(reader.Read(row.path).components, IsPanelClass);
}

}  // namespace App::UI
