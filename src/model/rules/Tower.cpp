/*
 * Writes the server's replies about the tower into the account, from which the rest of the game
 * reads them. Replies that carry the player's place go through TakePlace, which replaces
 * KingdomInfo and brings the list of seasons up to date. A fight runs from the begin reply, kept
 * in CKBegin, to ReportWin, which hands the win to UntoldFights and lets go of CKBegin whichever
 * way the answer falls.
 */
#include "model/rules/Tower.h"

#include "model/rules/ArmBox.h"
#include "model/rules/UntoldFights.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "tables/Tables.h"

namespace App::Data {

using Global::Data::User;

namespace {

// The season that runs is the last one of the account's list. A floor below that one's is the next season's.
void TakePlace(const Ref<Net::Kingdom>& place) {
    User().KingdomInfo = place;
    User().data->capsuleKingdomStage = place->idx;
    auto& seasons = User().KingdomSeasons();
    if (seasons.IsEmpty()) return;
    // The floor is capped at Kingdom_FloorMax before it is compared, while capsuleKingdomStage
    // keeps the uncapped place. With season 4 last at floor 30, a place of 31 or 30 is written to
    // season 4, and a place of 12 opens season 5.
    const int last = User().MaxKingdomSeasonCount(), floor = std::min(place->idx, Table::ConstInt("Kingdom_FloorMax"));
    seasons.Set(floor < seasons.GetOr(last) ? last + 1 : last, floor);
}

}  // namespace

int LargestTowerParty() {
    return std::min(Table::ConstInt("Char_Slot_Dungeon"), Table::ConstInt("Char_Slot_Kingdom"));
}

void Take(const Net::KingdomGet::Ack& ack) {
    TakePlace(ack.kingdom);
    // Has to follow TakePlace, which puts a new record into KingdomInfo; an end time set earlier
    // would go to the old one.
    User().KingdomInfo->endTime = ack.seasonEndDatetime;
}

void Take(const Net::KingdomReset::Ack& ack) {
    // KingdomInfo is null after a refused report, until the next place is taken.
    if (User().KingdomInfo) User().KingdomInfo->rewards = ack.next;
    if (ack.dungeonTicket) User().DungeonTicket()->Set(*ack.dungeonTicket);
    if (ack.limitCount && User().AdLimitCount().Contains(CAPSULE_AD_ROLLS))
        User().AdLimitCount().Add(CAPSULE_AD_ROLLS, ack.limitCount);
}

void Take(Net::KingdomBegin::Ack& ack) {
    // Points at the reply itself, which is why this overload takes it without const.
    User().CKBegin = &ack;
    User().kindomRetry = 0;
}

void Take(const Net::KingdomClear::Ack& ack) {
    TakePlace(ack.kingdom);
    Global::Box::Arms().ApplyRewardList(ack.rewards);
}

void Take(const Net::KingdomRetry::Ack& ack) {
    User().DungeonTicket()->Set(*ack.dungeonTicket);
    ++User().kindomRetry;
}

void ReportWin(const Ref<Net::KingdomClear::Req>& report, std::function<void(const Net::KingdomClear::Ack&)> taken,
               Net::OnRefused refused, const Net::AskOptions& options) {
    // The fight is closed and the new place stored before the caller hears of it, so the callback
    // already sees the account as it is after the win. An empty `taken` must not be passed, as it
    // is called without a check.
    const auto take = [taken = std::move(taken)](const Net::KingdomClear::Ack& ack) {
        User().CKBegin = nullptr;
        Take(ack);
        taken(ack);
    };
    const auto fail = [refused = std::move(refused)](const std::string& result) {
        User().CKBegin = nullptr;
        User().KingdomInfo = nullptr;  // the lobby asks anew
        refused(result);
    };
    UntoldFights::Inst().Tell<Net::KingdomClear>(report, take, fail, options);
}

bool HasUntoldWin() {
    return UntoldFights::Inst().Has<Net::KingdomClear>();
}

}  // namespace App::Data
