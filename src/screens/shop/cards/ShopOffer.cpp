/*
 * Holds what the offers share: the button for a price in the game's own money, and the wording of
 * times and filled texts.
 */
#include "screens/shop/cards/ShopOffer.h"

#include "core/time/LocalTime.h"
#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"

ShopButton ShopButton::At(int price, App::Enum::ASSET money, std::string word) {
    const BigInteger& held = Global::Data::User().Assets()[money]->Value();
    const std::string cost = Text::Of(price, "n0");
    // With 320 held and a price of 500 the button says that 180 are missing. Holding exactly the
    // price is enough to buy.
    if (held < price)
        return {LACK, ShopText::Filled("UI_SHOP_MORE", (BigInteger(price) - held).ToString("n0")), cost, money};
    return {BUY, word.empty() ? Util::UIText("UI_ArmShop_004") : std::move(word), cost, money};
}

std::string ShopText::TimeLeft(double seconds) {
    // A moment already past counts as 0, and fractions of a second are dropped.
    const auto whole = static_cast<int64_t>(std::max(seconds, 0.0));
    return whole < LocalTime::secondsPerDay ? Util::ConvertSecToTimeString(whole, Util::HOURS_MINUTES_SECONDS)
                                            : Length(whole);
}

std::string ShopText::Length(int64_t seconds) {
    return Util::ConvertSecToTimeUnitString(seconds);
}

std::string ShopText::Filled(std::string_view key, const std::string& value) {
    return Text::Format(Util::UIText(key), value);
}
