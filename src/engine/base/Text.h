#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/base/NamedEnum.h"

// Formatting and small operations on UTF-8 texts. Letter case means ASCII letters only.
namespace Text {

// One argument of Format: a number, a text, an enumerator (its name), or anything with ToString().
class Value {
public:
    Value();
    template <class T>
    Value(const T& from) : Value() {
        if constexpr (std::same_as<T, bool>)
            Set(from ? "True" : "False");
        else if constexpr (std::same_as<T, char>)
            Set(std::string_view(&from, 1));
        else if constexpr (NamedEnum<T>)
            Set(EnumName(from));
        else if constexpr (std::integral<T> || std::is_enum_v<T>)
            Set(static_cast<int64_t>(from));
        else if constexpr (std::floating_point<T>)
            Set(from);
        else if constexpr (std::convertible_to<T, std::string_view>)
            Set(std::string_view(from));
        else
            Set(from.ToString());
    }
    Value(const Value&);
    ~Value();

    // A number in a format: "" (shortest), "F2", "N0", "D3", "P1", "X2", or a picture like "00", "0.##", "#,##0".
    // A text ignores the format.
    std::string ToString(std::string_view format = {}) const;

private:
    void Set(int64_t number);
    void Set(float number);
    void Set(double number);
    void Set(std::string_view text);

    std::variant<int64_t, float, double, std::string> value;
};

// Fills "{0}", "{1:00}", "{2,5:F1}"; "{{" and "}}" are braces. Throws on a broken or unfilled placeholder.
std::string FormatValues(std::string_view format, std::span<const Value> values);

template <class... A>
std::string Format(std::string_view format, const A&... arguments) {
    const std::initializer_list<Value> values{Value(arguments)...};
    return FormatValues(format, {values.begin(), values.size()});
}

// One value as text: Text::Of(12.5f), Text::Of(1234, "N0").
inline std::string Of(const Value& value, std::string_view format = {}) {
    return value.ToString(format);
}

std::string_view Trimmed(std::string_view text);
inline std::string Trim(std::string_view text) {
    return std::string(Trimmed(text));
}
std::string Lower(std::string_view text);
std::string Upper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
inline bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}
std::string Replace(std::string_view text, std::string_view from, std::string_view to);

// Empty parts are kept: there is always one more than there are separators.
std::vector<std::string> Split(std::string_view text, char separator);

// The parts between blanks.
std::vector<std::string> Words(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);

// Takes the first one off a text. Invalid bytes read as U+FFFD.
char32_t TakeCodePoint(std::string_view& text);
std::u32string ToCodePoints(std::string_view text);
std::string FromCodePoints(std::u32string_view points);

// A letter of a script without capitals, such as Hangul, Kana, Han or Thai.
bool IsOtherLetter(char32_t point);

std::string TypeName(const std::type_info& type);

}  // namespace Text
