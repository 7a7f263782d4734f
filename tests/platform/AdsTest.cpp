/*
 * Plays reward videos with planned outcomes and checks what the caller, the screen behind and the
 * next load notice of them. A test plans, asks for a video and lets the loop run until the result
 * is in. Plans are used up in order, so each has to be made before the call it is meant for.
 */
#include "platform/Screens.h"
#include "tables/Tables.h"
#include "tests/platform/PlatformTest.h"

using App::Enum::ADS_ZONE;

namespace {

class Videos : public PlatformTest {
protected:
    // Takes the place of the screen behind the video and counts how often it is told to go on.
    struct Mine : Object, Platform::PausedForAdScreen {
        void Resume() override { ++resumed; }
        int resumed = 0;
    };

    Videos() {
        Panels().screens[UI_PANEL::MINE_DEFENCE_MAIN_PANEL] = mine;
        Panels().Show(UI_PANEL::MINE_DEFENCE_MAIN_PANEL);
    }

    void Show(ADS_ZONE zone = ADS_ZONE::MINEDEFENSE_ITEM) {
        Global::Platform().Ads->Show([this](auto result) { heard.push_back(EnumName(result)); }, zone);
    }
    size_t Loads() const { return outside.CallsOf("Ads.load").size(); }

    Ref<Mine> mine = Make<Mine>();
};

TEST_F(Videos, TheCallerHearsOnceHoweverItEnds) {
    StartServices();
    const std::pair<const char*, const char*> cases[]{{"watch", "SUCCESS"}, {"late-reward", "SUCCESS"},
                                                      {"early", "SKIPPED"}, {"fail", "SKIPPED"},
                                                      {"long", "SUCCESS"},  {"silent", "SKIPPED"}};
    for (const auto& [outcome, result] : cases) {
        SCOPED_TRACE(outcome);
        const size_t loads = Loads();
        outside.Plan("Ads.show", outcome);
        Show();
        EXPECT_TRUE(IsBusy());
        // 35 seconds are enough even for the silent video, which ends as SKIPPED.
        EXPECT_THAT(Heard(35), ElementsAre(result));
        EXPECT_FALSE(IsBusy() || Manager()->isAds);
        EXPECT_EQ(std::exchange(mine->resumed, 0), 1);
        // A show uses its video up, so one load has to follow, whatever the outcome.
        EXPECT_EQ(Loads(), loads + 1);
    }
    EXPECT_EQ(Global::Info().NextOffLimit, Table::ConstInt("Offline_Delay"));
}

TEST_F(Videos, WithoutAVideoTheCallerFailsAndOneLoadBegins) {
    outside.Plan("Ads.load", "fail", 5);
    StartServices();
    Show();
    Show();
    EXPECT_THAT(Heard(), ElementsAre("FAILED", "FAILED"));
    EXPECT_EQ(Popup(), Util::UIText("UI_ETC_098"));
    EXPECT_FALSE(IsBusy());
    // Five planned failures and one load that succeeds; the next Show plays what that one brought.
    EXPECT_EQ(Loads(), 6u);
    Show();
    EXPECT_THAT(Heard(), ElementsAre("SUCCESS"));
}

TEST_F(Videos, AFailedLoadDoesNotResumeABattleBehindAVideo) {
    StartServices();
    // Planned once the services have their first video, so it hits a later load.
    outside.Plan("Ads.load", "fail");
    outside.Plan("Ads.show", "watch");
    outside.Plan("Ads.show", "long");
    Show(ADS_ZONE::ATTEND);
    ASSERT_THAT(Heard(0.2), ElementsAre("SUCCESS"));
    mine->resumed = 0;

    // The long video is still up after 20 seconds, so a Resume before that would come too early.
    Show();
    EXPECT_THAT(Heard(20), IsEmpty());
    EXPECT_EQ(mine->resumed, 0);
    EXPECT_THAT(Heard(15), ElementsAre("SUCCESS"));
    EXPECT_EQ(mine->resumed, 1);
}

TEST_F(Videos, EachPlacementHasItsSlot) {
    StartServices();
    const std::pair<int, const char*> cases[]{{0, "lucky"}, {1, "kingdom"},  {2, "shop"},    {10, "shop"},
                                              {11, "mine"}, {12, "default"}, {-1, "default"}};
    for (const auto& [zone, slot] : cases) {
        Show(static_cast<ADS_ZONE>(zone));
        Loop::Run(1);
        EXPECT_THAT(outside.CallsOf("Ads.show").back()["unit"].Text(), testing::EndsWith(slot)) << zone;
    }
}

}  // namespace
