#pragma once

#include <functional>

#include "net/operations/Shops.h"

// Requests that several screens share.
namespace App::UI::UIApiList {

// Hears the reply, once the account has all that it brought; or none, once the player knows why not.
using ShopBuyBoxDelegate = std::function<void(const Ref<const Net::ShopBuyBox::Ack>& reply)>;

// Buys an item of the weapon shop, an ArmsShop row, under the connecting panel.
void ShopBuyBox(int idx, ShopBuyBoxDelegate next);

}  // namespace App::UI::UIApiList
