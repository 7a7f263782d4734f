/*
 * Checks the shop's records: box prices, hot deals, buffs, costumes and timed events. Each test
 * fills a record by hand or from JSON, loads the table rows it needs and compares what the record
 * answers as SetClock() moves the time. Several results change at an exact second, so the clock is
 * put right on the limit or next to it.
 */
#include "net/records/Costume.h"
#include "net/records/EventMap.h"
#include "net/records/HotDeal.h"
#include "net/records/ShopBox.h"
#include "net/records/ShopBuff.h"
#include "tests/net/records/RecordTest.h"

using namespace App::Net;
using App::Enum::SHOP_BUFF;
using App::Enum::SHOP_EVENT;

namespace {

using ShopTest = RecordTest;

TEST_F(ShopTest, BoxPricesRiseWithTodaysPurchases) {
    TestTables::UseOnly({{"ArmsShop", R"([{"Index":1, "Price":100, "PriceInc":10, "PriceDelay":3, "MaxPrice":130}])"}});
    ShopBoxMap boxes;
    EXPECT_EQ(boxes.GetBuyPrice(1), 100);
    // The price rises by 10 for each purchase from the third on: three give 110 and five give 130,
    // the maximum. Two billion must stop there too, though the rise times 10 no longer fits in 32
    // bits.
    for (const auto& [count, price] : {std::pair{2, 100}, {3, 110}, {5, 130}, {2000000000, 130}}) {
        const auto box = Make<ShopBox>();
        box->idx = 1;
        box->count = count;
        box->date = MIDNIGHT;
        boxes.Set(box);
        EXPECT_EQ(boxes.GetBuyPrice(1), price) << count;
    }
    // The count belongs to yesterday now, so the normal price starts again at 100. The event store
    // price does not look at the date and stays at the maximum.
    SetClock(MIDNIGHT + DAY);
    EXPECT_EQ(boxes.GetBuyPrice(1), 100);
    EXPECT_EQ(boxes.GetBuyEventStorePrice(1), 130);
}

TEST_F(ShopTest, AHotDealSellsOut) {
    HotDeal deal;
    deal.Set(1, 1001, 1, 60);
    EXPECT_EQ(deal.TTL(), NOON + 60);
    EXPECT_TRUE(deal.IncBuy());
    // The deal allows one purchase. The second is refused and must not raise the count.
    EXPECT_FALSE(deal.IncBuy());
    EXPECT_EQ(deal.Buy(), 1);
}

TEST_F(ShopTest, TheGameSpeedIsNeverZero) {
    ShopBuff buffs;
    EXPECT_EQ(buffs[SHOP_BUFF::KARMA_UP], 0);
    EXPECT_EQ(buffs[SHOP_BUFF::TIME_SCALE_UP], 1);
    // A stored 0 reads as 1, just like a buff that was never set.
    buffs.Set(SHOP_BUFF::TIME_SCALE_UP, 0);
    EXPECT_EQ(buffs[SHOP_BUFF::TIME_SCALE_UP], 1);
}

TEST_F(ShopTest, CostumesExpireAndAreRenewedInPlace) {
    TestTables::UseOnly({{"Costume", R"([{"CostumeID": 1, "Character": 1001}, {"CostumeID": 2, "Character": 1002}])"},
                         {"UIText", R"([{"Idx": "UI_ETC_121", "Text": "days"}])"}});
    auto costumes = Read<CostumeMap>(R"({"9":{"idx":9},"2":{"idx":2},"1":{"idx":1}})");
    const Ref<Costume> owned = costumes[1];
    EXPECT_EQ(costumes.GetRemainDay(1), "");

    const auto renewed = Make<Costume>(*owned);
    renewed->ttl = NOON + 3 * DAY + 5 * HOUR;
    costumes.Set(renewed);
    // Set() copies the renewal into the costume already held, so pointers taken earlier stay good
    // and see the new end.
    EXPECT_EQ(costumes[1], owned);
    EXPECT_TRUE(costumes.IsValiate(1));
    // Three days and five hours show as full days only.
    EXPECT_EQ(costumes.GetRemainDay(1), "3 days");
    // Costume 2 belongs to another character and costume 9 has no table row, so neither is listed.
    EXPECT_EQ(costumes.GetList(1001), std::vector{1});
    // A costume is no longer valid at the very second its time ends.
    SetClock(owned->ttl);
    EXPECT_FALSE(costumes.IsValiate(1));
}

TEST_F(ShopTest, EventsCountWhileTheyRun) {
    TestTables::UseOnly({{"Event", R"([{"Index": 1, "TypeID": 1, "SubTypeID": 1, "OptType": 1, "Opt": 0.333},
                                       {"Index": 2, "TypeID": 1, "SubTypeID": 2, "OptType": 2, "Opt": 120},
                                       {"Index": 3, "TypeID": 15}, {"Index": 4, "TypeID": 13}])"}});
    const auto events = Read<EventMap>(R"({
        "8": {"category": 3, "value": 2, "begin": 100, "end": 200}, "7": {"category": 3, "value": 1, "end": 300},
        "6": {"category": 3, "value": 3, "end": 200}, "5": {"category": 3, "value": 99, "end": 200},
        "4": {"category": 2, "value": 4, "end": 200}, "3": {"category": 2, "group": 2, "end": 200}})");
    SetClock(199);
    EXPECT_EQ(events.GetPickUpBattlePetPartsEvent().size(), 1u);

    SetClock(200);
    // The pick-up event is over at its end second, while the price of item 2 below still counts at
    // 200, its own last second.
    EXPECT_TRUE(events.GetPickUpBattlePetPartsEvent().empty());
    EXPECT_EQ(events.GetList().size(), 3u);
    // The option 0.333 is a share of the price: 300 gives 99.9, rounded to 100. Item 2 has an
    // option of the other type, which is the price itself, 120.
    EXPECT_EQ(events.GetPrice(SHOP_EVENT::GOODS, 1, 300), 100);
    EXPECT_EQ(events.GetPrice(SHOP_EVENT::GOODS, 2, 300), 120);
    EXPECT_EQ(events.GetEventEndTime(SHOP_EVENT::GOODS, 1), 300);
    EXPECT_EQ(events.GetStoreSubTypeEvent(SHOP_EVENT::GOODS), 1) << "the last in the reply's order";
    EXPECT_FALSE(events.GetDailyCountEvent());
    // Event 4 names no group and is found under 1; event 3 names group 2.
    EXPECT_EQ(events.GetIAPEvent(1), std::vector{events[4]});
    EXPECT_EQ(events.GetIAPEvent(2), std::vector{events[3]});

    // One second before the beginning and one after the end, item 2 has no sale: the price is 0
    // and the lucky coin price -100.
    for (const int now : {99, 201}) {
        SetClock(now);
        EXPECT_EQ(events.GetPrice(SHOP_EVENT::GOODS, 2, 300), 0);
        EXPECT_EQ(events.GetLuckyCoinPrice(SHOP_EVENT::GOODS, 2, 300), -100);
    }
}

}  // namespace
