/*
 * Shows packages in the purchase popup and checks the words, the buttons and the moment it closes,
 * and at the end the diamonds paid back for lanterns. Explain opens the popup for a product or a
 * shop item and counts its two callbacks in bought and closed, which the tests reset or carry on
 * as they need. Most contents come from the ordinary tables; one test builds its own package from
 * pieces of JSON. What is on the popup is read from its visible labels.
 */
#include "core/time/CUtils.h"
#include "model/rules/Lanterns.h"
#include "tables/rows/CArms.h"
#include "tests/screens/shop/ShopPopupTest.h"

namespace {

using App::Enum::ShopItemType;
using enum App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int STARTER = 11, DIAMONDS = 1, GOLDEN_DAYS = 67, LANTERNS = 601, CHEST = 1001;

class PackagePopup : public ShopPopupTest {
protected:
    // The id goes into one of two fields and the other stays 0, which tells the popup whether it
    // sells a product or an item of the shop.
    void Explain(int id, bool isProduct = true, ShopItemType type = ShopItemType::Normal) {
        Open(App::UI::PackageOpening{.product = isProduct ? id : 0,
                                     .shopItem = isProduct ? 0 : id,
                                     .type = type,
                                     .buy = [this] { ++bought; },
                                     .onClose = [this] { ++closed; }});
    }
    // All words on the popup.
    static Lines Words() {
        // Labels that are hidden, also through a parent, or empty are left out. A word of an
        // earlier product is thus found only if the player could see it too.
        Lines words;
        for (const Ref<Node>& node : NodePath("BuyPackageInfoPanel").Single()->Descendants())
            if (const auto label = node->Get<Label>();
                label && node->IsActiveInHierarchy() && !label->GetText().empty())
                words.push_back(label->GetText());
        return words;
    }
    // The end is counted in seconds from the present clock, so a negative number gives a purchase
    // that has already run out.
    void Bought(int product, int state, int endsIn) {
        const auto purchase = Make<App::Net::IAP>(product);
        purchase->_s = state;
        purchase->_d = LocalTime::FromSeconds(Global::Utils().Secs() + endsIn);
        user.IAPHistory().Add(product, purchase);
    }

    int bought = 0, closed = 0;
};

TEST_F(PackagePopup, NothingOfTheLastProductRemains) {
    constexpr std::pair<int, bool> THINGS[] = {{STARTER, true}, {GOLDEN_DAYS, true}, {LANTERNS, true}, {CHEST, false}};
    // Opens one thing after another and returns the words of the second.
    const auto wordsAfter = [&](auto first, auto second) {
        Explain(first.first, first.second);
        Explain(second.first, second.second);
        return Words();
    };
    // All 16 pairs are tried. Each thing must read the same after any other as it does after
    // itself, so a label that one kind of package sets and another forgets is found.
    for (const auto& thing : THINGS)
        for (const auto& before : THINGS)
            EXPECT_EQ(wordsAfter(before, thing), wordsAfter(thing, thing)) << before.first << " " << thing.first;
    // Comparing the popup with itself would miss a mistake that is always there, so one package is
    // also written out in full.
    EXPECT_THAT(wordsAfter(THINGS[3], THINGS[0]),
                ElementsAre("Starter Parcel", "1 for each account", "x1", "Ember Chest", "x300", "Diamond", "x2",
                            "Treasure", "x1,000", "Weapon Stone", Util::UIText("UI_ArmShop_017"), "Buy", "$", "2.99"));
}

TEST_F(PackagePopup, ATapOnItsButtonBuysOnce) {
    // Products and shop items have separate buy buttons, and both must take only the first of two
    // taps.
    for (const auto& [id, isProduct, button] :
         {std::tuple(STARTER, true, "GOBuyBtnGrp"), {CHEST, false, "GOShopBuyBtnGrp"}}) {
        bought = closed = 0;
        Explain(id, isProduct);
        Tap(button);
        Tap(button);
        Loop::Run(0.6);
        // Buying closes the popup but does not count as closing it: onClose is left for those who
        // go away without buying.
        EXPECT_EQ(std::pair(bought, closed), std::pair(1, 0)) << id;
        EXPECT_FALSE(panels.IsOpen(BUY_PACKAGE_INFO_PANEL));
    }
    Explain(STARTER);
    Tap("BuyPackageInfoPanel/buttonClose");
    Tap("BuyPackageInfoPanel/buttonClose");
    // The 1 for bought is left from the last round of the loop; the close button adds nothing to
    // it and reports once for two taps.
    EXPECT_EQ(std::pair(bought, closed), std::pair(1, 1));
}

TEST_F(PackagePopup, WhatIsPaidCanBeClaimed) {
    Bought(STARTER, 2, 0);
    Explain(STARTER);
    EXPECT_FALSE(Shows("GOBuyBtnGrp"));
    Tap("GORewardBtnGrp");
    // Claiming goes through the same callback as buying, although the buy button is hidden.
    EXPECT_EQ(bought, 1);
}

TEST_F(PackagePopup, ABonusEndsThePopupWithItsClock) {
    Bought(GOLDEN_DAYS, 3, -5);
    // The purchase itself ended five seconds ago, but the bonus lasts three more. The popup must
    // count down the bonus and close when that is over.
    user.SetGoldFeverBonusDate(Global::Utils().Secs() + 3);
    Explain(GOLDEN_DAYS);
    EXPECT_TRUE(MatchesPattern(NodePath("labelPeriod").Single()->Get<Label>()->GetText(), "00:00:0* left"));
    Loop::Run(4);
    EXPECT_FALSE(panels.IsOpen(BUY_PACKAGE_INFO_PANEL));
}

TEST_F(PackagePopup, EveryThingInAPackageIsShown) {
    // The pieces start in the middle of a JSON object and bring its closing brace; shown() puts
    // the opening and the EventID in front.
    const std::string stones = R"("BoxID":621,"BoxLv":1,"EventType":1,"RewardCountMin":5,"RewardCountMax":7})";
    const std::string holy =
        R"("BoxID":621,"BoxLv":1,"IsMain":1,"EventType":13,"ClassType":[1006],"RewardCountMin":1,"RewardCountMax":1})";
    const std::string chest =
        R"("BoxID":621,"BoxLv":1,"IsMain":1,"EventType":99,"Rarity":106,"RewardCountMin":2,"RewardCountMax":2})";
    const std::string costume =
        R"("BoxID":621,"BoxLv":1,"EventType":12,"ClassType":[100101],"RewardCountMin":1,"RewardCountMax":1})";
    const std::string weapon = Table::Reader().Arms[1006].Name();
    const auto shown = [&](const Lines& things, ShopItemType type = ShopItemType::Normal) {
        // The EventID is 1 plus the length of the text so far. The first is 1, and as the text
        // grows with every row no number comes twice.
        std::string rows;
        for (const std::string& thing : things)
            rows += Text::Format("{0}{{\"EventID\":{1},{2}", rows.empty() ? "" : ",", 1 + rows.size(), thing);
        TestTables::UseWorld({{"ArmsBox", "[" + rows + "]"},
                              {"Billing", R"([{"ProductID":1,"Google":"a","GoodsType":2,"ArmsBoxID":621}])"}});
        Explain(1, true, type);
        Lines words;
        for (const char* name : {"mainItem", "items", "characterItem"})
            for (const Ref<Node>& node : NodePath(name).Shown()) {
                // A character has its name on a different label and may have no amount, in which
                // case the name stands alone.
                const auto title = node->FindBelow(name == std::string("characterItem") ? "labelName" : "labelTitle");
                const auto amount = node->FindBelow("labelAmount");
                words.push_back(title->Get<Label>()->GetText() + (amount ? amount->Get<Label>()->GetText() : ""));
            }
        return words;
    };
    // The chest takes the main place although two weapons come before it, and the two equal
    // weapons are not joined. An amount that may vary is written from least to most, as x5~x7.
    EXPECT_THAT(shown({holy, holy, chest, stones}),
                ElementsAre("Ember Chestx2", weapon + "x1", weapon + "x1", "Weapon Stonex5~x7"))
        << "two holy weapons one after the other";
    EXPECT_TRUE(Shows("ButtonChest"));
    // Six things give six entries; none is dropped for lack of room.
    EXPECT_THAT(shown({stones, stones, stones, stones, stones, holy}, ShopItemType::CashShopItem).size(), 6u);
    EXPECT_FALSE(Shows("ButtonChest"));
    // The costume is given first but read last, because the character's group is the last one
    // looked through.
    EXPECT_THAT(shown({costume, chest, stones}), ElementsAre("Ember Chestx2", "Weapon Stonex5~x7", "Stagehand"));
    EXPECT_TRUE(Shows("characterImage"));
    // In this kind of package the stones show only their highest amount, 7, instead of a range.
    EXPECT_THAT(shown({holy, stones}, ShopItemType::SingleWeaponPack), ElementsAre(weapon + "x1", "Weapon Stonex7"));
    // The stones of the opening before must not remain when the weapon comes alone.
    EXPECT_THAT(shown({holy}, ShopItemType::SingleWeaponPack), ElementsAre(weapon + "x1"));
    EXPECT_FALSE(Shows("characterImage"));
}

TEST_F(PackagePopup, WhatHasNoContentsToShowEndsAtOnce) {
    // The first is a product without a package and the second is in no table; neither may leave an
    // empty popup standing.
    Explain(DIAMONDS);
    EXPECT_FALSE(panels.IsOpen(BUY_PACKAGE_INFO_PANEL));
    Explain(4711);
    EXPECT_FALSE(panels.IsOpen(BUY_PACKAGE_INFO_PANEL));
}

// Level n costs 5n + 5 diamonds, and only the ten levels up to the target are paid back, as far as
// they are owned. For target 20 these are levels 11 to 20: with 15 owned, 11 to 15 give 60 to 80;
// with 10 owned there is nothing; with 25 owned, the five above 20 are not counted.
TEST_F(PackagePopup, LanternsPayBackTheirOwnTenLevels) {
    struct Case {
        int owned, target, paid;
    };
    for (const Case& c : {Case{15, 20, 60 + 65 + 70 + 75 + 80},
                          {10, 20, 0},
                          {25, 20, 60 + 65 + 70 + 75 + 80 + 85 + 90 + 95 + 100 + 105},
                          {3, 10, 10 + 15 + 20}}) {
        App::Net::ShopMap lanterns;
        lanterns.Add(1, Make<App::Net::Shop>(1));
        lanterns[1]->SetLevel(c.owned);
        EXPECT_EQ(App::Lanterns::DiamondsBack(lanterns, c.target), c.paid) << c.owned;
    }
}

}  // namespace
