#include "net/operations/Shops.h"
#include "practice/Handler.h"

namespace Practice {

HANDLE(OpenBox) {
    player.TakeBox(req.boxID, req.count);
    ack.rewardList = player.OpenBox(req.boxID, req.count);
    ack.count = player.account->boxInven.GetOr(req.boxID);
}

}  // namespace Practice
