/*
 * Plays cave runs against the server as a client would, with honest and dishonest reports. Begin()
 * opens a run and keeps the server's copy in `run`; Save() reports a changed copy of it from
 * further on. The client's own CaveEventManager, fed with the same run, tells what the server
 * should have rolled. The run ends with CaveGetRewards, which also feeds the ranking that is
 * rewarded the next day.
 */
#include "core/enums/CAVE_EVENT_TYPE.h"
#include "model/caves/CaveEventManager.h"
#include "net/operations/Caves.h"
#include "practice/account/CaveNotes.h"
#include "practice/account/Mailbox.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace App::Net;
using App::Data::CaveEventManager;
using App::Enum::ASSET;
using App::Enum::CAVE_EVENT_TYPE;
using Practice::Player;

constexpr int STALL = 712, COIN = 609;

class CavesTest : public ServerTest {
protected:
    CavesTest() {
        Arrange([](Player& player) { player.SetBalance(ASSET::DIAMOND, 1000); });
    }

    static constexpr char PARTY[] = R"({"data": {"pcList": [{"idx": 1001}, {"idx": 0}]}})";

    // Gives the run as the client begins it; `run` is as the server keeps it.
    Ref<CaveData> Begin() {
        // The answer to Caveinit and the run fetched afterwards differ: the first still has event
        // 0, the second has the first event filled in.
        const Ref<CCaveInfo> info = Ask<Caveinit>(PARTY)->caveInfo;
        run = Ask<CaveGetData>()->caveInfo->data;
        return info->data;
    }

    // The same run as it stands further on, at an event.
    std::string Save(int event, float distance, const std::function<void(CaveData&)>& change = {}) {
        const auto request = Make<CaveSaveData::Req>();
        request->data = Make<CaveData>();
        // Copies the run through JSON, so a change made for one report does not leak into `run` or
        // the next report.
        Json::DecodeInto(Json::Encode(*run), *request->data);
        request->data->eventId = event;
        request->data->trackId = 1;
        request->data->distance = distance;
        if (change) change(*request->data);
        return Ask<CaveSaveData>(request)->result;
    }

    Ref<CaveData> run;
};

TEST_F(CavesTest, ARunIsPaidForOnceAndKeepsItsFirstTrack) {
    const Ref<CaveData> begun = Begin();
    EXPECT_EQ(begun->eventId, 0);
    EXPECT_EQ(Ask<Caveinit>(PARTY)->result, Practice::INVALID) << "a second run at a time";
    // `fresh` rolls its first event itself, while `resumed` starts from the one the server stored.
    // Both must agree on the track and on the position in the random sequence, or a resumed run
    // would go another way.
    CaveEventManager fresh, resumed;
    fresh.InitFromSaveData(*begun, 1);
    resumed.InitFromSaveData(*run, 1);
    EXPECT_EQ(run->eventId, fresh.GetCaveEvent(0).Idx());
    EXPECT_EQ(resumed.CurrentTrackIdx(), fresh.CurrentTrackIdx());
    EXPECT_EQ(resumed.RandomIndex(), fresh.RandomIndex());
}

TEST_F(CavesTest, WhatNoHonestRunReports) {
    Begin();
    ASSERT_EQ(Save(STALL, 57), "success");
    const auto withBox = [](int box) { return [box](CaveData& data) { data.AddRewardArmbox(box); }; };
    // The reports are sent in the order written, as braces guarantee. The refused ones must leave
    // the saved run alone; the accepted one adds box 404, which is why the same report without it
    // is refused afterwards.
    Check({
        {Save(STALL, 56), Practice::INVALID},  // it has gone back
        {Save(1, 57), Practice::INVALID},
        {Save(STALL, 57, [](CaveData& data) { data.seed ^= 1; }), Practice::INVALID},
        {Save(STALL, 57, [](CaveData& data) { data.pcList[1]->idx = 1002; }), Practice::INVALID},
        {Save(STALL, 57, withBox(315)), Practice::INVALID},  // only ranks give it
        {Save(STALL, 57, withBox(404)), "success"},
        {Save(STALL, 57), Practice::INVALID},  // a box was lost
    });
}

TEST_F(CavesTest, AStallSellsWhatTheRunsOwnDiceShowAndEachBoxOnce) {
    Begin();
    ASSERT_EQ(Save(STALL, 57), "success");
    // Rolls the stall's goods from the run's own seed, as the client does, to learn which ones the
    // server has to sell.
    CaveEventManager dice;
    dice.InitFromSaveData(*run, 1);
    std::vector<int> shown;
    for (const auto& good : dice.PickCaveShopProduct(Table::Reader().CaveEvent[STALL])) shown.push_back(good.Idx());

    const auto buy = [](int idx) { return Ask<CaveBuyGoods>(Text::Format(R"({{"Idx": {0}, "distance": 5}})", idx)); };
    for (const auto [idx, row] : Table::Reader().CaveShop) {
        const bool isShown = std::ranges::find(shown, idx) != shown.end();
        EXPECT_EQ(buy(idx)->result, isShown ? "success" : Practice::INVALID) << idx;
        // Refused either way: a good that was shown has just been sold, and the others were never
        // on offer.
        EXPECT_EQ(buy(idx)->result, Practice::INVALID) << idx;
    }
    EXPECT_EQ(Ask<CaveGetData>()->caveInfo->shopBuyList->list.size(), shown.size());
}

TEST_F(CavesTest, CoinsAreDrawnAgainForOneVideoOrAnyNumberOfDiamonds) {
    Begin();
    ASSERT_EQ(Save(COIN, 57), "success");
    // Tosses count from the run's seed index in steps of three: with an index of 4 the valid ones
    // are 7, 10 and 13. A toss that was already drawn or lies between the steps is refused.
    const int first = run->seedIndex + 3;
    const auto redraw = [](int toss, bool isDiamond) {
        return Result<CaveReDrawLuckyCoin>(
            Text::Format(R"({{"luckyCoinToss": {0}, "isDiamond": {1}}})", toss, isDiamond ? "true" : "false"));
    };
    Check({
        {redraw(first + 1, true), Practice::INVALID},
        {redraw(first, false), "success"},
        {redraw(first + 3, false), Practice::INVALID},
        {redraw(first, true), Practice::INVALID},
        {redraw(first + 3, true), "success"},
        {redraw(first + 6, true), "success"},
        {redraw(first + 9, false), Practice::INVALID},
    });
}

TEST_F(CavesTest, BoostersAreBoughtBeforeARunAndWornOutByIt) {
    const auto buy = [](int idx) {
        return Result<CaveBuyBooster>(Text::Format(R"({{"Idx": {0}, "isDiamond": true}})", idx));
    };
    Check({{buy(301), "success"}, {buy(301), Practice::INVALID}, {buy(1011), Practice::INVALID}});
    Begin();
    EXPECT_EQ(buy(101), Practice::INVALID);

    const auto claim = Make<CaveGetRewards::Req>();
    claim->data = Ask<CaveGetData>()->caveInfo->data;
    claim->data->distance = 123.4f;
    for (int box = 0; box < 5; ++box) claim->data->AddRewardArmbox(404);
    const auto ack = Ask<CaveGetRewards>(claim);
    EXPECT_TRUE(ack->isUseStoneBonusBooster);
    int stones = 0;
    for (const auto& reward : ack->rewardList)
        if (reward->type == static_cast<int>(App::Enum::REWARD_TYPE::CAVE_STONE)) stones += reward->count;
    // Five boxes were added. Multiplying first matters in whole numbers: 5 * 15 * 13 / 10 is 975 /
    // 10 = 97, whereas 13 / 10 alone would be 1 and hide the bonus.
    EXPECT_GE(stones, 5 * 15 * 13 / 10);
    EXPECT_EQ(Ask<CaveGetRewards>(claim)->result, Practice::INVALID) << "twice";

    const auto after = Ask<CaveGetData>();
    EXPECT_TRUE(after->caveInfo->booster.empty());
    EXPECT_EQ(after->caveInfo->data->pcList[0]->idx, 1001);
    // The reported 123.4 is recorded without its fraction.
    EXPECT_EQ(after->record->distanceRecord, 123);
}

TEST_F(CavesTest, YesterdaysPlaceIsRewardedOnce) {
    Begin();
    const auto claim = Make<CaveGetRewards::Req>();
    claim->data = Ask<CaveGetData>()->caveInfo->data;
    claim->data->distance = 500;
    ASSERT_EQ(Ask<CaveGetRewards>(claim)->result, "success");
    // A place is rewarded only once its day is over, so nothing is due yet although the run is
    // already ranked. After the clock moves on by a day, the same place appears as the previous
    // one.
    EXPECT_EQ(Ask<CaveRankingReward>()->result, "__not_existed_reward");
    EXPECT_GT(Ask<CaveRankingGet>()->current->ranking, 0);
    server.MoveClock(86'400);
    const auto reward = Ask<CaveGetData>()->rankingReward;
    ASSERT_TRUE(reward);
    EXPECT_GT(reward->count, 0);
    EXPECT_GT(Ask<CaveRankingGet>()->previous->ranking, 0);
    EXPECT_EQ(Ask<CaveRankingReward>()->result, "success");
    EXPECT_EQ(Ask<CaveRankingReward>()->result, "__not_existed_reward");
}

}  // namespace
