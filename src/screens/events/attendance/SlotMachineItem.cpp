/*
 * Tints all symbols of a reel in one colour chosen by its place: 0 gold, 1 teal, 2 violet, and 3
 * would be gold again.
 */
#include "screens/events/attendance/SlotMachineItem.h"

#include "engine/draw/Sprite.h"

DESCRIBE(SlotMachineItem) {
    FIELD(symbols);
}

void SlotMachineItem::SetColor(int idx) {
    constexpr Color GOLD = Color::Bytes(255, 193, 69), TEAL = Color::Bytes(43, 181, 165),
                    VIOLET = Color::Bytes(123, 82, 209);
    constexpr Color COLOURS[] = {GOLD, TEAL, VIOLET};
    for (const Ref<Sprite>& symbol : symbols) symbol->tint = COLOURS[idx % std::size(COLOURS)];
}
