/*
 * Estimates the highest stage the party could reach by comparing its total HP with the HP of whole
 * stages. FirstStageTooStrong searches for the limit and remembers its last result, and
 * MaxEnableLv scales and caps that figure. Parsed stage HP is kept in a shared service for later
 * lookups.
 */
#include "modes/stage/StageReach.h"

#include <unordered_map>

#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CStageHp.h"

namespace App::Game {
namespace {

constexpr int WALKED_STAGES = 51;  // a shorter way is walked, not halved

struct ParsedStageHp {
    std::unordered_map<int, BigInteger> stageHp;
};

}  // namespace

// The reference stays valid as the cache grows, because an unordered_map does not move its
// elements. A stage without a row is not cached and gives the shared zero.
const BigInteger& GetStageHp(int stageNo) {
    auto& parsed = Service<ParsedStageHp>().stageHp;
    if (const auto known = parsed.find(stageNo); known != parsed.end()) return known->second;
    const auto row = Table::Reader().StageHp.Find(stageNo);
    return row ? parsed.emplace(stageNo, BigInteger(row.TotalHp())).first->second : BigInteger::Zero;
}

int StageReach::MaxEnableLv(int levelDown) {
    Guard("StageReach.MaxEnableLv", [&] {
        const Data::User& user = Global::Data::User();
        int stage = FloorToInt(static_cast<float>(FirstStageTooStrong()) * Table::Const("STAGE_PROGRESS_PAR1"));
        if (levelDown > 0) stage += RoundToInt(static_cast<float>(levelDown) * Table::Const("Off_Reward_Lvl_Par"));
        const int landing = user.CurrentMapStartMapDescStage();
        if (user.NowMax() < landing) stage += landing - 1;  // a head start is not walked

        const float share = Table::Const("STAGE_PROGRESS_PAR2") + user.GetPlayerReadStats().Get(Enum::STATS::OFF_LIMIT);
        // The cap has the last word, even over the current stage: with a best stage of 200 and a
        // share of 0.9 the answer is at most 180.
        backupMaxLv = std::min(std::max(stage, user.Stage()), RoundToInt(share * static_cast<float>(user.MaxLv())));
    });
    return backupMaxLv;
}

// The best stage of the map at most. A party that has grown searches on from where it stood.
int StageReach::FirstStageTooStrong() {
    const Data::User& user = Global::Data::User();
    const BigInteger total = user.TotalHP();
    if (total == prevTotalHp) return prevMaxLv;

    const BigInteger compare = total * BigInteger(Table::Const("STAGE_PROGRESS_HP_COMPARE"));
    // If the compared HP has grown, stages passed before are passed again, so the search may start
    // there; otherwise it begins at 1.
    int lo = prevNowHp < compare ? prevMaxLv : 1;
    int hi = user.MaxLv();
    // Relies on HP rising with the stage number. Between 1 and 1001 the probes move by 500, 250,
    // 125 and about 62; the next step of about 31 ends the halving, and the loop below walks the
    // rest.
    for (int prev = lo, probe = lo + (hi - lo) / 2; std::abs(probe - prev) >= WALKED_STAGES;) {
        prev = probe;
        (compare < GetStageHp(probe) ? hi : lo) = probe;
        probe = lo + (hi - lo) / 2;
    }
    while (lo < hi && compare >= GetStageHp(lo)) ++lo;

    prevTotalHp = total;
    prevNowHp = compare;
    return prevMaxLv = lo;
}

}  // namespace App::Game
