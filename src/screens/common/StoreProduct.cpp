#include "screens/common/StoreProduct.h"

#include "platform/manager/VRELManager.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace StoreProduct {

Price PriceOf(const TBL::Data::CBilling& product) {
    const auto isPartOfNumber = [](char sign) { return (sign >= '0' && sign <= '9') || sign == '.' || sign == ','; };
    const auto* products = VRELManager::shared()->productList();
    if (!products) return {};
    const auto found = std::ranges::find(*products, product.Google(), &vrel::IAPV4::IAPV4Product::marketPid);
    if (found == products->end()) return {};
    Price price{found->currency, found->displayPrice, found->displayPrice, found->displayPrice};
    std::erase_if(price.sign, isPartOfNumber);
    std::erase_if(price.number, std::not_fn(isPartOfNumber));
    if (price.number.empty()) price.number = std::exchange(price.sign, "");
    return price;
}

void CheckStore(const Action& redraw) {
    const auto isThere = [] { return VRELManager::shared()->productList() != nullptr; };
    if (isThere()) return;
    VRELManager::shared()->shopSetup([=](bool, const std::string&) {
        isThere() ? redraw() : Global::UI::Panel().ShowError(Util::UIText("UI_POPUP_GOOGLE_LOGIN_NEED_TEXT"));
    });
}

}  // namespace StoreProduct
