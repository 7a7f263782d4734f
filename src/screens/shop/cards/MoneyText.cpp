/*
 * Takes numbers out of written amounts and prices, and works out a price per hundred in the same
 * notation. The reckoning is done in whole numbers of the smallest written unit, so no floating
 * point is involved.
 */
#include "screens/shop/cards/MoneyText.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace MoneyText {
namespace {

constexpr const char* DIGITS = "0123456789";

std::string OnlyDigits(std::string text) {
    std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
    return text;
}

std::string Tight(std::string text) {
    std::erase_if(text, [](char letter) { return letter == ' ' || letter == ','; });
    return text;
}

}  // namespace

int FirstNumber(const std::string& text) {
    const std::string tight = Tight(text);
    // "1,180 x2" becomes "1180x2", and the digits before the x give 1180. Text that does not parse
    // gives 0.
    return TryParseInt(tight.substr(0, tight.find_first_not_of(DIGITS))).value_or(0);
}

bool IsDouble(const std::string& text) {
    return Tight(text).find("x2") != std::string::npos;
}

std::string ForHundred(const std::string& displayPrice, int amount) {
    const size_t first = displayPrice.find_first_of(DIGITS), last = displayPrice.find_last_of(DIGITS);
    if (first == std::string::npos || amount <= 0) return {};
    const std::string number = displayPrice.substr(first, last - first + 1);

    // One or two digits after the last mark are decimals; three are a group of thousands.
    const size_t mark = number.find_last_of(".,");
    const size_t after = mark == std::string::npos ? 0 : number.size() - mark - 1;
    const size_t decimals = after <= 2 ? after : 0;
    // Without decimals a dot can only group thousands, so "1.100" also counts as comma notation.
    const bool hasDecimalComma = decimals > 0 ? number[mark] == ',' : number.find('.') != std::string::npos;

    const int64_t price = TryParseInt64(OnlyDigits(number)).value_or(0);
    // Adding half the amount rounds to nearest: "$4.99" for 500 is (49900 + 250) / 500 = 100,
    // written "$1.00".
    std::string digits = std::to_string((price * 100 + amount / 2) / amount);
    // Keeps one digit before the decimals: 5 with two decimals becomes "005", then 0.05.
    if (digits.size() <= decimals) digits.insert(0, decimals + 1 - digits.size(), '0');
    std::string whole = Text::Of(ParseInt64(digits.substr(0, digits.size() - decimals)), "n0");
    if (hasDecimalComma) std::ranges::replace(whole, ',', '.');
    const std::string rest =
        decimals > 0 ? (hasDecimalComma ? "," : ".") + digits.substr(digits.size() - decimals) : "";
    return displayPrice.substr(0, first) + whole + rest + displayPrice.substr(last + 1);
}

}  // namespace MoneyText
