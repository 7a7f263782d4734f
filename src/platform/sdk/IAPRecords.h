#pragma once

#include <string>
#include <vector>

#include "platform/bridge/Records.h"

// The products and receipts of the purchase service.
namespace vrel::IAPV4 {

NAMED_ENUM(IAPV4Type, APPLE_APPSTORE = 1, GOOGLE_PLAYSTORE = 2, VREL_PAVO = 3, ONESTORE = 4);

// One product of the store's catalogue.
struct IAPV4Product {
    VREL_RECORD(IAPV4Product, "IAPV4Product { ");
    IAPV4Product(std::string marketPid, std::string currency, double price, std::string displayPrice, std::string title,
                 std::string productDescription, std::string originalJson);

    std::string marketPid;  // the column Google of Billing
    std::string currency;
    double price = 0;
    std::string displayPrice;  // as the store writes it, with its symbol
    std::string title, productDescription, originalJson, displayOriginalPrice;
    double originalPrice = 0;
    std::string iconURL;
    HAS_FIELDS;
};

// The receipt of one purchase. The game reads `product.marketPid` and sends `bypassInfo` to its server.
struct IAPV4Receipt : Core::Record {
    IAPV4Receipt() = default;
    IAPV4Receipt(IAPV4Type type, IAPV4Product product, std::string additionalInfo, std::string bypassInfo);
    explicit IAPV4Receipt(const JSONObject& json);
    std::string toString() const;  // without the proofs of payment

    IAPV4Type type{};
    IAPV4Product product;
    std::string additionalInfo, vreliapReceipt, bypassInfo;
};

// A store's own fields stand beside the common ones in the same object.
#define VREL_RECEIPT(Name)                                       \
    Name() = default;                                            \
    explicit Name(const JSONObject& json) : IAPV4Receipt(json) { \
        ReadFields(json, Name::JsonFields());                    \
    }                                                            \
    static_assert(true)

struct IAPV4ReceiptApple : IAPV4Receipt {
    IAPV4ReceiptApple() = default;
    explicit IAPV4ReceiptApple(const JSONObject& json) : IAPV4Receipt(json), originReceipt(json.Print()) {}

    std::string originReceipt;
};

struct IAPV4ReceiptGoogle : IAPV4Receipt {
    VREL_RECEIPT(IAPV4ReceiptGoogle);

    std::string purchaseData, signature, itemType, orderId, packageName, sku;
    int64_t purchaseTime = 0;
    int purchaseState = 0;
    std::string developerPayload, token, vid, gameCurrency;
    double gamePrice = 0;
    std::string serverId;
    HAS_FIELDS;
};

struct IAPV4ReceiptPavo : IAPV4Receipt {
    VREL_RECEIPT(IAPV4ReceiptPavo);

    int64_t tradeno = 0, uid = 0, vid = 0;
    std::string billItemId, gameName, appId;
    int tradeMoney = 0;
    std::string tradeDate, itemName, originalJson;
    HAS_FIELDS;
};

struct IAPV4ReceiptOneStoreV5 : IAPV4Receipt {
    VREL_RECEIPT(IAPV4ReceiptOneStoreV5);

    std::string orderId, packageName, productId;
    int64_t purchaseTime = 0;
    std::string developerPayload, purchaseId;
    int purchaseState = 0;
    std::string signature;
    int recurringState = 0;
    std::string originPurchaseData;
    HAS_FIELDS;
};

struct IAPV4ReceiptOneStore : IAPV4Receipt {
    VREL_RECEIPT(IAPV4ReceiptOneStore);

    std::string txid, api_version, identifier, method, code, message, receipt;
    int count = 0;
    std::string oneStoreProduct, purchaseVid;
    HAS_FIELDS;
};

#undef VREL_RECEIPT

using Products = std::vector<IAPV4Product>;
using Receipts = std::vector<Ref<IAPV4Receipt>>;

}  // namespace vrel::IAPV4

// The records of the older purchase service.
namespace vrel {

using IAPType = IAPV4::IAPV4Type;

struct IAPProduct {
    VREL_RECORD(IAPProduct, "IAPProduct { ");
    IAPProduct(std::string gamePid, std::string marketPid, std::string currency, double price, std::string displayPrice,
               std::string originalJson);

    std::string gamePid, marketPid, currency;
    double price = 0;
    std::string displayPrice, originalJson;
    HAS_FIELDS;
};

struct IAPReceipt {
    VREL_RECORD(IAPReceipt, "IAPReceipt { ");
    IAPReceipt(IAPProduct product, std::string iapTransactionId, std::string additionalInfo, std::string originalJson);

    IAPProduct product;
    std::string iapTransactionId, additionalInfo, originalJson;
    HAS_FIELDS;
};

struct IAPShop {
    VREL_RECORD(IAPShop, "IAPShop { ");
    IAPShop(std::string locationCode, int shopId, std::string shopType, std::string originalJson,
            std::vector<IAPProduct> productList);

    std::string locationCode;
    int shopId = 0;
    std::string shopType, originalJson;
    std::vector<IAPProduct> productList;
    HAS_FIELDS;
};

}  // namespace vrel
