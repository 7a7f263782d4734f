/*
 * Writes the server's replies about cave runs into the loaded account and keeps the records of
 * runs. Booster, shop and ranking data replace what the account held, while reward lists go
 * through ArmBox. Taking CaveBuyGoods or CaveReDrawLuckyCoin needs a CaveInfo that is already
 * there, and the latter its data too.
 */
#include "model/caves/Caves.h"

#include "model/rules/ArmBox.h"
#include "model/user/User.h"

namespace App::Data {

using Global::Data::User;

bool HasCaveBooster(Enum::CAVE_BOOSTER booster) {
    const auto& info = User().CaveInfo;
    return info && std::ranges::find(info->booster, static_cast<int>(booster)) != info->booster.end();
}

bool NoteCaveRun(int distance, int playTime) {
    Ref<Net::CaveRecord>& record = User().CaveRecord();
    if (!record) record = Make<Net::CaveRecord>();
    record->playTimeRecord = std::max(record->playTimeRecord, playTime);
    const auto metres = static_cast<float>(distance);
    // The exchange stores the new best and hands back the old one: after 120, a run of 150 stores
    // 150 and gives true, and a second 150 gives false.
    return std::exchange(record->distanceRecord, std::max(record->distanceRecord, metres)) < metres;
}

void Take(const Net::Caveinit::Ack& ack) {
    User().CaveInfo = ack.caveInfo;
}

void Take(const Net::CaveGetRewards::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    // Set after the rewards, so that the server's count stands even if the list gave cave tickets.
    if (ack.remainTicket) User().CaveTicket()->Set(*ack.remainTicket);
}

void Take(const Net::CaveBuyBooster::Ack& ack) {
    // Boosters can arrive before any cave info, so an empty one is made to hold them.
    if (!User().CaveInfo) User().CaveInfo = Make<Net::CCaveInfo>();
    User().CaveInfo->booster = ack.booster;
    if (ack.isDiamond) User().Assets().ApplyRemain(ack.remainDiamond);
}

void Take(const Net::CaveBuyGoods::Ack& ack) {
    User().CaveInfo->shopBuyList = ack.shopBuyList;
    User().Assets().ApplyRemain(ack.remainDiamond);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::CaveReDrawLuckyCoin::Ack& ack) {
    User().CaveInfo->data->luckyCoinAdCount = ack.luckyCoinAdCount;
    User().Assets().ApplyRemain(ack.remainDiamond);
}

void Take(const Net::CaveRankingGet::Ack& ack) {
    User().CavePreviousRanking = ack.previous;
}

void Take(const Net::CaveRankingReward::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

}  // namespace App::Data
