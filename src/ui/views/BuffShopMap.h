#pragma once

#include "core/enums/ADS_RESULT.h"
#include "engine/base/Event.h"
#include "net/connection/Ask.h"
#include "net/operations/Shops.h"
#include "ui/views/BuffShop.h"

namespace App::UI {

using ActionIsSuccess = Handler<bool>;

// The views of all Shop rows by id, and buying them.
class BuffShopMap : public Object, public OrderedMap<int, Ref<BuffShop>> {
public:
    BuffShopMap();

    const Ref<BuffShop>& operator[](int idx) const { return At(idx); }

    // What is left of the boost to the way between two fights.
    int64_t RunSeconds() const;

    // Both answer exactly once. Nothing is bought when the diamonds fall short.
    void BuyGoodsByAsset(int idx, ActionIsSuccess next);
    void BuyGoodByAD(int idx, ActionIsSuccess next);

    // What an item brings goes to the account, and the battle and the main screen follow a new speed.
    static void Take(const Net::ShopBuyGoods::Ack& ack);

private:
    static void Buy(int idx, const ActionIsSuccess& next, const Net::AskOptions& options);
    void OnAdResult(Enum::ADS_RESULT result, int idx, const ActionIsSuccess& next);
};

}  // namespace App::UI
