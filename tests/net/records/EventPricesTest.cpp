/*
 * Runs the rows of event-prices.tsv through EventMap: each row sets the event table, the clock and
 * the announced events, then names the prices it expects.
 */
#include "net/records/EventMap.h"
#include "tests/net/records/RecordTest.h"
#include "tests/support/AnnouncedEvents.h"

using namespace App::Net;

namespace {

TEST_F(RecordTest, AnEventsPriceCountsWhileItRuns) {
    for (const Cases::Case& c : Cases::Read("event-prices.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"Event"}, c["event_rows"].empty() ? "" : R"({"Event":)" + c["event_rows"] + "}");
        SetClock(Global::CUtils::ToSecs(LocalTime::Parse(c["now"])));
        const Ref<EventMap> events = Cases::Announced(c["events"]);
        const auto kind = static_cast<App::Enum::SHOP_EVENT>(c.Int("kind"));
        const int price = c.Int("price"), onSale = events->GetPrice(kind, c.Int("item"), price);
        EXPECT_EQ(onSale, c.Int("event_price"));
        // An event price of 0 or less means that no sale applies, and the player pays the normal
        // price.
        EXPECT_EQ(onSale > 0 ? onSale : price, c.Int("price_paid"));
        EXPECT_EQ(events->GetLuckyCoinPrice(kind, c.Int("item"), price), c.Int("redraw_price"));
    }
}

}  // namespace
