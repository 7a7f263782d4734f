/*
 * Writes numbers by a format and fills the placeholders of a format string. FormatValues copies
 * plain characters and hands each placeholder to FillPlaceholder, which picks a value, has
 * Value::ToString write it and pads the result. Formatted numbers reach WriteNumber, which reads
 * the format and leaves rounding, padding and grouping to Decimal. Decimal works on digits in
 * strings, so no step after the first conversion adds a binary rounding error.
 */
#include <charconv>

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace {
// Bounds both the digits and the width a format can ask for, so a large number in a format cannot
// make a huge text.
constexpr int MOST_DIGITS = 99;

// A number as its shortest decimal digits, so that rounding is that of the number as people write it: halves go up.
struct Decimal {
    template <class Number>
    explicit Decimal(Number number) {
        // Fits the longest fixed forms of a double: 309 whole digits for the largest, over 320
        // decimals for the smallest.
        char buffer[400];
        char* end;
        if constexpr (std::integral<Number>)
            end = std::to_chars(buffer, std::end(buffer), number).ptr;
        else
            end = std::to_chars(buffer, std::end(buffer), number, std::chars_format::fixed).ptr;
        negative = buffer[0] == '-';
        // `negative` counts as 0 or 1 here and so steps over the minus sign.
        const std::string_view digits(buffer + negative, end);
        whole = digits.substr(0, digits.find('.'));
        if (whole.size() < digits.size()) fraction = digits.substr(whole.size() + 1);
        // A whole part of zero is kept empty, and Write adds as many zeros as the format wants:
        // 0.5 is ".5" under "#.##" and "0.5" under "0.##".
        if (whole == "0") whole.clear();
    }

    // Moves the point two digits to the right instead of multiplying. 0.05 has the fraction "05",
    // which moves to the whole part and loses its leading zero: 5.
    void TimesHundred() {
        fraction.resize(std::max<size_t>(fraction.size(), 2), '0');
        whole += fraction.substr(0, 2);
        fraction.erase(0, 2);
        whole.erase(0, whole.find_first_not_of('0'));
    }

    // Cuts or pads the fraction to `decimals` digits and carries a half or more upwards through
    // both parts. 9.96 to one decimal: the 6 carries, both nines turn to 0, and the 1 put in front
    // gives 10.0. The sign stands apart, so -2.5 rounds to -3.
    void Round(size_t decimals) {
        bool carry = fraction.size() > decimals && fraction[decimals] >= '5';
        fraction.resize(decimals, '0');
        for (std::string* part : {&fraction, &whole})
            for (auto digit = part->rbegin(); carry && digit != part->rend(); ++digit) {
                carry = *digit == '9';
                *digit = carry ? '0' : static_cast<char>(*digit + 1);
            }
        if (carry) whole.insert(0, "1");
    }

    std::string Write(size_t leastWhole, size_t leastDecimals, size_t mostDecimals, bool grouped) {
        Round(mostDecimals);
        // Judged after rounding and before zeros are padded in, so -0.004 with two decimals reads
        // "0.00" without a minus.
        const bool zero = whole.empty() && fraction.find_first_not_of('0') == fraction.npos;
        while (fraction.size() > leastDecimals && fraction.back() == '0') fraction.pop_back();
        if (whole.size() < leastWhole) whole.insert(0, leastWhole - whole.size(), '0');
        // Goes from the right, after the padding, so padded zeros are grouped too: 1234567 becomes
        // "1234,567", then "1,234,567".
        for (size_t at = whole.size(); grouped && at > 3;) whole.insert(at -= 3, ",");
        return (negative && !zero ? "-" : "") + whole + (fraction.empty() ? "" : ".") + fraction;
    }

    bool negative;
    std::string whole;
    std::string fraction;
};

// "00", "#,##0.0#", with any other signs before or after.
std::string WritePicture(Decimal number, std::string_view picture) {
    // The span from the first to the last of these signs is the number's pattern; what lies around
    // it is copied. Each "0" is a digit that must be written, and the places after the point limit
    // the decimals. With "0.#%", 0.256 becomes 25.6 and reads "25.6%".
    const size_t first = picture.find_first_of("0#.");
    if (first == picture.npos) return std::string(picture);
    const size_t last = picture.find_last_of("0#.");
    const std::string_view digits = picture.substr(first, last - first + 1);
    const std::string_view whole = digits.substr(0, digits.find('.'));
    // Without a point the start would lie past the end, where substr throws; min makes the
    // fraction empty instead.
    const std::string_view fraction = digits.substr(std::min(digits.size(), whole.size() + 1));

    if (Text::Contains(picture, "%")) number.TimesHundred();
    return std::string(picture.substr(0, first)) +
           number.Write(std::ranges::count(whole, '0'), std::ranges::count(fraction, '0'), fraction.size(),
                        Text::Contains(whole, ",")) +
           std::string(picture.substr(last + 1));
}

template <class Number>
std::string WriteNumber(Number value, std::string_view format) {
    // These have no decimal digits, so they must be caught before a Decimal is made.
    if (std::isnan(static_cast<double>(value))) return "NaN";
    if (std::isinf(static_cast<double>(value))) return value < 0 ? "-Infinity" : "Infinity";

    Decimal number(value);
    if (format.empty() || format == "G") {
        // Seven significant digits of a float, fifteen of a double: 0.1f * 3 reads "0.3".
        const int significant = std::same_as<Number, float> ? 7 : 15;
        // Zeros right after the point are not significant: the float 0.00123 has two, so nine
        // decimals are allowed instead of seven. Whole digits use up the allowance but are not cut
        // themselves.
        const int zeros = number.whole.empty() ? static_cast<int>(number.fraction.find_first_not_of('0')) : 0;
        return number.Write(1, 0, std::max(0, significant - static_cast<int>(number.whole.size()) + zeros), false);
    }

    const std::optional<int> written = TryParseInt(format.substr(1));
    // More than a letter and a number is a picture, such as "0.##". One like "00" passes this
    // test, as its tail is a number, and reaches WritePicture through the default case.
    if (format.size() > 1 && !written) return WritePicture(number, format);
    const size_t digits = Clamp(written.value_or(0), 0, MOST_DIGITS);
    const size_t decimals = written ? digits : 2;
    switch (std::toupper(static_cast<unsigned char>(format[0]))) {
        // At least one digit, or zero would be written as an empty text.
        case 'D': return number.Write(std::max<size_t>(digits, 1), 0, 0, false);
        case 'F': return number.Write(1, decimals, decimals, false);
        case 'N': return number.Write(1, decimals, decimals, true);
        case 'P': number.TimesHundred(); return number.Write(1, decimals, decimals, true) + " %";
        case 'X': {
            // Sixteen hex digits hold all 64 bits. Negative integers appear in two's complement,
            // so -1 is sixteen times "f".
            char buffer[16];
            const auto bits =
                static_cast<uint64_t>(std::integral<Number> ? static_cast<int64_t>(value) : ToInt64(value));
            std::string hex(buffer, std::to_chars(buffer, std::end(buffer), bits, 16).ptr);
            if (hex.size() < digits) hex.insert(0, digits - hex.size(), '0');
            // The case of the format's letter decides that of the digits: 10 is "0A" with "X2" and
            // "0a" with "x2".
            return format[0] == 'X' ? Text::Upper(hex) : hex;
        }
        default: return WritePicture(number, format);
    }
}

// What stands between the braces: index[,width][:format].
std::optional<std::string> FillPlaceholder(std::string_view inside, std::span<const Text::Value> values) {
    // The format is cut off first, so that the comma in "{0:#,##0}" is not taken for the one
    // before a width.
    const std::string_view head = inside.substr(0, inside.find(':'));
    const size_t comma = head.find(',');
    const std::optional<int> index = TryParseInt(head.substr(0, comma));
    const std::optional<int> width = comma == head.npos ? 0 : TryParseInt(head.substr(comma + 1));
    if (!index || !width || *index < 0 || static_cast<size_t>(*index) >= values.size()) return std::nullopt;

    std::string text = values[*index].ToString(inside.substr(std::min(inside.size(), head.size() + 1)));
    const size_t wanted = std::abs(Clamp(*width, -MOST_DIGITS, MOST_DIGITS));
    // A positive width puts the blanks in front, a negative one behind: 42 is "   42" with 5 and
    // "42   " with -5. A longer text is not cut.
    if (text.size() < wanted) text.insert(*width > 0 ? 0 : text.size(), wanted - text.size(), ' ');
    return text;
}
}  // namespace

Text::Value::Value() = default;
Text::Value::Value(const Value&) = default;
Text::Value::~Value() = default;

void Text::Value::Set(int64_t number) {
    value = number;
}
void Text::Value::Set(float number) {
    value = number;
}
void Text::Value::Set(double number) {
    value = number;
}
void Text::Value::Set(std::string_view text) {
    value = std::string(text);
}

std::string Text::Value::ToString(std::string_view format) const {
    if (const auto* integer = std::get_if<int64_t>(&value))
        return format.empty() ? std::to_string(*integer) : WriteNumber(*integer, format);
    if (const auto* single = std::get_if<float>(&value)) return WriteNumber(*single, format);
    if (const auto* wide = std::get_if<double>(&value)) return WriteNumber(*wide, format);
    return std::get<std::string>(value);
}

std::string Text::FormatValues(std::string_view format, std::span<const Value> values) {
    std::string text;
    for (size_t at = 0; at < format.size(); ++at) {
        const char sign = format[at];
        if (sign != '{' && sign != '}') {
            text += sign;
        } else if (at + 1 < format.size() && format[at + 1] == sign) {
            // Writes one brace of the pair and steps over the other.
            text += format[at++];
        } else {
            // A single "}" has no opening brace, so it is given no end and fails like an unclosed
            // "{".
            const size_t close = sign == '{' ? format.find('}', at) : format.npos;
            const auto filled =
                close == format.npos ? std::nullopt : FillPlaceholder(format.substr(at + 1, close - at - 1), values);
            if (!filled) throw GameError("bad placeholder in \"" + std::string(format) + "\"");
            text += *filled;
            // The loop's own step then passes the closing brace.
            at = close;
        }
    }
    return text;
}
