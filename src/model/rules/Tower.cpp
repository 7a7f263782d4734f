#include "model/rules/Tower.h"

#include "model/rules/ArmBox.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "tables/Tables.h"

namespace App::Data {

using Global::Data::User;

int LargestTowerParty() {
    return std::min(Table::ConstInt("Char_Slot_Dungeon"), Table::ConstInt("Char_Slot_Kingdom"));
}

// The season that runs is the last one of the account's list.
void Take(const Net::KingdomGet::Ack& ack) {
    User().KingdomInfo = ack.kingdom;
    User().KingdomInfo->endTime = ack.seasonEndDatetime;
    auto& seasons = User().KingdomSeasons();
    if (!seasons.IsEmpty())
        seasons.Set(User().MaxKingdomSeasonCount(), std::min(ack.kingdom->idx, Table::ConstInt("Kingdom_FloorMax")));
}

void Take(const Net::KingdomReset::Ack& ack) {
    if (User().KingdomInfo) User().KingdomInfo->rewards = ack.next;
    if (ack.dungeonTicket) User().DungeonTicket()->Set(*ack.dungeonTicket);
    if (ack.limitCount && User().AdLimitCount().Contains(CAPSULE_AD_ROLLS))
        User().AdLimitCount().Add(CAPSULE_AD_ROLLS, ack.limitCount);
}

void Take(const Net::KingdomBegin::Ack& ack) {
    User().CKBegin = &ack;
    User().kindomRetry = 0;
}

void Take(const Net::KingdomClear::Ack& ack) {
    User().KingdomInfo = ack.kingdom;
    Global::Box::Arms().ApplyRewardList(ack.rewards);
}

void Take(const Net::KingdomRetry::Ack& ack) {
    User().DungeonTicket()->Set(*ack.dungeonTicket);
    ++User().kindomRetry;
}

void ReportWin(std::function<void(const Net::KingdomClear::Ack&)> taken, Net::OnRefused refused) {
    const Ref<Net::KingdomBeginAck> fight = User().CKBegin;
    fight->isWon = true;
    const auto request = Make<Net::KingdomClear::Req>();
    request->gameKey = fight->gameKey;
    const auto take = [taken = std::move(taken)](const Net::KingdomClear::Ack& ack) {
        User().CKBegin = nullptr;
        Take(ack);
        taken(ack);
    };
    const auto fail = [refused = std::move(refused)](const std::string& result) {
        if (result != Net::Result::EXPIRED) User().CKBegin = nullptr;
        User().KingdomInfo = nullptr;  // the lobby asks anew
        refused(result);
    };
    Ask<Net::KingdomClear>(request, take, fail);
}

bool HasUntoldWin() {
    return User().CKBegin && User().CKBegin->isWon;
}

}  // namespace App::Data
