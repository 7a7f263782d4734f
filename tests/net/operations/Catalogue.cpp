/*
 * Tabulates the network operations, pairing each api name with a sample request, a sample reply
 * and two functions that make empty objects of the matching types. Row turns an operation type and
 * its three texts into one entry, and Catalogue collects the entries in a list that is built once
 * and shared. With an entry in hand, a caller can create a request or reply without knowing its
 * concrete type and compare or fill it with the sample text. The samples are made up of
 * placeholder values chosen by kind, not of realistic game data.
 */
#include "tests/net/operations/Catalogue.h"

#include "net/operations/AccountState.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Caves.h"
#include "net/operations/Characters.h"
#include "net/operations/Cheats.h"
#include "net/operations/Dungeons.h"
#include "net/operations/Events.h"
#include "net/operations/GuildChat.h"
#include "net/operations/Guilds.h"
#include "net/operations/Kingdoms.h"
#include "net/operations/Mail.h"
#include "net/operations/MineDefence.h"
#include "net/operations/Missions.h"
#include "net/operations/Notices.h"
#include "net/operations/Pets.h"
#include "net/operations/Progress.h"
#include "net/operations/Purchases.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Raids.h"
#include "net/operations/Rankings.h"
#include "net/operations/Reports.h"
#include "net/operations/Returns.h"
#include "net/operations/Session.h"
#include "net/operations/Shops.h"
#include "net/operations/SignIn.h"
#include "net/operations/Sleeping.h"
#include "net/operations/Stages.h"
#include "net/operations/Weapons.h"

using namespace App::Net;

namespace {

// The reply type defaults to the one nested in the operation. Two rows name it themselves:
// GameException takes the plain AckBase, and RankDataGet takes its CandyAck. When the second
// argument is given, the default is not looked up, so an operation needs no nested Ack in that
// case. The request type has no such choice and must be nested as Req. Both types must be
// constructible without arguments, since the factories pass none.
template <class Op, class Ack = typename Op::Ack>
Operation Row(const char* api, const char* request, const char* reply) {
    // The values fill Operation by position, so their order must match its fields. The request and
    // reply texts are both plain C strings, and both factories return Ref<ReqBase>, replies
    // included, so a mix-up within either pair is not caught by the types. The lambdas capture
    // nothing: the types are fixed when the template is instantiated, and each call makes a new
    // object, so what one caller decodes into it does not show up for the next. The three pointers
    // are stored without a copy, which suits string literals because they live as long as the
    // program.
    return {api, request, reply, []() -> Ref<ReqBase> { return Make<typename Op::Req>(); },
            []() -> Ref<ReqBase> { return Make<Ack>(); }};
}

}  // namespace

// Returns the same list on each call. A new operation needs a row here: its type, its api name,
// then the request text before the reply text. The api name has to be written out because it does
// not follow from the type: PlanetFuelBuy is "_map_buy_ticket", DoubleOffReward is
// "_off_double_reward", and the Mine rows start with two underscores. Keys keep their exact
// spelling and case too, such as "Idx" in CaveBuyBooster beside "idx" elsewhere, or
// "changebleBoxTableIndex" in ChangeBox; tidying one up would make it a different key.
const std::vector<Operation>& Catalogue() {
    // Values show the kind of a field: "x" is text, 7 a small number, 1.5 a fraction, {} an object
    // with its members left out, [{}] a list of one such object, and {"1":...} a map by key.
    // 5000000000 lies above 4294967295, the largest unsigned 32-bit number; cut to 32 bits it
    // would turn into 705032704, so a field that is too narrow shows up. Likewise 1.5 would become
    // 1 in an integer. One name may differ in kind between rows: golds is text in ScenarioBegin, a
    // number in GuildGoldGet and an object in GuildShopBuy. Neighbouring literals join without a
    // separator, so a split text carries its comma inside.
    static const std::vector<Operation> operations{
        Row<ClientLogin>(
            "_client_login",
            R"({"accessKey":"x","secretKey":"x","osVersion":"x","market":5000000000,"appKey":"x","model":"x",)"
            R"("deviceId":"x","adid":"x","version":"x","language":"x","hashKey":"x","userKey":"x"})",
            R"({"session":"x","uid":5000000000,"table":"x","language":"x","cdn":"x","serverTime":5000000000,)"
            R"("agreement":7,"etc":{"k":"x"}})"),
        Row<ClientReconnect>("_client_reconnect", R"({"session":"x"})", R"({"serverTime":5000000000})"),
        Row<HeartBeat>("_heart_beat", "{}",
                       R"({"serverTime":5000000000,"inbox":7,"guildGiftInboxCheck":true,"noticeInfoUpdateCheck":true,)"
                       R"("eventVersion":7})"),
        Row<DeviceLogin>(
            "_device_login",
            R"({"authKey":"x","userType":7,"userId":"x","googleKey":"x","did":"x","pid":5000000000,"is_emulator":7})",
            R"({"uid":5000000000,"userKey":"x"})"),
        Row<UserLogin>(
            "_user_login",
            R"({"authKey":"x","userType":7,"userId":"x","googleKey":"x","did":"x","pid":5000000000,"is_emulator":7,)"
            R"("serverGroup":7,"authType":7,"platformKey":"x","adid":"x","userInfo":"x","target":5000000000})",
            R"({"uid":5000000000,"userKey":"x"})"),
        Row<PlatformAuthGet>("_platform_auth_get",
                             R"({"authType":7,"platformKey":"x","googleKey":"x","pid":5000000000,"isOption":true})",
                             R"({"authType":7,"uid":5000000000,"nick":"x","level":7,"authTypeList":[{}]})"),
        Row<PlatformAuthLink>("_platform_auth_link",
                              R"({"authType":7,"userId":"x","userInfo":"x","pid":5000000000,"apply":7,"job":7})",
                              R"({"authType":7,"uid":5000000000,"nick":"x","level":7,"authTypeList":[{}]})"),
        Row<PidGet>("_pid_get", R"({"uid":5000000000})", R"({"pid":5000000000})"),
        Row<Withdraw>("_with_draw", "{}", "{}"),
        Row<PushKeySet>("_push_key_set", R"({"key":"x"})", "{}"),
        Row<AccountGet>("_account_get", R"({"ADID":"x","pid":"x","did":"x"})", R"({"account":{},"season":{}})"),
        Row<OptionSet>("_option_set", R"({"option":{}})", "{}"),
        Row<GetRewardForAccountState>("_get_reward_for_account_state", "{}",
                                      R"({"rewards":[{}],"karma":{},"accumKarma":{}})"),
        Row<AbuseAdd>("_abuse_add", R"({"reason":7})", "{}"),
        Row<GameException, AckBase>("_game_exception", R"({"condition":"x","stack":"x"})", "{}"),
        Row<PcGradeUp>("_pc_grade_up", R"({"idx":7,"grade":7,"isHelper":7,"cost":"x"})",
                       R"({"karmaRemain":{},"redTransSeal":{},"blueTransSeal":{},"grade":7})"),
        Row<PcSkillLevelUp>("_pc_skill_level_up", R"({"idx":7,"skill":7,"kind":7,"before":7,"after":7})",
                            R"({"redTransSealRemain":{},"blueTransSealRemain":{},"remain":{},"level":7})"),
        Row<PcEquipWeapon>("_pc_equip_weapon", R"({"idx":7,"weapon":7})", "{}"),
        Row<PcEquipHolyWeapon>("_pc_equip_holy_weapon", R"({"characterIdx":7,"holyWeaponIdx":7})", "{}"),
        Row<PcSkillUse>("_pc_skill_use", R"({"idx":7,"skill":7,"jump":7,"param":"x"})",
                        R"({"param":"x","rewards":{},"stageNo":7,"stageReward":{"1":{}}})"),
        Row<WeaponLevelUp>("_weapon_level_up", R"({"idx":7,"level":7,"stone":"x","count":7})",
                           R"({"weapon":{},"stone":{},"remainKaramPiece":{}})"),
        Row<DeckSave>("_deck_save", R"({"idx":7,"name":"x","items":{"1":{}},"battlePets":{"1":{}}})", "{}"),
        Row<WeaponTransGet>("_weapon_trans_get", R"({"reset":7,"bTicket":7})", R"({"trans":{},"remain":[{}]})"),
        Row<WeaponTransRefresh>("_weapon_trans_refresh", "{}", R"({"trans":{},"remain":[{}]})"),
        Row<WeaponTransBuy>("_weapon_trans_buy", R"({"idx":7})", R"({"trans":{},"weapon":{},"remain":[{}]})"),
        Row<CostumeBuy>("_costume_buy", R"({"idx":7})", R"({"remain":[{}],"costume":{}})"),
        Row<CostumeSet>("_costume_set", R"({"charIdx":7,"idx":7})", "{}"),
        Row<BattlePetEquipWeapon>("_battle_pet_equip_weapon", R"({"idx":7,"weapon":7})", "{}"),
        Row<ObtainMagicDust>("_magic_dust_obtain", R"({"weaponIdx":7,"weaponCount":7,"characterIdx":7})",
                             R"({"characterIdx":7,"remainDust":7,"weapon":{}})"),
        Row<ObtainMagicDustAll>("_magic_dust_obtain_all", R"({"weaponGrades":[7],"characterIdx":7})",
                                R"({"characterIdx":7,"remainDust":7,"weapons":[{}]})"),
        Row<ObtainMythWeapon>(
            "_myth_weapon_obtain", R"({"obtainCount":7,"characterIdx":7})",
            R"({"characterIdx":7,"remainDust":7,"rewardList":[{}],"remainKarma":{},"remainKarmaPiece":{}})"),
        Row<PcLevelUp>("_pc_level_up", R"({"idx":7,"level":7,"isHelper":7,"cost":"x","helper":{}})", "{}"),
        Row<PcShopBuy>("_pc_shop_buy", R"({"idx":7,"asset":7})", R"({"remain":[{}],"pc":{}})"),
        Row<BattlePetShopBuy>("_battle_pet_shop_buy", R"({"idx":7,"asset":7})", R"({"remain":[{}],"pc":{}})"),
        Row<ShopBuyBox>("_shop_buy_box", R"({"idx":7})", R"({"asset":{},"shopBox":{},"rewardList":[{}]})"),
        Row<ShopBuyGoods>("_shop_buy_goods", R"({"idx":7,"golds":"x"})", R"({"remain":[{}],"gain":{},"shop":{}})"),
        Row<HotDealGet>("_hot_deal_get", "{}", R"({"hotDeal":{}})"),
        Row<HotDealBuy>("_hot_deal_buy", R"({"weapon":7})", R"({"remain":[{}],"weapon":{},"hotDeal":{}})"),
        Row<TicketBuy>("_buy_ticket", R"({"idx":7,"count":7})", R"({"ticket":{},"remain":{},"serverTime":5000000000})"),
        Row<getBilligPeriodBonusDate>("_getBilligPeriodBonusDate", "{}",
                                      R"({"goldFeverDate":5000000000,"mineDate":5000000000})"),
        Row<OpenBox>("_open_box", R"({"boxID":7,"count":7})", R"({"count":7,"rewardList":[{}]})"),
        Row<OpenAdFreeBox>("_open_ad_free_box", R"({"adShopIdx":7})", R"({"nowDate":"x","rewardList":[{}]})"),
        Row<ChangeBox>("_change_box", R"({"changebleBoxTableIndex":7,"count":7})",
                       R"({"asset":{},"remainBoxCount":7,"changedBoxIndex":7,"changedBoxCount":7})"),
        Row<IapVerifyReceipt>("_iap_verify_receipt", R"({"byPassInfo":"x","isRealVerify":true,"isTest":true,"idx":7})",
                              R"({"iap":{}})"),
        Row<IapGetTransID>("_iap_get_trans_id", R"({"idx":7})", R"({"iap":{}})"),
        Row<IapEndProcess>("_iap_end_process", R"({"transId":"x","idx":7,"result":7,"reason":"x"})",
                           R"({"iap":{},"rewardList":[{}],"refunds":{},"shops":[{}]})"),
        Row<IapReceiptCheck>("_iap_receipt_check",
                             R"({"isRealVerify":true,"byPassInfo":"x","productID":7,"marketPid":"x"})",
                             R"({"check":true})"),
        Row<EventGet>("_event_get", "{}", R"({"version":7,"events":{}})"),
        Row<EventJoin>("_event_join", "{}",
                       R"({"items":[{}],"attend":{},"accountState":"NEW_USER","accountStateRewarded":true,)"
                       R"("accountStateRewardKarma":5000000000})"),
        Row<AttendJoin>("_attend_join", "{}", R"({"rewards":[{}]})"),
        Row<AttendReset>("_attend_reset", R"({"useAds":true})", R"({"remain":{},"attend":{},"limitCount":{}})"),
        Row<TutorialSet>("_tutorial_set", R"({"idx":7})", R"({"boxID":7})"),
        Row<NickUpdate>("_nick_update", R"({"nick":"x"})", R"({"remain":[{}],"rewardList":[{}]})"),
        Row<MySealUpdate>("_myseal_update", R"({"sealIndex":7})", R"({"currentSeal":7})"),
        Row<AchieveReward>("_achieve_reward", R"({"idx":7})", R"({"rewards":[{}],"achieve":{}})"),
        Row<InBoxList>("_inbox_list", "{}", R"({"iList":[{}]})"),
        Row<InBoxAccept>("_inbox_accept", R"({"gid":5000000000,"bEntire":7})", R"({"rewardList":[{}]})"),
        Row<CouponUse>("_coupon_use", R"({"code":"x","isQuiz":true})", "{}"),
        Row<AssetGet>("_get_asset", R"({"idx":7})", R"({"asset":{}})"),
        Row<FacebookPost>("_facebook_post", "{}", R"({"gain":{},"post":{}})"),
        Row<UseLuckyCoin>("_use_lucky_coin", R"({"retry":true})", R"({"luckyCoin":{},"diamond":[{}]})"),
        Row<ConfirmLuckyCoin>("_confirm_lucky_coin", "{}", R"({"luckyCoin":{}})"),
        Row<StartDashSet>("_start_dash_set", R"({"mapId":7})", R"({"boxID":7,"rewardList":[{}]})"),
        Row<DailyQuestList>("_daily_quest_list", "{}", R"({"dailyQuestList":{"1":{}}})"),
        Row<DailyQuestReward>("_daily_quest_reward", R"({"idx":7})", R"({"rewardList":[{}],"dailyQuestList":{}})"),
        Row<VrelEventList>("_vrel_event_list", R"({"idx":7})", R"({"eventList":[{}]})"),
        Row<PetSlotUnlock>("_pet_slot_unlock", R"({"characterIdx":7})", R"({"diamond":{},"unlockCount":7})"),
        Row<PetEquip>("_pet_equip", R"({"petId":5000000000})", R"({"leaderChanged":true})"),
        Row<PetChangeLeader>("_pet_change_leader", R"({"petId":5000000000})", "{}"),
        Row<EggHatching>("_egg_hatching", R"({"boxID":7,"count":7})",
                         R"({"hatchingResult":"RELEASED","pet":{},"count":7,"releasedRewardList":[{}]})"),
        Row<EggHatchingMulti>("_egg_hatching_multi", R"({"eggList":[{}]})", R"({"resultList":[{}]})"),
        Row<PetRelease>("_pet_release", R"({"petId":5000000000})", R"({"rewardList":[{}]})"),
        Row<PetLevelUp>("_pet_level_up", R"({"petId":5000000000})",
                        R"({"petLevel":7,"petFood":{},"petPassives":[{}]})"),
        Row<PetChangePassiveSkills>("_pet_change_passive_skills", R"({"petId":5000000000})",
                                    R"({"changeDrug":{},"petPassives":[{}]})"),
        Row<PetEggGradeUp>("_pet_egg_grade_up", R"({"boxID":7})", R"({"count":7,"petEggPotion":{},"rewardList":[{}]})"),
        Row<PetEggGradeUpAll>("_pet_egg_grade_up_all", R"({"eggUpgradeInfoList":[{}]})",
                              R"({"petEggPotion":{},"rewardList":[{}],"resultEggArmBoxInfoList":{}})"),
        Row<ScenarioBegin>(
            "_scenario_begin",
            R"({"reborn":7,"stageNo":7,"totalHp":"x","golds":"x","quest":"x","coolTime":1.5,"speed":1.5,)"
            R"("playTime":7,"slots":[7],"maxLv":7,"stats":{"1":1.5},"buffs":{"1":{}},"param":{"1":"x"},)"
            R"("gainStone":7})",
            R"({"stageReward":{"1":{}},"stone":{},"season":{},"offs":{},"luckyCoin":{}})"),
        Row<MapBegin>(
            "_map_begin",
            R"({"reborn":7,"stageNo":7,"totalHp":"x","golds":"x","quest":"x","coolTime":1.5,"speed":1.5,)"
            R"("playTime":7,"maxLv":7,"stats":{"1":1.5},"buffs":{"1":{}},"gainStone":7,"slots":[7],)"
            R"("param":{"1":"x"}})",
            R"({"stageReward":{"1":{}},"stone":{},"season":{},"offs":{},"luckyCoin":{}})"),
        Row<ScenarioEnd>("_scenario_end", R"({"reborn":7,"stageNo":7,"bClear":7,"bDance":7,"goldSync":{}})",
                         R"({"boxID":7,"isOpen":7,"candy":{},"rewardList":[{}],"luckyCoin":{}})"),
        Row<MapEnd>("_map_end", R"({"reborn":7,"stageNo":7,"bClear":7,"bDance":7,"goldSync":{}})",
                    R"({"boxID":7,"isOpen":7,"candy":{},"rewardList":[{}],"luckyCoin":{}})"),
        Row<HelperDanceReward>("_helper_dance_reward", R"({"golds":"x","asset":7,"count":7})",
                               R"({"daily":{},"remain":[{}]})"),
        Row<MapHelperDanceReward>("_map_helper_dance_reward", R"({"golds":"x","asset":7,"count":7})",
                                  R"({"daily":{},"remain":[{}]})"),
        Row<GameReborn>("_game_reborn", R"({"reward":"x","reborn":7,"bDouble":7,"bTicket":7,"price":"x"})",
                        R"({"remain":[{}],"karma":{},"accumTotal":{},"accumMap":{},"ticket":{},"stageNo":7,)"
                        R"("stageReward":{"1":{}},"season":{},"level":7,"pvp":{},"reborn":{},"karma10xBuffItem":{},)"
                        R"("mapTicket":{}})"),
        Row<MapGameReborn>(
            "_map_game_reborn", R"({"reward":"x","reborn":7,"bDouble":7,"bTicket":7,"price":"x"})",
            R"({"remain":[{}],"karma":{},"accumTotal":{},"accumMap":{},"ticket":{},"season":{},"pvp":{},"gold":{},)"
            R"("reborn":{},"karma10xBuffItem":{},"mapTicket":{}})"),
        Row<MapGameRebornImmediately>(
            "_map_game_reborn_immediately",
            R"({"reborn":7,"reward":"x","joins":[7],"playCount":7,"offlineMaxStage":7})",
            R"({"karma":{},"accumTotal":{},"accumMap":{},"season":{},"pvp":{},"gold":{},"reborn":{},)"
            R"("rewardList":[{}],"candyList":[{}],"boxCount":7,"mapTicket":{}})"),
        Row<DoubleOffReward>(
            "_off_double_reward", "{}",
            R"({"rewards":{},"stageNo":7,"stageReward":{"1":{}},"candyList":[{}],"luckyCoin":{},"remain":[{}]})"),
        Row<MapDoubleOffReward>(
            "_map_off_double_reward", "{}",
            R"({"rewards":{},"stageNo":7,"stageReward":{"1":{}},"candyList":[{}],"luckyCoin":{},"remain":[{}]})"),
        Row<CheckOffReward>("_check_off_reward", "{}",
                            R"({"rewards":{},"stageNo":7,"stageReward":{"1":{}},"candyList":[{}],"luckyCoin":{}})"),
        Row<MapIn>(
            "_map_in", R"({"mapID":7,"joins":[7],"isUseFood":true})",
            R"({"mapTicket":{},"map":{},"stageNo":7,"rewards":{},"stageReward":{"1":{}},"remainDragonFood":{}})"),
        Row<PlanetFuelBuy>("_map_buy_ticket", "{}",
                           R"({"ticket":{},"remain":{},"serverTime":5000000000,"maximumBuyLimit":true})"),
        Row<KarmaInit>("_karma_init", R"({"idx":7})",
                       R"({"redTransSeal":{},"blueTransSeal":{},"karma":{},"remain":[{}],"character":{},"helper":{}})"),
        Row<DungeonBegin>("_dungeon_begin", R"({"idx":7,"stageNo":7,"level":7,"joins":[7],"buffs":{"1":{}}})",
                          R"({"gameKey":"x"})"),
        Row<DungeonClear>("_dungeon_clear", R"({"gameKey":"x","idx":7,"clear":7,"bPerfect":7,"next":7,"rage":{}})",
                          R"({"item":{},"boxID":7,"arm":7,"count":7})"),
        Row<DungeonIn>("_dungeon_in", "{}", "{}"),
        Row<DungeonOpen>("_dungeon_open", R"({"idx":7,"joins":[7]})", R"({"dungeon":{},"ticket":{}})"),
        Row<DungeonLevelUp>("_dungeon_level_up", R"({"idx":7,"joins":[7],"continueCnt":7})",
                            R"({"dungeon":{},"ticket":{}})"),
        Row<DungeonRewardGet>("_dungeon_reward_get", R"({"idx":7})", R"({"dungeon":{},"rewards":{}})"),
        Row<DungeonResetReward>("_dungeon_reset_reward", R"({"idx":7,"locks":[7]})", R"({"remain":[{}],"rewards":{}})"),
        Row<DungeonReset>("_dungeon_reset", R"({"idx":7})", R"({"remain":[{}],"dungeon":{}})"),
        Row<DungeonTicketBuy>("_dungeon_buy_ticket", R"({"count":7})",
                              R"({"ticket":{},"remain":{},"serverTime":5000000000,"maximumBuyLimit":true})"),
        Row<KingdomGet>("_kingdom_get", "{}", R"({"kingdom":{},"seasonEndDatetime":5000000000})"),
        Row<KingdomBegin>("_kingdom_begin", R"({"idx":7,"joins":[7]})", R"({"gameKey":"x"})"),
        Row<KingdomClear>("_kingdom_clear", R"({"gameKey":"x"})", R"({"kingdom":{},"rewards":[{}]})"),
        Row<KingdomReset>("_kingdom_reset", R"({"useAds":true})",
                          R"({"next":[{}],"dungeonTicket":{},"limitCount":{}})"),
        Row<KingdomRetry>("_kingdom_retry", R"({"gameKey":"x","idx":7})", R"({"dungeonTicket":{}})"),
        Row<MineWaveGet>("__mine_wave_get", "{}", R"({"revival":7,"life":7,"data":{},"rankingReward":{}})"),
        Row<MineIn>("__mine_in", R"({"data":{}})", R"({"revival":7,"life":7})"),
        Row<MineWaveSave>("__mine_wave_save", R"({"idx":7,"data":{}})", "{}"),
        Row<MineUseItem>("__mine_use_item", R"({"adCapsuleIdx":7,"data":{}})", R"({"life":7,"revival":7})"),
        Row<MineObtainItem>("__mine_obtain_item", R"({"useDiamond":true,"data":{}})", R"({"remainDia":[{}]})"),
        Row<MineUseLife>("__mine_use_life", "{}", R"({"life":7})"),
        Row<MineCharacterRevival>("__mine_character_revival", "{}", R"({"revival":7,"remainTicket":{}})"),
        Row<MineReward>("__mine_reward", R"({"idx":7})", R"({"rewardList":[{}],"remainTicket":{}})"),
        Row<MineRewardByTicket>("__mine_reward_by_ticket", R"({"idx":7})", R"({"remainTicket":{},"rewardList":[{}]})"),
        Row<MineRankingGet>("__mine_ranking_get", "{}", R"({"current":{},"previous":{}})"),
        Row<MinRankingReward>("__mine_ranking_reward", "{}", R"({"rewardList":[{}]})"),
        Row<CaveGetData>("_cave_get_data", "{}",
                         R"({"caveInfo":{},"record":{},"caveBanCharacter":[7],"rankingReward":{}})"),
        Row<Caveinit>("_cave_init", R"({"data":{}})", R"({"caveInfo":{}})"),
        Row<CaveSaveData>("_cave_save_data", R"({"data":{}})", "{}"),
        Row<CaveGetRewards>("_cave_get_rewards", R"({"data":{}})",
                            R"({"rewardList":[{}],"remainTicket":{},"isUseStoneBonusBooster":true})"),
        Row<CaveBuyBooster>("_cave_buy_booster", R"({"Idx":7,"isDiamond":true})",
                            R"({"booster":[7],"isDiamond":true,"remainDiamond":[{}]})"),
        Row<CaveBuyGoods>("_cave_buy_goods", R"({"Idx":7,"distance":1.5})",
                          R"({"shopBuyList":{},"remainDiamond":[{}],"rewardList":[{}]})"),
        Row<CaveReDrawLuckyCoin>("_cave_redraw_luckycoin", R"({"isDiamond":true,"luckyCoinToss":7})",
                                 R"({"remainDiamond":[{}],"luckyCoinAdCount":7})"),
        Row<CaveRankingGet>("_cave_ranking_get", "{}", R"({"current":{},"previous":{}})"),
        Row<CaveRankingReward>("_cave_ranking_reward", "{}", R"({"rewardList":[{}]})"),
        Row<GuildList>("_guild_list", R"({"name":"x","zoneId":7,"pageNo":7})", R"({"iList":[{}]})"),
        Row<GuildGet>(
            "_guild_get", R"({"version":5000000000})",
            R"({"guild":{},"uuid":"x","version":5000000000,"bReward":7,"mimicGid":5000000000,"impeach":5000000000})"),
        Row<GuildSummary>("_guild_summary", R"({"gid":5000000000})", R"({"guild":{}})"),
        Row<GuildOpen>("_guild_open", R"({"name":"x","joinType":7,"minLv":7,"emblem":{},"notice":"x"})",
                       R"({"remain":[{}]})"),
        Row<GuildInfoEdit>("_guild_info_edit", R"({"emblem":{},"notice":"x","joinType":7,"minLv":7})", "{}"),
        Row<GuildJoin>("_guild_join", R"({"gid":5000000000})", R"({"grade":7})"),
        Row<GuildOut>("_guild_out", "{}", "{}"),
        Row<GuildMemEdit>("_guild_mem_edit", R"({"grade":7,"uuid":"x"})", "{}"),
        Row<GuildVote>("_guild_vote", R"({"idx":7,"value":7})", "{}"),
        Row<GuildInfoGet>("_guild_info_get", "{}",
                          R"({"grade":7,"boss":{"1":"x"},"openDate":5000000000,"openNum":7,"golds":5000000000})"),
        Row<GuildChatList>("_guild_chat_list", R"({"mid":"x","dir":7})", R"({"chats":[{}]})"),
        Row<GuildChatSend>("_guild_chat_send", R"({"msg":"x"})", R"({"mid":"x"})"),
        Row<GuildInboxSend>("_guild_inbox_send", R"({"title":"x","body":"x"})", "{}"),
        Row<GuildPotionReq>("_guild_potion_req", "{}", "{}"),
        Row<GuildMimicCandy>("_guild_mimic_candy", "{}",
                             R"({"candy":{"1":7},"join":{"1":7},"season":{}})"),
        Row<GuildMimicJoins>("_guild_mimic_joins", R"({"idx":7})", R"({"count":7})"),
        Row<GuildMimicReward>("_guild_mimic_reward", R"({"idx":7})",
                              R"({"gains":{"1":7},"remain":{},"bestCandyRecord":7})"),
        Row<GuildGoldenBell>("_guild_golden_bell", R"({"idx":7,"asset":7})",
                             R"({"remain":{},"bell":{},"candyList":[{}]})"),
        Row<OreChallengeSet>("_ore_challenge_set", R"({"goalIndex":7})", R"({"remain":[{}],"oreChallenge":{}})"),
        Row<GuildBoxReward>("_guild_box_reward", "{}", R"({"rewards":[{}]})"),
        Row<GuildArmDonation>("_guild_arm_donation", R"({"armIdx":7,"count":7})",
                              R"({"donation":7,"remain":7,"date":5000000000,"stone":{}})"),
        Row<GuildGoldGet>("_guild_gold_get", "{}", R"({"golds":5000000000})"),
        Row<GuildShopInfo>("_guild_shop_info", "{}", R"({"shops":[{}]})"),
        Row<GuildShopBuy>("_guild_shop_buy", R"({"idx":7})", R"({"golds":{},"dayLimit":7})"),
        Row<GuildContribution>("_guild_contribution", R"({"prevIdx":7,"type":7})", R"({"season":7,"data":{"1":{}}})"),
        Row<GuildMissionList>("_guild_mission_list", "{}", R"({"guildMissionList":[{}],"newMissionList":[{}]})"),
        Row<RaidBossInfo>("_raid_boss_info", "{}",
                          R"({"openDate":5000000000,"openNum":7,"maxLv":7,"raid":{},"history":[{}],"nowList":[{}]})"),
        Row<RaidBossOpen>("_raid_boss_open", R"({"idx":7})",
                          R"({"openDate":5000000000,"openNum":7,"maxLv":7,"raid":{},"history":[{}],"nowList":[{}]})"),
        Row<RaidBossCancel>("_raid_boss_cancel", "{}",
                            R"({"openDate":5000000000,"openNum":7,"maxLv":7,"raid":{},"history":[{}],"nowList":[{}]})"),
        Row<RaidBossNow>("_raid_boss_now", "{}", R"({"nowList":[{}]})"),
        Row<RaidBossBegin>("_raid_boss_begin", R"({"idx":7,"bossId":7,"team":{}})",
                           R"({"practice":7,"gameKey":"x","ttl":5000000000,"battle":{},"boss":7,"hp":"x"})"),
        Row<RaidBossTeam>("_raid_boss_team", R"({"idx":7,"boss":7,"team":{}})", "{}"),
        Row<RaidBossEnd>("_raid_boss_end", R"({"gameKey":"x","boss":7,"hp":"x","damage":{"1":"x"}})",
                         R"({"point":{},"diamond":{},"boxID":7,"buff":{},"killed":7,"bossNum":7})"),
        Row<PvPNextGet>("_pvp_next_get", "{}", R"({"isUse":true,"uid":5000000000})"),
        Row<PvPGameStart>("_pvp_game_start", R"({"next":"x"})",
                          R"({"gameKey":"x","ttl":5000000000,"account":{},"stats":{},"ticket":{},"ranking":7})"),
        Row<PvPGameEnd>("_pvp_game_end", R"({"gameKey":"x","player":{"1":"x"},"opponent":{"1":"x"},"timeout":7})",
                        R"({"pvpResult":7,"point":7,"pvp":{},"diamond":{},"boxID":7,"buff":{},"ranking":7})"),
        Row<PvPTeamSet>("_pvp_team_set", R"({"team":[7]})", "{}"),
        Row<PvPTicketBuy>("_pvp_buy_ticket", R"({"count":7})", R"({"ticket":{},"remain":{},"serverTime":5000000000})"),
        Row<RankDataGet, RankDataGet::CandyAck>("_rank_data_get", R"({"rankType":7})",
                                                R"({"ranking":7,"candy":{"1":7},"zone":{},"global":{}})"),
        Row<UserSummary>(
            "_user_summary", R"({"nick":"x"})",
            R"({"nick":"x","partyLv":7,"sealId":7,"assets":{"1":"x"},"lastAccess":5000000000,"stats":{"1":1.5},)"
            R"("infobyMap":{"1":{}},"caveRecord":{}})"),
        Row<SoloMissionStart>("_solo_mission_start",
                              R"({"joinCharacterIdxList":[7],"index":5000000000,"performancePerMin":1.5})",
                              R"({"missionInfo":{}})"),
        Row<SoloMissionEnd>("_solo_mission_end", R"({"index":5000000000})",
                            R"({"rewardList":[{}],"missionCoin":{},"guildSkillPointFromMission":{}})"),
        Row<SoloMissionRenewal>("_solo_mission_renewal", "{}", R"({"newMissionList":[{}],"missionResetTicket":{}})"),
        Row<SoloMissionBuyTicket>("_buy_solo_mission_reset_ticket", "{}",
                                  R"({"ticket":{},"remain":{},"serverTime":5000000000,"maximumBuyLimit":true})"),
        Row<SoloMissionList>("_solo_mission_list", "{}", R"({"soloMissionList":[{}]})"),
        Row<SleepGet>("_sleep_get", "{}", R"({"maxLv":7,"rewards":[{}]})"),
        Row<SleepBegin>("_sleep_begin", R"({"bImmediate":7,"mapID":7})", R"({"sleep":{},"remain":[{}]})"),
        Row<SleepEnd>("_sleep_end", R"({"useBonusCount":7,"bTicket":7})",
                      R"({"sleep":{},"reborn":7,"stageNo":7,"karma":{},"accum":{},"remainTicket":{},"remain":[{}],)"
                      R"("ticket":{},"box":{"1":7},"candy":{"1":7},"iaps":[{}],"mapID":7,"map":{}})"),
        Row<AssetApplyGold>("_asset_apply_gold", R"({"reborn":7,"golds":"x","actions":[{}],"helper":{}})", "{}"),
        Row<NoticeListGet>("_notice_list_get", "{}", R"({"notice":[{}]})"),
        Row<LastAccessInc>("_last_access_inc", R"({"type":7})", "{}"),
        Row<PlatformAuthOut>("_platform_auth_out", R"({"authType":7})", "{}"),
        Row<CheatCapsuleKingdomClear>("_cheat_capsule_kingdom_clear", R"({"clearStage":7})", R"({"kingdom":{}})"),
        Row<CheatChangeAccountState>("_cheat_change_account_state",
                                     R"({"targetAccountState":"NEW_USER","returnDay":7})",
                                     R"({"resultAccountState":"NEW_USER"})"),
        Row<CheatNextDayAttend>("_cheat_next_day_attend", "{}", "{}"),
    };
    // The list is a static local: the first call builds it, later calls skip that, and the
    // language guards the first call against concurrent ones. The reference therefore stays valid
    // after the return, and since it is const, callers share the entries without being able to
    // change them for each other.
    return operations;
}
