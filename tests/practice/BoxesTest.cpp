/*
 * Checks that changing boxes is refused for a bad count, too few boxes or too little of the asset,
 * and that a proper change takes both.
 */
#include <gtest/gtest.h>

#include "net/operations/Shops.h"
#include "tables/rows/CChangeableBox.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

TEST_F(ServerTest, ABoxIsChangedForItsPrice) {
    const auto row = Table::Reader().ChangeableBox.Values().at(0);
    const auto change = [&](int count) {
        return Ask<ChangeBox>(Text::Format(R"({{"changebleBoxTableIndex": {0}, "count": {1}}})", row.Index(), count));
    };
    // Three boxes but the price of two: 4 fails for want of boxes, 3 for want of the asset. The
    // refusals must take nothing, or the change of 2 would not succeed.
    Arrange([=](Player& player) {
        player.GrantBox(row.BoxDefault(), 3);
        player.Give(static_cast<ASSET>(row.AssetForOpen()), 2 * row.AssetAmount());
    });
    Check({{change(0)->result, INVALID}, {change(4)->result, NOT_ENOUGH}, {change(3)->result, NOT_ENOUGH}});
    const auto ack = change(2);
    EXPECT_EQ(std::tuple(ack->remainBoxCount, ack->changedBoxCount, ack->asset->value), std::tuple(1, 2, "0"));
    EXPECT_EQ(FetchAccount()->boxInven[row.BoxChanged()], 2);
}

}  // namespace
