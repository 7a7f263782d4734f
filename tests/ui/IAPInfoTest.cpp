/*
 * Checks which purchases the view lists: those without a sale window, those bought inside their
 * window and those still in state 2.
 */
#include "ui/views/IAPInfo.h"

#include <gmock/gmock.h>

#include "core/time/CUtils.h"
#include "tests/support/UserTest.h"

using PurchaseStates = UserTest;

TEST_F(PurchaseStates, AProductOfASaleWindowCountsInsideItOrWhileUndelivered) {
    std::vector<std::string> rows{
        R"({"ProductID": 1, "Google": "1", "SaleType": 1})",
        R"({"ProductID": 2, "Google": "2", "SaleType": 4, "SaleStart": "soon", "SaleEnd": "2027-01-02 00:00:00"})"};
    for (const int id : {3, 4, 5})
        rows.push_back(Text::Format(
            R"({{"ProductID": {0}, "Google": "{0}", "SaleType": 4, "SaleStart": "2027-01-01 00:00:00", "SaleEnd": "2027-01-02 00:00:00"}})",
            id));
    TestTables::UseOnly({{"Billing", "[" + Text::Join(rows, ",") + "]"}});

    // Product 2 has a start that is no date, and 6 has no Billing row, so both drop out. The
    // window includes its start and excludes its end: 3 counts, 4 does not. Product 5 is a week
    // late but stays.
    const std::tuple<int, int, int> purchases[]{{1, 0, 9}, {2, 3, 1}, {3, 3, 1}, {4, 3, 2}, {5, 2, 9}, {6, 3, 1}};
    for (const auto& [product, state, day] : purchases) {
        const auto entry = Make<App::Net::IAP>(product);
        entry->_s = state;
        entry->_d = LocalTime::FromSeconds(Global::CUtils::ToSecs(LocalTime(2027, 1, day)));
        user.IAPHistory().Add(product, entry);
    }
    EXPECT_THAT(Make<App::UI::IAPInfo>()->Keys(), testing::ElementsAre(1, 3, 5));
}
