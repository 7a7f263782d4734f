#pragma once

#include <string>

#include "core/enums/ShopItemType.h"
#include "engine/base/Event.h"
#include "net/protocol/ReqBase.h"

// The one road of a purchase with real money, for every screen that has a product to sell.
namespace ProductSale {

struct Then {
    Action bought;     // the account has what the reply brought; the screen may be gone
    Action confirmed;  // the player has read that the purchase is complete
};

// Asks what there is to confirm, and then sells the product under the connecting panel. Nothing happens for one that is
// not on sale. The goods come by mail; shop items, and the refund of what could not be delivered, at once.
void Buy(int productId, App::Enum::ShopItemType kind = App::Enum::ShopItemType::Normal, const Then& then = {});
// The same, but the product is shown in detail first.
void Explain(int productId, App::Enum::ShopItemType kind, const Then& then = {});

// For User::Purchase: applies the reply and tells the player.
void IAPResp(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request,
             const Then& then = {});
// Tells that the purchase, or its refund, lies in the mail; then fetches the mail.
void TellOfMail(const std::string& text = {}, const Action& confirmed = {});
// Takes the reply with the mail list.
void InBoxGetResp(const std::string& result, const std::string& reply, const Ref<App::Net::ReqBase>& request);

}  // namespace ProductSale
