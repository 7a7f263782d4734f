/*
 * Checks that two open payments for one product are claimed one after the other. One is paid here
 * but refused by the server, the other is verified straight at the server as if from another
 * device.
 */
#include "core/enums/IAP_STATE.h"
#include "net/operations/Purchases.h"
#include "platform/store/OpenReceipts.h"
#include "practice/outside/Receipt.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tests/platform/PlatformTest.h"

namespace {

class TwoPayments : public PlatformTest {};

TEST_F(TwoPayments, ForOneProductAreBothClaimed) {
    constexpr int PACKAGE = 11;
    StartServices();
    server.mischief.Plan("_iap_verify_receipt", Practice::Trick::Refuse("__not_saved"));
    Buy(PACKAGE);
    Heard();
    TakeErrors();
    const Practice::Receipt elsewhere{Table::Reader().Billing[PACKAGE].Google(), "7"};  // of another device
    Ask<App::Net::IapVerifyReceipt>(Make<App::Net::IapVerifyReceipt::Req>(PACKAGE, elsewhere.Signed(), false, false));
    Restart();
    Platform::OpenReceipts::Fetch();
    Loop::Run(1);
    // Each Buy() takes up one open payment, so the boxes go 1, 2 without a new charge. After the
    // first claim the history must still say VERIFIED, or the second payment would be lost behind
    // a delivered one.
    for (const size_t claimed : {1, 2}) {
        EXPECT_EQ(Global::Data::User().IAPHistory()[PACKAGE]->State(), App::Enum::IAP_STATE::VERIFIED);
        Buy(PACKAGE);
        EXPECT_THAT(Heard(), ElementsAre("success"));
        EXPECT_EQ(Packages().size(), claimed);
    }
    EXPECT_EQ(Global::Data::User().IAPHistory()[PACKAGE]->State(), App::Enum::IAP_STATE::DELIVERED);
    EXPECT_EQ(outside.Charges(), 1);
}

}  // namespace
