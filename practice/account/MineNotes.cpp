#include "practice/account/MineNotes.h"

#include "practice/account/Player.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {

FIELDS_OF(MineNotes, run, lives, usedSlots, revived, revivedExtra, paidWave, entered, paidFor, isCovered, wasDue,
          lastTeams);

void MineNotes::BeginDay(Player& player) {
    if (!player.notes.Read<MineNotes>().run) return;
    MineNotes& notes = player.notes.Page<MineNotes>();
    notes.revived = notes.revivedExtra;  // the others would lie on top of the new day's
    notes.wasDue = !notes.isCovered;
    const int dayFull = Table::Reader().ContentPrice[static_cast<int>(CONTENT_PRICE_TYPE::MINE)].Max();
    if (player.account->mineTicket->_c <= dayFull) notes.isCovered = true;
}

void MineNotes::UndoWave(Player& player) {
    if (const MineNotes& now = player.notes.Read<MineNotes>(); !now.run || (now.usedSlots.empty() && now.revived == 0))
        return;
    MineNotes& notes = player.notes.Page<MineNotes>();
    for (const int slot : std::exchange(notes.usedSlots, {}))
        if (slot < std::ssize(notes.run->slotList)) notes.run->slotList[slot]->isUse = 0;
    const int extra = std::exchange(notes.revivedExtra, 0);
    player.account->mineRevivalTicket->AddTicket(std::exchange(notes.revived, 0) - extra);
    player.AddTickets(CONTENT_PRICE_TYPE::MINE_REVIVAL, extra);
}

}  // namespace Practice
