#include "platform/sdk/IAPRecords.h"

#include "platform/sdk/IAPV4.h"

namespace vrel::IAPV4 {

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
