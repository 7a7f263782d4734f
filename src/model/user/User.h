#pragma once

#include <cstdint>
#include <exception>
#include <limits>
#include <string>
#include <vector>

#include "core/settings/LocalOpiton.h"
#include "engine/base/Event.h"
#include "engine/base/Service.h"
#include "model/user/AssetMap.h"
#include "model/user/UserTypes.h"
#include "net/protocol/OnNetRecv.h"
#include "net/records/Account.h"
#include "net/records/GameStatsResult.h"

namespace App::Data {

// The signed-in player's account as every screen and battle reads it (docs/model.md). It wraps the account record,
// binds a model object to each unit, keeps wallet, stats and shop buffs, and tells its listeners of changes.
// The accessors hand out the account's own records, to be changed in place; they throw while none is loaded.
// Each section names the file of its bodies.
class User : public Object {
public:
    using AssetMap = Data::AssetMap;
    using LocalOpiton = Core::LocalOpiton;
    using ReturnReservation = Data::ReturnReservation;
    using LatestReturnInfo = Data::LatestReturnInfo;
    using LatestReturnCharInfo = Data::LatestReturnCharInfo;
    using PCMap = OrderedMap<int, Ref<Data::PC>>;
    using MailList = std::vector<Ref<Net::InBox>>;
    using MissionList = std::vector<Ref<Net::SoloMission>>;
    using StageRewardMap = Net::StringMap<Ref<Net::StageReward>>;
    // Hears how a request ended: null on success, else the error. What the reply brought stands in the model by then.
    using OnRecv = Handler<const std::exception*>;

    // The last argument of LevelUpEvt and AddUnitEvt.
    static constexpr int KindCharacter = 1, KindHelper = 2, KindBattlePet = 3;

    User();
    ~User() override;

    // Events: User.cpp.
    Event<int, int, int> LevelUpEvt;                 // unit, level, kind
    Event<int, int> GradeUpEvt;                      // unit, grade; -1 after its karma was given back
    Event<int, int> SkillUpEvt;                      // unit, the active skill's SeqNo
    Event<int, int> WeaponSwapEvt;                   // unit, weapon
    Event<Enum::ASSET, const BigInteger&> AssetEvt;  // the new balance
    Event<int, int> AddUnitEvt;                      // unit, kind
    Event<int, int> AddWeaponEvt;                    // weapon, copies added
    Event<int, int> AddBoxEvt;                       // box, count added
    Event<> HotDealEvt;
    Event<> AddAchiEvt;   // something can be claimed
    Event<int> InboxEvt;  // unread mails

    void OnLevelUp(int charIdx, int level, int unitType) { LevelUpEvt(charIdx, level, unitType); }
    void OnGradeUp(int charIdx, int grade);  // this and the next two also mark the stats stale
    void OnSkillUp(int charIdx, int seqNo);
    void OnWeaponSwap(int charIdx, int weapon);
    void OnAssetEvt(Enum::ASSET asset, const BigInteger& value) { AssetEvt(asset, value); }
    void OnAddUnit(int idx, int kind) { AddUnitEvt(idx, kind); }
    void OnAddWeapon(int idx, int count) { AddWeaponEvt(idx, count); }
    void OnAddBox(int idx, int count) { AddBoxEvt(idx, count); }
    void OnHotDeal() { HotDealEvt(); }
    void OnAchienement() { AddAchiEvt(); }
    void OnInbox(int unread) { InboxEvt(unread); }
    int MailsWaiting() const;  // of those that the client has been told of
    // At the start of a scene. AddWeaponEvt, AddAchiEvt and InboxEvt keep their handlers.
    void ResetEvent();

    // Building and taking down: UserInit.cpp.
    void Init(Ref<Net::Account> account);
    void Reset();  // forgets account and units; helper, wallet, buffs and stats stay until the next Init
    void Clear();  // the wallet too
    void InitPC();
    void InitHelper();
    void InitBattlePets();
    void InitPets();
    void InitAsset();
    void PlatformAuthLinkResp(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& request);

    // The account.
    bool IsLoaded() const { return static_cast<bool>(data); }
    std::string Uid() const { return data ? data->uid : std::string(); }
    const std::string& Nick() const { return data->nick; }
    void UpdateNick(std::string nick) { data->nick = std::move(nick); }
    static std::string Nation() { return "KO"; }
    static int Market() { return 1; }
    int PartyLv() const { return data->partyLv < 1 ? 1 : data->partyLv; }
    BigInteger TotalHP() const;
    void SetTotalHP(const BigInteger& value);  // only a value above 0
    std::vector<int>& Tutorial() const { return data->tutorial; }
    auto& StartDash() const { return data->startDash; }
    Net::CharacterMap& CharacterInven() const { return data->characters; }
    Net::HelperMap& HelperInven() const { return data->helpers; }
    Net::BattlePetMap& BattlePetInven() const { return data->battlepets; }
    Net::PetMap& PetInven() const { return data->pets; }
    Net::WeaponInven& WeaponInven() const { return data->weaponInven; }
    Net::CostumeMap& CostumeMap() const { return data->costumeMap; }
    Net::BoxMap& BoxInven() const { return data->boxInven; }
    auto& Decks() const { return data->decks; }
    Ref<Net::Transcendence>& Transcendence() const { return data->transcendence; }
    Net::AchievementMap& Achievements() const { return data->achieves; }
    Ref<Net::Option>& Option() const { return data->option; }
    auto& Platforms() const { return data->platform; }
    auto& KingdomSeasons() const { return data->kingdomSeasons; }
    int MaxKingdomSeasonCount() const;
    Ref<Net::DanceReward>& DanceReward() const { return data->danceReward; }
    Net::IAPMap& IAPHistory() const { return data->iapHistory; }
    Ref<Net::Sleep>& Sleep() const { return data->sleep; }
    Net::ShopMap& Shops() const { return data->shops; }
    Ref<Net::HotDeal>& HotDeal() const { return data->hotDeal; }
    Net::ShopBoxMap& ShopBoxMap() const { return data->shopBoxMap; }
    const std::string& CountryCode() const { return data->countryCode; }
    int CurrentSeal() const { return data->currentSeal; }
    void UpdateSeal(int seal) { data->currentSeal = seal; }
    std::string CurrentSealIcon() const;

    int64_t Guild() const { return data->guild->gid; }
    void SetGuild(int64_t gid) { data->guild->gid = gid; }
    int64_t Mimic() const { return data->guild->mimic; }
    void SetMimic(int64_t gid) { data->guild->mimic = gid; }
    bool IsMimic() const { return Guild() >= 1 && Mimic() == Guild(); }
    auto& WaitGuild() const { return data->waitGuild; }
    Ref<Net::Account::Guild::Donation>& ArmsDonation() const { return data->guild->donation; }
    int GetTodayArmsDonationCount() const;

    // The model's own objects.
    PCMap& PC() { return pcMap; }
    const Ref<Data::Helper>& Helper() const { return helper; }
    auto& BattlePets() { return battlePetMap; }
    auto& Pets() { return petMap; }
    AssetMap& Assets() { return assets; }
    Net::ShopBuff& ShopBuff() { return shopBuff; }
    auto& ShopTimeBuff() { return shopTimeBuff; }

    // The map being played: a planet whose state is PLAY, else the story map. UserMaps.cpp.
    Ref<Net::Account::Map> CurrentPlayingMap() const;  // none on the story map
    int CurrentMapID() const;                          // 0 on the story map
    int CurrentPlayingMapId() const;                   // 1 on the story map
    bool IsPlayingMap() const { return CurrentMapID() > 0; }
    std::string CurrentMapName() const;
    int Stage() const;
    void SetStage(int stage);  // also raises MaxLv and NowMax
    int NowMax() const;        // the highest stage cleared since the last return
    void SetNowMax(int stage);
    int MaxLv() const;  // the best stage ever
    Ref<Net::Account::Reborn>& Reborn() const;
    std::vector<int>& Slots() const;  // the party
    Ref<Net::Rage>& Rage() const;
    StageRewardMap& StageReward() const;
    void ApplyStageReward(const StageRewardMap& rewards);
    int CurrentMapStartMapDescStage() const;
    int FarthestStage() const;   // the one after NowMax, if the map has one
    bool IsBetweenRuns() const;  // home from the last run, with no map chosen for the next

    // All maps. UserMaps.cpp.
    Ref<Net::Account::Map> GetMapData(int mapID) const;
    std::vector<int>* GetSlots(int mapID) const;    // 1 is the story map; null for a map without an entry
    std::vector<int> GetMapSlots(int mapID) const;  // planets only
    void ReplaceMapData(Ref<Net::Account::Map> map);
    int ScenarioMaxLv() const { return data->maxLv; }
    Ref<Net::Account::Reborn>& ScenarioReborn() const { return data->reborn; }
    int BestMaxLv() const;  // over the maps that share their warp length with the one being played
    int highMaxLv() const;  // over all maps
    Ref<Net::Account::Reborn> LatestReborn() const;
    int AllSumRebornCount() const;
    Ref<Net::MapTicket>& MapTicket() const { return data->mapTicket; }
    void SetScenarioStartMapDesc(Ref<Net::Account::StartMapPlayDesc> desc) { data->startScenarioDesc = desc; }
    void SetScenarioStartMapDescStartStage(int startStage) { data->startScenarioDesc->startStage = startStage; }

    Ref<Net::LuckyCoin> GetLuckyCoin() const { return data->luckyCoin; }
    void SetLuckyCoin(Ref<Net::LuckyCoin> coin) { data->luckyCoin = std::move(coin); }
    void SetLuckyCoinSlotNums(int count);
    void ResetLuckyCoinSlotNum() { CurrentLuckyCoinSlotNums = -1; }

    // Party and possessions; the server is told, or has told, separately. UserParty.cpp.
    bool AddPartyUnit(int idx);
    bool DelPartyUnit(int idx);
    bool SetPartyHelper(int idx);  // 0: none
    void ResetPC();
    void AddPC(int idx);
    void AddHelper(int idx);
    void AddBattlePet(int idx);
    void CheckHolyWeaponInvenIdx(int charcterIndex, Net::Character& record);
    void AddWeaponInven(int idx, int count);
    void AddBoxInven(int idx, int count, int total);  // a total above 0 wins over the sum
    void AddDeck(int idx, Ref<Net::Deck> deck) { Decks().Add(idx, std::move(deck)); }
    bool IsAbleUseDeck(int idx) const;
    void WeaponLevelUp();
    Ref<Data::PC> FindPC(int idx) const;  // any owned character or helper, or none
    void AddPet(const Ref<Net::Pet>& pet);
    void RemovePet(int64_t petId);
    Ref<Data::Pet> GetLeaderPet() const;
    Ref<Data::Pet> GetPet(int64_t petId) const;

    // The transcendence draw. UserShopping.cpp.
    void WeaponTransGet(int reset, int useTicket, OnRecv cb);
    void WeaponTransRefresh(OnRecv cb);
    void WeaponTransBuy(int idx, OnRecv cb);

    // Paid products. UserShopping.cpp.
    void Purchase(int produceId, Net::OnNetRecv onRecv);
    void RemoveRestoreList(const std::string& marketPId);
    int GetIAPLimit(int groupID) const;  // the allowance used up
    bool IsPeriodBonusActive(int productID) const;
    int64_t GoldFeverBonusDate() const { return data->goldFeverBonusDate; }
    void SetGoldFeverBonusDate(int64_t secs) { data->goldFeverBonusDate = secs; }
    int64_t MineBonusDate() const { return data->mineBonusDate; }
    void SetMineBonusDate(int64_t secs) { data->mineBonusDate = secs; }

    // Stats and shop buffs. UserStats.cpp.
    void ModifyStats() { bModified = true; }
    void ApplyGameStats();                                        // when stale; also runs by itself every three seconds
    Ref<Game::GameStatsResult> GetGameStats(int deck = 0) const;  // 0: the cached result; else worked out anew
    Net::Stats GetPlayerStats(int deck = 0) const { return GetGameStats(deck)->account; }
    const Net::Stats& GetPlayerReadStats() const { return GameStats->account; }  // don't keep it
    void ResetShopBuff();
    void UpdateTime(float deltaTime);
    void CoolDown(double seconds);  // bought items can be had again after a while, however it passes
    int DanceMaxReward() const;

    // Returns. UserReturns.cpp.
    void GameRebornReq(const std::string& price, bool isDouble, Net::OnNetRecv recv, int ticket);
    void GameRebornReqForPlanet(const std::string& price, bool isDouble, Net::OnNetRecv recv, int ticket);
    void ApplyReborn(const Ref<Net::Account::Reborn>& reborn, int mapId);
    void TakeInstantClear(const Net::MapGameRebornImmediatelyAck& ack, int mapId);
    void SetLatestReturnInfo(const Ref<Net::GameRebornAck>& ack, const Ref<Net::MapGameRebornAck>& ackMap,
                             bool isDouble);
    const Ref<LatestReturnInfo>& GetLatestReturnInfo() const { return latestReturnInfo; }
    void StopCurrentPlayingPlanet();
    void ResetCurExpReward() { CurExpReward = 0; }
    void SetReturnReservation(int stage, int target, bool isBonus, int price = std::numeric_limits<int>::max());
    ReturnReservation GetReturnReservation();
    void CancelReturnReservation();
    void SetDragonInScheduledReturnInfo(bool isDragon);
    bool RefusesGold();  // tells the player, too: a planned return would take it away within seconds
    BigInteger GetPrice(bool isOrigin, int subID);  // diamonds for a doubled return
    BigInteger GetExpAccumMap();

    // Time away. UserOffline.cpp.
    void ApplyOffReward(const Net::CheckOffRewardAck& ack, bool bEvent);  // the event: and follows it
    void FollowOffReward();  // the running battle goes on where the party stands now, and a window tells why
    void InitKarma(int idx, const Ref<Net::KarmaInitAck>& ack);
    void RegisterNotification(bool bTest = false);

    // The special modes. UserModes.cpp.
    Net::DungeonMap& Dungeons() const { return data->dungeons; }
    Ref<Net::Dungeon> GetDungeon(int idx);  // makes the record on first use
    Ref<Net::DungeonTicket>& DungeonTicket() const { return data->dungeonTicket; }
    Ref<Net::PvP>& PvP() const { return data->pvp; }
    void SetPvP(Ref<Net::PvP> pvp) { data->pvp = std::move(pvp); }
    void SetPvPTeam(std::vector<int> team) { data->pvp->team = std::move(team); }
    Ref<Net::PvPTicket>& PvPTicket() const { return data->pvpTicket; }
    void ResetPvP();
    void PvPGetNext(OnRecv cb);
    void PvPGameStart(OnRecv cb);
    auto& RaidJoins() const { return data->raids; }
    void SetRaidInfo(Ref<Net::RaidBossInfoAck> ack) { RaidInfo = std::move(ack); }
    Ref<Net::Mine>& Mine() const { return data->mine; }
    Ref<Net::MineTicket>& MineTicket() const { return data->mineTicket; }
    Ref<Net::MineRevivalTicket>& MineRevivalTicket() const { return data->mineRevivalTicket; }
    Ref<Net::CaveTicket>& CaveTicket() const { return data->caveTicket; }
    Ref<Net::CaveRecord>& CaveRecord() const { return data->caveRecord; }
    void SetCaveRecord(Ref<Net::CaveRecord> record) { data->caveRecord = std::move(record); }
    int KingdomStage() const;
    auto& AdLimitCount() const { return data->adLimitCount; }
    auto& AdFreeBoxOpenNum() const { return data->adFreeBoxes; }
    void SetAdFreeBoxOpenNum(int idx, Ref<Net::AdFreeBoxOpenNum> record);
    auto& DailyQuest() const { return data->dailyQuest; }
    void SetDailyQuest(Net::StringMap<Ref<Net::DailyQuestInfo>> quests) { data->dailyQuest = std::move(quests); }
    Enum::ACCOUNT_STATE AccountState() const { return data->accountState; }
    void SetAccountState(Enum::ACCOUNT_STATE state) { data->accountState = state; }
    int BestCandyRecord() const { return data->bestCandyRecord; }
    void SetBestCandyRecord(int record) { data->bestCandyRecord = record; }
    Ref<Net::Account::OreChallenge>& OreChallenge() const { return data->oreChallenge; }
    void SetOreChallenge(Ref<Net::Account::OreChallenge> state) { data->oreChallenge = std::move(state); }
    void SetDustInfo(int charIdx, int dust);
    int GetDustAmount(int charIdx) const;

    // Missions, mail and sharing. UserMissions.cpp.
    MissionList& Missions() const { return data->soloMissions; }
    Ref<Net::SoloMissionResetTicket>& MissionResetTicket() const { return data->missionResetTicket; }
    Ref<Net::SoloMission> GetMission(int64_t idx) const;
    void SetMissions(const MissionList& list);
    void ResetMissions(const MissionList& list);
    void SetMissionStarted(int64_t idx, const Ref<Net::SoloMission::MissionInfo>& info);
    void SetMissionInfo(int64_t idx, const Ref<Net::SoloMission::MissionInfo>& info);
    void RemoveMission(int64_t idx);
    void RemoveMissions();
    bool IsFullTimeMission(const Ref<Net::SoloMission>& mission) const;
    bool IsFullTimeMission(int64_t idx) const;
    int GetNumOfMission(int state, bool isFull) const;
    void SetGuildMissions(const std::vector<Ref<Net::GuildMission>>& list);
    Ref<Net::GuildMission> GetGuildMission(int64_t idx) const;
    Ref<Net::GuildMission> GetGuildMission() const;
    Ref<Net::GuildMission> GetPrevGuildMission() const;
    void RemoveGuildMissions();
    void SetInBox(const Ref<const Net::InBoxListAck>& ack);
    Ref<Net::Account::JoinItem>& FbPost() const { return data->fbPost; }
    void SetFbPost(const Ref<Net::Account::JoinItem>& post);

    Ref<Net::Account> data;
    std::string GuildUUID;
    PCMap pcMap;  // the party of the map being played, in the order of the account's characters
    Ref<Data::Helper> helper;
    OrderedMap<int, Ref<Data::BattlePet>> battlePetMap;
    OrderedMap<int64_t, Ref<Data::Pet>> petMap;
    AssetMap assets;
    int eggIdxLatest = 0;  // the box of the pet egg added last

    bool bModified = true;  // the cached stats are stale
    Ref<Game::GameStatsResult> GameStats;
    Net::ShopBuff shopBuff;
    std::vector<Ref<Net::Shop>> shopTimeBuff;

    std::vector<vrel::AuthV4::ProviderType> provideList;
    std::vector<Ref<vrel::IAPV4::IAPV4Receipt>> restoreList;  // purchases found unfinished at start-up
    bool isAds = false;
    bool IsViewComic = false;
    int MapIdSelected = -1;
    int MapStartStage = 0;
    int CurrentLuckyCoinSlotNums = -1;
    BigInteger CurExpReward;  // the karma of the last scheduled return
    MailList InboxList, InboxNoticeList, IngiftList;
    std::vector<Ref<Net::GuildMission>> guildMissionList;

    // What the special modes and their screens park here.
    int CurrentDungeon = 0;
    Ref<Net::PvPNextGetAck> pvpNext;
    Ref<Net::PvPGameStartAck> pvpInfo;
    Ref<Net::RaidBossInfoAck> RaidInfo;
    Ref<Net::RaidBossBeginAck> RaidBegin;
    int RaidIndex = 0;
    Ref<Net::Kingdom> KingdomInfo;
    Ref<Net::KingdomBeginAck> CKBegin;
    int kindomRetry = 0;
    std::string kingdomHp;
    Ref<Net::MineData> MineDefenceInfo;
    Ref<Net::MineRanking> MineDefencePreviousRanking, MineDefenceCurrentRanking;
    int MineDefenceLifeCount = 0;
    int MineDefenceRevivalCount = 0;
    bool isMineReplay = false;
    bool isMineWarp = false;
    Ref<Net::CCaveInfo> CaveInfo;
    Ref<Net::CaveRanking> CavePreviousRanking;

private:
    void ListenToServer();
    void RecheckStats();

    Ref<Net::Account> bound;  // the account whose records hold model objects; it outlasts Reset
    bool bRunStats = false;
    double nextStatsCheck = 0;
    ReturnReservation returnReservation;
    Ref<LatestReturnInfo> latestReturnInfo;
};

}  // namespace App::Data

namespace Global::Data {

inline App::Data::User& User() {
    return Service<App::Data::User>();
}

}  // namespace Global::Data
