/*
 * Adds up gold from journaled calls: for each entry it probes actions.0.value, actions.1.value and
 * so on, and stops at the first number that has no value.
 */
#include "practice/server/ReportedGold.h"

#include "engine/base/Text.h"

namespace Practice {

BigInteger ReportedGold(const Journal& journal) {
    constexpr std::pair<const char*, const char*> CARRIERS[] = {
        {"_asset_apply_gold", ""}, {"_scenario_end", "goldSync."}, {"_map_end", "goldSync."}};
    BigInteger sum;
    for (const auto& [api, path] : CARRIERS)
        for (const Journal::Entry& entry : journal.Answered(api))
            for (int i = 0; const auto value = entry.Field(Text::Format("{0}actions.{1}.value", path, i)); ++i)
                sum += BigInteger(*value);
    return sum;
}

}  // namespace Practice
