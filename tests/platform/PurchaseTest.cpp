/*
 * Puts purchases, shop goods and free boxes to a practice server and practice outside services,
 * and compares what was charged, delivered and shown. Many tests plan an outcome for a named
 * outside call, buy with Buy(), let the loop run through Heard() and then check the popup, the
 * store's charges and the mailed boxes. Others send requests straight to the server with Ask,
 * without setting up the client's services. A plan made before StartServices() also meets the
 * calls of the start-up, so the order of the two matters. Heard() empties the list of results, so
 * a check sees what came since the last one.
 */
#include "core/enums/IAP_STATE.h"
#include "engine/base/Numbers.h"
#include "net/operations/Purchases.h"
#include "net/operations/Shops.h"
#include "platform/bridge/VRELVantorPlugin.h"
#include "platform/store/OpenReceipts.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "practice/outside/Receipt.h"
#include "tables/Tables.h"
#include "tables/rows/CADShop.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CShop.h"
#include "tests/platform/PlatformTest.h"

using namespace App::Net;
using Practice::Trick;

namespace {

constexpr int PACKAGE = 11;
constexpr char ITS_BOX[] = "621";

class Purchase : public PlatformTest {
protected:
    // Compares three records of one purchase: the server's mail, the store's charges and the
    // client's history. Charges outlast a restart, so this fits only while a test has paid once.
    void ExpectBoughtOnce() {
        EXPECT_THAT(Packages(), ElementsAre(ITS_BOX));
        EXPECT_EQ(outside.Charges(), 1);
        EXPECT_FALSE(IsBusy());
        for (const auto& payment : outside.saved.ledger) EXPECT_TRUE(payment.finished);
        EXPECT_EQ(Global::Data::User().IAPHistory()[PACKAGE]->State(), 3);
    }
    bool WasAnswered(const char* api) { return !server.journal.Answered(api).empty(); }
};

TEST_F(Purchase, AGuestBuysWatchesAndRefusesNoticesAndAllIsStillSoAfterARestart) {
    StartServices();
    ASSERT_TRUE(Manager()->isSignIn);
    const int64_t guest = Manager()->playerInfo->playerId;
    EXPECT_EQ(Manager()->productList()->front().displayPrice, "$0.99");

    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_EQ(outside.CallsOf("Analytics.sendEvent").at(0)["eventName"].Text(), "First_Purchase");

    Global::Platform().Ads->Show([&](auto result) { heard.push_back(EnumName(result)); },
                                 App::Enum::ADS_ZONE::BUFFSHOP_2X);
    ASSERT_THAT(Heard(), ElementsAre("SUCCESS"));
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 11, "golds": "10"})")->shop->TTL(), 1800);

    Manager()->setRemotePush(false, false, Hear());
    EXPECT_THAT(Heard(), ElementsAre("yes"));

    Restart();
    EXPECT_EQ(Manager()->playerInfo->playerId, guest);
    ExpectBoughtOnce();
    // The restart and the checks take a few simulated seconds, so the time left may differ from
    // 1800 by up to 5.
    EXPECT_NEAR(FetchAccount()->shops[11]->TTL(), 1800, 5);
    Manager()->getRemotePush(
        [&](bool, const auto&, const vrel::RemotePush& consent) { heard.push_back(consent.toString()); });
    EXPECT_THAT(Heard(), ElementsAre("RemotePush { isAgreeNotice = False, isAgreeNight = False }\n"));

    // The second purchase succeeds but adds no analytics event, as First_Purchase went out before
    // the restart. It must follow ExpectBoughtOnce(), which allows one charge.
    Buy(1);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_EQ(outside.CallsOf("Analytics.sendEvent").size(), 1u);
}

TEST_F(Purchase, TheKoreanGameNamesPricesInWon) {
    // Set before the start-up, which fetches the product list with its display prices.
    Global::Info().Language = "KO";
    StartServices();
    EXPECT_EQ(Manager()->productList()->front().displayPrice, "₩1,200");
}

// A point at which the game is cut off. The condition is a plain function pointer, so the lambdas
// below can capture nothing; `name` becomes part of the test's name and may hold only letters,
// digits and underscores.
struct Moment {
    const char* name;
    bool (*hasCome)(Practice::Outside&, Practice::Server&);
};
class Killed : public Purchase, public testing::WithParamInterface<Moment> {};

// Steps the first purchase up to the moment and restarts before it can report. The second Buy()
// must finish the old payment instead of starting a new one, which the single charge and the
// single box show.
TEST_P(Killed, TheNextStartDeliversOnceAndChargesOnce) {
    StartServices();
    Buy(PACKAGE);
    ASSERT_TRUE(StepUntil([&] { return GetParam().hasCome(outside, server); }));
    Restart();
    ASSERT_THAT(Packages(), IsEmpty());
    Buy(PACKAGE);
    EXPECT_THAT(Heard(2), ElementsAre("success"));
    ExpectBoughtOnce();
}

INSTANTIATE_TEST_SUITE_P(
    , Killed,
    testing::Values(Moment{"AfterPayment", [](auto& outside, auto&) { return outside.Charges() > 0; }},
                    Moment{"AfterVerification",
                           [](auto&, auto& server) { return !server.journal.Answered("_iap_verify_receipt").empty(); }},
                    Moment{"AfterTheFinish",
                           [](auto& outside, auto&) {
                               // The count is tested first, so ledger[0] is not read before there
                               // is a charge.
                               return outside.Charges() > 0 && outside.saved.ledger[0].finished;
                           }}),
    [](const auto& info) { return info.param.name; });

TEST_F(Purchase, WhatBuysNothingSaysWhyAndLeavesTheGameUsable) {
    outside.Plan("IAPV4.getProductInfo", "empty", 2);
    StartServices();
    EXPECT_EQ(Manager()->productList(), nullptr);
    // Buy() closes the connecting panel only in its callback. Here the callback stays silent, so
    // the panel must be closed some other way. Pressing the popup clears it for the next case.
    const auto expectPopup = [&](const std::string& text, double seconds = 1) {
        Buy(PACKAGE);
        EXPECT_THAT(Heard(seconds), IsEmpty());
        EXPECT_THAT(Popup(), testing::StartsWith(Util::UIText(text)));
        EXPECT_FALSE(IsBusy()) << text;
        PressPopup();
    };
    expectPopup("UI_POPUP_GOOGLE_LOGIN_NEED_TEXT");

    // "later" stands last because its payment stays open until the Buy() after the loop completes
    // it.
    const std::pair<const char*, const char*> cases[]{{"cancel", "__iap_user_cancel"},
                                                      {"network", "__iap_user_cancel"},
                                                      {"silent", "__iap_user_cancel"},
                                                      {"no-market", "UI_POPUP_GOOGLE_LOGIN_NEED_TEXT"},
                                                      {"unsupported", "This device has no store."},
                                                      {"later", "The payment is not complete yet."}};
    for (const auto& [outcome, text] : cases) {
        outside.Plan("IAPV4.purchase", outcome);
        // A silent store is given up after PATIENCE seconds, so that case waits one second longer.
        // The std::string makes this compare text, not pointers.
        expectPopup(text, outcome == std::string("silent") ? VRELVantorPlugin::PATIENCE + 1 : 1);
    }
    EXPECT_FALSE(WasAnswered("_iap_verify_receipt"));

    // The payment that was put off comes through.
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    ExpectBoughtOnce();
}

TEST_F(Purchase, OneThatTheStoreHasNotClosedDoesNotBarTheNext) {
    StartServices();
    // The store fails to close the first payment. The second Buy() must still be charged anew
    // instead of taking up the old one, so the charges go 1, 2 and two boxes arrive.
    outside.Plan("IAPV4.transactionFinish", "network");
    for (int bought = 1; bought <= 2; ++bought) {
        Buy(PACKAGE);
        EXPECT_THAT(Heard(), ElementsAre("success"));
        EXPECT_EQ(outside.Charges(), bought);
    }
    EXPECT_THAT(Packages(), ElementsAre(ITS_BOX, ITS_BOX));
}

TEST_F(Purchase, OnlyAStoreThatHasLookedSaysThatNothingWasPaid) {
    StartServices();
    // Planned after the start-up, so that its calls do not use the answers up. With the restore
    // failing, the client cannot tell whether the postponed payment went through, and the popup
    // must say so instead of claiming that nothing was paid.
    outside.Plan("IAPV4.purchase", "later");
    outside.Plan("IAPV4.restore", "network", 2);
    for (int attempt = 0; attempt < 2; ++attempt) {
        if (attempt > 0) PressPopup();
        Buy(PACKAGE);
        EXPECT_THAT(Heard(), IsEmpty());
    }
    EXPECT_EQ(Popup(), Util::UIText("UI_PURCHASE_UNKNOWN"));
    EXPECT_FALSE(IsBusy());
}

TEST_F(Purchase, ARefusedVerificationKeepsThePaymentForTheNextTry) {
    StartServices();
    // The store has charged by the time the server refuses. The second Buy() has to send the same
    // payment again, so ExpectBoughtOnce() still finds one charge.
    server.mischief.Plan("_iap_verify_receipt", Trick::Refuse("__not_existed_goods"));
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(Popup(), Util::UIText("__not_existed_goods"));
    EXPECT_FALSE(IsBusy());
    TakeErrors();

    outside.zone = "REAL";
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_EQ(server.journal.Answered("_iap_verify_receipt").back().Field("isRealVerify"), "true");
    ExpectBoughtOnce();
}

TEST_F(Purchase, AnAlteredForeignOrRepeatedReceiptDeliversNothing) {
    const Practice::Receipt receipt{Table::Reader().Billing[PACKAGE].Google(), "7"};
    const auto verify = [](const std::string& text, int product = PACKAGE) {
        return Ask<IapVerifyReceipt>(Make<IapVerifyReceipt::Req>(product, text, false, false));
    };
    const auto end = [](const std::string& tid) {
        return Ask<IapEndProcess>(Make<IapEndProcess::Req>(PACKAGE, tid))->result;
    };
    const auto check = [&] {
        return Ask<IapReceiptCheck>(
                   Text::Format(R"({{"productID": {0}, "byPassInfo": "{1}"}})", PACKAGE, receipt.Signed()))
            ->check;
    };

    // In turn: a number altered after signing, a signature made with another key, and a good
    // receipt presented for product 8. None gets an iap, and a transaction id fetched without a
    // verified receipt cannot be ended.
    EXPECT_FALSE(verify(Text::Replace(receipt.Signed(), "|7|", "|8|"))->iap);
    EXPECT_FALSE(verify(receipt.Signed("another key"))->iap);
    EXPECT_FALSE(verify(receipt.Signed(), 8)->iap);
    EXPECT_NE(end(Ask<IapGetTransID>(Make<IapGetTransID::Req>(PACKAGE))->iap->Tid()), "success");
    EXPECT_THAT(Packages(), IsEmpty());

    // The check stays false until the transaction is ended. Verifying again returns the same id,
    // so an interrupted client can repeat that step, while a second end is refused and leaves one
    // box.
    const std::string tid = verify(receipt.Signed())->iap->Tid();
    EXPECT_FALSE(check());
    EXPECT_EQ(end(tid), "success");
    EXPECT_TRUE(check());
    EXPECT_EQ(verify(receipt.Signed())->iap->Tid(), tid);
    EXPECT_EQ(end(tid), "__iap_already_receive");
    EXPECT_THAT(Packages(), ElementsAre(ITS_BOX));

    // From here on the requests come from a new account. The receipt is already the first
    // account's, so it is refused and the new mailbox stays empty.
    Global::Info().SaveUserKey(Ask<DeviceLogin>()->userKey);
    EXPECT_FALSE(verify(receipt.Signed())->iap);
    EXPECT_THAT(Packages(), IsEmpty());
}

TEST_F(Purchase, EveryProductDeliversSomething) {
    StartServices();
    server.Edit([](Practice::Player& player) { player.account->partyLv = 10; });
    for (const auto product : Table::Reader().Billing.Values()) {
        // Calls Purchase() directly because Buy() drops the server's reply. A success whose reply
        // is empty or lists no reward is noted as "nothing" and fails the check.
        Global::Data::User().Purchase(product.ProductID(),
                                      [&](const std::string& result, const std::string& reply, const auto&) {
                                          IapEndProcess::Ack ack;
                                          if (!reply.empty()) Json::DecodeInto(reply, ack);
                                          heard.push_back(ack.rewardList.empty() ? "nothing" : result);
                                      });
        EXPECT_THAT(Heard(), ElementsAre("success")) << product.ProductID();
    }
}

TEST_F(Purchase, TheMailOfEveryProductIsClaimedOnceWithAllThatItNames) {
    StartServices();
    for (const auto [id, product] : Table::Reader().Billing) {
        Buy(id);
        ASSERT_THAT(Heard(), ElementsAre("success")) << id;
        for (const auto list = Ask<InBoxList>(); const auto& mail : list->iList) {
            // Mails claimed in earlier rounds are no longer waiting, so a round claims only the
            // new ones.
            if (mail->state != Practice::Mailbox::WAITING) continue;
            const std::string claim = Text::Format(R"({{"gid": {0}, "bEntire": 0}})", mail->gid);
            const auto claimed = Ask<InBoxAccept>(claim);
            ASSERT_EQ(claimed->result, "success") << id;
            EXPECT_EQ(claimed->rewardList.at(0)->items.size(), mail->items.size()) << id;
            EXPECT_EQ(Ask<InBoxAccept>(claim)->result, "__not_existed_reward") << id;
        }
    }
    // Without any mail the inner loop would have checked nothing, and the test would pass for no
    // reason.
    EXPECT_FALSE(Packages().empty());
}

TEST_F(Purchase, TheSecondStoreGivesPricesAndEndsAPaymentByItself) {
    StartServices(3);
    EXPECT_EQ(Platform::IAPBase::Meta().At(Table::Reader().Billing[PACKAGE].ProductCode()).localizedPrice, 3900);
    for (const char* outcome : {"cancel", "error"}) {
        outside.Plan("OneStore.requestPayment", outcome);
        Buy(PACKAGE);
        EXPECT_THAT(Heard(), IsEmpty());
        EXPECT_FALSE(IsBusy()) << outcome;
    }
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    ExpectBoughtOnce();
}

TEST_F(Purchase, APaymentThatTheServerHearsOfLateNeverOpensAgain) {
    StartServices(3);
    outside.Plan("OneStore.requestPayment", "slow");
    // The second attempt must recognise the open payment and name the product in a popup again
    // instead of requesting another one; the single requestPayment call at the end proves it.
    for (int attempt = 0; attempt < 2; ++attempt) {
        Buy(PACKAGE);
        EXPECT_THAT(Heard(15), IsEmpty());
        EXPECT_FALSE(IsBusy());
        EXPECT_THAT(Popup(), testing::HasSubstr(Table::Reader().Billing[PACKAGE].ProductName()));
        PressPopup();
    }
    // The attempts took 2 * (15 + 0.3 + 0.3) = 31.2 seconds, so about 71 have passed after this,
    // enough for the late news to reach the server.
    Loop::Run(40);
    Restart(3);
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_EQ(outside.CallsOf("OneStore.requestPayment").size(), 1u);
    ExpectBoughtOnce();
}

TEST_F(Purchase, WhatWasPaidAsTheGameEndedIsOfferedOnceTheServerKnows) {
    StartServices(3);
    outside.Plan("OneStore.requestPayment", "slow");
    Buy(PACKAGE);
    ASSERT_TRUE(StepUntil([&] { return outside.Charges() > 0; }));
    Restart(3);
    const auto isOffered = [] {
        Platform::OpenReceipts::Fetch();
        Loop::Run(1);
        return Platform::OpenReceipts::Of(Table::Reader().Billing[PACKAGE].Google()) != nullptr;
    };
    EXPECT_FALSE(isOffered());
    Practice::Server unvisited({});  // of a game that ends before anybody has signed in
    // For 60 seconds the store's news can only go to a server without accounts. It must be kept
    // and sent again, because the real server is back for just 2 seconds before the next look. The
    // pointer is set back before `unvisited` goes out of scope.
    outside.server = &unvisited;
    Loop::Run(60);
    outside.server = &server;
    Loop::Run(2);
    EXPECT_TRUE(isOffered());
    Buy(PACKAGE);
    EXPECT_THAT(Heard(), ElementsAre("success"));
    EXPECT_FALSE(isOffered());
    ExpectBoughtOnce();
}

TEST_F(Purchase, ALatePaymentIsThePayersAlsoWhenSomebodyElsePlaysByThen) {
    StartServices(3);
    outside.Plan("OneStore.requestPayment", "slow");
    Buy(PACKAGE);
    ASSERT_TRUE(StepUntil([&] { return outside.Charges() > 0; }));
    // The payer's account is read on the server itself, because the login below brings in another
    // player while the payment is still on its way.
    const auto* payer = server.accounts->Find(ParseInt64(Global::Data::User().Uid()));
    Ask<DeviceLogin>();
    Loop::Run(61);
    EXPECT_EQ(payer->player->account->iapHistory[PACKAGE]->State(), App::Enum::IAP_STATE::VERIFIED);
}

TEST_F(Purchase, TheLanternFitterLiftsAllLanternsAndPaysBackWhatTheirLevelsCost) {
    // Lantern 1 starts below level 10 and lantern 2 above it: the product must raise the first and
    // leave the second at 12.
    server.Edit([](Practice::Player& player) {
        player.account->partyLv = 5;
        for (const auto& [lantern, level] : {std::pair(1, 3), {2, 12}}) {
            player.account->shops.Add(lantern, Make<Shop>(lantern));
            player.account->shops[lantern]->SetLevel(level);
        }
    });
    StartServices();
    Buy(601);
    ASSERT_THAT(Heard(), ElementsAre("success"));

    std::vector<int> levels, diamonds;
    const auto account = FetchAccount();
    for (int lantern = 1; lantern <= 8; ++lantern) levels.push_back(account->shops[lantern]->Level());
    EXPECT_THAT(levels, ElementsAre(10, 12, 10, 10, 10, 10, 10, 10));
    const auto mails = Ask<InBoxList>();
    for (const auto& item : mails->iList.at(0)->items) diamonds.push_back(item->count);
    // Levels cost 10, 15, 20 and so on, 5 more each time. Three make 45; ten make 10 * 10 + 5 * (0
    // + 1 + ... + 9) = 325. Lantern 2 is paid back for ten of its twelve levels, so the first item
    // counts 45 + 325 = 370.
    const int ofThree = 10 + 15 + 20, ofTen = 10 * 10 + 5 * 45;
    EXPECT_THAT(diamonds, ElementsAre(ofThree + ofTen, 100));
}

TEST_F(Purchase, TheBuffShopChargesDiamondsAndKeepsTheCoolDown) {
    // 15 diamonds pay for good 12 once but not twice. The repeat of good 13 is refused as INVALID,
    // for its cool-down and not for lack of means.
    server.Edit([](Practice::Player& player) { player.SetBalance(App::Enum::ASSET::DIAMOND, 15); });
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 12})")->shop->TTL(), 3600);
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 12})")->result, Practice::NOT_ENOUGH);
    EXPECT_TRUE(Ask<ShopBuyGoods>(R"({"idx": 13, "golds": "10"})")->shop->golds);
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 13, "golds": "10"})")->result, Practice::INVALID);
}

TEST_F(Purchase, AnEventLowersWhatTheBuffShopCharges) {
    constexpr int HALF_PRICE_OF_12 = 1, STORE_EVENT = 3;
    // Half the price, rounded up: 15 would give 8. The balance is exactly this, so the purchase
    // fails unless the event lowers the price.
    const int price = (Table::Reader().Shop[12].PriceInit() + 1) / 2;
    const auto event = Make<EventItem>();
    event->category = STORE_EVENT;
    event->value = HALF_PRICE_OF_12;
    event->end = server.Now() + 60;
    server.Edit([&](Practice::Player& player) {
        player.SetBalance(App::Enum::ASSET::DIAMOND, price);
        player.world.Page<Practice::EventNotes>().Announce(event);
    });
    EXPECT_EQ(Ask<ShopBuyGoods>(R"({"idx": 12})")->result, "success");
}

TEST_F(Purchase, AFreeBoxOpensAgainOnlyAfterItsCoolDownAndOnlyAtItsLevels) {
    const auto opened = Ask<OpenAdFreeBox>(R"({"adShopIdx": 1})");
    EXPECT_FALSE(opened->rewardList.empty());
    EXPECT_EQ(FetchAccount()->adFreeBoxes[1]->date, opened->nowDate);
    EXPECT_EQ(Ask<OpenAdFreeBox>(R"({"adShopIdx": 1})")->result, Practice::INVALID);
    EXPECT_EQ(Ask<OpenAdFreeBox>(R"({"adShopIdx": 7})")->result, Practice::NOT_OWNED);
    // Moves the clock to the very end of the cool-down, when the box must already open.
    server.MoveClock(Table::Reader().ADShop[1].Cooltime());
    EXPECT_EQ(Ask<OpenAdFreeBox>(R"({"adShopIdx": 1})")->result, "success");
}

}  // namespace
