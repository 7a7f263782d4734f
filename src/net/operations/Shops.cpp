/*
 * Lists the fields of the shop requests and replies whose structs declare HAS_FIELDS. HotDealGet
 * and getBilligPeriodBonusDate ask without fields, so just their replies appear.
 */
#include "net/operations/Shops.h"

namespace App::Net {

FIELDS_OF(ShopBuyBox::Req, idx);
FIELDS_OF(ShopBuyBox::Ack, asset, shopBox, rewardList);
FIELDS_OF(ShopBuyGoods::Req, idx, golds);
FIELDS_OF(ShopBuyGoods::Ack, remain, gain, shop);
FIELDS_OF(HotDealGet::Ack, hotDeal);
FIELDS_OF(HotDealBuy::Req, weapon);
FIELDS_OF(HotDealBuy::Ack, remain, weapon, hotDeal);
FIELDS_OF(TicketBuy::Req, idx, count);
FIELDS_OF(TicketBuy::Ack, ticket, remain, serverTime);
FIELDS_OF(getBilligPeriodBonusDate::Ack, goldFeverDate, mineDate);
FIELDS_OF(OpenBox::Req, boxID, count);
FIELDS_OF(OpenBox::Ack, count, rewardList);
FIELDS_OF(OpenAdFreeBox::Req, adShopIdx);
FIELDS_OF(OpenAdFreeBox::Ack, nowDate, rewardList);
// The macro takes the members themselves, so the spelling has to match the struct's.
FIELDS_OF(ChangeBox::Req, changebleBoxTableIndex, count);
FIELDS_OF(ChangeBox::Ack, asset, remainBoxCount, changedBoxIndex, changedBoxCount);

}  // namespace App::Net
