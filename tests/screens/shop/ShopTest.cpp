// The shop's pages, and every offer of theirs bought once. What it costs and holds is read from the tables.
#include "core/enums/GOODS_TYPE.h"
#include "core/enums/WARE.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Touch.h"
#include "net/connection/RunningEvents.h"
#include "practice/account/Mailbox.h"
#include "screens/common/BoxPurchase.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "screens/shop/ShopItemPackageEventGrp.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/BoxOffer.h"
#include "screens/shop/cards/MoneyText.h"
#include "screens/shop/cards/ProductOffer.h"
#include "screens/shop/cards/RoomOffer.h"
#include "screens/shop/cards/RoomOffers.h"
#include "screens/shop/cards/UIShopItem.h"
#include "screens/shop/lists/ShopLists.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tests/screens/shop/ShopPopupTest.h"
#include "ui/helpers/OfferPopup.h"
#include "ui/helpers/RewardNames.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/views/UIApiList.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using enum SHOP_PANEL_TYPE;
using Offers = std::vector<Ref<ShopOffer>>;
using testing::ElementsAre;
using testing::IsEmpty;

// Both ids serve twice: as heroes for Util::HasUnit and as rooms for OpenPage.
constexpr int REED = 1010, WEMBLISS = 1014;

// Adds the shop's own steps to the popup fixture: making the player rich, opening a page, reading
// the cards, and comparing what was won with the box tables.
class Shop : public ShopPopupTest {
protected:
    // A player who has come far and can pay for anything.
    void GrowRich() {
        // Only the currencies in this list are filled. A test that buys with another one has to
        // add it here, or the purchase lacks the money.
        Prepare([](Practice::Player& player) {
            player.account->maxLv = 500;
            player.account->partyLv = 20;
            player.account->reborn->count = 30;
            player.account->pvp->league = 3;
            for (const ASSET money :
                 {ASSET::DIAMOND, ASSET::PVP_COIN, ASSET::RAID_POINT, ASSET::MISSION_COIN, ASSET::STONE,
                  ASSET::KARMA_PIECE, ASSET::HOLY_STONE, ASSET::GIFT_POINT, ASSET::CAVE_PIECE, ASSET::REBORN_TICKET})
                player.SetBalance(money, 1'000'000);
        });
    }
    // Three seconds let the cards finish sliding in. A tap on the close button before that is
    // ignored, so a shorter wait would break the tests that close the shop right after opening it.
    void OpenPage(SHOP_PANEL_TYPE page, int room = 0, Action then = nullptr) {
        panels.GoToShop({.tab = page, .room = room, .onClose = std::move(then)});
        Loop::Run(3);
    }
    // Reads only the cards that are shown, so the number of titles is also the number of visible
    // offers.
    static Lines Titles() {
        Lines titles;
        for (const auto& card : NodePath("ShopItem*").Shown())
            titles.push_back(card->FindBelow("labelTitle")->Get<Label>()->GetText());
        return titles;
    }
    // All that the box can give, also through the boxes in it.
    static bool CanHold(int box, const App::Net::RewardItem& item) {
        // An unknown box gives null rows and so holds nothing. That also ends the search when an
        // inner box has no rows.
        const auto* rows = Table::GenData().ArmBox.GetBox(box);
        return rows && std::ranges::any_of(*rows, [&](const auto& row) {
                   const REWARD_TYPE kind = Util::GetRewardTypeByArmsBoxData(row);
                   // In a row that gives a box, Rarity is the id of that inner box, so the search
                   // goes on there with the same item.
                   if (kind == REWARD_TYPE::ARMS_BOX && CanHold(row.Rarity(), item)) return true;
                   // Rows of kind ARMS and of kind WEAPON both arrive as items of type ARMS. Other
                   // kinds must match exactly.
                   const bool isWeapon = kind == REWARD_TYPE::ARMS || kind == REWARD_TYPE::WEAPON;
                   const bool isSame = isWeapon ? item.type == static_cast<int>(REWARD_TYPE::ARMS)
                                                : item.type == static_cast<int>(kind);
                   // Only kind and upper limit are checked, not which id came. With a maximum of 5
                   // and a total of 20, an item of 20 fits and one of 21 does not.
                   return isSame && item.count <= std::max(row.RewardCountMax(), row.RewardCountTotal());
               });
    }
    // How many of each kind and id; of weapons the grade.
    using Things = std::map<std::pair<REWARD_TYPE, int>, int>;
    // Counts with the same key are added up. Two weapons of grade 4 that arrive as separate items
    // of 1 become a single entry of 2, so the order and the splitting of the list do not matter.
    static Things ThingsOf(const App::Net::RewardList& list) {
        Things things;
        for (const auto& item : list) {
            const auto kind = static_cast<REWARD_TYPE>(item->type);
            const bool isWeapon = kind == REWARD_TYPE::ARMS;
            // A weapon's value is its row in the Arms table, which chance decides. Its grade is
            // put in the key instead, so that it can be compared with the Rarity that ThingsIn
            // reads.
            things[{kind, isWeapon ? Table::Reader().Arms[item->value].RealGrade() : item->value}] += item->count;
        }
        return things;
    }
    // For a box that leaves nothing to chance but which weapon it is.
    static Things ThingsIn(int box) {
        // The box must exist, as its rows are used without a null check. The keys are built to
        // match those of ThingsOf, so the two maps can be compared directly.
        Things things;
        for (const auto& row : *Table::GenData().ArmBox.GetBox(box)) {
            // A row with a lower ratio or a range of counts has no single expected result, so the
            // comparison would mean nothing. The check names the box that breaks this.
            EXPECT_TRUE(row.Ratio() == 10000 && row.RewardCountMin() == row.RewardCountMax()) << box;
            things[{static_cast<REWARD_TYPE>(row.EventType()), row.Rarity()}] += row.RewardCountMax();
        }
        return things;
    }
    // Buys one row and checks the payment, the goods and the count. The row must not have been
    // bought before, because the count is expected to be exactly 1 afterwards.
    void BuyOnce(const TBL::Data::CArmsShop& row) {
        SCOPED_TRACE(Text::Format("{0} {1}", row.Index(), row.Name()));
        const auto money = static_cast<ASSET>(row.SellType());
        const BigInteger before = user.Assets()[money]->Value();
        App::Net::RewardList won;
        // The answer comes later and writes into a local list, so Settle has to follow before this
        // method returns. A failed purchase leaves the list empty, which stops the check below.
        App::UI::UIApiList::ShopBuyBox(row.Index(), [&](const auto& ack) {
            if (ack) won = ack->rewardList;
        });
        Settle();
        ASSERT_FALSE(won.empty());
        // When the goods contain the currency that was paid, the balance is not simply the old one
        // less the price, so that check is skipped. The two enums number their values separately,
        // hence the comparison by name.
        const bool givesItsMoney = std::ranges::any_of(
            won, [&](const auto& item) { return EnumName(static_cast<REWARD_TYPE>(item->type)) == EnumName(money); });
        EXPECT_TRUE(givesItsMoney || user.Assets()[money]->Value() == before - row.Price());
        for (const auto& item : won) {
            if (row.Type() == App::Enum::WARE::WEAPON)
                EXPECT_EQ(item->value, row.BoxID());
            else
                EXPECT_TRUE(CanHold(row.BoxID(), *item)) << item->type << " x" << item->count;
        }
        // The first purchase sets the count to 1, so the offer is sold out now only if its daily
        // limit is 1. With a limit of 3 it must still be on sale.
        EXPECT_EQ(user.ShopBoxMap()[row.Index()]->BuyCount(), 1);
        EXPECT_EQ(BoxOffer(row, ShopItemType::ArmBoxItem).IsSoldOut(), row.DayLimit() == 1);
    }
};

TEST_F(Shop, SellsEveryBoxWeaponAndHeroForWhatTheTablesSay) {
    GrowRich();
    std::vector<TBL::Data::CArmsShop> rows;
    std::set<int> seen;
    // Takes only box offers and keeps the first of each id, so an offer that stands on several
    // pages is bought once.
    const auto add = [&](const Offers& offers) {
        for (const auto& offer : offers)
            if (const auto box = offer.As<BoxOffer>(); box && seen.insert(box->id).second) rows.push_back(box->row);
    };
    // Heroes come first: with them come their rooms.
    for (int round = 0; round < 2; ++round) {
        add(ShopLists::PvPShopList());
        add(ShopLists::RaidShopList());
        for (const auto& entry : ShopLists::CharShopList()) add(RoomOffers::Of(entry->id));
        // The rows of the first round are still in the list during the second. Heroes already
        // owned and rows already bought are skipped, since BuyOnce counts on a first purchase.
        for (const auto& row : rows) {
            const bool isOwned = row.Type() == App::Enum::WARE::HERO && Util::HasUnit(row.BoxID());
            const bool isBought = user.ShopBoxMap().Contains(row.Index());
            if (!isOwned && !isBought) BuyOnce(row);
        }
    }
    // Guards against lists that come back nearly empty, with which the loops above would pass
    // without testing much.
    EXPECT_GT(seen.size(), 50u);
    for (const int hero : {1002, 1005, 1008, 1009, REED, 1012, 1013, WEMBLISS, 9991, 9992})
        EXPECT_TRUE(Util::HasUnit(hero)) << hero;
}

TEST_F(Shop, SellsEveryProductForItsPriceAndTheGoodsComeByMail) {
    GrowRich();
    std::set<int> seen;
    // The second lantern fitter comes once the first has been.
    for (int round = 0; round < 2; ++round) {
        // The lists are built anew in each round, because a purchase can change what is offered.
        // The set of seen products outlives the rounds, so nothing is bought twice.
        Offers products = ShopLists::CashShopList();
        for (const auto& parcel : ShopLists::PackageShopList()) products.push_back(parcel);
        for (const auto& product : products) {
            const auto& row = product.As<ProductOffer>()->row;
            if (!seen.insert(row.ProductID()).second) continue;
            SCOPED_TRACE(row.ProductName());
            constexpr int WON_A_DOLLAR = 1200;
            // The price in the table is turned into dollars, rounded and set just below the next
            // whole one: 12000 / 1200 = 10, less 1 is 9, which gives $9.99. A row of 5900 is 4.92,
            // rounds to 5 and gives $4.99.
            EXPECT_EQ(product->Button().price,
                      Text::Format("${0}.99", RoundToInt(row.ProductPrice() / double{WON_A_DOLLAR}) - 1));
            // The popup of the product before must be gone, or the wait for this one's popup would
            // end at once and prove nothing.
            panels.CloseAllSubPanel();
            panels.End(POPUP_PANEL);
            Loop::Run(0.6);
            product->Press({});
            Loop::Run(0.6);
            // Only some products ask first, so the question is answered only where it appears.
            if (panels.IsOpen(CONFRIM_PANEL)) Tap("buttonYes");
            EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }, 5));
            EXPECT_FALSE(panels.IsOpen(CONNECTING_PANEL));
            // Each new product has added one id to the set, so equal numbers mean one charge per
            // product and none that came twice.
            EXPECT_EQ(outside.Charges(), std::ssize(seen));
            EXPECT_EQ(outside.saved.ledger.back().productId, row.Google());
            // The parcel just bought is the last mail. Its contents must equal the box of the
            // product, with weapons compared by grade.
            server.Edit([&](Practice::Player& player) {
                const auto& mail = *player.notes.Page<Practice::Mailbox>().mails.back();
                EXPECT_EQ(mail.title, row.ProductName());
                EXPECT_EQ(ThingsOf(mail.items), ThingsIn(row.ArmsBoxID()));
            });
            if (row.GoodsType() == App::Enum::GOODS_TYPE::PERIOD) {
                // The product runs for GoodsOption(0) minutes from now. The 60 seconds of
                // tolerance cover the time that passed between the purchase and this line.
                const LocalTime end = Global::Utils().ToLocalTime().AddMinutes(row.GoodsOption(0));
                EXPECT_NEAR(user.IAPHistory()[row.ProductID()]->Date().Seconds(), end.Seconds(), 60);
            }
            // The kind of goods is part of the loop's condition, so other products skip the loop.
            // For this kind all eight lanterns must stand at the level in GoodsOption(1).
            for (int lantern = 1; row.GoodsType() == App::Enum::GOODS_TYPE::LANTERN_LEVELS && lantern <= 8; ++lantern)
                EXPECT_EQ(user.Shops()[lantern]->Level(), row.GoodsOption(1));
        }
    }
    // A product with a condition on the player may be missing from the lists, but one without it
    // must have been sold above. This catches a new row that no page shows.
    for (const auto [id, row] : Table::Reader().Billing)
        EXPECT_TRUE(row.ConditionUserType() != 0 || seen.contains(id)) << row.ProductName();
}

// What is paid is claimed although it is not for this player any more, and nobody is asked again whether to buy it.
TEST_F(Shop, WhatIsPaidWaitsToBeClaimed) {
    constexpr int GOLDEN_DAYS = 67, FOR_NEWCOMERS = 901;
    for (const int id : {GOLDEN_DAYS, FOR_NEWCOMERS}) {
        // The store takes the money, but the server refuses to finish the purchase. That leaves
        // the product paid and not delivered.
        server.mischief.Plan("_iap_end_process", Practice::Trick::Refuse("no"));
        user.Purchase(id, nullptr);
        Rest();
        panels.End(POPUP_PANEL);
        Rest();

        // The two products stand on different pages, so both lists are tried with a purchase left
        // open.
        const Offers offers = id == GOLDEN_DAYS ? ShopLists::CashShopList() : ShopLists::PackageShopList();
        const auto paid = std::ranges::find(offers, id, [](const auto& offer) { return offer->id; });
        ASSERT_NE(paid, offers.end()) << id;
        // The button offers to take the product instead of naming a price, and pressing it leads
        // straight to the popup.
        EXPECT_EQ((*paid)->Button().state, ShopButton::TAKE);
        (*paid)->Press({});
        EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }, 5)) << id;
        EXPECT_EQ(user.IAPHistory()[id]->State(), 3);
    }
    // Two products and two charges: claiming them has not charged the player again.
    EXPECT_EQ(outside.Charges(), 2);
}

TEST_F(Shop, ShowsTheCardsOfTheLastOfManyTabs) {
    GrowRich();
    OpenPage(WEAPON);
    EXPECT_EQ(Titles().size(), 17u);
    // At 0.05 seconds a tab, the next tap comes long before a page has had the three seconds that
    // OpenPage allows. Twelve such changes must leave nothing behind of the pages that were passed
    // over.
    for (int round = 0; round < 2; ++round)
        for (const char* tab : {"tabCash", "tabPackage", "tabPVP", "tabHelper", "tabWeapon", "tabRaid"}) {
            Tap(tab);
            Loop::Run(0.05);
        }
    Loop::Run(1);
    const Lines shown = Titles();
    // More cards than the raid list has would mean that some of another page stayed. The first
    // title shows that the right page won.
    EXPECT_EQ(shown.size(), ShopLists::RaidShopList().size());
    EXPECT_EQ(shown.front(), ShopLists::RaidShopList().front()->Face().title);
    EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL));
}

TEST_F(Shop, LocksWhatTheTeamIsTooYoungFor) {
    const int needed = Table::ConstInt("ReqTeamLv_PvPShop");
    // One level short of the limit: the tab names the level it needs, and a tap on it leaves the
    // page as it was.
    Prepare([=](Practice::Player& player) { player.account->partyLv = needed - 1; });
    OpenPage(WEAPON);
    EXPECT_EQ(Read("tabPVP/labelLocked"), Text::Format(Util::UIText("UI_PARTY_LV_NEED_TEXT"), needed));
    Tap("tabPVP");
    EXPECT_EQ(panels.As<ShopPanel>(SHOP_PANEL)->getPanelType(), WEAPON);

    // The limit itself is enough. Together with the case above this pins the comparison to the
    // exact level.
    Prepare([=](Practice::Player& player) { player.account->partyLv = needed; });
    OpenPage(WEAPON);
    Tap("tabPVP");
    EXPECT_EQ(panels.As<ShopPanel>(SHOP_PANEL)->getPanelType(), PVP);
}

TEST_F(Shop, LeadsBackToWhoeverOpenedItButNotWhileCardsSlide) {
    GrowRich();
    int cameBack = 0;
    for (const auto page : EnumValues<SHOP_PANEL_TYPE>()) {
        // Each page is opened and closed once with the same counter, so the total of 7 also says
        // that no page calls its opener twice.
        OpenPage(page, 0, [&] { ++cameBack; });
        Tap("closeButtonObj");
        Loop::Run(1);
        EXPECT_FALSE(panels.IsOpen(SHOP_PANEL)) << EnumName(page);
    }
    EXPECT_EQ(cameBack, 7);
    EXPECT_FALSE(Global::Info().IsShowIapPopUp);

    panels.GoToShop({.room = RoomOffer::CHESTS, .onClose = [&] { ++cameBack; }});
    const auto slides = [] { return !NodePath("ShopItem*").Shown().empty(); };
    ASSERT_TRUE(StepUntil(slides, 3));
    Loop::Run(0.3);
    // This tap falls into the slide and must be dropped, not kept for later: two seconds on, the
    // shop is still open and nobody was called.
    Tap("closeButtonObj");
    Loop::Run(2);
    EXPECT_TRUE(panels.IsOpen(SHOP_PANEL));
    EXPECT_EQ(cameBack, 7);
    // The cards stand still now, so the same button closes the shop. The opener is called within
    // the tap, without another step of the loop.
    Tap("closeButtonObj");
    EXPECT_EQ(cameBack, 8);

    // An opener that was left waiting when all screens were closed is no concern of the next visit.
    OpenPage(CASH, 0, [&] { ++cameBack; });
    panels.CloseAllSubPanel();
    // This visit names neither a page nor an opener. The counter must stay at 8 when it ends, or
    // the opener of the closed visit would be called by mistake.
    panels.ShowPanel(SHOP_PANEL);
    Loop::Run(3);
    EXPECT_EQ(panels.As<ShopPanel>(SHOP_PANEL)->getPanelType(), CASH);
    Tap("closeButtonObj");
    EXPECT_EQ(cameBack, 8);
}

TEST_F(Shop, AHeroLeavesThePagesOnceHeIsBought) {
    GrowRich();
    OpenPage(PVP);
    const auto reed = Table::Reader().Character[REED].Name();
    EXPECT_THAT(Titles(), testing::Contains(reed));
    // The purchase goes past the cards while the page stays open, so the page itself has to notice
    // that the hero is owned and take him away.
    for (const auto& offer : ShopLists::PvPShopList())
        if (offer->Face().title == reed) BoxPurchase::Buy(offer.As<BoxOffer>()->row);
    Settle();
    Loop::Run(1);
    EXPECT_THAT(Titles(), testing::Not(testing::Contains(reed)));
    EXPECT_EQ(outside.CallsOf("Analytics.sendEvent").back()["eventName"].Text(), "Hero_1_Buy");

    // The hero is owned now, so his room holds offers. The test below opens the room of a hero who
    // is not.
    OpenPage(WEAPON, REED);
    EXPECT_EQ(Titles().size(), 2u);
}

TEST_F(Shop, SaysWhyTheRoomOfAStrangerIsEmpty) {
    // Nothing was bought or edited here. The room has no cards but tells its condition, and the
    // way back must bring the full page and hide that text again.
    OpenPage(WEAPON, WEMBLISS);
    EXPECT_THAT(Titles(), IsEmpty());
    EXPECT_TRUE(Shows("charConditionGroup/labelCondition"));
    Tap("buttonBack");
    Loop::Run(1);
    EXPECT_EQ(Titles().size(), 17u);
    EXPECT_FALSE(Shows("charConditionGroup"));
}

TEST_F(Shop, AsksForAHotDealOnceAndForTheNextWhenItIsOver) {
    OpenPage(WEAPON);
    EXPECT_EQ(server.journal.Answered("_hot_deal_get").size(), 1u);
    const auto deal = user.HotDeal();
    EXPECT_GT(deal->Weapon(), 0);
    // MoveClock takes a span and SetServerTime a point in time, so START is taken off only for the
    // first. A deal that ends at START + 3600 moves the server by 3600. Both clocks must agree, or
    // the client would ask for a new deal at a time when the server still has the old one.
    server.MoveClock(deal->TTL() - START);
    Global::Utils().SetServerTime(deal->TTL());
    Loop::Run(3);
    // One request came with the page and one after the end. More would mean that the page keeps
    // asking while it waits.
    EXPECT_EQ(server.journal.Answered("_hot_deal_get").size(), 2u);
    EXPECT_GT(user.HotDeal()->TTL(), deal->TTL());
}

// A shop that was opened from the maps or from bed hides them until the player leaves it.
TEST_F(Shop, TheHotDealsWayToDiamondsKeepsWhoWaitsForThePlayer) {
    // The flag is set by the opener of the first visit. The way through the hot deal changes the
    // page to CASH without naming an opener, so the first one has to survive the change.
    bool hasComeBack = false;
    OpenPage(WEAPON, 0, [&] { hasComeBack = true; });
    panels.ShowPanel(HOTDEAL_PANEL);
    Loop::Run(0.6);
    Tap("HotDealPanel/buttonPlusDiamond");
    Loop::Run(1);
    EXPECT_FALSE(panels.IsOpen(HOTDEAL_PANEL));
    EXPECT_EQ(panels.As<ShopPanel>(SHOP_PANEL)->getPanelType(), CASH);
    Tap("closeButtonObj");
    EXPECT_TRUE(hasComeBack);
}

TEST_F(Shop, WhatWasSoldOutIsBackAtMidnight) {
    GrowRich();
    constexpr int CASKET = 2005;  // one a day
    BoxPurchase::Buy(Table::Reader().ArmsShop[CASKET]);
    Settle();
    OpenPage(PVP);
    EXPECT_TRUE(Shows("ShopItem*/done"));
    // A whole day ahead crosses midnight whatever the hour is now. The page is not opened again,
    // so its cards have to follow the clock by themselves.
    Global::Utils().SetServerTime(Global::Utils().Secs() + LocalTime::secondsPerDay);
    Loop::Run(0.1);
    EXPECT_FALSE(Shows("ShopItem*/done"));
}

TEST_F(Shop, ListsWhatTheTeamIsOldEnoughFor) {
    // Gives the number of cash offers and then of films for a team of this level. The account is
    // loaded anew each time, so the calls do not build on each other.
    const auto counts = [&](int level) {
        Prepare([=](Practice::Player& player) { player.account->partyLv = level; });
        return std::vector{ShopLists::CashShopList().size(), ShopLists::AdsShopList().size()};
    };
    // From level 1 to 3 there is one more offer and two more films, and the same again from 3 to
    // 5. The two lists below are counted at level 5, where the last call left the player.
    EXPECT_THAT(counts(1), ElementsAre(9, 2));
    EXPECT_THAT(counts(3), ElementsAre(10, 4));
    EXPECT_THAT(counts(5), ElementsAre(11, 6));
    EXPECT_EQ(ShopLists::PvPShopList().size(), 6u);
    EXPECT_EQ(ShopLists::RaidShopList().size(), 16u);
}

// Two events announce the pets' clothes of the week, which stand side by side until the first of them ends.
TEST_F(Shop, ThePairOfTheWeekGoesWithItsEvents) {
    GrowRich();
    // The event ends 20 seconds after this call, so two calls with page visits between them end at
    // slightly different times.
    const auto announce = [](int event, int item) {
        const auto clothes = Make<App::Net::EventItem>();
        clothes->category = 3;
        clothes->value = event;
        clothes->subItem = item;
        clothes->subValue = 90;
        clothes->begin = START - 1;
        clothes->end = Global::Utils().Secs() + 20;
        Global::Events()->Add(event, clothes);
    };
    // An empty map removes the events that were running, so only the two announced here can form
    // the pair.
    Global::Events() = Make<App::Net::EventMap>();
    announce(41, 6001);
    OpenPage(WEAPON, RoomOffer::PETS);
    // One event alone makes no pair. Only after the second has been announced and the page opened
    // again do the halves appear.
    EXPECT_FALSE(Shows("pairGroup"));
    announce(42, 6003);
    OpenPage(WEAPON, RoomOffer::PETS);
    ASSERT_TRUE(Shows("pairGroup"));
    EXPECT_EQ(Read("halves[1]/buy/labelWord"), ShopText::Filled("UI_SHOP_INSTEAD", "90"));
    EXPECT_EQ(Read("halves[2]/buy/labelWord"), Util::UIText("UI_ArmShop_004"));
    Tap("halves[2]/buy");
    Loop::Run(1);
    EXPECT_EQ(Read("BuyItemInfoPanel/labelCost"), "180");
    // These 20 seconds outlast both events. The window was opened from an offer that has ended, so
    // it must close together with the pair.
    Loop::Run(20);
    EXPECT_FALSE(panels.IsOpen(BUY_ITEM_INFO_PNAEL));
    EXPECT_FALSE(Shows("pairGroup"));
}

TEST_F(Shop, AFilmBringsAPresentAndThenAPause) {
    OpenPage(ADS);
    const BigInteger before = user.Assets()[ASSET::DIAMOND]->Value();
    // A film that was broken off or failed brings a message and no pause, so the same button can
    // be tapped again in the next round.
    for (const char* end : {"early", "fail"}) {
        outside.Plan("Ads.show", end);
        Tap("ShopAdItem[1]/buttonWatch");
        EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(SHORT_TIME_PANEL); }, 40)) << end;
        Loop::Run(5);
    }
    Tap("ShopAdItem[1]/buttonWatch");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(REWARD_INFO_PANEL); }, 40));
    // The balance was read before the two failed films, so exactly 20 more also shows that those
    // gave nothing.
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), before + 20);
    EXPECT_FALSE(Shows("ShopAdItem[1]/buttonWatch"));

    // The empty edit loads the account again. The pause must still be there, so it has to come
    // from the account and not just from the open page.
    Prepare([](Practice::Player&) {});
    OpenPage(ADS);
    EXPECT_TRUE(Shows("ShopAdItem[1]/buttonWait"));
}

TEST_F(Shop, EveryFilmBringsItsBoxAndItsPause) {
    std::set<int> seen;
    for (const int level : {3, 4}) {
        Prepare([=](Practice::Player& player) { player.account->partyLv = level; });
        OpenPage(ADS);
        const auto rows = ShopLists::AdsShopList();
        // The paths count cards from 1 and the list from 0, hence i + 1 below. The list and the
        // cards must be in the same order, or the wrong film would be watched.
        for (size_t i = 0; i < rows.size(); ++i) {
            const auto& row = rows[i];
            // A film watched at the first level is in its pause at the second and has no button to
            // tap.
            if (!seen.insert(row.Index()).second) continue;
            SCOPED_TRACE(row.Index());
            Tap(Text::Format("ShopAdItem[{0}]/buttonWatch", i + 1));
            ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(REWARD_INFO_PANEL); }, 40));
            const auto won = panels.GetActiveBasePanel(REWARD_INFO_PANEL)->data.Get<App::UI::RewardsOpening>(0).rewards;
            EXPECT_EQ(ThingsOf(won.at(0)), ThingsIn(row.BoxID()));
            // The account keeps the moment when the pause ends, not when the film was seen: the
            // server's time plus the row's Cooltime, written as local time.
            EXPECT_EQ(FetchAccount()->adFreeBoxes[row.Index()]->date,
                      Global::Utils().ToLocalTime(server.Now() + row.Cooltime()).ToString());
            panels.End(REWARD_INFO_PANEL);
            Loop::Run(1);
        }
    }
    // The two levels together must reach every row of the table. A new film for a higher level
    // needs another level in the loop.
    EXPECT_EQ(seen.size(), Table::Reader().ADShop.Values().size());
}

// The page is made anew while the finger rests on a card, whose node then shows another offer.
TEST_F(Shop, ATouchNeverBuysWhatTheFingerDidNotSee) {
    Prepare([](Practice::Player& player) { player.account->partyLv = 12; });
    OpenPage(PACKAGE);
    // One step of the loop after each change lets the game see the button go down before it goes
    // up.
    const auto press = [](bool isDown) {
        Input::SetButton(0, isDown);
        Loop::Step();
    };
    const auto button = NodePath("ShopItem*[2]/cash").Single();
    // The title at index 1 and the card with [2] in its path are the same second card, since paths
    // count from 1.
    const auto seen = Titles().at(1);
    Input::MovePointer(*Touch::ToScreen(*button, {}));
    press(true);
    const auto starter = Make<App::Net::IAP>(11);  // can be had once
    starter->_b = 1;
    user.IAPHistory().Add(11, starter);
    ShopPanel::Refresh();
    Loop::Step();
    // Without this the test could pass for the wrong reason: the card under the finger must really
    // have changed before the finger is lifted.
    EXPECT_NE(Titles().at(1), seen);
    press(false);
    Loop::Run(2);
    EXPECT_EQ(outside.Charges(), 0);
    EXPECT_FALSE(panels.IsOpen(CONFRIM_PANEL));
}

// A store that does not answer is told of once, and the cards stand all the same.
class ShopWithoutStore : public ServerTest {};

TEST_F(ShopWithoutStore, ShowsItsProductsWithoutPrices) {
    // The refusal has to be planned before the shop opens, and ALWAYS keeps it in place for
    // further tries. The popup fixture would have set up the store already, so this test does not
    // build on it.
    outside.Plan("IAPV4.marketConnect", "fail", Practice::Outside::ALWAYS);
    Global::Data::User().Init(account);
    Global::UI::Panel().GoToShop(CASH);
    Loop::Run(3);
    EXPECT_TRUE(Global::UI::Panel().IsOpen(POPUP_PANEL));
    const auto prices = NodePath("ShopItem*/cash/labelPrice").Shown();
    ASSERT_EQ(prices.size(), 9u);
    // The same word is given to MoneyText::ForHundred further down, which makes an empty text of
    // it.
    EXPECT_EQ(prices.front()->Get<Label>()->GetText(), "unKnown");
}

TEST_F(Shop, ABoxShowsWhatLiesInItAndAHeroStandsBesideTheWindow) {
    GrowRich();
    const auto lines = [] { return NodePath("tableContents/BoxItem").Shown().size(); };
    // The window's place tells whether a hero stands beside it: 180 when it has moved aside, 0
    // when it stands in the middle.
    const auto window = [this] {
        return panels.GetPanel(BUY_ITEM_INFO_PNAEL)->FindBelow("mainPanel")->LocalPosition().x;
    };
    const auto sell = [this](int item) { Open(BuyItemInfoPanel::Opening{.item = Table::Reader().ArmsShop[item]}); };

    constexpr int TRUNK = 6013, UMBRA = 1202, PENDLE = 6401, STONES = 1011;
    sell(TRUNK);
    EXPECT_EQ(lines(), 24u) << "six boxes of four parts";
    EXPECT_EQ(NodePath("BoxItem/labelPercent").Shown().size(), 24u) << "each with its chance";
    sell(STONES);
    EXPECT_EQ(lines(), 1u);
    EXPECT_EQ(Read("labelSubTitle"), Table::Reader().ArmsShop[STONES].Desc());
    sell(UMBRA);
    EXPECT_EQ(lines(), 0u);
    EXPECT_EQ(window(), 180);
    sell(PENDLE);
    EXPECT_EQ(window(), 0);
    EXPECT_FALSE(Shows("characterImage"));

    int bought = 0;
    // No loop runs between the two taps, so the second meets a window that is still there but
    // already closing. It must not buy again.
    Open(BuyItemInfoPanel::Opening{.item = Table::Reader().ArmsShop[STONES], .buy = [&] { ++bought; }});
    for (int tap = 0; tap < 2; ++tap) Tap("BuyItemInfoPanel/buttonBuy");
    EXPECT_EQ(bought, 1) << "the window was closing";

    constexpr int STARTER_LANTERN = 621;
    // Here the window gets a row of a box instead of an item for sale. It still lists the
    // contents, but has no button to buy with.
    const auto chest = Table::GenData().ArmBox.GetBox(STARTER_LANTERN)->front();
    Open(BuyItemInfoPanel::Opening{.box = chest});
    EXPECT_THAT(Read("labelTitle"), testing::HasSubstr("Ember Chest"));
    EXPECT_GT(lines(), 1u);
    EXPECT_FALSE(Shows("BuyItemInfoPanel/buttonBuy"));
}

TEST_F(Shop, AnEventsParcelTellsWhatTheTeamAddsAndIsSold) {
    TestTables::UseWorld({{"ArmsBoxDesc", R"([{"Idx": 1, "BoxID": 621, "BoxLv": 1, "BoxLvBonus": 1}])"}});
    GrowRich();
    // The parcel is placed right under the UI root and not in a shop page. Closing panels would
    // not remove it, so the test destroys it at the end.
    const Ref<Node> place = Instantiate("UI/Shop/PackageEventGroup", panels.UIRoot());
    const auto parcel = Make<ShopItemPackageEventGrp>(place);
    parcel->Init(11);
    EXPECT_THAT(Read("LBPartyBonusInfo"), testing::HasSubstr("100%"));
    Tap("GOBuyBtnGrp");
    EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }, 5));
    EXPECT_EQ(user.IAPHistory()[11]->State(), 3);
    place->Destroy();
}

// Before a purchase with money: what the product's row warns of, else that the guild gets something, else nothing.
TEST_F(Shop, TheGateWarnsOfWhatTheTablesKnow) {
    int bought = 0;
    const Action buy = [&] { ++bought; };
    // Product 1 at 1200 is bought without a question, while the same product at 24000 is asked
    // about below. Here the price makes the difference.
    EventUtil::ShowOfferPopup(buy, 1200, 1, 0, ShopItemType::Normal);
    EXPECT_EQ(bought, 1);
    for (const auto& [product, price, warning] :
         {std::tuple(67, 24000, "UI_billing_warn_01"), std::tuple(1, 24000, "UI_billing_warn_03")}) {
        panels.CloseAllSubPanel();
        EventUtil::ShowOfferPopup(buy, price, product, 0, ShopItemType::Normal);
        EXPECT_EQ(panels.GetActiveBasePanel(CONFRIM_PANEL)->data.Get<App::UI::QuestionOpening>(0).text, warning);
    }
    // Both questions were left unanswered, so the count stays where the first purchase put it.
    EXPECT_EQ(bought, 1);
    panels.CloseAllSubPanel();
    Loop::Run(0.6);
    // With 1 as the fourth argument the detail window comes first. Its button leads to the same
    // warning, and only the yes there calls the purchase, so the count is still 1 until then.
    EventUtil::ShowOfferPopup(buy, 24000, 67, 1, ShopItemType::Normal);
    EXPECT_FALSE(panels.IsOpen(CONFRIM_PANEL)) << "first the product in detail";
    Loop::Run(0.6);
    Tap("BuyPackageInfoPanel/GOBuyBtnGrp");
    Loop::Run(0.6);
    EXPECT_EQ(panels.GetActiveBasePanel(CONFRIM_PANEL)->data.Get<App::UI::QuestionOpening>(0).text,
              "UI_billing_warn_01");
    EXPECT_EQ(bought, 1);
    Tap("ConfirmPanel/buttonYes");
    Loop::Run(0.6);
    EXPECT_EQ(bought, 2);

    // The offer depends on the state of the account at the moment of asking, so the state is set
    // first. A NORMAL account gets an empty row.
    const auto offerTo = [&](ACCOUNT_STATE state) {
        user.SetAccountState(state);
        return EventUtil::GetSpecialPackageItem();
    };
    EXPECT_FALSE(offerTo(ACCOUNT_STATE::NORMAL));
    EXPECT_EQ(offerTo(ACCOUNT_STATE::NEW_USER).ProductID(), 901);
}

TEST_F(Shop, ReadsPricesAsStoresWriteThem) {
    // The price is divided by the amount and multiplied by 100, in the style of the original: 9.99
    // / 1180 * 100 = 0.847 becomes $0.85, and 12,000 / 1180 * 100 = 1016.9 becomes ₩1,017. The
    // sign stays on its side and the decimals keep their number. A text without digits gives an
    // empty one.
    const std::tuple<const char*, int, const char*> cases[] = {
        {"$0.99", 100, "$0.99"},   {"$9.99", 1180, "$0.85"},    {"₩12,000", 1180, "₩1,017"},
        {"9,99 €", 330, "3,03 €"}, {"₩119,000", 13500, "₩881"}, {"1.199 Kč", 100, "1.199 Kč"},
        {"unKnown", 100, ""}};
    for (const auto& [price, amount, each] : cases) EXPECT_EQ(MoneyText::ForHundred(price, amount), each);
    // The comma only groups digits and the number ends at the space, so the 2 of x2 does not get
    // into it.
    EXPECT_EQ(MoneyText::FirstNumber("1,180 x2"), 1180);
    EXPECT_TRUE(MoneyText::IsDouble("1,180 x 2"));
    EXPECT_FALSE(MoneyText::IsDouble("1,180"));
}

}  // namespace
