/*
 * Lists the members of the purchase messages. The order in a list need not be that of the
 * constructor: IapVerifyReceipt takes idx first but lists it last.
 */
#include "net/operations/Purchases.h"

namespace App::Net {

FIELDS_OF(IapVerifyReceipt::Req, byPassInfo, isRealVerify, isTest, idx);
FIELDS_OF(IapVerifyReceipt::Ack, iap);
FIELDS_OF(IapGetTransID::Req, idx);
FIELDS_OF(IapGetTransID::Ack, iap);
FIELDS_OF(IapEndProcess::Req, transId, idx, result, reason);
FIELDS_OF(IapEndProcess::Ack, iap, rewardList, refunds, shops);
FIELDS_OF(IapReceiptCheck::Req, isRealVerify, byPassInfo, productID, marketPid);
FIELDS_OF(IapReceiptCheck::Ack, check);

}  // namespace App::Net
