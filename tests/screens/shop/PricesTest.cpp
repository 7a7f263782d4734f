/*
 * Compares the prices of shop items, tickets and dungeon keys with tables of cases read from
 * files. Each case first sets the clock, then writes the purchases already made and their dates
 * into the user, and only then opens the popup, since a price depends on how many purchases count
 * for the day. The user lives on from case to case, so whatever a case depends on is set again or
 * cleared. Duels and the lobby are asked through their views instead of a popup.
 */
#include "core/time/CUtils.h"
#include "net/connection/RunningEvents.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "tables/rows/CArmsShop.h"
#include "tests/screens/shop/ShopPopupTest.h"
#include "tests/support/AnnouncedEvents.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/views/PvP.h"
#include "ui/widgets/UIButtonSet.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using App::Net::TicketBase;

// Case files hold dates as local time, while the counters and the clock hold seconds.
int64_t SecondsAt(const std::string& local) {
    return Global::CUtils::ToSecs(LocalTime::Parse(local));
}

class Prices : public ShopPopupTest {
protected:
    Prices() { stepsConnection = false; }  // the server would set the clock again

    static void MoveClock(const std::string& local) {
        Global::Utils().SetServerTime(START);  // it passes over single seconds
        Global::Utils().SetServerTime(SecondsAt(local));
    }
};

// Of the popup that sells the row. It writes all prices in full, so that they can be compared with the wallet.
TEST_F(Prices, OfTheShopRiseWithTheDaysPurchases) {
    for (const Cases::Case& c : Cases::Read("shop-prices.tsv")) {
        SCOPED_TRACE(c["case"]);
        const std::string rows = c["shop_rows"];
        // A case may bring its own rows for the shop. With an empty cell none are handed over, so
        // the rows of the case before must not be relied on.
        Cases::UseTables({"ArmsShop"}, rows.empty() ? "" : R"({"ArmsShop": )" + rows + "}");
        MoveClock(c["now"]);
        // A case without purchases has to find no counter at all, not the one left by the case
        // before.
        user.ShopBoxMap().Clear();
        if (!c["bought"].empty()) {
            const auto counter = Make<App::Net::ShopBox>();
            counter->idx = c.Int("item");
            counter->count = c.Int("bought");
            counter->date = SecondsAt(c["bought_at"]);
            user.ShopBoxMap().Set(counter);
        }
        Open(BuyItemInfoPanel::Opening{.item = Table::Reader().ArmsShop[c.Int("item")]});
        // The file holds the label as the shop shortens it, ending in a for thousands. The popup
        // does not shorten, so such a case is checked against the full price.
        const bool isShortened = c["label"].ends_with('a');
        EXPECT_EQ(Read("labelCost"), isShortened ? Text::Of(c.Int("price"), "n0") : c["label"]);
    }
}

TEST_F(Prices, OfTicketsRiseUntilTheLastOfTheDay) {
    constexpr int DUELS = 2;
    // The keys are the numbers in the ticket column. The pointers lead to the user's own tickets,
    // so what a case writes through them is what the popup reads.
    const std::map<int, std::pair<REWARD_TYPE, TicketBase*>> kinds{
        {1, {REWARD_TYPE::DUNGEON_TICKET, user.DungeonTicket().Get()}},
        {2, {REWARD_TYPE::PVP_TICKET, user.PvPTicket().Get()}},
        {8, {REWARD_TYPE::MAP_TICKET, user.MapTicket().Get()}},
        {11, {REWARD_TYPE::MISSION_RESET_TICKET, user.MissionResetTicket().Get()}},
        {12, {REWARD_TYPE::MINE_TICKET, user.MineTicket().Get()}},
        {13, {REWARD_TYPE::MINE_REVIVAL, user.MineRevivalTicket().Get()}},
        {14, {REWARD_TYPE::CAVE_TICKET, user.CaveTicket().Get()}}};
    for (const Cases::Case& c : Cases::Read("ticket-prices.tsv")) {
        SCOPED_TRACE(c["case"]);
        const auto& [type, tickets] = kinds.at(c.Int("ticket"));
        MoveClock(c["now"]);
        user.Assets()[ASSET::DIAMOND]->SetCost(c["diamonds"]);
        // The count is set together with its dates, because purchases of an earlier day may no
        // longer count. That is why the file has bought and bought_today as separate columns.
        tickets->_b = c.Int("bought");
        tickets->_g = SecondsAt(c["generated"]);
        tickets->_d2 = SecondsAt(c["reset"]);
        // Duels are checked through their view, which also has the price of ten; the popup is
        // skipped for them.
        if (c.Int("ticket") == DUELS) {
            const auto& duels = Global::UI::Data().PvP();
            EXPECT_EQ(duels.BuyCount(), c.Int("bought_today"));
            EXPECT_EQ(duels.ticketCost(), c.Int("price"));
            EXPECT_EQ(duels.multibuyTicketCost(), c.Int("price_of_ten"));
            continue;
        }
        Open(App::UI::TicketsOpening{.kind = type});
        const auto button = NodePath("buttonBuy").Single()->Get<UIButtonSet>();
        const bool isAffordable = button->GetState() == UIButtonSet::ButtonState::Enabled;
        EXPECT_EQ(tickets->BuyCount(), c.Int("bought_today"));
        EXPECT_EQ(Read("buttonBuy/labelCost"), c["price"]);
        // The button must be enabled and also not covered by its disabled look; one without the
        // other would mislead the player.
        EXPECT_EQ(isAffordable && !Shows("buttonBuyDisabledObj"), c["can_buy"] == "1");
    }
}

TEST_F(Prices, OfKeysOnSaleAreTheSameInTheLobbyAndAtTheCounter) {
    const auto& lobby = Global::UI::Data().Dungeon();
    for (const Cases::Case& c : Cases::Read("dungeon-keys.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"Event"}, c["event_rows"].empty() ? "" : R"({"Event":)" + c["event_rows"] + "}");
        MoveClock("2026-03-01 12:00");
        Global::Events() = Cases::Announced(c["events"]);
        user.DungeonTicket()->_b = c.Int("bought_today");
        // Both dates are set to the present, so that the count above is taken as today's and is
        // not reset.
        user.DungeonTicket()->_g = user.DungeonTicket()->_d2 = Global::Utils().Secs();
        EXPECT_EQ(lobby.ticketCost(), c.Int("price"));
        EXPECT_EQ(lobby.multibuyTicketCost(), c.Int("price_of_ten"));
        Open(App::UI::TicketsOpening{.kind = REWARD_TYPE::DUNGEON_TICKET});
        // The counter must show the price that the lobby has just given, with the same event
        // running.
        EXPECT_EQ(Read("buttonBuy/labelCost"), c["price"]);
    }
}

}  // namespace
