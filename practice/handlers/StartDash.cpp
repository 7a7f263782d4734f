#include "net/operations/Events.h"
#include "practice/Handler.h"
#include "practice/account/Road.h"
#include "practice/account/StartDashes.h"

namespace Practice {

// A goal counts once the party has been home since.
HANDLE(StartDashSet) {
    auto& progress = player.account->startDash;
    if (!progress.Contains(req.mapId)) progress.Add(req.mapId, Make<StartDash>());
    const auto presents = StartDashes::Of(*player.account, req.mapId);
    const auto next = static_cast<size_t>(progress[req.mapId]->step++);
    Require(next < presents.size() &&
                player.notes.Page<Road::Notes>().bestAtReturn.GetOr(req.mapId) >= presents[next].Stage(),
            "__not_existed_reward");
    player.notes.Page<StartDashes>().fetched.push_back(presents[next].ID());
    ack.boxID = presents[next].BoxID();
    ack.rewardList = player.OpenBox(ack.boxID);
}

}  // namespace Practice
