/*
 * Opens boxes, exchanges them for another kind at a price, and tells the balance of an asset.
 * Boxes are taken from the inventory before anything is granted for them.
 */
#include "net/operations/Progress.h"
#include "net/operations/Shops.h"
#include "practice/Handler.h"
#include "tables/rows/CChangeableBox.h"

namespace Practice {

HANDLE(OpenBox) {
    player.TakeBox(req.boxID, req.count);
    ack.rewardList = player.OpenBox(req.boxID, req.count);
    ack.count = player.account->boxInven.GetOr(req.boxID);
}

HANDLE(ChangeBox) {
    const auto row = Table::Reader().ChangeableBox[req.changebleBoxTableIndex];
    ack.remainBoxCount = player.TakeBox(row.BoxDefault(), req.count);
    // Multiplied as BigInteger, since a price of 1,000,000 for 3,000 boxes would already exceed
    // int.
    ack.asset = player.Pay(static_cast<ASSET>(row.AssetForOpen()), BigInteger(row.AssetAmount()) * req.count);
    player.GrantBox(row.BoxChanged(), req.count);
    ack.changedBoxIndex = row.BoxChanged();
    ack.changedBoxCount = req.count;
}

HANDLE(AssetGet) {
    ack.asset = player.Holding(static_cast<ASSET>(req.idx));
}

}  // namespace Practice
