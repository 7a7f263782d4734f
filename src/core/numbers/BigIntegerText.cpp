#include <ostream>

#include "core/numbers/BigInteger.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace Core {
namespace {
constexpr const char* invalidText = "Invalid string in constructor.";

int DigitOf(char letter, int radix) {
    // Clearing this bit turns small letters into capitals, so 'f' and 'F' are both 15.
    const char upper = static_cast<char>(letter & ~0x20);
    const int digit = letter >= '0' && letter <= '9' ? letter - '0'
                      : upper >= 'A' && upper <= 'Z' ? upper - 'A' + 10
                                                     : -1;
    if (digit < 0 || digit >= radix) throw GameError(invalidText);
    return digit;
}

// The value of the digits behind a point.
double FractionOf(std::string_view digits) {
    if (digits.empty()) throw GameError(invalidText);
    double fraction = 0;
    // Goes from the last digit to the first: "25" gives 5 / 10 = 0.5, then (0.5 + 2) / 10 = 0.25.
    for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit)
        fraction = (fraction + DigitOf(*digit, 10)) / 10;
    return fraction;
}

// The rounded decimals of a fraction. One that would round to 1 shows nines, since the integer part stays.
std::string Decimals(float fraction, int count) {
    const std::string text = Text::Of(fraction, "F" + std::to_string(count));
    // 0.999 with two decimals rounds to "1.00" and gives "99". Otherwise the leading "0." is cut
    // off.
    return text[0] == '0' ? text.substr(2) : std::string(count, '9');
}

// ".25", ".5" or nothing.
std::string PointAnd(std::string_view twoDigits) {
    if (twoDigits == "00") return {};
    // Drops only a closing zero: "50" gives ".5", while "05" stays ".05".
    return "." + std::string(twoDigits.substr(0, twoDigits[1] == '0' ? 1 : 2));
}

// "a" to "z", then "aa" to "zz" without those that begin with "e", which would read as an exponent.
std::string DisplayLabel(size_t index) {
    constexpr std::string_view firstLetters = "abcdfghijklmnopqrstuvwxyz";
    const char last = static_cast<char>('a' + index % 26);
    // Index 26 is "aa", 130 is "fa" and 675 is "zz". Beyond that, `at` throws.
    return index < 26 ? std::string{last} : std::string{firstLetters.at(index / 26 - 1), last};
}
}  // namespace

BigInteger::BigInteger(std::string_view text, int radix) : BigInteger() {
    text = Text::Trimmed(text);
    // A point at the very start is left in the text, where DigitOf rejects it. What follows a
    // second point is ignored. The fraction is read as decimal whatever the radix.
    if (const size_t point = text.find('.'); point != text.npos && point > 0) {
        const std::string_view behind = text.substr(point + 1);
        SetFraction(FractionOf(behind.substr(0, behind.find('.'))));
        text = Text::Trimmed(text.substr(0, point));
    }

    const bool minus = text.starts_with('-');
    const char* overflow = minus ? "Negative underflow in constructor." : "Positive overflow in constructor.";
    if (text.empty()) throw GameError(invalidText);
    text.remove_prefix(minus);

    // Takes as many digits at a time as fit into a limb.
    while (!text.empty()) {
        uint64_t digits = 0, scale = 1;
        // The limit leaves room for one more factor of up to 36, and `digits` stays below `scale`,
        // so neither overflows. In radix 10 a batch is 18 digits.
        for (; !text.empty() && scale < UINT64_MAX / 36; text.remove_prefix(1), scale *= radix)
            digits = digits * radix + DigitOf(text.front(), std::min(radix, 36));
        MultiplyAdd(scale, digits, overflow);
    }
    // Rejects "-0" and a lone "-", whose loop above had no digits to read.
    if (minus && IsZero()) throw GameError(overflow);
    negative = minus;
    CheckRange(overflow);
}

std::string BigInteger::ToString(int radix) const {
    if (radix < 2 || radix > 36) throw GameError("Radix must be >= 2 and <= 36");
    if (IsZero()) return "0";

    uint64_t scale = 1;
    int digitsPerLimb = 0;
    for (; scale < UINT64_MAX / 36; scale *= radix) ++digitsPerLimb;

    std::string text;
    for (BigInteger rest = *this; !rest.IsZero();) {
        uint64_t digits = rest.DivideBy(scale);
        // Zeros inside the number must be written, those in front of it must not. For 10^18 + 5
        // the first batch gives 5 and 17 zeros, because `rest` is still 1; the second stops after
        // its 1.
        for (int i = 0; i < digitsPerLimb && (digits > 0 || !rest.IsZero()); ++i, digits /= radix)
            text += "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ"[digits % radix];
    }
    if (negative) text += '-';
    std::ranges::reverse(text);
    return text;
}

std::string BigInteger::ToString() const {
    return minority > 0 ? ToString(10) + "." + Decimals(minority, 4) : ToString(10);
}

std::string BigInteger::ToString(std::string_view unit) const {
    std::string text = ToString(10);
    if (unit != "n0") return text;
    // The bound keeps a comma from following the minus: "-123456" gets one at place 4 and then
    // stops at place 1.
    for (int place = static_cast<int>(text.size()) - 3; place > static_cast<int>(negative); place -= 3)
        text.insert(place, 1, ',');
    return text;
}

double BigInteger::ToDouble() const {
    // One limb without a fraction converts directly. The rest goes through text, so only four
    // decimals of a fraction count, and text that gives no double becomes an infinity with the
    // right sign.
    if (length <= 1 && minority <= 0) return static_cast<double>(limbs[0]) * (negative ? -1 : 1);
    return TryParseDouble(ToString()).value_or(negative ? -HUGE_VAL : HUGE_VAL);
}

float BigInteger::ToFloat() const {
    return static_cast<float>(ToDouble());
}

std::string BigInteger::ToDisplay(bool bMinority, bool bTruncate) const {
    return ToDisplay(ToString(10), minority, bMinority, bTruncate);
}

std::string BigInteger::ToPercent(bool bTruncate) const {
    // From 1000 to below 100,000 the number is written out, as in "12,345", instead of getting a
    // letter.
    return *this >= 1000 && *this < 100'000 ? ToString("n0") : ToDisplay(true, bTruncate);
}

std::string BigInteger::ToDisplay(double input, bool bMinority) {
    const double whole = std::floor(input);
    return ToDisplay(std::to_string(ToInt64(whole)), static_cast<float>(input - whole), bMinority, true);
}

std::string BigInteger::ToDisplay(std::string_view output, float minority, bool bMinority, bool bTruncate) {
    if (output.starts_with('-')) return "-" + ToDisplay(output.substr(1), minority, bMinority, bTruncate);
    if (output.size() <= 3)
        return std::string(output) + (bMinority && minority > 0 ? PointAnd(Decimals(minority, 2)) : "");

    // The lead is one to three digits: 1234567 has 2 groups and a lead of 1, which gives "1.23b".
    // Further digits are cut, not rounded. With bTruncate a lead of three has no decimals, so
    // 123456 is "123a" instead of "123.45a".
    const size_t groups = (output.size() - 1) / 3;
    const size_t lead = output.size() - 3 * groups;
    const std::string decimals = lead < 3 || !bTruncate ? PointAnd(output.substr(lead, 2)) : "";
    return std::string(output.substr(0, lead)) + decimals + DisplayLabel(groups - 1);
}

std::ostream& operator<<(std::ostream& stream, const BigInteger& value) {
    return stream << value.ToString();
}

}  // namespace Core
