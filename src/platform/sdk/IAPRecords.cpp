#include "platform/sdk/IAPRecords.h"

#include "platform/sdk/IAPV4.h"

namespace vrel::IAPV4 {

FIELDS_OF(IAPV4Product, marketPid, currency, price, displayPrice, title, productDescription, originalJson,
          displayOriginalPrice, originalPrice, iconURL);
FIELDS_OF(IAPV4ReceiptGoogle, purchaseData, signature, itemType, orderId, packageName, sku, purchaseTime, purchaseState,
          developerPayload, token, vid, gameCurrency, gamePrice, serverId);
FIELDS_OF(IAPV4ReceiptPavo, tradeno, uid, vid, billItemId, gameName, appId, tradeMoney, tradeDate, itemName,
          originalJson);
FIELDS_OF(IAPV4ReceiptOneStoreV5, orderId, packageName, productId, purchaseTime, developerPayload, purchaseId,
          purchaseState, signature, recurringState, originPurchaseData);
FIELDS_OF(IAPV4ReceiptOneStore, txid, api_version, identifier, method, code, message, receipt, count, oneStoreProduct,
          purchaseVid);

IAPV4Product::IAPV4Product(std::string marketPid, std::string currency, double price, std::string displayPrice,
                           std::string title, std::string productDescription, std::string originalJson)
    : marketPid(std::move(marketPid)),
      currency(std::move(currency)),
      price(price),
      displayPrice(std::move(displayPrice)),
      title(std::move(title)),
      productDescription(std::move(productDescription)),
      originalJson(std::move(originalJson)) {}

IAPV4Receipt::IAPV4Receipt(IAPV4Type type, IAPV4Product product, std::string additionalInfo, std::string bypassInfo)
    : type(type),
      product(std::move(product)),
      additionalInfo(std::move(additionalInfo)),
      bypassInfo(std::move(bypassInfo)) {}

IAPV4Receipt::IAPV4Receipt(const JSONObject& json)
    : type(json.IsNull() ? IAPV4Type{} : getIAPV4Type(json["type"].Text())),
      product(json["product"]),
      additionalInfo(json["additionalInfo"].Text()),
      vreliapReceipt(json["vreliapReceipt"].Text()),
      bypassInfo(json["bypassInfo"].Text()) {}

std::string IAPV4Receipt::toString() const {
    return LogLine("IAPV4Receipt { ", "type = " + EnumName(type) + ", marketPid = " + product.marketPid +
                                          ", additionalInfo = " + additionalInfo);
}

}  // namespace vrel::IAPV4

namespace vrel {

FIELDS_OF(IAPProduct, gamePid, marketPid, currency, price, displayPrice, originalJson);
FIELDS_OF(IAPReceipt, product, iapTransactionId, additionalInfo);
FIELDS_OF(IAPShop, locationCode, shopId, shopType, originalJson, productList);

IAPProduct::IAPProduct(std::string gamePid, std::string marketPid, std::string currency, double price,
                       std::string displayPrice, std::string originalJson)
    : gamePid(std::move(gamePid)),
      marketPid(std::move(marketPid)),
      currency(std::move(currency)),
      price(price),
      displayPrice(std::move(displayPrice)),
      originalJson(std::move(originalJson)) {}

IAPReceipt::IAPReceipt(IAPProduct product, std::string iapTransactionId, std::string additionalInfo,
                       std::string originalJson)
    : product(std::move(product)),
      iapTransactionId(std::move(iapTransactionId)),
      additionalInfo(std::move(additionalInfo)),
      originalJson(std::move(originalJson)) {}

IAPShop::IAPShop(std::string locationCode, int shopId, std::string shopType, std::string originalJson,
                 std::vector<IAPProduct> productList)
    : locationCode(std::move(locationCode)),
      shopId(shopId),
      shopType(std::move(shopType)),
      originalJson(std::move(originalJson)),
      productList(std::move(productList)) {}

}  // namespace vrel
