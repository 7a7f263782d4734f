/*
 * Buys, shows and refuses the timed and levelled goods of the buff shop, through the popup, the
 * cards, the list of rows and the speed button. Prepare sets up the player for the server and the
 * client, and purchases then travel the whole way, so results are compared both with the client's
 * user and with FetchAccount. Own instead writes a record straight into the client's user, for
 * tests that only look at what is displayed. Many checks depend on time passing, so the loop is
 * run between an action and its result.
 */
#include "battle/managers/Battle.h"
#include "battle/mode/GameMode.h"
#include "net/connection/RunningEvents.h"
#include "screens/shop/buffs/BuffShopBuyPanel.h"
#include "screens/shop/buffs/BuffShopItem.h"
#include "screens/shop/buffs/BuffsOnSale.h"
#include "screens/shop/cards/BuffOffer.h"
#include "screens/shop/speed/GameSpdBtn.h"
#include "tests/screens/shop/ShopPopupTest.h"
#include "ui/views/Data.h"

namespace {

using enum App::Enum::UI_PANEL;
using Practice::Player;
using Practice::Trick;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Ids of rows in the Shop table, which are also the keys of the user's shop records.
constexpr int KARMA_LANTERN = 1, TROT = 11, GALLOP = 12, HAT = 13, BOOTS = 15, GOOD_NIGHT = 16, TICKET = 18;

class BuffShop : public ShopPopupTest {
protected:
    void Sell(int item) { Open(BuffShopBuyPanel::Opening{Table::Reader().Shop[item]}); }
    static void Buy() { Tap("GOBuyBtn"); }
    // An item that was never bought has no record and counts as level 0. Asking first keeps the
    // lookup from touching a missing key.
    int Level(int item) { return user.Shops().Contains(item) ? user.Shops()[item]->Level() : 0; }
    // The time left is a number of seconds, but the cool-down is a moment on the server's clock,
    // as in server.Now() + 3. ResetShopBuff has to come last, because it works out the active
    // buffs from the records.
    void Own(int item, int level, float seconds = 0, double coolDown = 0) {
        const auto record = Make<App::Net::Shop>(item);
        record->SetLevel(level);
        record->SetTTL(seconds);
        record->SetCoolTime(coolDown);
        user.Shops().Add(item, record);
        user.ResetShopBuff();
    }
};

TEST_F(BuffShop, LevelsAreSoldAtTheirPricesUntilThePartyIsTooYoung) {
    Prepare([](Player& player) {
        player.account->partyLv = 2;
        player.SetBalance(ASSET::DIAMOND, 100);
    });
    Sell(KARMA_LANTERN);
    EXPECT_FALSE(Shows("labelLevelUpgrade"));
    int left = 100;
    // Each level costs 5 more than the one before. The four cost 70 together, so 30 of the 100
    // diamonds are left and it is not the money that ends the sale.
    for (const char* price : {"10", "15", "20", "25"}) {
        EXPECT_EQ(Read("labelNormalCost"), price);
        Buy();
        // The second tap comes before the server has answered and must not buy another level; the
        // balance below falls by one price only.
        Buy();
        Rest();
        EXPECT_EQ(Diamonds(), left -= ParseInt(price));
    }
    // A party of level 2 may own 2 x 2 = 4 levels, and the popup closes by itself once that is
    // reached.
    EXPECT_EQ(Level(KARMA_LANTERN), 4);
    EXPECT_FALSE(panels.IsOpen(BUFF_SHOP_BUY_PANEL)) << "two levels for each of the party's";
    EXPECT_EQ(FetchAccount()->shops[KARMA_LANTERN]->Level(), 4);
}

TEST_F(BuffShop, EveryCardSellsWhatItsRowSays) {
    Prepare([](Player& player) {
        player.account->partyLv = 20;
        player.SetBalance(ASSET::DIAMOND, 10'000);
    });
    constexpr int FOR_A_FILM = 3, GOLD = 12, TICKETS = 18;  // of the columns BuyingCash and Type
    // Read once before any purchase, so that all gold rows are measured against the same stage.
    const BigInteger stage = Global::Manager::Battle().Now()->StageGainGolds();
    for (const auto row : BuffsOnSale::Rows()) {
        if (row.ID() == GOOD_NIGHT) continue;
        SCOPED_TRACE(row.Name());
        const bool isFilm = row.BuyingCash() == FOR_A_FILM;
        const auto card = Make<BuffOffer>(row.ID());
        EXPECT_EQ(card->Button().price, isFilm ? "" : Text::Of(row.PriceInit(), "n0"));
        // The balances are taken anew for every row, because the purchases before it have already
        // changed them.
        const int diamonds = Diamonds();
        const BigInteger gold = user.Assets()[ASSET::GOLD]->Value(),
                         tickets = user.Assets()[ASSET::REBORN_TICKET]->Value();

        // A popup left from the row before would offer its own buy button to the tap below.
        panels.CloseAllSubPanel();
        card->Press({});
        Loop::Run(0.6);
        // An offer for a film is bought by pressing the card; all others open the popup and need a
        // second tap.
        if (!isFilm) Buy();
        // The record comes with the server's answer, so this waits for it. Without it the balances
        // below would be compared too early.
        ASSERT_TRUE(StepUntil([&] { return user.Shops().Contains(row.ID()); }));
        EXPECT_EQ(diamonds - Diamonds(), row.PriceInit());
        EXPECT_EQ(user.Assets()[ASSET::GOLD]->Value() - gold, row.Type() == GOLD ? stage * ToInt(row.ShopPar()) : 0);
        EXPECT_EQ(user.Assets()[ASSET::REBORN_TICKET]->Value() - tickets, row.Type() == TICKETS ? 1 : 0);
        const auto bought = FetchAccount()->shops[row.ID()];
        EXPECT_EQ(bought->Level(), 1);
        EXPECT_EQ(bought->TTL(), row.Lifetime());
    }
}

TEST_F(BuffShop, ARefusedAndALostPurchaseLeaveTheButtonUsable) {
    Prepare([](Player& player) { player.SetBalance(ASSET::DIAMOND, 100); });
    Sell(KARMA_LANTERN);
    // Only one request is refused. The first round therefore leaves all 100 diamonds, and the
    // second, with the same button, pays 10 and leaves 90.
    server.mischief.Plan("_shop_buy_goods", Trick::Refuse("no"));
    for (const int diamonds : {100, 90}) {
        Buy();
        Rest();
        // The message about the refusal has to go before the shop's button can be reached again.
        panels.End(POPUP_PANEL);
        Loop::Run(0.6);
        EXPECT_EQ(Diamonds(), diamonds);
        EXPECT_TRUE(Shows("GOBuyBtn"));
    }
    // The label names the level on offer: level 1 has just been bought, so it says 2.
    EXPECT_EQ(Read("labelLevelUpgrade"), "Lv. 2");
}

TEST_F(BuffShop, ThePopupSaysWhatIsSold) {
    Prepare([](Player& player) {
        player.SetBalance(ASSET::DIAMOND, 1000);
        player.SetBalance(ASSET::REBORN_TICKET, 7);
    });
    Own(KARMA_LANTERN, 1);
    // 3661 seconds are one hour, one minute and one second, which the popup writes as 01:01:01.
    Own(GALLOP, 1, 3661);
    Own(BOOTS, 1, 1800);
    struct Case {
        int item;
        std::string text, now, button;
    };
    const std::string gold = Global::Manager::Battle().Now()->StageGainGolds().ToDisplay(false);
    for (const Case& c :
         {Case{KARMA_LANTERN, "Adds 5% of the plain karma to every return.", "Lv. 1", "Level up"},
          Case{3, "Rage lasts 0.5 s longer on the road, 0.5 s longer everywhere else.", "Lv. 1", "Buy"},
          Case{5, "Bonus boxes turn up more often (+1%) and hold up to 2 more diamonds a day.", "Lv. 1", "Buy"},
          Case{GALLOP, "An hour at 3x speed. Hours add up. Left now: 01:01:0*", "", "Buy"},
          Case{BOOTS, "Everybody walks 50% faster *. Left now: 00:*", "Lv. 1", "Buy"},
          Case{TICKET, "Plans a return: *", "", "Buy"}}) {
        SCOPED_TRACE(c.item);
        Sell(c.item);
        // The texts are patterns, because the time left goes on running while the popup opens; a
        // star stands for the part that may differ.
        EXPECT_TRUE(MatchesPattern(Read("LBDesc"), c.text)) << Read("LBDesc");
        EXPECT_EQ(Shows("labelLevelNow") ? Read("labelLevelNow") : "", c.now);
        EXPECT_EQ(Read("labelBuyButton"), c.button);
        EXPECT_EQ(Shows("ticketGroup"), c.item == TICKET);
    }
    // The ticket was the last case, so its popup is still open and shows the 7 tickets given at
    // the start.
    EXPECT_EQ(Read("ticketGroup/labelAmount"), "7");
}

TEST_F(BuffShop, ASaleLowersThePriceUntilItEnds) {
    Prepare([](Player& player) { player.SetBalance(ASSET::DIAMOND, 100); });
    const auto sale = Make<App::Net::EventItem>();
    // The doubled braces are how Format writes a plain brace; only {0} is replaced, by an end five
    // seconds from now.
    Json::DecodeInto(Text::Format(R"({{"category":3,"end":{0},"value":1}})", server.Now() + 5), *sale);
    Global::Events()->Add(1, sale);
    Sell(GALLOP);
    EXPECT_TRUE(Shows("SPSale"));
    EXPECT_EQ(Read("labelOriginPrice") + " " + Read("labelSalePrice"), "10 5");
    // Six seconds take the clock past the end of the sale. The popup stays open and must go back
    // from 5 to 10 without being opened again.
    Loop::Run(6);
    EXPECT_FALSE(Shows("SPSale") || Shows("saleLabelGroup"));
    EXPECT_EQ(Read("labelNormalCost"), "10");
}

TEST_F(BuffShop, ACardHasTheOneButtonThatFits) {
    Prepare([](Player& player) {
        player.account->partyLv = 2;
        player.SetBalance(ASSET::DIAMOND, 10);
    });
    const Ref<Node> card = Instantiate("UI/Shop/BuffShopItem", panels.UIRoot());
    // Fills the same card again for each item and gives the first visible group in this order, or
    // an empty string if there is none. Buttons left on from the item before would be found here.
    const auto button = [&](int item) {
        card->Get<BuffShopItem>()->Init(item);
        for (const char* name : {"GOOnSaleBtnGrp", "GOSoldOutBtnGrp", "GORegenBtnGrp", "GOADGrp", "GONotBuyGrp"})
            if (Shows(name)) return std::string(name);
        return std::string();
    };
    EXPECT_EQ(button(KARMA_LANTERN), "GOOnSaleBtnGrp");
    Own(KARMA_LANTERN, 1);
    EXPECT_EQ(button(KARMA_LANTERN), "GOSoldOutBtnGrp");
    // The second level costs 15 and the player has 10.
    EXPECT_EQ(Read("LBSolodOutTitle"), "Need more diamonds");
    Own(KARMA_LANTERN, 4);
    EXPECT_EQ(button(KARMA_LANTERN), "GOSoldOutBtnGrp");
    // Four levels are all that party level 2 allows, so the fifth asks for level 3. This reason is
    // given before the lack of diamonds.
    EXPECT_EQ(Read("LBSolodOutTitle"), "Party level : Lv.3");
    Own(KARMA_LANTERN, 20);
    button(KARMA_LANTERN);
    // At the highest level there is no next price, so the cost is a dash.
    EXPECT_EQ(Read("LBSolodOutTitle") + Read("LBSoldOutCost"), "Highest level-");

    EXPECT_EQ(button(GOOD_NIGHT), "GONotBuyGrp");
    EXPECT_EQ(button(GALLOP), "GOOnSaleBtnGrp");
    Own(GALLOP, 1, 21600);
    EXPECT_EQ(button(GALLOP), "GORegenBtnGrp") << "six hours are enough";
    EXPECT_EQ(button(TROT), "GOADGrp");

    // Gold comes again when the server's clock says so.
    Own(HAT, 1, 0, static_cast<double>(server.Now() + 3));
    EXPECT_EQ(button(HAT), "GORegenBtnGrp");
    // Four seconds pass the cool-down of three. The card is not filled again, so it has to notice
    // the end by itself.
    Loop::Run(4);
    EXPECT_TRUE(Shows("GOADGrp"));
    Tap("GOADBuyBtnGrp");
    EXPECT_TRUE(StepUntil([] { return Shows("GORegenBtnGrp"); }));
    // The records made with Own never went to the server, so the tap on the film button is the
    // only purchase it has answered.
    EXPECT_EQ(server.journal.Answered("_shop_buy_goods").size(), 1u);
}

TEST_F(BuffShop, ThePageListsTheNightOnlyForThoseWhoCanSleep) {
    const auto ids = [] {
        std::vector<int> list;
        for (const auto row : BuffsOnSale::Rows()) list.push_back(row.ID());
        return list;
    };
    user.data->partyLv = 1;
    EXPECT_THAT(ids(), Not(Contains(GOOD_NIGHT)));
    user.data->partyLv = 2;
    // The night comes at the head of the list, and with it the list is as long as the table.
    EXPECT_EQ(ids().front(), GOOD_NIGHT);
    EXPECT_EQ(ids().size(), Table::Reader().Shop.Values().size());
    // In this state the row has to disappear again, although the party's level still allows it.
    user.Sleep()->state = 1;
    EXPECT_THAT(ids(), Not(Contains(GOOD_NIGHT)));

    // -1 means that there is no package to show.
    EXPECT_EQ(BuffsOnSale::ShowEPenguinPackage(), -1);
    user.data->partyLv = 5;
    EXPECT_EQ(BuffsOnSale::ShowEPenguinPackage(), 601);
}

TEST_F(BuffShop, TheSpeedButtonTurnsTheSpeedOffAndOnAndSaysHowLongItLasts) {
    const auto& mode = Global::Manager::Battle().Now();
    Own(TROT, 1, 1830);
    Own(BOOTS, 1, 2);
    const Ref<GameSpdBtn> button = Instantiate("UI/Button/GameSpd", panels.UIRoot())->Get<GameSpdBtn>();
    Loop::Step();
    // Minutes are rounded down: 1830 seconds are 30.5 minutes. The 2430 seconds further down give
    // 40 in the same way.
    EXPECT_EQ(Read("LBGameSpdTimer"), "30 min");
    Tap("GOGameSpd");
    // Switching off keeps the bought time; the mode merely ignores it and runs at normal speed.
    EXPECT_TRUE(mode->IgnoreTimeBuff());
    EXPECT_EQ(mode->TimeScale(), 1);
    Own(GALLOP, 1, 2430);
    button->ResetGameSpeed();
    // The reset switches the speed on again, and of the two speeds owned the faster one counts.
    EXPECT_EQ(mode->TimeScale(), 3);
    Loop::Step();
    EXPECT_EQ(Read("LBGameSpdTimer"), "40 min");

    Tap("GORunSpd");
    Tap("GORunSpd");
    EXPECT_TRUE(Shows("GOBubble"));
    // The bubble goes away without a tap after about two seconds.
    Loop::Run(2.1);
    EXPECT_FALSE(Shows("GOBubble"));

    for (const int item : {TROT, GALLOP, BOOTS}) user.Shops().Remove(item);
    // Removing the records is not enough: the buffs in force are worked out here, and the button
    // follows when the loop runs.
    user.ResetShopBuff();
    Loop::Run(0.1);
    EXPECT_FALSE(Shows("GORunSpd") || Shows("LBGameSpdTimer"));
    Tap("GOGameSpd");
    EXPECT_FALSE(panels.IsOpen(GAMESPEED_SHOP_PANEL)) << "only the road sells speed";
}

}  // namespace
