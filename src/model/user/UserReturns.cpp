/*
 * Carries out returns, which end a run, bring karma and start again at stage 1, and looks after
 * their reservation, summary and price. SendReturn asks the server and pauses the battle while a
 * queued request waits. A good reply passes through TakeReturn, TakeNewCycle and ApplyReborn, then
 * reaches the caller's callback, and PlayOn goes on with the game last. TakeInstantClear joins
 * this path at TakeNewCycle. The order matters because many values are read from the played map,
 * which changes when a planet is stopped.
 */
#include "core/enums/DECK_SLOT.h"
#include "core/enums/STORY_MAP.h"
#include "core/links/Application.h"
#include "core/links/Refusal.h"
#include "core/links/RunningBattle.h"
#include "core/settings/CInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "model/rules/ArmBox.h"
#include "model/rules/DoublingPrice.h"
#include "model/rules/PartyLevel.h"
#include "model/rules/Weapons.h"
#include "model/social/Guild.h"
#include "model/units/Helper.h"
#include "model/user/ErrorPopup.h"
#include "model/user/Links.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Returns.h"
#include "net/records/LuckyCoin.h"
#include "tables/Tables.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

using Core::RunningBattle;
using Enum::ASSET;

void EndBoughtLevels(User& user) {
    for (const auto& [idx, item] : user.Shops()) {
        const auto row = Table::Reader().Shop.Find(item->Index());
        // Items without a table row are skipped like those of another type, so other purchases
        // last beyond the return.
        if (!row || row.Type() != Enum::SHOP_BUFF::CHAR_LVL_UP) continue;
        item->SetTTL(0);
        item->SetCoolTime(0);
        item->SetLevel(0);
    }
    user.ResetShopBuff();
}

// What every kind of return brings.
template <class Ack>
void TakeNewCycle(User& user, const Ack& ack, int mapId) {
    AssetMap& wallet = user.Assets();
    // Amounts in the reply are new totals, so they are set and not added. Apart from `pvp`, the
    // parts of the reply used here have to be present.
    wallet[ASSET::KARMA]->SetCost(ack.karma->value);
    wallet[ASSET::KARMA_ACCUM]->SetCost(ack.accumTotal->value);
    wallet[ack.accumMap->idx]->SetCost(ack.accumMap->value);
    user.MapTicket()->Set(*ack.mapTicket);
    EndBoughtLevels(user);
    Global::Data::Guild().Season = ack.season;
    // Follows the end of the bought levels, so the ModifyStats at its end runs without them.
    user.ApplyReborn(ack.reborn, mapId);
    if (ack.pvp) {
        user.PvP()->Set(*ack.pvp);
        MakeDuelDeck(*user.data);
    }
    // IsBetweenRuns looks for a coin record that is present but holds no coins.
    user.SetLuckyCoin(Make<Net::LuckyCoin>());
    user.ResetLuckyCoinSlotNum();
}

// Applies the reply of either kind of return, and gives the karma that was gained.
template <class Ack>
BigInteger TakeReturn(User& user, const std::string& reply, bool isDouble, int mapId) {
    constexpr bool onStoryMap = std::same_as<Ack, Net::GameRebornAck>;
    const Ref<Ack> ack = NJson::Decode<Ack>(reply);
    if constexpr (onStoryMap) {
        // The summary is taken before anything else is applied, as it reads the finished run's
        // stage, records and party.
        user.SetLatestReturnInfo(ack, nullptr, isDouble);
    } else {
        user.SetLatestReturnInfo(nullptr, ack, isDouble);
        // From here on, calls such as SetStage and Reborn reach the story map, so this must follow
        // the summary and precede TakeNewCycle.
        user.StopCurrentPlayingPlanet();
    }

    AssetMap& wallet = user.Assets();
    // The remainder belongs to the price, which is sent for a doubled return alone.
    if (isDouble) wallet.ApplyRemain(ack->remain);
    wallet[ASSET::GOLD]->SetCost("0");
    if constexpr (onStoryMap) {
        if (ack->stageReward) user.ApplyStageReward(*ack->stageReward);
        // Read before TakeNewCycle puts the new count in: 0 stands for the first return, 1 for the
        // second, and later ones send no event.
        if (const int before = user.ScenarioReborn()->count; before <= 1)
            DeviceLink::Inst().SendEvent(before < 1 ? "Tutorial Complete" : "return_2_time");
    }
    TakeNewCycle(user, *ack, mapId);
    if (ack->karma10xBuffItem) wallet[ASSET::REBORN_KARMA_X10_BUFF_ITEM]->SetCost(ack->karma10xBuffItem->value);
    if (ack->ticket) wallet[ASSET::REBORN_TICKET]->SetCost(ack->ticket->value);
    // `value` is the new total, while `cost` is what this return brought; an empty one counts as
    // zero.
    return ack->karma->cost.empty() ? BigInteger() : BigInteger(ack->karma->cost);
}

void PlayOn(User& user, bool scheduled, const BigInteger& karma) {
    // A scheduled return keeps its reservation and reloads the scene; another one cancels a
    // reservation that was waiting.
    if (scheduled) {
        user.CurExpReward = karma;
        Core::Panels::Inst().LoadScene("Map", true);
    } else {
        user.ResetCurExpReward();
        RunningBattle::Inst().OnRecvMapGameReturn();
        user.CancelReturnReservation();
    }
}

template <class Operation>
void SendReturn(User& user, const std::string& price, bool isDouble, const Net::OnNetRecv& recv, int ticket,
                int mapId) {
    const auto req = Make<typename Operation::Req>();
    req->reward = RunningBattle::Inst().RebornReward(isDouble).Round().ToNet();
    req->reborn = user.Reborn()->count;
    req->bDouble = isDouble;
    req->bTicket = ticket;
    if (isDouble) req->price = price;

    // A request that is turned away at once must neither pause the battle nor lift the pause of the one before it.
    enum class Step { ASKING, TURNED_AWAY, QUEUED };
    // Shared through a pointer, because the callback holds copies and may run before AskRaw
    // returns. If it fails at that point, TURNED_AWAY is set, nothing is resumed, and the code
    // after AskRaw leaves without pausing. If it fails after QUEUED, it lifts the pause, and the
    // exchange makes sure this happens just once.
    const auto step = std::make_shared<Step>(Step::ASKING);
    const auto answered = [=](const std::string& result, const std::string& reply, const Ref<Net::ReqBase>& sent) {
        if (result != Net::Result::SUCCESS) {
            if (std::exchange(*step, Step::TURNED_AWAY) == Step::QUEUED)
                RunningBattle::Inst().Resume(Core::Pauser::RETURN);
            Log::Warning("The return failed: " + result);
            // Or each further stage would ask again.
            if (ticket >= 1 && !reply.empty()) Global::Data::User().CancelReturnReservation();
            ShowErrorPopup(ticket >= 1 && result == "__not_enough_item_count" ? "UI_HOME_NO_TICKET" : result);
            return recv(result, reply, sent);
        }
        // Fetched anew because the reply can come long after this function has returned. Using
        // `user` in here would make [=] copy the whole object.
        User& player = Global::Data::User();
        const BigInteger karma = TakeReturn<typename Operation::Ack>(player, reply, isDouble, mapId);
        // The callback runs with the new cycle already applied, but before PlayOn moves the battle
        // or the scene on.
        Guard("User.RebornRecv", [&] { recv(result, reply, sent); });
        Guard("User.PlayOn", [&] { PlayOn(player, ticket >= 1, karma); });
    };
    // The reply tells the karma that is left, and the run's levels count for quests.
    Core::Application::Inst().TellAll();
    Net::AskRaw(req, answered, {.covered = true});
    // Anything but ASKING means the request has already failed, so there is nothing to wait for.
    if (*step != Step::ASKING) return;
    *step = Step::QUEUED;
    RunningBattle::Inst().Pause(Core::Pauser::RETURN);
}

void RaisePartyLevel(User& user, int maxLv) {
    const int needed = PartyLevel::At(maxLv);
    // The party level does not fall, and returning on an equal level keeps the events below from
    // being sent again.
    if (user.data->partyLv >= needed) return;
    user.data->partyLv = needed;
    if (needed == 10 || needed == 30 || needed == 50)
        DeviceLink::Inst().SendEvent(Text::Format("Level_{0}_Achieved", needed));
    if (auto* panels = dynamic_cast<AccountRelays*>(&Core::Panels::Inst())) panels->SetAccountInfo();
}

float LuckyReturnBonus(const Ref<Net::LuckyCoin>& coin) {
    float bonus = 0;
    if (!coin) return bonus;
    for (const int id : coin->passiveIdList) {
        const auto row = Table::Reader().Passive.Find(id);
        // Bonuses add up: passives of this type with 0.5 and 0.25 give 0.75. Unknown ids and other
        // types add nothing.
        if (row && row.Type() == static_cast<int>(Enum::STATS::REBIRTH_REWARD)) bonus += row.Parameter(0);
    }
    return bonus;
}

}  // namespace

void User::GameRebornReq(const std::string& price, bool isDouble, Net::OnNetRecv recv, int ticket) {
    SendReturn<Net::GameReborn>(*this, price, isDouble, recv, ticket, Enum::STORY_MAP);
}

void User::GameRebornReqForPlanet(const std::string& price, bool isDouble, Net::OnNetRecv recv, int ticket) {
    // While the way home is closed nothing is sent and `recv` is not called.
    if (!Global::Notifier().IsWayHomeOpen()) return;
    SendReturn<Net::MapGameReborn>(*this, price, isDouble, recv, ticket, CurrentMapID());
}

void User::ApplyReborn(const Ref<Net::Account::Reborn>& reborn, int mapId) {
    // After a planet's return these land on the story map, which the running mode reads next.
    SetStage(1);
    // SetStage raises nowMax but cannot lower it, so the finished run's value is wiped here. maxLv
    // stays, as the record across runs.
    SetNowMax(0);
    (mapId == Enum::STORY_MAP ? Reborn() : GetMapData(mapId)->reborn)->Set(*reborn);

    // Characters outside the party go back to level 1 too. Where there is a model object the
    // change goes through it, otherwise straight into the record.
    for (const Ref<Net::Character>& record : data->characters.Values()) {
        if (const auto pc = record->Tag().As<Data::PC>())
            pc->LevelUp(1);
        else
            record->level.SetValue(1);
    }
    for (const Ref<Data::PC>& pc : pcMap.Values()) pc->LevelUp(1);
    if (helper) helper->LevelUp(1);

    // The map is chosen by mapId, since MaxLv() already reads the story map after a planet's
    // return.
    RaisePartyLevel(*this, mapId == Enum::STORY_MAP ? data->maxLv : GetMapData(mapId)->maxLv);
    assets[ASSET::GOLD]->Reborn();
    Net::AssetApplyGold::Inst().actions.clear();  // the next sync would pass their level-ups off as the new run's
    Global::Info().IgnoreFever = 0;
    // Last, so that the stats are worked out from the lowered levels.
    ModifyStats();
}

void User::TakeInstantClear(const Net::MapGameRebornImmediatelyAck& ack, int mapId) {
    assets[ASSET::GOLD]->SetCost(ack.gold->value);
    // TakeReturn is not involved, so the latest return summary stays as it was and no planet is
    // stopped here.
    TakeNewCycle(*this, ack, mapId);
    for (const Ref<Net::Asset>& candy : ack.candyList) assets[candy->idx]->SetCost(candy->value);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

void User::SetLatestReturnInfo(const Ref<Net::GameRebornAck>& ack, const Ref<Net::MapGameRebornAck>& ackMap,
                               bool isDouble) {
    if (latestReturnInfo) latestReturnInfo->charInfo.clear();
    latestReturnInfo = Make<LatestReturnInfo>();
    LatestReturnInfo& info = *latestReturnInfo;
    info.ack = ack;
    info.ackMap = ackMap;
    // These reads rely on the return not having been applied yet: the stage, the records and
    // Reborn() still belong to the run that is ending. FarthestStage and MaxLv would otherwise
    // describe the new one.
    info.stageNow = FarthestStage();
    info.stageMax = MaxLv();
    info.stageBefore = Reborn()->lastStage;
    info.beforeRecord = LatestReborn()->last;

    // Generic because the two replies differ in type. TakeReturn passes one of them and null for
    // the other, which is skipped.
    const auto noteReply = [&](const auto& reply) {
        if (!reply) return;
        const Ref<Net::Asset>& coupon = reply->karma10xBuffItem;
        info.nowRecord = reply->reborn->last;
        // A coupon that is missing, has an empty cost or costs 0 does not count as used.
        info.isEventBuff = coupon && !coupon->cost.empty() && BigInteger(coupon->cost) != 0;
    };
    noteReply(ack);
    noteReply(ackMap);

    info.offlineLimit = Global::Info().MaxEnableLv;
    info.teamLv = PartyLv();
    info.baseReward = RunningBattle::Inst().RebornBaseReward(NowMax());
    info.isDouble = isDouble;
    info.bonusRate = GetPlayerStats(static_cast<int>(Enum::DECK_SLOT::RETURN)).Get(Enum::STATS::REBIRTH_REWARD);
    info.bonusRateByLuckyCoin = LuckyReturnBonus(GetLuckyCoin());
    for (const auto& [idx, pc] : pcMap) info.charInfo.push_back({idx, pc->getCostume(), pc->Weapon()});
}

void User::StopCurrentPlayingPlanet() {
    // With no entry in state PLAY left, OnPlayedMap falls back to the account's own fields.
    if (const auto planet = CurrentPlayingMap()) planet->state = Enum::MAP_STATE_TYPE::STOP;
}

void User::SetReturnReservation(int stage, int target, bool isBonus, int price) {
    // The whole reservation is replaced, so dragonFood falls back to its default.
    // SetDragonInScheduledReturnInfo therefore has to be called after this.
    returnReservation = {.isReturnReservation = true,
                         .isBonus = isBonus,
                         .reservationStage = stage,
                         .targetMapId = target,
                         .price = price};
}

ReturnReservation User::GetReturnReservation() {
    // Equal to a default one means that nothing has been reserved, and the target is then the
    // story map.
    if (returnReservation == ReturnReservation()) returnReservation.targetMapId = Enum::STORY_MAP;
    return returnReservation;
}

void User::CancelReturnReservation() {
    // The target, the price and the dragon food are kept, so the reservation need not equal a
    // default one afterwards.
    returnReservation.isReturnReservation = returnReservation.isBonus = false;
    returnReservation.reservationStage = 0;
}

void User::SetDragonInScheduledReturnInfo(bool isDragon) {
    if (returnReservation == ReturnReservation()) return;
    returnReservation.dragonFood = isDragon ? static_cast<int>(ASSET::DRAGON_FOOD_1) : 0;
}

bool User::RefusesGold() {
    constexpr int LAST_STEPS = 3;
    // Gold is refused shortly before the reserved stage. With 100 reserved, stage 97 gives 100,
    // which is not above it, so gold is still taken; from stage 98 on it is refused.
    const bool isLeaving =
        returnReservation.isReturnReservation && Stage() + LAST_STEPS > returnReservation.reservationStage;
    if (isLeaving) Core::Refuse(Util::UIText("UI_HOME_GOLD_STAYS"));
    return isLeaving;
}

BigInteger User::GetPrice(bool isOrigin, int subID) {
    const int mapId = subID > 0 ? subID : CurrentPlayingMapId();
    // The price is based on the reward before doubling, on the given map or, if subID is not
    // positive, on the one being played.
    const DoublingPrice price = PriceOfDoubling(RunningBattle::Inst().RebornReward(false), mapId);
    return isOrigin ? price.usual : price.Now();
}

BigInteger User::GetExpAccumMap() {
    const int map = CurrentMapID();
    const auto own = static_cast<ASSET>(static_cast<int>(ASSET::KARMA_ACCUM) + map);
    // Planets 2 to 4 can have an entry of their own: map 3 reads KARMA_ACCUM + 3 if the wallet has
    // it. Otherwise, as with 0 when no planet is played, KARMA_ACCUM1 answers.
    return assets[map >= 2 && map <= 4 && assets.Contains(own) ? own : ASSET::KARMA_ACCUM1]->Value();
}

}  // namespace App::Data
