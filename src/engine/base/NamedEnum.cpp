/*
 * Turns the text of an enumerator list into names with values, then answers by searching them in
 * written order.
 */
#include "engine/base/NamedEnum.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

EnumTable::EnumTable(std::string_view enumerators) {
    int next = 0;
    for (const std::string& enumerator : Text::Split(enumerators, ',')) {
        const std::vector<std::string> sides = Text::Split(enumerator, '=');
        const std::string name = Text::Trim(sides[0]);
        if (name.empty()) continue;
        // Base 0 also reads 0x. Names without a value count on from the last: "NONE, GOLD = 5,
        // KARMA" gives 0, 5 and 6.
        if (sides.size() > 1) next = static_cast<int>(std::stoll(sides[1], nullptr, 0));
        entries.push_back({name, next++});
    }
}

std::string EnumTable::Name(int value) const {
    const auto found = std::ranges::find(entries, value, &Entry::value);
    return found != entries.end() ? found->name : std::to_string(value);
}

bool EnumTable::Has(int value) const {
    return std::ranges::find(entries, value, &Entry::value) != entries.end();
}

std::optional<int> EnumTable::Parse(std::string_view text) const {
    // A number is accepted even when no entry has that value.
    const auto found = std::ranges::find(entries, text, &Entry::name);
    return found != entries.end() ? found->value : TryParseInt(text);
}
