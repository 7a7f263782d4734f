#pragma once

#include <cstdint>
#include <vector>

#include "core/numbers/BigInteger.h"
#include "engine/base/Ref.h"

// Nearly every file includes User.h, so it only names these. Whoever reads one includes its header; `GameRebornAck`
// is `GameReborn::Ack`, and so on.
namespace App::Net {
struct CaveRanking;
struct CheckOffRewardAck;
struct GameRebornAck;
struct GuildMission;
struct InBox;
struct InBoxListAck;
struct KarmaInitAck;
struct Kingdom;
struct KingdomBeginAck;
struct MapGameRebornAck;
struct MapGameRebornImmediatelyAck;
struct MineRanking;
struct PvPGameStartAck;
struct PvPNextGetAck;
struct RaidBossBeginAck;
struct RaidBossInfoAck;
}  // namespace App::Net

namespace vrel::AuthV4 {
enum class ProviderType : int;
}
namespace vrel::IAPV4 {
struct IAPV4Receipt;
}

namespace App::Data {

class BattlePet;
class Helper;
class PC;
class Pet;

// The return that the stage modes carry out once a stage is passed. All zero: none was ever scheduled.
struct ReturnReservation {
    bool isReturnReservation = false;
    bool isBonus = false;  // doubled with diamonds
    int reservationStage = 0;
    int targetMapId = 0;  // where play goes on
    int dragonFood = 0;   // the ASSET to spend there, or 0
    int price = 0;        // the most diamonds that the doubling may take: what the player has agreed to

    bool operator==(const ReturnReservation&) const = default;
};

// How one party member looked at the last return.
struct LatestReturnCharInfo {
    int charIdx = 0;
    int costumeIdx = 0;
    int weaponIdx = 0;
};

// The last return for the result screens, with the values from before it was applied.
struct LatestReturnInfo : Object {
    Ref<Net::GameRebornAck> ack;  // one of the two is set
    Ref<Net::MapGameRebornAck> ackMap;
    int stageNow = 0;
    int stageMax = 0;
    int stageBefore = 0;  // of the return before this one
    int64_t beforeRecord = 0;
    int64_t nowRecord = 0;
    int offlineLimit = 0;
    int teamLv = 0;
    BigInteger baseReward;
    bool isDouble = false;
    float bonusRate = 0;
    float bonusRateByLuckyCoin = 0;
    std::vector<LatestReturnCharInfo> charInfo;
    bool isEventBuff = false;  // the tenfold coupon was used
    bool isTold = false;       // the player has seen it
};

}  // namespace App::Data
