/*
 * Covers the player's dungeons, duels and kingdom, with small records per character. A duel takes
 * two requests in order: PvPGetNext stores an opponent in pvpNext, and PvPGameStart sends that
 * opponent's uid and stores the fight in pvpInfo. Dungeon records are made when first asked for.
 */
#include "core/enums/DECK_SLOT.h"
#include "model/rules/Duels.h"
#include "model/rules/GameStats.h"
#include "model/user/TellError.h"
#include "model/user/User.h"
#include "net/operations/PvPMatches.h"
#include "net/records/Kingdom.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CDungeonLevelData.h"

namespace App::Data {
Ref<Net::Dungeon> User::GetDungeon(int idx) {
    if (!Dungeons().Contains(idx)) {
        const auto dungeon = Make<Net::Dungeon>(idx);
        dungeon->SetNext(Table::GenData().Dungeon.Levels[idx].Find(0, 1).ID());
        Dungeons().Add(idx, dungeon);
        for (const auto& [character, record] : data->characters) {
            dungeon->_j.push_back(static_cast<int>(character));
            // Tested after the push, so a limit of 3 stops after the third character in the map's
            // order.
            if (std::ssize(dungeon->_j) >= Table::ConstInt("Char_Slot_Dungeon")) break;
        }
    }
    const Ref<Net::Dungeon> dungeon = Dungeons()[idx];
    // Outside the block above, because a dungeon that came with the account can lack its rage too.
    if (!dungeon->rage) {
        dungeon->rage = Make<Net::DungeonRage>();
        dungeon->rage->count = Table::ConstInt("Dungeon_Rage_Init");
    }
    return dungeon;
}

void User::ResetPvP() {
    Net::PvP& pvp = *PvP();
    pvp.league = LeagueAt(PartyLv());
    pvp.win = pvp.tie = pvp.lose = 0;
}

void User::PvPGetNext(OnRecv cb) {
    // Dropped before asking, so a failed or lost reply leaves no stale opponent, and PvPGameStart
    // then does nothing.
    pvpNext = nullptr;
    pvpInfo = nullptr;
    const auto take = [user = Lease(this), cb](Net::PvPNextGet::Ack& ack) {
        user->pvpNext = &ack;
        user->pvpNext->isUse = false;
        cb(nullptr);
    };
    Ask<Net::PvPNextGet>(Make<Net::PvPNextGet::Req>(), take, TellError(cb), {.mayGetLost = true});
}

void User::PvPGameStart(OnRecv cb) {
    // Without an opponent nothing is sent and `cb` is not called.
    if (!pvpNext) return;
    const auto take = [user = Lease(this), cb](Net::PvPGameStart::Ack& ack) {
        user->pvpInfo = &ack;
        // The opponent's stats are worked out here from the account in the reply and kept on the
        // reply itself.
        user->pvpInfo->stats = Game::GameStats::Calculate(ack.account, static_cast<int>(Enum::DECK_SLOT::PVP));
        user->PvPTicket()->Set(*ack.ticket);
        cb(nullptr);
    };
    Ask<Net::PvPGameStart>(Make<Net::PvPGameStart::Req>(pvpNext->uid), take, TellError(cb));
}

int User::KingdomStage() const {
    // Reset nulls KingdomInfo, so until it is filled again the stage kept in the account answers.
    return KingdomInfo ? KingdomInfo->idx : data->capsuleKingdomStage;
}

void User::SetAdFreeBoxOpenNum(int idx, Ref<Net::AdFreeBoxOpenNum> record) {
    data->adFreeBoxes.Add(idx, std::move(record));
}

void User::SetDustInfo(int charIdx, int dust) {
    // An unknown character is passed over here and reads as 0 in GetDustAmount.
    if (const auto record = data->characters.GetOr(charIdx)) record->magicDust = dust;
}

int User::GetDustAmount(int charIdx) const {
    const auto record = data->characters.GetOr(charIdx);
    return record ? record->magicDust : 0;
}

}  // namespace App::Data
