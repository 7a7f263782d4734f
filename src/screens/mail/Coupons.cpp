/*
 * Turns the result of a failed code into words for the player. Four known results lead to three
 * texts, and any other falls back to the general error text.
 */
#include "screens/mail/Coupons.h"

#include <map>

#include "tables/texts/UIText.h"

std::string WhyNoCoupon(const std::string& result) {
    static const std::map<std::string_view, std::string_view> WORDS = {{"__no_coupon", "UI_ETC_159"},
                                                                       {"__coupon_expired", "UI_ETC_159"},
                                                                       {"__coupon_joined", "UI_ETC_160"},
                                                                       {"__coupon_used", "UI_ETC_178"}};
    const auto key = WORDS.find(result);
    // "__coupon_used" reads as UI_ETC_178, for example.
    return key == WORDS.end() ? Util::ErrorText(result) : Util::UIText(key->second);
}
