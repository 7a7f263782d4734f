#include "model/rules/Places.h"

#include "model/rules/ArmBox.h"
#include "model/user/User.h"

namespace App::Data {

using Global::Data::User;

void Take(const Net::MineWaveGet::Ack& ack) {
    User().MineDefenceInfo = ack.data;
    User().MineDefenceLifeCount = ack.life;
    User().MineDefenceRevivalCount = ack.revival;
}

void Take(const Ref<Net::MineData>& begun, const Net::MineIn::Ack& ack) {
    User().MineDefenceInfo = begun;
    User().MineDefenceLifeCount = ack.life;
    User().MineDefenceRevivalCount = ack.revival;
}

void Take(const Net::MineObtainItem::Ack& ack) {
    User().Assets().ApplyRemain(ack.remainDia);
}

void Take(const Net::MineCharacterRevival::Ack& ack) {
    User().MineDefenceRevivalCount = ack.revival;
    User().MineRevivalTicket()->Set(*ack.remainTicket);
}

void Take(const Net::MineReward::Ack& ack) {
    User().MineDefenceInfo = nullptr;
    User().MineTicket()->Set(*ack.remainTicket);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::MineRewardByTicket::Ack& ack) {
    User().MineTicket()->Set(*ack.remainTicket);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::MineRankingGet::Ack& ack) {
    User().MineDefencePreviousRanking = ack.previous;
    User().MineDefenceCurrentRanking = ack.current;
}

void Take(const Net::MinRankingReward::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void Take(const Net::CaveGetData::Ack& ack) {
    User().CaveInfo = ack.caveInfo;
    User().SetCaveRecord(ack.record);
}

}  // namespace App::Data
