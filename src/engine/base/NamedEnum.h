#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The names and values of one enumeration, in the order written.
class EnumTable {
public:
    struct Entry {
        std::string name;
        int value;
    };

    // Reads the text of an enumerator list: "NONE, GOLD = 5, KARMA".
    explicit EnumTable(std::string_view enumerators);

    const std::vector<Entry>& Entries() const { return entries; }

    // The first name with that value; the number as text when none has it.
    std::string Name(int value) const;
    bool Has(int value) const;

    // The value of a name, or of a number written as text.
    std::optional<int> Parse(std::string_view text) const;

private:
    std::vector<Entry> entries;
};

#define NAMED_ENUM_WITH(linkage, Name, ...)                       \
    enum class Name : int { __VA_ARGS__ };                        \
    [[maybe_unused]] linkage const EnumTable& EnumTableOf(Name) { \
        static const EnumTable table(#__VA_ARGS__);               \
        return table;                                             \
    }                                                             \
    static_assert(true)

// An `enum class` that knows its names, for JSON, templates and logs. Values are integer literals or left out.
#define NAMED_ENUM(Name, ...) NAMED_ENUM_WITH(inline, Name, __VA_ARGS__)

// The same inside a class.
#define NESTED_NAMED_ENUM(Name, ...) NAMED_ENUM_WITH(friend, Name, __VA_ARGS__)

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
    EnumTableOf(value);
};

template <NamedEnum E>
std::string EnumName(E value) {
    return EnumTableOf(value).Name(static_cast<int>(value));
}

template <NamedEnum E>
bool IsDefined(E value) {
    return EnumTableOf(value).Has(static_cast<int>(value));
}

template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    const std::optional<int> value = EnumTableOf(E{}).Parse(text);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const EnumTable::Entry& entry : EnumTableOf(E{}).Entries()) values.push_back(static_cast<E>(entry.value));
    return values;
}
