/*
 * Checks when a period package that has run out is offered again, and what the player sees after
 * the store's reply. The fixture starts a stage and pauses it; Bought writes purchases with a
 * chosen end into the user's history. The offer tests then call the checks and read the products
 * from the recorded panels. The reply tests hand a result straight to ProductSale and confirm the
 * message that opens.
 */
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Button.h"
#include "modes/stage/PeriodPackages.h"
#include "net/operations/Purchases.h"
#include "tables/texts/UIText.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/StageTest.h"
#include "ui/helpers/ProductSale.h"
#include "ui/views/Data.h"
#include "ui/views/IAPInfo.h"

using namespace App::Game::PeriodPackages;
using App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int DAY = 86400;

class Packages : public StageTest {
protected:
    Packages() {
        Start();
        Settle();
        mode->Pause();
        // With both dates a day ahead, neither bonus runs out during a test unless the test sets a
        // date back itself.
        user.SetGoldFeverBonusDate(Global::Utils().Secs() + DAY);
        user.SetMineBonusDate(Global::Utils().Secs() + DAY);
    }

    void Bought(int product, int endsIn) {
        const auto purchase = Make<App::Net::IAP>(product);
        // The end is relative to now: -1 has run out a second ago, 5 runs out during the test.
        purchase->_d = LocalTime::FromSeconds(Global::Utils().Secs() + endsIn);
        user.IAPHistory().Add(product, purchase);
    }
    // Goes through what was shown since recording began, closed panels included, so a second offer
    // is appended to the first.
    static std::vector<int> Offers(const RecordedPanels& recorded) {
        std::vector<int> products;
        for (const auto& each : recorded.shown)
            if (each.id == UI_PANEL::BUY_PACKAGE_INFO_PANEL)
                products.push_back(each.args.Get<App::UI::PackageOpening>(0).product);
        return products;
    }

    static void Answer(const std::string& result, const std::string& reply, int product) {
        ProductSale::IAPResp(result, reply, Make<App::Net::IapEndProcess::Req>(product, "t1"));
    }
    // Reads the open message, and confirms it.
    static std::string Confirm() {
        // The first run gives the message time to open, the one after the click gives it time to
        // close before the caller looks at the panels.
        Loop::Run(0.6);
        const std::string text = NodePath("LBMsg").Single()->Get<Label>()->GetText();
        NodePath("GOAlertBtn").Single()->Get<Button>()->OnClick();
        Loop::Run(0.6);
        return text;
    }
};

TEST_F(Packages, OnlyOneThatWasBoughtAndHasRunOutIsOfferedAgainGoldFirst) {
    auto& recorded = Core::Panels::Use<RecordedPanels>();
    // Asked while nothing has been bought; the first assertion below covers this call too.
    CheckPeriodPackageItem(true);
    TestTables::UseWorld({{"Billing", R"([{"ProductID": 66, "Google": "a"}, {"ProductID": 132, "Google": "b"},
                                          {"ProductID": 562, "Google": "c"}])"}});
    // Product 66 ran out yesterday but 132 still has a day to go, and with that no offer may open.
    Bought(66, -DAY);
    Bought(132, DAY);
    CheckPeriodPackageItem(true);
    EXPECT_THAT(Offers(recorded), IsEmpty());

    // The same product again, now with its end in the past. Together with the mine package two
    // offers are due, and only the gold one may open at first.
    Bought(132, -1);
    Bought(MINE_FEVER, -1);
    CheckPeriodPackageItem(false);
    EXPECT_THAT(Offers(recorded), IsEmpty()) << "the first begin reply has looked already";
    CheckPeriodPackageItem(true);
    ASSERT_THAT(Offers(recorded), ElementsAre(GOLD_FEVER));

    // The recorded panel does not close by itself, so its onClose is called by hand; that is what
    // brings the mine offer.
    recorded.Last<App::UI::PackageOpening>().onClose();
    recorded.End(UI_PANEL::BUY_PACKAGE_INFO_PANEL);
    Loop::Run(0.6);
    EXPECT_THAT(Offers(recorded), ElementsAre(GOLD_FEVER, MINE_FEVER));
}

TEST_F(Packages, OneThatEndsInPlayIsOfferedByTheServersDates) {
    auto& recorded = Core::Panels::Use<RecordedPanels>();
    // The client's date says that the mine bonus is over, while the account on the server still
    // has a day of it.
    user.SetMineBonusDate(0);
    server.Edit([](Practice::Player& player) { player.account->mineBonusDate = Practice::Now() + DAY; });
    Global::Info().IsUsePeriodMineFeverPackage = true;
    Bought(MINE_FEVER, 5);
    // The purchase ends after 5 seconds and the checks fall at about 0, 10 and 20: one before the
    // end, two after it. Together they may open one offer only.
    for (int i = 0; i < 3; ++i) {
        CheckEnded();
        Loop::Run(10);
    }
    EXPECT_THAT(Offers(recorded), ElementsAre(MINE_FEVER));
}

TEST_F(Packages, ARefundIsNotCalledAPurchase) {
    // The value 70 shows up as the balance, the cost 50 as the amount in the message.
    Answer("success", R"({"refunds": {"idx": 4, "value": "70", "cost": "50"}})", GOLD_FEVER);
    EXPECT_EQ(Balance(ASSET::STONE), 70);
    EXPECT_EQ(mode->TimeScale(), 2);
    EXPECT_TRUE(Global::Info().IsUsePeriodGoldFeverPackage);

    EXPECT_EQ(Confirm(), Text::Format(Util::UIText("UI_ETC_269", ""), 50));
    EXPECT_EQ(Sent("_inbox_list").size(), 1u);
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::POPUP_PANEL));
}

TEST_F(Packages, AnExpiredPurchaseIsAFailure) {
    // The connecting panel is opened first to show that a failure closes it as well; once the
    // message is confirmed, no panel may be left.
    panels.ShowPanel(UI_PANEL::CONNECTING_PANEL);
    Answer("__expire_api_time", "", GOLD_FEVER);
    EXPECT_EQ(Confirm(), Util::UIText("__expire_api_time", ""));
    EXPECT_TRUE(panels.OpenIds().empty());
    EXPECT_EQ(mode->TimeScale(), 1);
}

}  // namespace
