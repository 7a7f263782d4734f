/*
 * Finds the price of a product and splits it into sign and number. PriceOf asks the list of
 * Platform::IAPBase first and falls back on that of VRELManager. CheckStore starts the shop's
 * setup when both are missing, and looks again afterwards.
 */
#include "screens/common/StoreProduct.h"

#include "engine/base/Text.h"
#include "platform/manager/VRELManager.h"
#include "platform/store/IAPBase.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace StoreProduct {
namespace {

Price Split(const std::string& currency, const std::string& text) {
    const auto isPartOfNumber = [](char sign) { return (sign >= '0' && sign <= '9') || sign == '.' || sign == ','; };
    // All three begin as the whole text, then sign and number lose what is not theirs: "$1,200.50"
    // gives "$" and "1,200.50".
    Price price{currency, text, text, text};
    std::erase_if(price.sign, isPartOfNumber);
    std::erase_if(price.number, std::not_fn(isPartOfNumber));
    // A text without digits, points or commas, such as "Free", moves whole into number and leaves
    // sign empty.
    if (price.number.empty()) price.number = std::exchange(price.sign, "");
    return price;
}

}  // namespace

Price PriceOf(const TBL::Data::CBilling& product) {
    if (const auto* price = Platform::IAPBase::Meta().Find(product.ProductCode())) {
        const std::string& currency = price->isoCurrencyCode;
        return Split(currency, (currency == "KRW" ? "₩" : currency + " ") + Text::Of(price->localizedPrice, "n0"));
    }
    const auto* products = VRELManager::shared()->productList();
    if (!products) return {};
    const auto found = std::ranges::find(*products, product.Google(), &vrel::IAPV4::IAPV4Product::marketPid);
    return found == products->end() ? Price() : Split(found->currency, found->displayPrice);
}

void CheckStore(const Action& redraw) {
    const auto isThere = [] { return !Platform::IAPBase::Meta().IsEmpty() || VRELManager::shared()->productList(); };
    // With a list at hand nothing happens; `redraw` is not called.
    if (isThere()) return;
    VRELManager::shared()->shopSetup([=](bool, const std::string&) {
        // The setup's own result is ignored: what counts is whether a list is there now.
        isThere() ? redraw() : Global::UI::Panel().ShowError(Util::UIText("UI_POPUP_GOOGLE_LOGIN_NEED_TEXT"));
    });
}

}  // namespace StoreProduct
