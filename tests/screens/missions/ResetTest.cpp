/*
 * Drives the mission screens by clicks against a practice server and reads the results from the
 * labels and from the server's journal. Each test posts its own set of missions before it opens a
 * panel, because the panels show what the account holds by then. Swap presses the reset button,
 * and what follows depends on the offer: a question if an S mission would be lost, the request
 * itself or nothing if no ticket is left.
 */
#include "engine/motion/figure/Figure.h"
#include "screens/missions/MissionPelloranPanel.h"
#include "tests/screens/missions/MissionScreens.h"

namespace {

using enum App::Enum::UI_PANEL;
using testing::ElementsAre;

class NewMissions : public MissionScreens {
protected:
    // Ends before any question is answered, so a caller that expects one has to click buttonYes or
    // buttonNo itself.
    void Swap() {
        Click("MissionListResetPopupPanel/buttonResetMisisons");
        Loop::Run(0.5);
    }
};

TEST_F(NewMissions, TakeThePlaceOfThoseOnOffer) {
    Post({R"({"missionTableIndex": 1001, "maximumCharacterParticipation": 2})",
          R"({"missionTableIndex": 5001, "maximumCharacterParticipation": 1})",
          R"({"missionTableIndex": 1, "maximumCharacterParticipation": 1})",
          R"({"missionTableIndex": 5009, "maximumCharacterParticipation": 3})",
          R"({"missionTableIndex": 4002, "state": 2, "missionInfo": {"characters": [1003]}})"});
    Open(MISSION_PANEL);
    Open(MISSION_RESET_PANEL);
    // Of the five posted missions three are listed. The 3 belongs to 5009 and the 2 to 1001, so
    // the S grades stand on top although 1001 was posted first, and 4002 with state 2 is left out.
    EXPECT_THAT(Read("itemGrid/*/labelGrade"), ElementsAre("S", "S", "D"));
    EXPECT_THAT(Read("itemGrid/*/labelNumChars"), ElementsAre("3", "1", "2"));
    Swap();
    Click("buttonNo");  // an S mission would be lost
    Loop::Run(1);
    Swap();
    Click("buttonYes");
    Settle();
    Loop::Run(1);
    // The first Swap was answered with No, so exactly one request shows that refusing sends
    // nothing.
    EXPECT_EQ(server.journal.Answered("_solo_mission_renewal").size(), 1u);
    EXPECT_EQ(Read("itemGrid/*/labelGrade").size(), 5u);
    EXPECT_EQ(Read("labelNumMissionS1"), Lines{"5"});
    EXPECT_EQ(Read("labelNumMissionS2"), Lines{"0"});  // its time is full
    EXPECT_EQ(Read("labelAssetMissionResetTicket"), Lines{"2/3"});

    Click("itemGrid/MissionPointItemL/background");
    Loop::Run(1);
    EXPECT_FALSE(panels.IsOpen(MISSION_RESET_PANEL));
    EXPECT_TRUE(Shows("partyEditGroup"));
}

TEST_F(NewMissions, CostATicket) {
    Post({});
    // Spends all three tickets on the server before the panel opens, so that the first Swap has
    // nothing to pay with.
    Prepare([](Player& player) { player.PayTickets(App::Enum::CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET, 3); });
    Open(MISSION_RESET_PANEL);
    EXPECT_TRUE(Shows("emptySet"));
    Swap();
    EXPECT_TRUE(server.journal.Answered("_solo_mission_renewal").empty());

    panels.SellTickets(App::Enum::REWARD_TYPE::MISSION_RESET_TICKET);
    Loop::Run(1);
    Click("PlanetFuelBuyPanel/buttonBuy");
    Settle();
    panels.End(PLANET_FUEL_BUY_PANEL);
    // No buttonYes follows: nothing is on offer here, so there is no S mission to ask about.
    Swap();
    Settle();
    Loop::Run(1);
    EXPECT_EQ(Read("itemGrid/*/labelGrade").size(), 5u);
}

// The night post leaves by itself, also when her scene has no end or is none at all.
TEST_F(NewMissions, BeginWithAPartyThatIsCarriedOff) {
    Post({R"({"missionTableIndex": 1001, "state": 2, "missionInfo": {"characters": [1001, 1003]}})"});
    Open(MissionPelloranPanel::Opening{1});
    EXPECT_EQ(NodePath("char_slot_*/*").Shown().empty(), false);
    Loop::Run(5);
    EXPECT_FALSE(panels.IsOpen(MISSION_PELLORAN_PANEL));

    Open(MissionPelloranPanel::Opening{1});
    const auto goose = NodePath("panelFront").Single()->GetBelow<Figure>();
    goose->Play(0, "idle", false);
    // Without listeners the figure can't report the end of its scene, so the panel has to close by
    // the time that passes.
    goose->onEvent.Clear();
    Loop::Run(5.5);
    EXPECT_FALSE(panels.IsOpen(MISSION_PELLORAN_PANEL));
}

}  // namespace
