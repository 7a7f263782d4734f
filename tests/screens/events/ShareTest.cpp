/*
 * Checks how long the offer to share stays away after each of its two refusals, by asking before
 * and after a day of real time has passed.
 */
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"

namespace {

class ShareTest : public ServerTest {
protected:
    ShareTest() { Global::Data::User().Init(account); }

    static bool IsOffered() { return Global::UI::Panel().CheckFacebook(App::UI::ShareOpening::PARTY_LV, 2, 3); }
    static void Refuse(const std::string& button) {
        Global::UI::Panel().ShowPanel(App::UI::ShareOpening{.partyLevel = 3});
        Loop::Run(1);
        NodePath(button).Shown().at(0)->Send("OnClick");
        Loop::Run(1);
        EXPECT_FALSE(Global::UI::Panel().IsOpen(App::Enum::UI_PANEL::FACEBOOK_SHARE_PANEL));
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
};

TEST_F(ShareTest, TheTwoRefusalsLastAsLongAsTheirCaptionsSay) {
    EXPECT_TRUE(IsOffered());
    // This refusal lapses after 86400 seconds, which is one day; the other one still holds after
    // the same time. The captions decide, not the names of the nodes.
    Refuse("GONeverSee");  // "Not today"
    EXPECT_FALSE(IsOffered());
    Time::PassRealTime(86400);
    EXPECT_TRUE(IsOffered());
    Refuse("GOOneDay");  // "Never ask again"
    Time::PassRealTime(86400);
    EXPECT_FALSE(IsOffered());
}

}  // namespace
