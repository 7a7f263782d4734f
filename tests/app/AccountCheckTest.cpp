/*
 * Checks that ShowsAccount matches planets by mapID and not by their order.
 */
#include "app/AccountCheck.h"

#include "model/user/User.h"
#include "tests/support/ServerTest.h"

namespace {

TEST_F(ServerTest, PlanetsAreComparedByTheirMap) {
    Arrange([](Practice::Player& player) {
        for (const int mapId : {2, 3}) {
            const auto planet = player.account->maps.emplace_back(Make<App::Net::Account::Map>());
            planet->mapID = mapId;
            planet->reborn = Make<App::Net::Account::Reborn>();
        }
    });
    const auto loaded = FetchAccount();
    // Encoded before the list is reversed and changed, so it keeps the order and counts as
    // fetched.
    const std::string stored = Json::Encode(loaded);
    Global::Data::User().Init(loaded);
    std::ranges::reverse(loaded->maps);  // the first was entered again
    EXPECT_EQ(ShowsAccount(stored).found, "both have the same");
    // A real difference on one planet must still be found.
    loaded->maps[0]->reborn->count = 9;
    EXPECT_FALSE(ShowsAccount(stored).holds);
}

}  // namespace
