/*
 * Checks what the event window brings up by itself, how its daily draw ends and how a costume is
 * sold in it. Comes() runs the popup rule once and names the outcome, then closes the window so
 * that the next call starts clear; TurnTo() opens the window and waits until a wanted part is
 * visible. The tests shape the account, the tables or the running events beforehand, and use clock
 * changes and preferences to reach a later day.
 */
#include "core/time/CUtils.h"
#include "engine/system/Prefs.h"
#include "net/connection/RunningEvents.h"
#include "net/connection/ServerNotices.h"
#include "screens/events/EventPopupRule.h"
#include "tests/screens/shop/ShopPopupTest.h"
#include "ui/panels/links/StageScreens.h"

namespace {

using enum App::Enum::UI_PANEL;
using App::UI::ReturnedOpening;

class EventWindow : public ShopPopupTest {
protected:
    // What comes by itself after a time away.
    std::string Comes() {
        // The callback stands for the offer; an open window overrules it. It writes to a local
        // variable, so it has to run before this method returns.
        std::string what = "nothing";
        EventUtil::ShowEventPopupConditionally([&] { what = "an offer"; });
        if (panels.IsOpen(EVENT_PANEL)) what = "the window";
        panels.End(EVENT_PANEL);
        Rest();
        return what;
    }
    bool TurnTo(const std::string& part, const std::string& tab = {}) {
        Open(EVENT_PANEL);
        EXPECT_TRUE(StepUntil([] { return Shows("EventTabItem"); }));
        if (!tab.empty()) Tap(tab);
        return StepUntil([&] { return Shows(part); });
    }
};

TEST_F(EventWindow, ComesByItselfOnceALoginAndDayToWhoHasReturned) {
    const std::string next = "NEXT_SHOW_EVENT_TIME" + user.Uid();
    EXPECT_EQ(Comes(), "an offer");
    Prepare([](Practice::Player& player) { player.account->reborn->count = 1; });

    panels.ShowPanel(ReturnedOpening{.type = ReturnedOpening::Type::SleepMode});
    EXPECT_EQ(Comes(), "nothing") << "over what the return brought";
    panels.CloseAllSubPanel();
    Loop::Run(0.6);

    // Text that is no time counts like no note at all. Showing the window then writes the next
    // midnight, twelve hours after the start at noon.
    Prefs::SetString(next, "soon");
    EXPECT_EQ(Comes(), "the window") << "a damaged note";
    EXPECT_EQ(Prefs::GetString(next), Text::Of(START + 12 * 3600));
    EXPECT_EQ(Comes(), "nothing");
    // A new login on the same day brings the offer again but not the window, which waits for the
    // noted time.
    App::Net::ServerNotices::Inst().LoggedIn();
    EXPECT_EQ(Comes(), "an offer");
    Time::PassRealTime(12 * 3600);
    EXPECT_EQ(Comes(), "the window");
}

// The reels are three; the days of a table need not be.
TEST_F(EventWindow, ADrawEndsHoweverManyPresentsTheDayHas) {
    // The six draws cost 10 + 20 + 30 + 40 + 50 + 50 = 200, so a final balance of 0 proves that
    // each was paid for, even the one without presents.
    Prepare([](Practice::Player& player) { player.SetBalance(ASSET::DIAMOND, 200); });
    Lines prices;
    for (const int presents : {3, 0, 5, 2, 3, 3}) {
        Lines rows;
        for (int row = 0; row < presents; ++row)
            rows.push_back(Text::Format(R"({{"Index": {0}, "RewardGroup": 100, "RewardDay": 1, "EventType": 4, )"
                                        R"("RewardCount": 5, "RewardRate": [0, 0, 10000]}})",
                                        row + 1));
        TestTables::UseWorld({{"CapsuleAttend", "[" + Text::Join(rows, ",") + "]"}});
        ASSERT_TRUE(TurnTo("buttonResetAble"));
        prices.push_back(Read("labelRewardResetCost"));
        Tap("buttonResetAble");
        Rest();
        EXPECT_EQ(panels.IsOpen(SMALL_CONNECTING_PANEL), presents > 0) << presents;
        Loop::Run(5);
        EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL)) << presents;
    }
    EXPECT_THAT(prices, testing::ElementsAre("10", "20", "30", "40", "50", "50"));
    EXPECT_EQ(Diamonds(), 0);
}

TEST_F(EventWindow, ACostumeOfTheFairIsSoldUntilItIsOwned) {
    constexpr int FLAME = 100102;
    TestTables::UseWorld({{"Costume", R"([{"CostumeID": 100102, "CostumeGID": 100102, "Character": 1001,
        "CostumeIndex": 1, "Name": "Blue Flame", "PriceType": 51, "Price": 5, "CharacterIcon": "hero_01_03",
        "CharacterBigIconPath": "Atlas/Common/Common Character", "CharacterBigIcon": "0103", "SkinName": "c2",
        "Saleperiod": 2, "SaleStart": "2026-12-20", "SaleEnd": "2027-02-28", "UseperiodType": 1, "UseperiodOpt": "3",
        "CostumeFX": "0"}])"}});
    Prepare([](Practice::Player& player) {
        player.account->accountState = App::Enum::ACCOUNT_STATE::NORMAL;
        player.SetBalance(ASSET::EVENT_COIN_1, 12);
    });
    const auto fair = Make<App::Net::EventItem>();
    Json::DecodeInto(R"({"idx": 1, "category": 3, "value": 21})", *fair);
    fair->end = START + 10 * 86400;
    Global::Events()->Add(fair->idx, fair);

    const std::string card = "ExchangeHolidayEventItem[11]/";
    ASSERT_TRUE(TurnTo("ExchangeHolidayEventItem", "EventTabItem[2]"));
    Tap(card + "buttonPurchase");
    Loop::Run(0.6);
    Tap("btnBuy");
    Rest();
    EXPECT_TRUE(user.CostumeMap().IsValiate(FLAME));
    EXPECT_TRUE(Shows(card + "objSoldOut"));
    EXPECT_FALSE(Shows(card + "buttonPurchase"));

    // Puts the end of the costume's term one second into the past. It stays in the map, so the
    // card has to look at the term and not just at ownership; the window is opened again to redraw
    // it.
    user.CostumeMap()[FLAME]->ttl = Global::Utils().Secs() - 1;
    ASSERT_TRUE(TurnTo("ExchangeHolidayEventItem", "EventTabItem[2]"));
    EXPECT_TRUE(Shows(card + "buttonPurchase")) << "it has been worn out";
}

}  // namespace
