/*
 * Plays through guild life on the client's screens while Fellow objects act as other players at
 * the same server: founding, joining, chat, grades, votes, the flag, the season and the long list
 * of chat rows. A typical path is a click, a request, a push to the others and a look at the
 * screens or the server's journal. Found() comes first where the player needs a guild of their
 * own, FoundByRequest() where they ask to join someone else's. Grades count downwards: 1 is the
 * master, and an admitted player starts at 4.
 */
#include "core/enums/GUILD_JOIN_TYPE.h"
#include "engine/draw/Sprite.h"
#include "screens/guild/GuildCommonPanel.h"
#include "screens/guild/GuildEntry.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/chat/GuildChatItem.h"
#include "screens/guild/members/MemberProfile.h"
#include "screens/guild/search/GuildJoinListPanel.h"
#include "screens/help/HelpInfoPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildIcon.h"
#include "tests/screens/guild/GuildScreens.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

// Somebody else's guild, the fourth there is.
void FoundByRequest(Practice::Server& server, Fellow& founder) {
    // Founding costs 300 diamonds, which the founder must have at the server before asking.
    server.Edit([](Player& player) { player.SetBalance(App::Enum::ASSET::DIAMOND, 1000); });
    const auto founding = Make<GuildOpen::Req>();
    founding->name = "Wicks";
    founding->joinType = static_cast<int>(App::Enum::GUILD_JOIN_TYPE::INVITE);
    ASSERT_EQ(founder.Ask<GuildOpen>(founding)->result, Result::SUCCESS);
}

TEST_F(GuildScreens, TwoPlayersShareAGuildUntilItsFounderHandsItOverAndLeaves) {
    TestTables::UseWorld({{"BanKeyword", R"([{"Name": "Drat"}])"}});
    Found("Wicks");
    Fellow bo(server, "Bo");
    // Found() makes joining a matter of request, so Bo has to wait: the member count stays at 1,
    // and the request arrives as a chat line that opens Bo's sheet.
    EXPECT_EQ(bo.Ask<GuildJoin>(Make<GuildJoin::Req>(guild.Data()->gid))->grade, static_cast<int>(WAIT));
    Rest();
    EXPECT_EQ(guild.Data()->joins.size(), 1u);
    EXPECT_THAT(Read("GuildPanel/labelSystemMessage"), testing::StartsWith("Bo would like to join"));
    Click("GuildPanel/GuildChatItem");
    Click("GOApplyBtn");
    EXPECT_FALSE(panels.IsOpen(GUILD_USER_INFO_PANEL));
    EXPECT_TRUE(bo.Heard("_guild_mem_notify"));

    // Colour marks and a placeholder must come out as typed, neither applied nor filled in.
    bo.Ask<GuildChatSend>(Make<GuildChatSend::Req>("[FF0000]Hi[-] {0}"));
    Rest();
    EXPECT_EQ(Read("GuildPanel/GuildChatItem/labelMessage"), "[FF0000]Hi[-] {0}");
    bo.Heard("_guild_chat_notify");
    Type("GuildPanel/GOGuildChatInput", "Hello, drat it!");
    Click("GuildPanel/send");
    EXPECT_TRUE(bo.Heard("_guild_chat_notify"));
    // The banned word is found although its case differs, and each letter gives way to a star.
    EXPECT_EQ(bo.Ask<GuildChatList>()->chats.back()->msg, "Hello, **** it!");

    EXPECT_FALSE(Shows("buttonSecession"));
    // Bo climbs from 4 to 1 in three rounds. The last is the handing over, which asks for a yes;
    // before it Bo, at grade 2, may already change the notice.
    for (int grade = 3; grade >= 1; --grade) {
        if (grade == 1) {
            const auto edit = Make<GuildInfoEdit::Req>();
            edit->notice = "Lamps on";
            bo.Ask<GuildInfoEdit>(edit);
            Rest();
            EXPECT_EQ(Read("LBGulidDesc"), "Lamps on");
        }
        ShowMember(Member("Bo"));
        Rest();
        Click("Up/ButtonAbleList");
        if (grade == 1) Click("buttonYes");
        EXPECT_EQ(Member("Bo")->grade, grade);
        panels.End(GUILD_USER_INFO_PANEL);
        Rest();
    }
    Click("buttonSecession");
    Click("buttonConfrim");
    EXPECT_FALSE(panels.IsOpen(GUILD_PANEL));
    EXPECT_TRUE(Global::UI::Panel().IsOpen(GUILD_CHATING_PANEL));
    EXPECT_EQ(bo.Ask<GuildGet>()->guild->joins.size(), 1u);
    Click("buttonOpen");
    EXPECT_TRUE(Shows("GOJoinButtonAble"));
}

TEST_F(GuildScreens, AGuildTakesADecentNameAndItsPrice) {
    const auto own = [&](int diamonds) {
        Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->SetCost(std::to_string(diamonds));
    };
    TestTables::UseWorld({{"BanKeyword", R"([{"Name": "Ash"}])"}});
    own(300);
    Click("buttonOpen");
    Click("buttonCreate");
    EXPECT_FALSE(Shows("disableCreateCover"));
    server.journal.Clear();
    // Too short, a space, and a banned word inside a longer one in other case: "fLASHy" contains
    // "Ash". None may reach the server.
    for (const auto& [name, why] : {std::pair("A", "Names need at least 2 letters."),
                                    {"A b", "No spaces or special characters, please."},
                                    {"fLASHy", "Part of this name is not allowed. Please choose another."}}) {
        Type("GOGuildNameInput", name);
        Click("GOCreateBtn");
        EXPECT_EQ(Read("LBGuildName"), why);
    }
    EXPECT_TRUE(server.journal.Arrived("_guild_open").empty());
    // One diamond below the price of 300. The balance is changed in the model alone, so the panel
    // has to be told.
    own(299);
    panels.GetActiveBasePanel(GUILD_CREATE_PANEL)->UpdateAsset(App::Enum::ASSET::DIAMOND);
    EXPECT_TRUE(Shows("disableCreateCover"));
}

TEST_F(GuildScreens, WhoCannotPayForAGuildMayChangeTheirOwn) {
    Found("Wicks");
    // The same panel founds and edits, but the price applies to founding alone, so 0 diamonds must
    // not cover it.
    Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->SetCost("0");
    Click("buttonSetting");
    panels.GetActiveBasePanel(GUILD_CREATE_PANEL)->UpdateAsset(App::Enum::ASSET::DIAMOND);
    EXPECT_FALSE(Shows("disableCreateCover"));
}

TEST_F(GuildScreens, ThePartysPageFliesTheFlagThatWasChosen) {
    Found("Wicks");
    Click("buttonSetting");
    for (const char* part : {"Cloth/more", "Pattern/more", "Mark/more"}) Click(part);
    Click("GOEditBtn");
    panels.ShowPanel(ACCOUNT_INFO_PANEL);
    Rest();
    Click("GOTabAccountInfo");
    for (const auto& [part, icon] : {std::pair("spriteFlagColor", 1002), {"spritePattern", 2002}, {"spriteMark", 3002}})
        EXPECT_EQ(NodePath(part).Single()->Get<Sprite>()->SpriteName(), Table::Reader().GuildIcon[icon].Resources());
}

TEST_F(GuildScreens, TheHeroOfTheHighestGradeIsFound) {
    EXPECT_EQ(GuildChatItem::GetHighestGradeCharacter(), 0);
    Global::Data::User().CharacterInven()[1001]->grade.SetValue(2);
    EXPECT_EQ(GuildChatItem::GetHighestGradeCharacter(), 1001);
}

TEST_F(GuildScreens, ARequestWaitsUntilAnOfficerLetsThePlayerIn) {
    Fellow bo(server, "Bo");
    FoundByRequest(server, bo);
    Click("buttonOpen");
    Click("buttonJoin");
    const auto search = panels.GetActiveBasePanel(GUILD_JOIN_PANEL).As<GuildJoinListPanel>();
    // True means that there is something against the name, and the reason then appears in the
    // label of the search.
    EXPECT_FALSE(search->CheckNickName("Wicks"));
    EXPECT_TRUE(search->CheckNickName("A b"));
    EXPECT_EQ(Read("LBSearchName"), "No spaces or special characters, please.");
    server.journal.Clear();
    Click("GOSearchBtn");  // for nothing
    EXPECT_TRUE(server.journal.Arrived("_guild_list").empty());
    Click("GuildJoinListItem[4]");
    Click("GOGulidJoinBtn");
    EXPECT_TRUE(panels.IsOpen(GUILD_INFO_PANEL));
    EXPECT_EQ(Read("GOGuildJoinBtnCover"), "Requested");

    const auto edit = Make<GuildMemEdit::Req>();
    // The request is a line in the chat, and its mid is the id of the player who asked, which the
    // officer's edit needs.
    edit->uuid = bo.Ask<GuildChatList>()->chats.back()->mid;
    edit->grade = static_cast<int>(APPROVE);
    EXPECT_EQ(bo.Ask<GuildMemEdit>(edit)->result, Result::SUCCESS);
    Rest();
    EXPECT_EQ(guild.Data()->name, "Wicks");
    panels.CloseAllSubPanel();
    Click("buttonOpen");
    EXPECT_TRUE(Shows("buttonGuildInfo"));
}

TEST_F(GuildScreens, ARequestIsRememberedForThreeDays) {
    Fellow bo(server, "Bo");
    FoundByRequest(server, bo);
    const auto look = [] {
        Click("buttonOpen");
        Click("buttonJoin");
        Click("GuildJoinListItem[4]");
    };
    look();
    Click("GOGulidJoinBtn");
    // The note of the request has to outlive the client, so the player signs in and everything is
    // loaded again.
    RestartClient();
    account = SignIn();
    Begin();
    look();
    EXPECT_EQ(Read("GOGuildJoinBtnCover"), "Requested");
    Global::UI::Panel().CloseAllSubPanel();
    server.MoveClock(3 * LocalTime::secondsPerDay);
    Global::Utils().SetServerTime(server.Now());
    look();
    EXPECT_TRUE(Shows("GOGulidJoinBtn"));
}

TEST_F(GuildScreens, APrivateGuildOpensOnlyWhenAnOfficerSaysSo) {
    using enum App::Enum::GUILD_JOIN_TYPE;
    Found("Wicks");
    server.Edit([](Player& player) { Practice::Membership(player).hall.joinType = static_cast<int>(PRIVATE); });
    guild.SetVisible(true);
    Rest();
    Click("buttonSetting");
    Type("ContextInput", "Hush");
    // Editing the notice alone must leave the joining rule as it is. Further down, one click on
    // the arrow moves it from PRIVATE to PUBLIC.
    Click("GOEditBtn");
    EXPECT_EQ(guild.Data()->notice, "Hush");
    EXPECT_EQ(guild.Data()->joinType, static_cast<int>(PRIVATE));

    Click("buttonSetting");
    Click("joining/more");
    Click("GOEditBtn");
    EXPECT_EQ(guild.Data()->joinType, static_cast<int>(PUBLIC));
}

// Of another guild one sees who somebody is, and nothing that could be done with them.
TEST_F(GuildScreens, AStrangersSheetIsTheirOwn) {
    Click("buttonOpen");
    Click("buttonJoin");
    Click("GuildJoinListItem[3]");
    for (const char* row : {"GuildSummaryItem[1]", "GuildSummaryItem[2]"}) {
        Click(row);
        EXPECT_EQ(Read("LBUserNick"), Read(std::string(row) + "/Nick"));
        EXPECT_FALSE(Shows("GOGuildCommederGrp") || Shows("guildLine") || Shows("GOGulidJoinGrp"));
        panels.End(GUILD_USER_INFO_PANEL);
        Rest();
    }
}

// Once for each absence.
TEST_F(GuildScreens, AMasterWhoStaysAwayIsVotedAgainst) {
    Found("Wicks");
    panels.CloseAllSubPanel();
    Fellow bo(server, "Bo"), cy(server, "Cy");
    // Pointers, because a braced list of the Fellows themselves would copy them.
    for (Fellow* one : {&bo, &cy}) one->Ask<GuildJoin>(Make<GuildJoin::Req>(guild.Data()->gid));
    // Sets how long the master, Bo, has been away, brings the client up to date and tells whether
    // the sheet offers a vote. The limit lies at seven days: 6 is too few, 7 and 8 are enough.
    const auto mayVote = [&](int daysAway) {
        server.Edit([&](Player& player) {
            auto& members = Practice::Guilds::In(player).ById(guild.Data()->gid).members;
            members.at(1).lastAccess = server.Now() - daysAway * LocalTime::secondsPerDay;
            members.at(2).grade = NORMAL;  // so one vote is not enough
            members.at(2).lastAccess = server.Now();
        });
        guild.SetVisible(true);
        Rest();
        panels.End(GUILD_USER_INFO_PANEL);
        Rest();
        ShowMember(Member("Bo"));
        Rest();
        return Shows("Vote/ButtonAbleList");
    };
    Meet(4, 1);
    EXPECT_FALSE(mayVote(6));
    EXPECT_TRUE(mayVote(8));
    Click("Vote/ButtonAbleList");
    Click("buttonYes");
    EXPECT_FALSE(Shows("Vote/ButtonAbleList"));
    EXPECT_EQ(server.journal.Answered("_guild_vote").size(), 1u);
    EXPECT_FALSE(mayVote(9));

    server.MoveClock(8 * LocalTime::secondsPerDay);
    Global::Utils().SetServerTime(server.Now());
    // Eight days on, 17 days away is the same last visit as 9 were before, so the vote is still
    // spent. A visit today ends the absence, and 7 days then make a new one.
    EXPECT_FALSE(mayVote(17));
    EXPECT_FALSE(mayVote(0));
    EXPECT_TRUE(mayVote(7));
}

TEST_F(GuildScreens, TheHubTurnsToItsMembersAndAWelcomeOnlyCloses) {
    Found("Wicks");
    const auto hub = panels.GetActiveBasePanel(GUILD_PANEL).As<GuildPanel>();
    hub->MoveTab(1);
    EXPECT_TRUE(Shows("guildRankGrp"));
    hub->MoveTab(0);
    EXPECT_FALSE(Shows("guildRankGrp"));
    panels.ShowPanel(GuildCommonPanel::Opening{GuildCommonPanel::PANEL_TYPE::JOIN});
    Rest();
    Click("buttonConfrim");
    EXPECT_FALSE(panels.IsOpen(GUILD_COMMON_PANEL));
    EXPECT_TRUE(guild.Data());
}

// An officer reads one name while the row gets another: five lines and a second request arrive before the sheet does.
TEST_F(GuildScreens, WhoWasTappedIsLetIn) {
    Found("Wicks");
    Fellow bo(server, "Bo"), cy(server, "Cy");
    bo.Ask<GuildJoin>(Make<GuildJoin::Req>(guild.Data()->gid));
    Rest();
    server.mischief.Plan("_user_summary", Trick::Delay(2));
    // Sent directly, as Click() would rest first and give the sheet time to arrive before the row
    // changes. Letting in must go by the person on the sheet, whatever the row shows by then.
    NodePath("GuildPanel/GuildChatItem").Shown().at(0)->Send("OnClick");
    Write(5, "Who is that?");
    cy.Ask<GuildJoin>(Make<GuildJoin::Req>(guild.Data()->gid));
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(GUILD_USER_INFO_PANEL); }));
    Rest();
    EXPECT_EQ(guild.ChatList().back()->nick, "Cy");
    EXPECT_EQ(Read("LBUserNick"), "Bo");
    Click("GOApplyBtn");
    EXPECT_TRUE(bo.Ask<GuildGet>()->guild);
    EXPECT_FALSE(cy.Ask<GuildGet>()->guild);
}

// All pairs of grades: what a sheet offers is what the server grants.
TEST_F(GuildScreens, WhatTheButtonsHideTheServerRefuses) {
    Found("Wicks");
    Fellow bo(server, "Bo");
    bo.Ask<GuildJoin>(Make<GuildJoin::Req>(guild.Data()->gid));
    Rest();
    Click("GuildPanel/GuildChatItem");
    Click("GOApplyBtn");

    const std::string ALL = " Up Down Out", NO_LOWER = " Up Out", NONE;
    // Grades 1 and 2 can act, and just on those below them. Nobody can go lower than 4, so Down is
    // missing there.
    const std::string allowed[4][4] = {{NONE, ALL, ALL, NO_LOWER},  // by the own grade, then the other's
                                       {NONE, NONE, ALL, NO_LOWER},
                                       {NONE, NONE, NONE, NONE},
                                       {NONE, NONE, NONE, NONE}};
    for (int own = 1; own <= 4; ++own) {
        for (int other = 1; other <= 4; ++other) {
            SCOPED_TRACE(Text::Format("{0} looks at {1}", own, other));
            std::string shown, granted;
            Meet(own, other);
            ShowMember(Member("Bo"));
            Rest();
            EXPECT_EQ(Shows("Vote"), other == 1);
            // The grade each deed asks for: one step up or down, and 10 for throwing out. For a 2,
            // Up asks for 1 and so hands over the guild.
            for (const auto& [deed, grade] : {std::pair("Up", other - 1), {"Down", other + 1}, {"Out", 10}}) {
                if (Shows(std::string(deed) + "/ButtonAbleList")) shown += std::string(" ") + deed;
                const auto edit = Make<GuildMemEdit::Req>();
                edit->uuid = Member("Bo")->uuid;
                edit->grade = grade;
                // Asked whether or not the button is shown, so the server's own rule is what
                // answers.
                if (Ask<GuildMemEdit>(edit)->result == Result::SUCCESS) granted += std::string(" ") + deed;
                // A granted deed has changed Bo's grade or membership, so the pair is put back
                // before the next one.
                Meet(own, other);
            }
            panels.End(GUILD_USER_INFO_PANEL);
            Rest();
            EXPECT_EQ(shown, allowed[own - 1][other - 1]);
            EXPECT_EQ(granted, shown);
        }
    }
}

// The client's clock is a minute ahead of the server's.
TEST_F(GuildScreens, ALateSeasonClosesTheScreensOnceAtMost) {
    Found("Wicks");
    // The server is 60 seconds from the end of the phase and the client believes it has come. The
    // screens close once; the journal is then cleared to show that eight more seconds bring
    // neither another closing nor another request.
    server.MoveClock(static_cast<double>(guild.Season->next - 60 - server.Now()));
    Global::Utils().SetServerTime(server.Now() + 60);
    EXPECT_TRUE(StepUntil([&] { return !panels.IsOpen(GUILD_PANEL); }, 10));
    Settle();
    server.journal.Clear();
    panels.ShowPanel(HelpInfoPanel::Opening{.rules = 1});
    Loop::Run(8);
    EXPECT_TRUE(panels.IsOpen(GUILD_GOLD_INFO_PANEL));
    EXPECT_TRUE(server.journal.Arrived("_guild_mimic_candy").empty());
    panels.End(GUILD_GOLD_INFO_PANEL);
    Rest();

    Global::Utils().SetServerTime(server.Now() + 60);
    EnterGuild();
    EXPECT_TRUE(StepUntil([] { return Shows("Hungry"); }, 2));
    // The countdown has run out by the client's clock, so it is blank, and the hub stays open.
    EXPECT_EQ(Read("Hungry/lbOreTimeLeft"), "");
    Rest();
    EXPECT_TRUE(panels.IsOpen(GUILD_PANEL));
}

TEST_F(GuildScreens, SevenHundredRowsPassThroughThirtyFive) {
    Found("Wicks");
    Write(200, std::string(100, 'a'));
    Rest();
    const auto rows = NodePath("GuildPanel/lines").Shown().at(0)->Get<ZYUIWrapContent>();
    EXPECT_EQ(Read("GuildPanel/GuildChatItem/labelMessage"), std::string(30, 'a'));
    // Index 699 is the last of 700 rows. The list has 35 nodes and hands them new rows as it
    // scrolls, so the highest real index shown tells whether the end was reached.
    rows->SetFocus(699);
    Loop::Run(3);
    EXPECT_EQ(rows->GetNode()->ChildCount(), 35);
    int last = 0;
    for (const Ref<Node>& row : NodePath("GuildPanel/GuildChatItem").Shown())
        last = std::max(last, rows->GetRealindex(row));
    EXPECT_EQ(last, 699);

    // On the way back no frame fills more rows than come into view in it.
    rows->GetUIScrollView()->MoveBy({0, 20 * rows->cellHeight});
    int filled = 0;
    const auto fill = rows->onInitializeItem;
    // The wrapper refers to local variables, so the old callback is put back at the end of the
    // test.
    rows->onInitializeItem = [&](const Ref<Node>& row, int place, int index) {
        ++filled;
        fill(row, place, index);
    };
    for (const int perFrame : {1, 12}) {
        int most = 0, all = 0;
        // The step runs after the body has read filled, adds it to the total and sets it to 0.
        // With 12 rows a frame, 25 frames make the same 300.
        for (int line = 0; line < 300; line += perFrame, all += std::exchange(filled, 0)) {
            rows->GetUIScrollView()->MoveBy({0, rows->cellHeight * static_cast<float>(perFrame)});
            Loop::Step();
            most = std::max(most, filled);
        }
        EXPECT_EQ(most, perFrame);
        EXPECT_EQ(all, 300);
    }
    rows->onInitializeItem = fill;
}

}  // namespace
