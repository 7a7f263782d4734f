/*
 * Builds the menu of places from its template and checks when each place opens and when the duels
 * show their dot. The tests write the party level, returns, league and tickets straight into the
 * user and then ask the group to update. One group serves all cases, so the tiles must follow
 * changed data without being rebuilt.
 */
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/menu/OpenMenuPanelContentsGroup.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

class Places : public ServerTest {
protected:
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
};

// Mine, cave, kingdom, duels, dungeon and guild, in this order.
TEST_F(Places, OpenByPartyLevelLeagueAndTheFirstReturn) {
    user.Init(account);
    const auto group =
        Instantiate("UI/OpenMenuPanel", Global::UI::Panel().UIRoot())->GetBelow<OpenMenuPanelContentsGroup>();
    // A place may have more than one condition. At level 3 the guild has passed its level and asks
    // for the first return next, while the duels still name level 3 because the league is 0.
    const struct {
        int level, returns, league;
        std::vector<std::string> shown;
    } cases[] = {
        {1,
         0,
         0,
         {"Party level 3", "Party level 4", "Party level 2", "Party level 3", "First return", "Party level 2"}},
        {3, 0, 0, {"2/2", "Party level 4", "5/5", "Party level 3", "First return", "First return"}},
        {9, 1, 3, {"2/2", "2/2", "5/5", "5/5", "5/5", ""}},
    };
    for (const auto& each : cases) {
        user.data->partyLv = each.level;
        user.ScenarioReborn()->count = each.returns;
        user.PvP()->league = each.league;
        group->UpdateUI();
        std::vector<std::string> shown;
        for (const Ref<Node>& tile : group->GetNode()->Children()) {
            // The lock decides which label is read, so one list can hold both reasons and ticket
            // counts. The open guild has an empty text.
            const bool isLocked = tile->FindBelow("lockedObj")->IsActive();
            shown.push_back(tile->FindBelow(isLocked ? "labelLocked" : "labelTicket")->Get<Label>()->GetText());
        }
        EXPECT_EQ(shown, each.shown);
    }
}

TEST_F(Places, TheDuelDotStaysOutOnceItWasSeenUntilATicketIsUsed) {
    user.Init(account);
    const auto group =
        Instantiate("UI/OpenMenuPanel", Global::UI::Panel().UIRoot())->GetBelow<OpenMenuPanelContentsGroup>();
    for (const Ref<Node>& tile : group->GetNode()->Children()) tile->SetActive(true);
    user.PvP()->league = 3;
    group->UpdateUI();
    EXPECT_TRUE(group->UpdatePvPDot());
    // Hiding the dot is what marks it as seen; the updates after it must not bring it back.
    group->PvPDot()->SetActive(false);  // as the duels' lobby does
    EXPECT_FALSE(group->UpdatePvPDot());
    EXPECT_FALSE(group->UpdatePvPDot());
    // Spending a ticket does not yet light the dot. It returns once a ticket has been added again.
    user.PvPTicket()->AddTicket(-1);
    EXPECT_FALSE(group->UpdatePvPDot());
    user.PvPTicket()->AddTicket(1);
    EXPECT_TRUE(group->UpdatePvPDot());
}

}  // namespace
