/*
 * Follows a mission under way: the sums and diary lines first, then the panel that calls a party
 * home and shows its result. The first test needs no panel and takes its cases from a table. The
 * Homecoming tests start with two equal missions and a guild mission just short of its goal, so
 * one return can finish both. They compare the labels with the account and with the requests the
 * server has answered.
 */
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "screens/missions/MissionPanel.h"
#include "screens/missions/progress/MissionDiary.h"
#include "screens/missions/progress/MissionInProgressPanel.h"
#include "tests/screens/missions/MissionScreens.h"
#include "tests/support/Cases.h"
#include "ui/helpers/Formats.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using testing::ElementsAre;

using Diary = MissionScreens;

TEST_F(Diary, TellsHowFarThePartyIs) {
    for (const Cases::Case& c : Cases::Read("mission-progress.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"CONST", "Mission", "MissionText"});
        Mission mission;
        mission.missionTableIndex = c.Int("mission");
        mission.maximumCharacterParticipation = c.Int("places");
        mission.missionInfo = Make<Mission::MissionInfo>();
        mission.missionInfo->performancePerMin = ParseFloat(c["performance"]);
        // The start is counted back from now, so the elapsed time of the case holds whatever the
        // clock says.
        mission.missionInfo->begin = Global::Utils().Secs() - c.Int("elapsed");
        const MissionUtil::Progress progress(mission);
        EXPECT_EQ(progress.chances, c.Int("chances"));
        EXPECT_EQ(progress.share, ParseFloat(c["bar"]));
        EXPECT_EQ(Util::ConvertSecToTimeString(progress.seconds, 1), c["clock"]);
        EXPECT_EQ(MissionDiary::Of(mission, progress).back().text, c["line"]);
    }
}

// Two hours under way with 30 a minute and a find every 3600: one chance has brought nothing, the other one stones. The
// guild's mission needs no more than that.
class Homecoming : public MissionScreens {
protected:
    Homecoming() {
        const std::string mission = Text::Format(
            R"({{"missionTableIndex": 1008, "maximumCharacterParticipation": 2, "state": 2, "charBonusTableIndex": 1, "missionInfo": {{
                "begin": {0}, "characters": [1002, 1003], "performancePerMin": 60,
                "rewardList": [null, {{"type": 1, "count": 30}}, {{"type": 1, "count": 500}}]}}}})",
            server.Now() - 7200);
        // The same text twice becomes missions 1 and 2, alike but for their index.
        Post({mission, mission});
        // This answer is dropped. The request is made so that the server has guild missions,
        // because the next step reaches for the first of them.
        Ask<App::Net::GuildMissionList>();
        Prepare([](Player& player) { Practice::Guilds::In(player).ById(1).missions[0]->curProgress = 9'999; });
        // Asked again after the edit, so that the client knows the progress of 9999.
        user.SetGuildMissions(Ask<App::Net::GuildMissionList>()->guildMissionList);
        Open(MISSION_PANEL);
    }

    void CallHome(int64_t mission) {
        Open(MissionInProgressPanel::Opening{mission});
        // Of the three entries only the 30 is listed: the null brought nothing, and the 500
        // belongs to a chance still to come.
        EXPECT_THAT(Read("Info/rewardGrid/*/label"), ElementsAre("x30"));
        Click("buttonReturn");
        // A second click on purpose: the mission must still be ended by a single request.
        Click("buttonReturn");
        Settle();
    }
};

TEST_F(Homecoming, ShowsWhatTheAccountHasReceived) {
    const auto before = user.Assets()[ASSET::STONE]->Value();
    CallHome(1);
    EXPECT_EQ(server.journal.Answered("_solo_mission_end").size(), 1u);
    EXPECT_EQ(user.Assets()[ASSET::STONE]->Value(), before + 30);
    EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(SHORT_TIME_PANEL); }, 5));  // the guild's mission is done
    Loop::Run(4);
    // The last entry, +240, comes with the guild's mission; it is missing in the next test, where
    // the guild list is refused.
    EXPECT_THAT(Read("Result/rewardGrid/*/label"), ElementsAre("x30", "x240", "+240"));
    EXPECT_EQ(NodePath("Place*").Shown().size(), 2u);
    // Two were posted and one has ended, so 2 - 1 + 5 makes 6.
    EXPECT_EQ(user.Missions().size(), 6u);  // with five new ones
}

TEST_F(Homecoming, IsNotHeldUpByTheGuild) {
    // Planned after the fixture has fetched its own lists, so the refusal meets the request that
    // follows the return.
    server.mischief.Plan("_guild_mission_list", Practice::Trick::Refuse("__not_saved"));
    CallHome(2);
    Loop::Run(5);
    EXPECT_THAT(Read("Result/rewardGrid/*/label"), ElementsAre("x30", "x240"));
    Click("buttonClose2");
    Loop::Run(1);
    EXPECT_FALSE(panels.IsOpen(MISSION_IN_PROGRESS_PANEL));
}

TEST_F(Homecoming, ShowsAllWhoWereAway) {
    const std::string heroes = "1001, 1002, 1003, 1006, 1004";
    std::vector<std::string> missions;
    for (int party = 1; party <= 5; ++party)
        missions.push_back(Text::Format(
            R"({{"missionTableIndex": 1008, "maximumCharacterParticipation": {0}, "state": 2, "charBonusTableIndex": 1, "missionInfo": {{
                "begin": {1}, "characters": [{2}], "performancePerMin": 1, "rewardList": []}}}})",
            party, server.Now() - 7200, heroes.substr(0, 6 * party - 2)));
    Post(missions);
    for (int party = 1; party <= 5; ++party) {
        Open(MissionInProgressPanel::Opening{party});
        Click("buttonReturn");
        Settle();
        Loop::Run(5);
        EXPECT_EQ(NodePath("Place*").Shown().size(), party);
        Click("buttonClose2");
        Loop::Run(1);
        EXPECT_FALSE(panels.IsOpen(MISSION_IN_PROGRESS_PANEL));
    }
}

TEST_F(Homecoming, HasToWait) {
    // Ten seconds short of the 1800 at which the return opens. Only the start of the clock text is
    // compared, since the seconds left depend on how long the panel took to open.
    user.GetMission(1)->missionInfo->begin = Global::Utils().Secs() - 1790;
    Open(MissionInProgressPanel::Opening{1});
    Click("buttonReturn");
    EXPECT_THAT(Read("buttonReturn/labelCost"), ElementsAre(testing::StartsWith("Possible in 00:0")));
    // The next mission has been away for two hours and shows no wait. With two missions, another
    // click leads back to the first.
    Click("buttonNext");
    EXPECT_FALSE(Shows("buttonReturn/labelCost"));
    Click("buttonNext");
    EXPECT_TRUE(Shows("buttonReturn/labelCost"));
    // Time passes without any frames here; the run that follows lets the panel notice it.
    Time::PassRealTime(10);
    Loop::Run(1.1);
    EXPECT_FALSE(Shows("buttonReturn/labelCost"));
    // The early click sent nothing, and neither did the end of the wait.
    EXPECT_TRUE(server.journal.Answered("_solo_mission_end").empty());
}

}  // namespace
