#include "practice/account/MineNotes.h"

#include "practice/account/Player.h"

namespace Practice {

FIELDS_OF(MineNotes, run, lives, usedSlots, revived, paidWave, entered, lastTeams);

void MineNotes::UndoWave(Player& player) {
    if (const MineNotes& now = player.notes.Read<MineNotes>(); !now.run || (now.usedSlots.empty() && now.revived == 0))
        return;
    MineNotes& notes = player.notes.Page<MineNotes>();
    for (const int slot : std::exchange(notes.usedSlots, {}))
        if (slot < std::ssize(notes.run->slotList)) notes.run->slotList[slot]->isUse = 0;
    player.account->mineRevivalTicket->AddTicket(std::exchange(notes.revived, 0));
}

}  // namespace Practice
