/*
 * Checks the mission board and the choice of a party, from the pins on the map to the request that
 * starts a mission. Missions are posted as JSON and numbered from 1 in the order given, and those
 * numbers are what the tests later pass to GetMission and Edit. The first tests stay on the map
 * and its guild tab, while the Party fixture opens the hero list of its first mission before each
 * test. Clicks go to the first shown node of a name, so what is visible at that moment decides
 * which button is hit.
 */
#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "screens/missions/MissionPanel.h"
#include "screens/missions/MissionPanelWorldMapContainer.h"
#include "screens/missions/MissionPointItem.h"
#include "screens/party/CharacterPartyListItem.h"
#include "tests/screens/missions/MissionScreens.h"

namespace {

using enum App::Enum::UI_PANEL;
using testing::ElementsAre;
using Board = MissionScreens;

TEST_F(Board, EveryMissionWithARowHasItsPin) {
    // Six missions make three pins: two missions at point 3, two more whose points 0 and 99 end up
    // on one pin, and one at point 7. The third has table index 1, which has no row, and so gets
    // no pin. It still counts in the totals, where 5 + 0 + 1 is six.
    Post({R"({"missionTableIndex": 1001, "worldPointIndex": 3})",
          R"({"missionTableIndex": 4002, "worldPointIndex": 3})", R"({"missionTableIndex": 1, "worldPointIndex": 4})",
          R"({"missionTableIndex": 1001, "worldPointIndex": 0})",
          R"({"missionTableIndex": 5001, "worldPointIndex": 99})",
          R"({"missionTableIndex": 2008, "worldPointIndex": 7, "state": 2, "characterIndex": 1003,
              "missionInfo": {"begin": 1, "characters": [1002, 1003]}})"});
    Open(MISSION_PANEL);
    EXPECT_THAT(Read("labelNum"), ElementsAre("2", "2", "1"));
    EXPECT_THAT(Read("labelNumMission*"), ElementsAre("5", "0", "1"));
    EXPECT_EQ(NodePath("MissisonRemainingCharacterListItem").Shown().size(), 2u);

    // Clicks and returns how many mission cards are shown afterwards.
    const auto opened = [](const std::string& button) {
        Click(button);
        return Read("labelTitle").size();
    };
    EXPECT_EQ(opened("btnMissionS1"), 2u);
    EXPECT_THAT(Read("labelGrade"), ElementsAre("D", "S"));
    // The same path reaches another pin this time: the grade S of the first pair gives way to the
    // A of the second.
    EXPECT_EQ(opened("btnMissionS1"), 2u);
    EXPECT_THAT(Read("labelGrade"), ElementsAre("D", "A"));
    EXPECT_EQ(opened("btnMissionS2"), 2u);  // there is none
    EXPECT_EQ(opened("btnMissionFullProgress"), 1u);
    EXPECT_TRUE(Shows("bonusFrameObj"));
    EXPECT_EQ(panels.GetActiveBasePanel(MISSION_PANEL).As<MissionPanel>()->GetMapIdInWorldMapPointByMissionIdx(6), 3);
    // The filter is a switch. After the first click the mission with full progress brings no card,
    // and after the second it brings its card again.
    EXPECT_EQ(opened("btnMissionFilter"), 0u);
    EXPECT_EQ(opened("btnMissionFullProgress"), 0u);
    EXPECT_EQ(opened("btnMissionFilter"), 0u);
    EXPECT_EQ(opened("btnMissionFullProgress"), 1u);

    // A mission begun just now is no longer at full progress, so it moves from the third total to
    // the second. The card already open must stay.
    user.GetMission(6)->missionInfo->begin = Global::Utils().Secs();
    Loop::Run(0.1);
    EXPECT_THAT(Read("labelNumMission*"), ElementsAre("5", "1", "0"));
    EXPECT_EQ(Read("labelTitle").size(), 1u) << "who looks at a card goes on looking";
}

TEST_F(Board, ListsWhoHelpedTheGuildTheBestFirst) {
    // Progress stands at 31000 in each push, above the 10000 needed, and the label shows it uncut.
    // Only the members differ between the calls.
    const auto push = [this](const std::string& members) {
        server.Push(
            "_guild_mission_notify",
            R"({"guildMissionList": [{"index": 3, "dataIdx": 2, "curProgress": 31000, "state": 1, "memberInfo": [)" +
                members + "]}]}");
        Loop::Run(0.5);
    };
    Post({R"({"missionTableIndex": 1001})"});
    // One push comes before the panel exists and one while the map is shown; the later ones meet
    // the open guild tab.
    push("");
    Open(MISSION_PANEL);
    Click("btnMissionS1");
    push("");
    EXPECT_EQ(Read("labelTitle").size(), 1u) << "the map stays as it is";
    Click("tabGuildMission");
    EXPECT_TRUE(Shows("emptyGroup"));
    EXPECT_EQ(Read("labelProgress"), Lines{"31000/10000"});
    push(R"({"uuid": "gone", "contribution": 50}, {"uuid": ")" + user.GuildUUID + R"(", "contribution": 120})");
    EXPECT_THAT(Read("memberItemGrid/*/labelName"), ElementsAre("[Lantern1]", "[a former member]"));
    EXPECT_THAT(Read("memberItemGrid/*/labelPoints"), ElementsAre("120pt", "50pt"));
    EXPECT_EQ(NodePath("lineSprite").Shown().size(), 1u);
}

// The finger meets its edges in a window of any shape.
TEST_F(Board, TheMapEndsWithItsPicture) {
    Open(MISSION_PANEL);
    const Ref<Node> map = NodePath("worldMapContainer").Single();
    const auto view = map->GetAbove<DrawPanel>();
    for (const auto& [width, height] : {std::pair(1280, 720), {2340, 1080}, {960, 720}}) {
        SCOPED_TRACE(width);
        Screen::SetSize(width, height);
        // The layout needs a step to follow the new size before the map is dragged.
        Loop::Step();
        // A drag of 5000 each way is meant to run far past the edge, so the map has to stop at its
        // limit. Dragged forward, the lower corners of window and picture meet; dragged back, the
        // upper ones. The window's corner is turned into the map's own coordinates to compare
        // them.
        for (const float way : {5000.f, -5000.f}) {
            map->Get<MissionPanelWorldMapContainer>()->OnDrag({way, way});
            const auto corner = way > 0 ? &Rect::min : &Rect::max;
            const Vec3 seen = map->ToLocal(view->GetNode()->ToWorld({view->ClipRegion().*corner, 0}));
            EXPECT_NEAR(seen.x, (map->Box().*corner).x, 0.1);
            EXPECT_NEAR(seen.y, (map->Box().*corner).y, 0.1);
        }
    }
}

class Party : public MissionScreens {
protected:
    // For three heroes, with 1006 asked for, while 1003 is out.
    Party() {
        Post({R"({"missionTableIndex": 1009, "maximumCharacterParticipation": 3, "characterIndex": 1006,
                  "charBonusTableIndex": 1})",
              R"({"missionTableIndex": 1009, "maximumCharacterParticipation": 1, "characterIndex": 1001,
                  "charBonusTableIndex": 1})",
              R"({"missionTableIndex": 1009, "state": 2, "missionInfo": {"characters": [1003]}})"});
        Open(MISSION_PANEL);
        Edit(1);
    }

    // The mission is named by its index, and the board must already be open, since the panel is
    // fetched from the open ones.
    void Edit(int64_t mission) {
        panels.GetActiveBasePanel(MISSION_PANEL).As<MissionPanel>()->EnterMissionCharacterList(mission);
    }
    static void Touch(int hero) { Click(std::to_string(hero)); }
    // Names come in the order of the cards, not in the order of choosing: 1002 touched before 1001
    // still reads 1001, 1002.
    static std::vector<std::string> Chosen() {
        std::vector<std::string> heroes;
        for (const auto& mark : NodePath("selectedGroup").Shown())
            heroes.push_back(mark->GetAbove<CharacterPartyListItem>()->GetNode()->Name());
        return heroes;
    }
};

TEST_F(Party, HoldsOnlyWhoIsFreeAndAsManyAsTheMissionTakes) {
    Loop::Run(1);
    for (const int hero : {1004, 1003, 1002, 1001}) Touch(hero);  // not owned, out, and two who are free
    EXPECT_THAT(Chosen(), ElementsAre("1001", "1002"));
    Touch(1006);
    EXPECT_THAT(Chosen(), ElementsAre("1001", "1002", "1006"));
    // The slots do keep the order of choosing, so the first one holds 1002 and a click on it sends
    // that hero away.
    Click("slots");
    EXPECT_THAT(Chosen(), ElementsAre("1001", "1006"));
    // Touching a chosen hero again takes them out.
    Touch(1001);
    EXPECT_THAT(Chosen(), ElementsAre("1006"));

    Edit(2);
    Loop::Run(1);
    EXPECT_THAT(Chosen(), ElementsAre());
    // This mission has one place: the first hero keeps it and the second is turned away, not
    // swapped in.
    Touch(1002);
    Touch(1001);
    EXPECT_THAT(Chosen(), ElementsAre("1002"));
    EXPECT_EQ(NodePath("characterPartyItemGrid/10*").Shown().size(), 14u);
}

TEST_F(Party, ChosenAtOnceItBeginsWithTheHeroAskedForAndGoesAsShown) {
    Click("buttonAutoEdit");  // most cards are still to come
    Loop::Run(1);
    EXPECT_THAT(Chosen(), ElementsAre("1001", "1002", "1006"));
    const std::string shown = Read("statPerformanceSet").at(0);
    Click("buttonDetail");
    EXPECT_EQ(Read("statInfo/*/labels").at(3), "15");

    // The refusal meets one request. After it the mission is still on offer, and the second start
    // below goes through without a new plan.
    server.mischief.Plan("_solo_mission_start", Practice::Trick::Refuse("__not_saved"));
    Click("buttonStart");
    Loop::Run(0.5);
    Click("buttonYes");
    Settle();
    EXPECT_EQ(user.GetMission(1)->state, 1);
    EXPECT_TRUE(Shows("worldMapGroup"));

    Edit(1);
    Click("buttonAutoEdit");
    Click("buttonStart");
    Loop::Run(0.5);
    Click("buttonYes");
    Settle();
    const auto sent = server.journal.Answered("_solo_mission_start").back();
    // The hero asked for, 1006, leads the list that is sent, though the cards show them last.
    EXPECT_EQ(sent.Field("joinCharacterIdxList"), "[1006,1002,1001]");
    // What is sent may have more digits than the label, so it is rounded to two decimals before
    // comparing.
    EXPECT_EQ(Text::Of(ParseFloat(*sent.Field("performancePerMin")), "0.##"), shown);
    EXPECT_EQ(user.GetMission(1)->state, 2);
}

TEST_F(Party, IsLeftWithTheBackKeyBeforeTheBoard) {
    Click("buttonDetail");
    panels.BackBtnCtrl();
    EXPECT_FALSE(Shows("statInfo") || Shows("worldMapGroup"));
    // Each press leaves one layer: first the details, then the hero list, then the board, without
    // ever asking to quit the game.
    panels.BackBtnCtrl();
    EXPECT_TRUE(Shows("worldMapGroup"));
    panels.BackBtnCtrl();
    Loop::Run(1);
    EXPECT_FALSE(panels.IsOpen(MISSION_PANEL) || panels.IsOpen(GAME_QUIT_PANEL));
}

TEST_F(Party, WithNobodyAtHomeStaysEmpty) {
    // All four heroes are put into the mission under way, so neither button has anyone to work
    // with.
    user.GetMission(3)->missionInfo->characters = {1001, 1002, 1003, 1006};
    Edit(1);
    for (const char* button : {"buttonAutoEdit", "buttonStart"}) {
        Click(button);
        EXPECT_TRUE(panels.IsOpen(SHORT_TIME_PANEL));
        // Gives the first notice time to go, so that the second button has to raise its own.
        Loop::Run(3);
    }
    EXPECT_FALSE(panels.IsOpen(CONFRIM_PANEL));
}

}  // namespace
