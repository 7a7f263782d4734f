#include "core/enums/DECK_SLOT.h"
#include "core/log/AppLogger.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/PvPMatches.h"
#include "net/records/Kingdom.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CAccountLv.h"
#include "tables/rows/CDungeonLevelData.h"

namespace App::Data {
namespace {

// Sends a request whose reply `take` stores; `cb` hears once how it went.
void Ask(User* user, Ref<Net::ReqBase> req, User::OnRecv cb, std::function<void(const std::string& reply)> take) {
    const auto onReply = [cb, take](const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
        try {
            if (result != Net::Result::SUCCESS) throw GameError(result);
            take(reply);
        } catch (const std::exception& error) {
            AppLogger::OnException(error);
            return cb(&error);
        }
        cb(nullptr);
    };
    ApiTrans::Inst().Push(std::move(req), Net::OnNetRecv(user, onReply));
}

}  // namespace

Ref<Net::Dungeon> User::GetDungeon(int idx) {
    if (!Dungeons().Contains(idx)) {
        const auto dungeon = Make<Net::Dungeon>(idx);
        dungeon->SetNext(Table::GenData().Dungeon.Levels[idx].Find(0, 1).ID());
        Dungeons().Add(idx, dungeon);
        for (const auto& [character, record] : data->characters) {
            dungeon->_j.push_back(static_cast<int>(character));
            if (std::ssize(dungeon->_j) >= Table::ConstInt("Char_Slot_Dungeon")) break;
        }
    }
    const Ref<Net::Dungeon> dungeon = Dungeons()[idx];
    if (!dungeon->rage) {
        dungeon->rage = Make<Net::DungeonRage>();
        dungeon->rage->count = Table::ConstInt("Dungeon_Rage_Init");
    }
    return dungeon;
}

void User::ResetPvP() {
    Net::PvP& pvp = *PvP();
    pvp.league = pvp.win = pvp.tie = pvp.lose = 0;
    for (const auto [level, row] : Table::Reader().AccountLv) {
        if (row.AccountLevel() > PartyLv()) break;
        pvp.league = row.PvPLeague();
    }
}

void User::PvPGetNext(OnRecv cb) {
    pvpNext = nullptr;
    pvpInfo = nullptr;
    Ask(this, Make<Net::PvPNextGet::Req>(), std::move(cb), [this](const std::string& reply) {
        pvpNext = NJson::Decode<Net::PvPNextGet::Ack>(reply);
        pvpNext->isUse = false;
    });
}

void User::PvPGameStart(OnRecv cb) {
    if (!pvpNext) return;
    Ask(this, Make<Net::PvPGameStart::Req>(pvpNext->uid), std::move(cb), [this](const std::string& reply) {
        pvpInfo = NJson::Decode<Net::PvPGameStart::Ack>(reply);
        pvpInfo->stats = Game::GameStats::Calculate(pvpInfo->account, static_cast<int>(Enum::DECK_SLOT::PVP));
        PvPTicket()->Set(*pvpInfo->ticket);
    });
}

int User::KingdomStage() const {
    return KingdomInfo ? KingdomInfo->idx : data->capsuleKingdomStage;
}

void User::SetAdFreeBoxOpenNum(int idx, Ref<Net::AdFreeBoxOpenNum> record) {
    data->adFreeBoxes.Clear();
    data->adFreeBoxes.Add(idx, std::move(record));
}

void User::SetDustInfo(int charIdx, int dust) {
    if (const auto record = data->characters.GetOr(charIdx)) record->magicDust = dust;
}

int User::GetDustAmount(int charIdx) const {
    const auto record = data->characters.GetOr(charIdx);
    return record ? record->magicDust : 0;
}

}  // namespace App::Data
