/*
 * Checks how a ticket, stored as a count and a timestamp, turns into its present count when it is
 * read. One kind gains a ticket per period, another refills once a day. The tests write the stored
 * fields, set the clock and then ask, with no call in between to bring the ticket up to date.
 */
#include "net/records/TicketBase.h"
#include "tests/net/records/RecordTest.h"

using namespace App::Net;

namespace {

struct TicketTest : RecordTest {
    TicketTest() {
        TestTables::UseOnly({{"ContentPrice", R"([{"Index": 1, "Max": 5, "RecoverTime": 600},
                                                  {"Index": 12, "Max": 5, "RecoverType": 2, "InitTime": 4}])"}});
    }
};

// Whole periods are paid out and the rest is kept: at 2250, 1250 seconds have passed, so 2 tickets
// are added, _g moves on by 1200 and 550 seconds remain. A count above Max, such as 7, is not cut.
TEST_F(TicketTest, RecoversOverTime) {
    const struct {
        int held, now, count, lastGen, remain;
    } cases[] = {
        {2, 1599, 2, 1000, 1}, {2, 1600, 3, 1600, 600}, {2, 2250, 4, 2200, 550}, {2, 2900, 5, 2800, 0},
        {2, 5000, 5, 5000, 0}, {7, 2250, 7, 2250, 0},   {0, 999, 0, 1000, 601},  // a clock that lags takes nothing away
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.now);
        SetClock(c.now);
        DungeonTicket ticket;
        ticket._c = c.held;
        ticket._g = 1000;
        EXPECT_EQ(ticket.Count(), c.count);
        EXPECT_EQ(ticket.LastGen(), c.lastGen);
        EXPECT_EQ(ticket.Remain(), c.remain);
    }
}

// The day of the last refill decides: one made at 1:00 blocks that day, although InitTime 4 comes
// later.
TEST_F(TicketTest, RefillsOnceADayFromItsHourOn) {
    const struct {
        int64_t lastGen, now;  // from today's midnight
        int held, count, bought;
    } cases[] = {
        {-HOUR, 4 * HOUR, 1, 1, 3},
        {-HOUR, 4 * HOUR + 1, 1, 5, 0},
        {-HOUR, 5 * HOUR, 9, 9, 0},
        {HOUR, 23 * HOUR, 1, 1, 3},
        {DAY + 1, DAY - 1, 4, 4, 3},  // the server is ahead
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.now);
        SetClock(MIDNIGHT + c.now);
        MineTicket ticket;
        ticket._c = c.held;
        ticket._g = MIDNIGHT + c.lastGen;
        ticket._b = 3;
        // Asked of a copy, so that Count below still meets the ticket before its refill.
        EXPECT_EQ(MineTicket(ticket).BuyCount(), c.bought);
        EXPECT_EQ(ticket.Count(), c.count);
        ticket.AddTicket(-1);
        EXPECT_EQ(ticket.Count(), c.count - 1);
        EXPECT_EQ(ticket.BuyCount(), c.bought);
    }
}

TEST_F(TicketTest, PurchasesOfOtherTicketsCountForTheirDay) {
    DungeonTicket ticket;
    ticket.Set(Read<TicketBuyResult>(Text::Format(R"({{"_c":6,"_b":3,"_d2":{0}}})", MIDNIGHT)));
    EXPECT_EQ(ticket.Count(), 6);
    EXPECT_EQ(ticket.BuyCount(), 3);
    SetClock(MIDNIGHT + DAY);
    EXPECT_EQ(ticket.BuyCount(), 0);
}

TEST_F(TicketTest, NeedsItsRow) {
    EXPECT_THROW(CaveTicket(), GameError);
}

}  // namespace
