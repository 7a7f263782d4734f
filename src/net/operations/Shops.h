#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/HotDeal.h"
#include "net/records/RewardList.h"
#include "net/records/Shop.h"
#include "net/records/ShopBox.h"
#include "net/records/TicketBase.h"
#include "net/records/WeaponItem.h"

namespace App::Net {

// Buys an item of the weapon shop.
struct ShopBuyBox {
    struct Req : ReqBase {
        static constexpr const char* Api = "_shop_buy_box";
        Req() : ReqBase(Api) {}

        int idx = 0;  // an ArmsShop row
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> asset;
        Ref<ShopBox> shopBox;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Buys an item of the Shop table. The one request that outlasts a rebuilt connection.
struct ShopBuyGoods {
    struct Req : ReqBase {
        static constexpr const char* Api = "_shop_buy_goods";
        Req() : ReqBase(Api) {}

        int idx = 0;
        std::string golds;  // of one stage, which sizes gold goods
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<Asset> gain;  // return tickets
        Ref<ShopReward> shop;
        HAS_FIELDS;
    };
};

// Asks for the current hot deal.
struct HotDealGet {
    struct Req : ReqBase {
        static constexpr const char* Api = "_hot_deal_get";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        Ref<HotDeal> hotDeal;
        HAS_FIELDS;
    };
};

// Buys one copy of the hot deal's weapon.
struct HotDealBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_hot_deal_buy";
        Req() : ReqBase(Api) {}

        int weapon = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::vector<Ref<Asset>> remain;
        Ref<WeaponItem> weapon;
        Ref<HotDeal> hotDeal;
        HAS_FIELDS;
    };
};

// Buys a mine, revival or cave ticket.
struct TicketBuy {
    struct Req : ReqBase {
        static constexpr const char* Api = "_buy_ticket";
        Req() : ReqBase(Api) {}

        int idx = 0;  // a CONTENT_PRICE_TYPE
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<TicketBuyResult> ticket;
        Ref<Asset> remain;
        int64_t serverTime = 0;
        HAS_FIELDS;
    };
};

// Asks until when the period bonuses run.
struct getBilligPeriodBonusDate {
    struct Req : ReqBase {
        static constexpr const char* Api = "_getBilligPeriodBonusDate";
        Req() : ReqBase(Api) {}
    };

    struct Ack : AckBase {
        int64_t goldFeverDate = 0;
        int64_t mineDate = 0;
        HAS_FIELDS;
    };
};

// Opens boxes of one kind.
struct OpenBox {
    struct Req : ReqBase {
        static constexpr const char* Api = "_open_box";
        Req() : ReqBase(Api) {}
        Req(int boxID, int count) : ReqBase(Api), boxID(boxID), count(count) {}

        int boxID = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        int count = 0;  // boxes left
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Opens a free box of the ad shop.
struct OpenAdFreeBox {
    struct Req : ReqBase {
        static constexpr const char* Api = "_open_ad_free_box";
        Req() : ReqBase(Api) {}
        explicit Req(int adShopIdx) : ReqBase(Api), adShopIdx(adShopIdx) {}

        int adShopIdx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        std::string nowDate;
        RewardList rewardList;
        HAS_FIELDS;
    };
};

// Upgrades boxes by a ChangeableBox row.
struct ChangeBox {
    struct Req : ReqBase {
        static constexpr const char* Api = "_change_box";
        Req() : ReqBase(Api) {}

        int changebleBoxTableIndex = 0;
        int count = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<Asset> asset;
        int remainBoxCount = 0;
        int changedBoxIndex = 0;
        int changedBoxCount = 0;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
