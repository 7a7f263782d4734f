/*
 * Looks up by weekday which heroes rest.
 */
#include "practice/account/CaveNotes.h"

#include "tables/Tables.h"
#include "tables/rows/CCaveBanCharacter.h"

namespace Practice {

FIELDS_OF(CaveNotes, info, isRunning, nextSeed);

std::vector<int> RestingOn(LocalTime day) {
    // The key is DayOfWeek plus one; without a row, nobody rests.
    const auto row = Table::Reader().CaveBanCharacter.Find(day.DayOfWeek() + 1);
    return row ? row.CharacterID() : std::vector<int>();
}

}  // namespace Practice
