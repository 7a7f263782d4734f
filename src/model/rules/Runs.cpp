#include "model/rules/Runs.h"

#include "engine/base/Numbers.h"
#include "model/units/Helper.h"
#include "model/units/PC.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;

namespace {

// What lay on the stages that were passed over.
void TakeFinds(User& user, const Net::JumpReward& finds) {
    for (const auto& [box, count] : finds.box) user.AddBoxInven(ToInt(box), count, 0);
    for (const auto& [asset, amount] : finds.candy) user.Assets()[ToInt(asset)]->Calculator(amount);
}

}  // namespace

void Take(const Net::MapIn::Ack& ack, int mapId) {
    constexpr int STORY_MAP = 1;
    User& user = Global::Data::User();
    user.MapIdSelected = ack.map ? ack.map->mapID : mapId;
    user.MapStartStage = ack.stageNo;
    if (mapId == STORY_MAP)
        user.SetScenarioStartMapDescStartStage(ack.stageNo);
    else
        user.ReplaceMapData(ack.map);

    user.Assets()[ASSET::GOLD]->SetCost("0");
    if (ack.mapTicket) user.MapTicket()->Set(*ack.mapTicket);
    if (ack.remainDragonFood) user.Assets()[ASSET::DRAGON_FOOD_1]->SetCost(ack.remainDragonFood->value);
    if (ack.rewards) TakeFinds(user, *ack.rewards);
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);

    for (const auto& [idx, character] : user.CharacterInven()) character->level.SetValue(1);
    if (user.Helper()) user.Helper()->LevelUp(1);
}

void Take(const Net::DoubleOffReward::Ack& ack) {
    Global::Data::User().Assets().ApplyRemain(ack.remain);
    Global::Data::User().ApplyOffReward(&ack, false);
}

void Take(const Net::HelperDanceReward::Ack& ack) {
    if (ack.daily) Global::Data::User().DanceReward()->Set(*ack.daily);
    Global::Data::User().Assets().ApplyRemain(ack.remain);
}

void Take(const Net::PcSkillUse::Ack& ack, PC& character) {
    character.SetParam(ack.param);
    if (!ack.rewards) return;
    User& user = Global::Data::User();
    TakeFinds(user, *ack.rewards);
    user.SetStage(ack.stageNo);
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);
    user.Assets()[ASSET::GOLD]->Calculator(ack.rewards->gainGolds());
}

}  // namespace App::Data
