#include "net/operations/Events.h"
#include "practice/Handler.h"
#include "practice/account/Road.h"
#include "tables/rows/CStartDash.h"

namespace Practice {
namespace {

// The step that the player fetches next, among those meant for the account.
TBL::Data::CStartDash NextStep(const Account& account, int mapId, int fetched) {
    for (const auto [id, row] : Table::Reader().StartDash) {
        const int forState = row.ConditionUserType();
        const bool isAdmitted = forState < 1 || forState > 3 || forState == static_cast<int>(account.accountState);
        if (row.MapID() == mapId && isAdmitted && fetched-- == 0) return row;
    }
    return {};
}

}  // namespace

// A goal counts once the party has been home since.
HANDLE(StartDashSet) {
    auto& progress = player.account->startDash;
    if (!progress.Contains(req.mapId)) progress.Add(req.mapId, Make<StartDash>());
    const auto step = NextStep(*player.account, req.mapId, progress[req.mapId]->step++);
    Require(step && player.notes.Page<Road::Notes>().bestAtReturn.GetOr(req.mapId) >= step.Stage(),
            "__not_existed_reward");
    ack.boxID = step.BoxID();
    ack.rewardList = player.OpenBox(step.BoxID());
}

}  // namespace Practice
