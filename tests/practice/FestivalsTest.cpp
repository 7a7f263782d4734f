/*
 * Checks what running events change for a player: offers that come and go, prices, letters, and
 * how payments and purchases are counted over the days. A test puts events into the notes of the
 * world, moves the server's clock and then sends requests like a client. Events begin and end by
 * that clock, so it matters whether one is announced before or after the clock moves. The last
 * test announces nothing itself and lets the calendar bring the events.
 */
#include <gmock/gmock.h>

#include "net/operations/Dungeons.h"
#include "net/operations/Mail.h"
#include "net/operations/Purchases.h"
#include "net/operations/Returns.h"
#include "net/operations/Shops.h"
#include "practice/account/Calendar.h"
#include "practice/outside/Receipt.h"
#include "tables/rows/CBilling.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;
using testing::ElementsAre;

constexpr int WINTER_FAIR = 21, LANTERNS = 13, GALLOP_SALE = 1, KEY_SALE = 4, KARMA_SALE = 9;  // of the table Event
constexpr int COUPON = 9005;  // at that fair, twice for 100 each
constexpr int CHEST = 15;     // for 24,000, once a month

class FestivalsTest : public ServerTest {
protected:
    // `idx` is the number of the event itself, while `row` goes into `value` and names a row of
    // the table. The same pair can be announced again later with new dates, as the fair is.
    void Announce(int idx, int row, int days) {
        server.Edit([=](Player& player) {
            const auto event = Make<EventItem>();
            event->idx = idx;
            event->category = 3;
            event->value = row;
            event->begin = Now();
            event->end = Now() + days * LocalTime::secondsPerDay;
            player.world.Page<EventNotes>().Announce(event);
        });
    }
    void NextDay(int days = 1) { server.MoveClock(days * 86400.0); }
    // For whoever pays for a chest within an hour.
    void AnnouncePresent() {
        server.Edit([](Player& player) {
            const auto event = Make<EventItem>();
            Json::DecodeInto(R"({"category": 2, "value": 20000, "rewards": [{"type": 1, "count": 5}]})", *event);
            event->idx = 4;
            event->begin = Now();
            event->end = Now() + 3600;
            player.world.Page<EventNotes>().Announce(event);
        });
    }
    // Paying and delivering are two requests, joined by the text returned here. A test can
    // therefore let a day pass between them.
    static std::string Pay(const char* id) {
        const Receipt receipt{std::string(Table::Reader().Billing[CHEST].Google()), id};
        return Ask<IapVerifyReceipt>(Make<IapVerifyReceipt::Req>(CHEST, receipt.Signed(), false, false))->iap->_t;
    }
    static Ref<IAP> Deliver(const std::string& tid) {
        return Ask<IapEndProcess>(Make<IapEndProcess::Req>(CHEST, tid))->iap;
    }
    static size_t Mails() { return Ask<InBoxList>()->iList.size(); }
    static std::string Buy() { return Result<ShopBuyBox>(Text::Format(R"({{"idx": {0}}})", COUPON)); }
};

TEST_F(FestivalsTest, PurchasesCountForOneFairAndNotForADay) {
    // Enough for four coupons. Three are bought, so no refusal here comes from a lack of coins.
    Arrange([](Player& player) { player.SetBalance(ASSET::EVENT_COIN_4, 400); });
    EXPECT_EQ(Buy(), "__offer_over");
    Announce(1, WINTER_FAIR, 3);
    EXPECT_EQ(Buy(), "success");
    // Two days later the three-day fair is still open and the first purchase still counts, so the
    // second one reaches the limit.
    NextDay(2);
    EXPECT_EQ(Buy(), "success");
    EXPECT_EQ(Buy(), INVALID) << "the limit";

    // Four days have passed since the announcement, so the fair is over. Announced anew, it has
    // the same number and row, and yet the count starts from 0.
    NextDay(2);
    EXPECT_EQ(Buy(), "__offer_over");
    Announce(1, WINTER_FAIR, 3);
    EXPECT_EQ(FetchAccount()->shopBoxMap.GetEventBuyCount(COUPON), 0);
    EXPECT_EQ(Buy(), "success");
}

TEST_F(FestivalsTest, AChestThatTheShopOpensHoldsTagsAsWell) {
    constexpr int WINTER_TAGS = 31;
    Arrange([](Player& player) { player.SetBalance(ASSET::RAID_POINT, 250); });
    Announce(1, WINTER_TAGS, 1);
    const auto golden = Ask<ShopBuyBox>(R"({"idx": 3003})")->rewardList;
    EXPECT_EQ(std::ranges::count(golden, static_cast<int>(REWARD_TYPE::EVENT_COIN_4), &RewardItem::type), 1);
}

TEST_F(FestivalsTest, ASaleLowersThePriceUntilItEnds) {
    Arrange([](Player& player) {
        player.account->stage = player.account->maxLv = 300;
        player.account->nowMax = 299;
        player.SetBalance(ASSET::DIAMOND, 1000);
    });
    // Reads the balance on the server before and after, so the price is what was really taken and
    // not what a reply says.
    const auto paid = [this](const auto& ask) {
        double before = 0, after = 0;
        server.Edit([&](Player& player) { before = player.Balance(ASSET::DIAMOND).ToDouble(); });
        EXPECT_EQ(ask(), "success");
        server.Edit([&](Player& player) { after = player.Balance(ASSET::DIAMOND).ToDouble(); });
        return before - after;
    };
    const auto key = [] { return Result<DungeonTicketBuy>(R"({"count": 1})"); };
    const auto gallop = [] { return Result<ShopBuyGoods>(R"({"idx": 12})"); };
    // This request names its own price of 30. It is refused as long as 60 is due and accepted once
    // the sale has halved that.
    const auto comeHome = [] { return Result<GameReborn>(R"({"reward": "10000", "bDouble": 1, "price": "30"})"); };
    EXPECT_THAT((std::vector{paid(key), paid(gallop)}), ElementsAre(20, 10));
    EXPECT_EQ(comeHome(), INVALID) << "it costs 60";
    // Each sale uses its row as its number too, so the three run side by side. The prices fall
    // from 20 to 15, from 10 to 5 and from 60 to 30.
    for (const int sale : {GALLOP_SALE, KEY_SALE, KARMA_SALE}) Announce(sale, sale, 1);
    EXPECT_THAT((std::vector{paid(key), paid(gallop), paid(comeHome)}), ElementsAre(15, 5, 30));
}

TEST_F(FestivalsTest, TheLanternsSendWhatTheyHaveReachedOnce) {
    Announce(1, LANTERNS, 14);
    EXPECT_EQ(Mails(), 1u);
    NextDay();
    EXPECT_EQ(Mails(), 1u);
    // From the second day to the seventh. What fell due on the days without a visit is sent
    // together, which makes three letters more than before.
    NextDay(5);
    EXPECT_EQ(Mails(), 4u) << "the third, fifth and seventh lantern";
}

TEST_F(FestivalsTest, APaymentCountsForTheDayOfItsDelivery) {
    Arrange([](Player& player) { player.account->partyLv = 10; });
    NextDay(30);  // the last of January
    const std::string late = Pay("1");
    NextDay();
    // Announced after the payment but before the delivery, and still the present is sent: the
    // delivery decides.
    AnnouncePresent();
    const size_t before = Mails();
    EXPECT_EQ(Deliver(late)->Date().Month(), 2);
    EXPECT_EQ(Mails(), before + 2) << "the chest, and the present for having paid in time";
    // Two purchases in this month: the one paid in January was counted for February. The count of
    // letters rises by one only, so the present does not come a second time.
    EXPECT_EQ(Deliver(Pay("2"))->Buy(), 2);
    EXPECT_EQ(Mails(), before + 3);
}

TEST_F(FestivalsTest, TheSeasonsComeRoundByThemselves) {
    const auto running = [this](LocalTime date) {
        std::vector<int> rows;
        // The clock is moved by the difference to the date wanted.
        server.MoveClock(static_cast<double>(Global::CUtils::ToSecs(date) - server.Now()));
        server.Edit([&](Player& player) {
            EventNotes& notes = player.world.Page<EventNotes>();
            notes.AnnounceSeasons();
            const int version = notes.version;
            // Asking again on the same day may change neither the list nor its version.
            notes.AnnounceSeasons();
            EXPECT_EQ(notes.version, version) << "nothing new";
            for (const auto& row : notes.events->GetList()) rows.push_back(row.Index());
        });
        std::ranges::sort(rows);
        return rows;
    };
    // The last second of 2 January still has all three rows, and December brings the same three
    // back. Seasons that run over the new year are therefore found from both sides of it.
    EXPECT_THAT(running({2027, 1, 2, 23, 59, 59}), ElementsAre(13, 21, 31));
    EXPECT_THAT(running({2027, 2, 15}), ElementsAre(21));
    EXPECT_THAT(running({2027, 3, 1}), ElementsAre());
    EXPECT_THAT(running({2027, 6, 20}), ElementsAre(23, 33));
    EXPECT_THAT(running({2027, 12, 20}), ElementsAre(13, 21, 31));
}

}  // namespace
