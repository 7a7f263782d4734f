#include "practice/account/MineNotes.h"

#include "practice/account/Player.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {

FIELDS_OF(MineNotes, run, lives, revivals, freeRevivals, paidWave, entered, isCovered, lastTeams);

void MineNotes::BeginDay(Player& player) {
    if (!player.notes.Read<MineNotes>().run) return;
    const int dayFull = Table::Reader().ContentPrice[static_cast<int>(CONTENT_PRICE_TYPE::MINE)].Max();
    if (player.account->mineTicket->_c <= dayFull) player.notes.Page<MineNotes>().isCovered = true;
}

}  // namespace Practice
