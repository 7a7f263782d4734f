/*
 * Buys the gold fever product with signed practice receipts and checks on which days free diamonds
 * come with it. A purchase takes two requests, since IapEndProcess needs the Tid that
 * IapVerifyReceipt returned.
 */
#include "model/rules/Fevers.h"
#include "net/operations/Purchases.h"
#include "practice/outside/Receipt.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tests/support/ServerTest.h"

using namespace App::Net;
using App::Enum::REWARD_TYPE;

namespace {

TEST_F(ServerTest, GoldFeverComesWithABonusWhileThatIsOnOffer) {
    constexpr int64_t DAY = 86400;
    static constexpr int FEVER = App::Data::GOLD_FEVER;
    int payments = 0;
    const auto pay = [&] {
        server.MoveClock(60);
        const std::string& product = Table::Reader().Billing[FEVER].Google();
        // The payment number goes up with every call, so no two receipts are alike.
        return Practice::Receipt{product, std::to_string(++payments)}.Signed();
    };
    const auto hasBonus = [](const std::string& receipt) {
        const auto sale = Ask<IapVerifyReceipt>(Make<IapVerifyReceipt::Req>(FEVER, receipt, false, false));
        const auto end = Ask<IapEndProcess>(Make<IapEndProcess::Req>(FEVER, sale->iap->Tid()));
        return std::ranges::any_of(end->rewardList, [](const auto& item) {
            return item->type == static_cast<int>(REWARD_TYPE::FREE_DIAMOND);
        });
    };
    EXPECT_FALSE(hasBonus(pay()));
    server.MoveClock(38 * DAY);
    EXPECT_FALSE(hasBonus(pay())) << "the offer is over";
    // The days add up: the offer is closed after 38 days and open after 69. The last purchase
    // follows a minute later and gets no second bonus.
    server.MoveClock(31 * DAY);
    EXPECT_TRUE(hasBonus(pay()));
    EXPECT_FALSE(hasBonus(pay())) << "none has run out";
}

}  // namespace
