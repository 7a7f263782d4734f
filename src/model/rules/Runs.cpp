/*
 * Books the replies about runs, sleep, offline rewards and character skills into the global user's
 * account. A new run resets gold and levels through BeginAnew, and TakeFinds adds what was found
 * on skipped stages. Order matters where both happen: whatever a reply grants for the new run has
 * to be booked after the reset.
 */
#include "model/rules/Runs.h"

#include "core/enums/MAP_STATE_TYPE.h"
#include "core/enums/STORY_MAP.h"
#include "engine/base/Numbers.h"
#include "model/social/Guild.h"
#include "model/units/Helper.h"
#include "model/units/PC.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;

namespace {

// The way on, with what lay on its stages.
void TakeFinds(const Net::JumpReward& finds) {
    auto& user = Global::Data::User();
    for (const auto& [box, count] : finds.box) user.AddBoxInven(ToInt(box), count, 0);
    // The keys arrive as text and are turned into asset numbers; the amounts are added to what is
    // there.
    for (const auto& [asset, amount] : finds.candy) user.Assets()[ToInt(asset)]->Calculator(amount);
}

void BeginAnew() {
    auto& user = Global::Data::User();
    user.Assets()[ASSET::GOLD]->SetCost("0");
    for (const auto& [idx, character] : user.CharacterInven()) character->level.SetValue(1);
    if (user.Helper()) user.Helper()->LevelUp(1);
}

}  // namespace

void Take(const Net::MapIn::Ack& ack, int mapId) {
    auto& user = Global::Data::User();
    // A reply without a map falls back to the map that was asked for.
    user.MapIdSelected = ack.map ? ack.map->mapID : mapId;
    user.MapStartStage = ack.stageNo;
    if (mapId == Enum::STORY_MAP)
        user.SetScenarioStartMapDescStartStage(ack.stageNo);
    else
        user.ReplaceMapData(ack.map);

    // Has to come before the finds below, because gold among them would otherwise be set back to
    // 0.
    BeginAnew();
    if (ack.mapTicket) user.MapTicket()->Set(*ack.mapTicket);
    if (ack.remainDragonFood) user.Assets()[ASSET::DRAGON_FOOD_1]->SetCost(ack.remainDragonFood->value);
    if (ack.rewards) TakeFinds(*ack.rewards);
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);
}

void Take(const Net::SleepBegin::Ack& ack) {
    Global::Data::User().Sleep()->Set(*ack.sleep);
    Global::Data::User().RegisterNotification(false);
}

void Take(const Net::SleepEnd::Ack& ack) {
    auto& user = Global::Data::User();
    user.Sleep()->Set(*ack.sleep);
    for (const auto& [box, count] : ack.box) user.AddBoxInven(ToInt(box), count, 0);
    if (user.Guild() > 0) Global::Data::Guild().MimicCandy(nullptr);  // the pot may have had the ore before
    if (ack.ticket) user.PvPTicket()->Set(*ack.ticket);
    if (ack.remainTicket) user.Assets()[ack.remainTicket->idx]->SetCost(ack.remainTicket->value);
    user.Assets().ApplyRemain(ack.remain);
    if (ack.karma) {
        user.Assets()[ASSET::KARMA]->SetCost(ack.karma->value);
        // The accumulated karma is read whenever karma is present, so the reply must carry both.
        user.Assets()[ASSET::KARMA_ACCUM]->SetCost(ack.accum->value);
    }
    for (const Ref<Net::IAP>& purchase : ack.iaps) user.IAPHistory().Add(purchase->ProuctId(), purchase);
    user.ResetShopBuff();

    // The story map is the default. Only a map with a higher number goes through ReplaceMapData.
    user.MapIdSelected = Enum::STORY_MAP;
    if (ack.map && ack.map->mapID > Enum::STORY_MAP) user.ReplaceMapData(ack.map);
    // Comes after the remaining amounts, so gold that they set is cleared too when the map has
    // stopped.
    if (ack.map && ack.map->state == Enum::MAP_STATE_TYPE::STOP) BeginAnew();
}

void Take(const Net::DoubleOffReward::Ack& ack) {
    Global::Data::User().Assets().ApplyRemain(ack.remain);
    Global::Data::User().ApplyOffReward(ack, false);
}

int StagesToDouble() {
    const Net::OffRewards& earned = Global::Data::OffRewards();
    // With doubling up to stage 120, a reward that led to 80 and a party now at 100, 20 stages are
    // left. A party already past 120 gets 0, not a negative number.
    return std::max(earned.doubleJump - std::max(earned.stageNo, Global::Data::User().Stage()), 0);
}

void Take(const Net::HelperDanceReward::Ack& ack) {
    auto& user = Global::Data::User();
    if (ack.daily) user.DanceReward()->Set(*ack.daily);
    user.Assets().ApplyRemain(ack.remain);
}

void Take(const Net::PcSkillUse::Ack& ack, PC& character) {
    character.SetParam(ack.param);
    // A skill that did not move the party has no rewards; only its new parameters are kept.
    if (!ack.rewards) return;
    auto& user = Global::Data::User();
    TakeFinds(*ack.rewards);
    user.SetStage(ack.stageNo);
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);
    user.Assets()[ASSET::GOLD]->Calculator(ack.rewards->gainGolds());
}

}  // namespace App::Data
