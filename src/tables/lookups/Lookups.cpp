/*
 * Builds text keys, which must come out the same wherever a lookup is filled or read.
 */
#include "tables/lookups/Lookups.h"

#include <algorithm>
#include <charconv>

namespace Table::Ganerate {

std::string SkillEventKey(int id, std::string_view eventName) {
    return std::to_string(id).append(".").append(eventName);
}

std::string DailyQuestKey(std::vector<int> questIds) {
    // The same quests in another order must give the same key.
    std::ranges::sort(questIds);
    std::string key;
    for (int id : questIds) key += std::to_string(id);
    return key;
}

std::string GameSpeedKey(double factor) {
    char text[400];  // the largest double without an exponent
    double rounded = 0;
    // Drops the noise of a float widened to double: 1.10000002 becomes 1.100000e+00, read back as
    // 1.1.
    std::from_chars(text, std::to_chars(text, std::end(text), factor, std::chars_format::scientific, 6).ptr, rounded);
    return {text, std::to_chars(text, std::end(text), rounded, std::chars_format::fixed).ptr};
}

}  // namespace Table::Ganerate
