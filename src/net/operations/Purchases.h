#pragma once

#include <optional>
#include <string>
#include <vector>

#include "net/protocol/AckBase.h"
#include "net/protocol/ReqBase.h"
#include "net/records/Asset.h"
#include "net/records/IAP.h"
#include "net/records/RewardList.h"
#include "net/records/Shop.h"

namespace App::Net {

// Has the server check a store receipt.
struct IapVerifyReceipt {
    struct Req : ReqBase {
        static constexpr const char* Api = "_iap_verify_receipt";
        Req() : ReqBase(Api) {}
        Req(int idx, std::string byPassInfo, bool isRealVerify, bool isTest)
            : ReqBase(Api), byPassInfo(std::move(byPassInfo)), isRealVerify(isRealVerify), isTest(isTest), idx(idx) {}

        std::string byPassInfo;  // the receipt
        bool isRealVerify = false;
        bool isTest = false;
        int idx = 0;  // the product
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<IAP> iap;
        HAS_FIELDS;
    };
};

// Opens a purchase in the second store.
struct IapGetTransID {
    struct Req : ReqBase {
        static constexpr const char* Api = "_iap_get_trans_id";
        Req() : ReqBase(Api) {}
        explicit Req(int idx) : ReqBase(Api), idx(idx) {}

        int idx = 0;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<IAP> iap;
        HAS_FIELDS;
    };
};

// Has the goods of a purchase delivered, or reports that it failed.
struct IapEndProcess {
    struct Req : ReqBase {
        static constexpr const char* Api = "_iap_end_process";
        Req() : ReqBase(Api) {}
        Req(int idx, std::string transId) : ReqBase(Api), transId(std::move(transId)), idx(idx), result(1) {}
        Req(int idx, int result, std::string reason)
            : ReqBase(Api), idx(idx), result(result), reason(std::move(reason)) {}

        std::optional<std::string> transId;
        int idx = 0;
        int result = 0;
        std::optional<std::string> reason;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        Ref<IAP> iap;
        RewardList rewardList;
        Ref<Asset> refunds;            // when the server refunded instead
        std::vector<Ref<Shop>> shops;  // period items that began
        HAS_FIELDS;
    };
};

// Asks whether an unfinished receipt may be closed.
struct IapReceiptCheck {
    struct Req : ReqBase {
        static constexpr const char* Api = "_iap_receipt_check";
        Req() : ReqBase(Api) {}

        bool isRealVerify = false;
        std::string byPassInfo;
        int productID = 0;
        std::string marketPid;
        HAS_FIELDS;
    };

    struct Ack : AckBase {
        bool check = false;
        HAS_FIELDS;
    };
};

}  // namespace App::Net
