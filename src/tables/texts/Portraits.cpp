/*
 * Finds the sprite name of a face in the character or helper table. One template serves both,
 * because the two row types share the names of their icon columns.
 */
#include "tables/texts/Portraits.h"

#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"

namespace {

template <class Row>
std::string IconOf(Row row, bool closed) {
    if (!row) return {};
    return closed ? row.CharacterIconClose() : row.CharacterIcon();
}

}  // namespace

std::string Util::GetCharacterIconOnly(int idx, bool closed) {
    return IconOf(Table::Reader().Character.Find(idx), closed);
}

std::string Util::GetHelperIconOnly(int idx, bool closed) {
    return IconOf(Table::Reader().Helper.Find(idx), closed);
}
