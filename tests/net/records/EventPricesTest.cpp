#include "net/records/EventMap.h"
#include "tests/net/records/RecordTest.h"
#include "tests/support/Cases.h"

using namespace App::Net;

namespace {

// [[Event row, begin, end], ...]
EventMap Announced(const std::string& cell) {
    std::vector<std::vector<Json::Raw>> entries;
    Json::DecodeInto(cell, entries);
    const auto seconds = [](const Json::Raw& date) {
        std::string text;
        Json::DecodeInto(date.json, text);
        return Global::CUtils::ToSecs(LocalTime::Parse(text));
    };
    EventMap events;
    for (const auto& entry : entries) {
        const auto item = Make<EventItem>();
        item->idx = static_cast<int>(events.Size()) + 1;
        item->category = 3;
        item->value = ParseInt(entry.at(0).json);
        item->begin = seconds(entry.at(1));
        item->end = seconds(entry.at(2));
        events.Add(item->idx, item);
    }
    return events;
}

TEST_F(RecordTest, AnEventsPriceCountsWhileItRuns) {
    for (const Cases::Case& c : Cases::Read("event-prices.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"Event"}, c["event_rows"].empty() ? "" : R"({"Event":)" + c["event_rows"] + "}");
        SetClock(Global::CUtils::ToSecs(LocalTime::Parse(c["now"])));
        const EventMap events = Announced(c["events"]);
        const auto kind = static_cast<App::Enum::SHOP_EVENT>(c.Int("kind"));
        const int price = c.Int("price"), onSale = events.GetPrice(kind, c.Int("item"), price);
        EXPECT_EQ(onSale, c.Int("event_price"));
        EXPECT_EQ(onSale > 0 ? onSale : price, c.Int("price_paid"));
        EXPECT_EQ(events.GetLuckyCoinPrice(kind, c.Int("item"), price), c.Int("redraw_price"));
    }
}

}  // namespace
