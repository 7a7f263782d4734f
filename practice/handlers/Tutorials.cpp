// The missions of the first steps.
#include "net/operations/Progress.h"
#include "practice/Handler.h"
#include "tables/rows/CTutorial.h"

namespace Practice {
namespace {

struct Record {
    int returns = 0;
    int bestStage = 0;
};

// What a mission counts: 0 stands for all maps together, and the numbers of the first two planets are swapped.
Record RecordFor(const Account& account, int missionMap) {
    Record record;
    const auto add = [&](const Ref<Account::Reborn>& reborn, int maxLv) {
        record.returns += reborn ? reborn->count : 0;
        record.bestStage = std::max(record.bestStage, maxLv);
    };
    const int map = missionMap == 2 ? 3 : missionMap == 3 ? 2 : missionMap;
    if (map == 0 || map == STORY_MAP) add(account.reborn, account.maxLv);
    for (const auto& planet : account.maps)
        if (map == 0 || map == planet->mapID) add(planet->reborn, planet->maxLv);
    return record;
}

}  // namespace

HANDLE(TutorialSet) {
    std::vector<int>& finished = player.account->tutorial;
    const auto row = Table::Reader().Tutorial[req.idx];
    Require(!std::ranges::count(finished, req.idx), "__not_existed_reward");
    const Record record = RecordFor(*player.account, row.MapID());
    Require((row.ReqTutorialID() == 0 || std::ranges::count(finished, row.ReqTutorialID())) &&
                record.returns >= row.RewardConditionReborn() && record.bestStage >= row.RewardConditionStage(),
            "__achieve_value");
    finished.push_back(req.idx);
    if (row.Reward() > 0) player.GrantBox(ack.boxID = row.Reward());
}

}  // namespace Practice
