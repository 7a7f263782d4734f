#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/enums/ACCOUNT_STATE.h"
#include "core/enums/MAP_STATE_TYPE.h"
#include "core/json/Record.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/OrderedMap.h"
#include "net/protocol/StringMap.h"
#include "net/records/Achievement.h"
#include "net/records/BattlePet.h"
#include "net/records/CaveData.h"
#include "net/records/Character.h"
#include "net/records/Costume.h"
#include "net/records/DailyQuestInfo.h"
#include "net/records/DanceReward.h"
#include "net/records/Deck.h"
#include "net/records/Dungeon.h"
#include "net/records/Helper.h"
#include "net/records/HotDeal.h"
#include "net/records/IAP.h"
#include "net/records/LimitCount.h"
#include "net/records/LuckyCoin.h"
#include "net/records/Mine.h"
#include "net/records/Option.h"
#include "net/records/Pet.h"
#include "net/records/PvP.h"
#include "net/records/Rage.h"
#include "net/records/RankingReward.h"
#include "net/records/Shop.h"
#include "net/records/ShopBox.h"
#include "net/records/Sleep.h"
#include "net/records/SoloMission.h"
#include "net/records/StageReward.h"
#include "net/records/StartDash.h"
#include "net/records/TicketBase.h"
#include "net/records/Transcendence.h"
#include "net/records/WeaponInven.h"

namespace App::Net {

// The whole saved state of one player. It holds tickets, so it can be made only once the tables are loaded.
struct Account : Core::Record {
    // The returns made on one map.
    struct Reborn : Core::Record {
        int count = 0;
        int64_t last = 0;  // time stamp of the last one
        int lastStage = 0;
        float karmaPerMin = 0;
        float stagePerMin = 0;
        HAS_FIELDS;

        void Set(const Reborn& other);
    };

    struct StartMapPlayDesc : Core::Record {
        int startStage = 0;
        HAS_FIELDS;
    };

    // The player's membership.
    struct Guild : Core::Record {
        struct Donation : Core::Record {
            int64_t date = 0;
            int count = 0;  // made on the day of `date`
            HAS_FIELDS;
        };

        int64_t gid = 0;    // 0: none
        int64_t mimic = 0;  // the guild whose mimic season the player joined
        Ref<Donation> donation;
        HAS_FIELDS;
    };

    // A counter that starts anew each day.
    struct JoinItem : Core::Record {
        std::string _d;  // yyMMdd
        int _c = 0;
        HAS_FIELDS;

        int Count() const;
        void Set(const JoinItem& other);
    };

    // The party for one guild raid.
    struct RaidJoin : Core::Record {
        std::vector<int> join;
        std::vector<int> standBy;
        HAS_FIELDS;
    };

    // The progress on one planet. That of the story map stands in the account itself.
    struct Map : Core::Record {
        int mapID = 0;
        Enum::MAP_STATE_TYPE state{};
        Ref<Reborn> reborn;
        int stage = 0;
        int nowMax = 0;
        int maxLv = 0;
        std::vector<int> slots;
        Ref<Rage> rage;
        Ref<StartMapPlayDesc> startDesc;
        StringMap<Ref<StageReward>> stageReward;
        std::vector<int> joins;
        HAS_FIELDS;
    };

    struct OreChallenge : Core::Record {
        int seasonIdx = 0;
        int goalIndex = 0;
        int previousBestCandyRecord = 0;
        HAS_FIELDS;
    };

    // Balances by ASSET.
    using AssetMap = StringMap<BigInteger>;

    std::string uid;
    Ref<Reborn> reborn = Make<Reborn>();
    int stage = 0;
    std::string nick;
    int nowMax = 0;  // highest stage cleared in this cycle
    int maxLv = 0;   // best stage ever
    int partyLv = 0;
    std::vector<int> slots;  // the party
    CharacterMap characters;
    int helper = 0;  // 0: none
    HelperMap helpers;
    WeaponInven weaponInven;
    BoxMap boxInven;
    Ref<StartMapPlayDesc> startScenarioDesc;
    BattlePetMap battlepets;
    AchievementMap achieves;
    Ref<Rage> rage = Make<Rage>();
    Ref<HotDeal> hotDeal = Make<HotDeal>();
    IAPMap iapHistory;
    std::string totalHp;
    Ref<Option> option = Make<Option>();
    DungeonMap dungeons;
    Ref<DungeonTicket> dungeonTicket = Make<DungeonTicket>();
    Ref<DanceReward> danceReward = Make<DanceReward>();
    StringMap<Ref<StageReward>> stageReward;
    StringMap<Ref<Deck>> decks;  // by DECK_SLOT
    OrderedMap<std::string, std::string> _assets;
    Ref<PvP> pvp = Make<PvP>();
    Ref<PvPTicket> pvpTicket = Make<PvPTicket>();
    ShopMap shops;
    ShopBoxMap shopBoxMap;
    CostumeMap costumeMap;
    Ref<Guild> guild = Make<Guild>();
    StringMap<int64_t> waitGuild;  // guild id to the second until which the application waits
    OrderedMap<std::string, int> platform;
    Ref<Transcendence> transcendence;
    Ref<JoinItem> fbPost;  // social shares
    Ref<Sleep> sleep = Make<Sleep>();
    StringMap<Ref<RaidJoin>> raids;
    std::vector<int> tutorial;  // those finished
    PetMap pets;
    Ref<MapTicket> mapTicket = Make<MapTicket>();
    std::vector<Ref<Map>> maps;
    int capsuleKingdomStage = 0;
    int currentSeal = 0;
    std::string countryCode;
    Enum::ACCOUNT_STATE accountState{};
    Ref<LuckyCoin> luckyCoin;
    StringMap<int> kingdomSeasons;
    std::vector<Ref<SoloMission>> soloMissions;
    Ref<SoloMissionResetTicket> missionResetTicket = Make<SoloMissionResetTicket>();
    int bestCandyRecord = 0;
    Ref<OreChallenge> oreChallenge;
    StringMap<Ref<StartDash>> startDash;  // by map
    Ref<Mine> mine;
    Ref<MineTicket> mineTicket;
    Ref<MineRevivalTicket> mineRevivalTicket;
    Ref<CaveTicket> caveTicket;
    Ref<CaveRecord> caveRecord;
    Ref<RankingReward> mineRankingReward;
    Ref<RankingReward> caveRankingReward;
    StringMap<Ref<AdFreeBoxOpenNum>> adFreeBoxes;
    StringMap<Ref<LimitCount>> adLimitCount;
    StringMap<Ref<DailyQuestInfo>> dailyQuest;
    int64_t goldFeverBonusDate = 0;  // server second until which the bonus runs
    int64_t mineBonusDate = 0;
    HAS_FIELDS;

    // The wallet as numbers, read from `_assets` at the first call and never again.
    AssetMap& assets();

private:
    std::optional<AssetMap> assetMap;
};

}  // namespace App::Net
