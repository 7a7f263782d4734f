/*
 * Checks how the guild's member lists are ordered, refreshed and acted on. The tests change the
 * guild on the practice server, let the client catch up, and read the rows back as one string of
 * names. Contributions and ore decide the order, and planned delays or refusals let a list change,
 * or fail to come, between a tap and its effect.
 */
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "practice/society/Standings.h"
#include "tests/screens/guild/GuildScreens.h"

namespace {

using App::Enum::ASSET;
using Practice::Contribution;

class GuildRanks : public GuildScreens {
protected:
    // So many members in the founder's guild; each has given less than the one before, and the last two the same.
    void Gather(int members) {
        server.Edit([&](Player& player) {
            Practice::GuildHall& hall = Practice::Guilds::In(player).ById(guild.Data()->gid);
            // The founder already counts as a member, so a first call starts at i = 1 with M01.
            // Gather(5) gives M01 to M04 300, 200, 100 and 100, since max lifts the last one's 0
            // to 1. A later call adds only those still lacking.
            for (int i = hall.MemberCount(); i < members; ++i) {
                Practice::Standing standing{.uid = 100 + i};
                standing.nick = Text::Format("M{0:00}", i);
                player.world.Page<Practice::Standings>().today.push_back(standing);
                hall.Admit(standing.uid, NORMAL).Contribute(Contribution::RAID, std::max(1, members - i - 1) * 100);
            }
        });
        guild.SetVisible(true);
        Rest();
    }
    // A space goes before each name, the first too, so expected strings begin with one; no rows
    // give an empty string.
    static std::string Names() {
        std::string names;
        for (const Ref<Node>& name : NodePath("guildRankGrp/Nick").Shown())
            names += " " + name->Get<Label>()->GetText();
        return names;
    }
    void Choose(const char* list) {
        Click("rankMenu/buttonOpen");
        Click(list);
    }
};

TEST_F(GuildRanks, EveryMemberHasARowAndThoseWhoAreEqualKeepTheirOrder) {
    Found("Wicks");
    Gather(5);
    server.Edit([&](Player& player) {  // ore has no column today, and no say
        auto& members = Practice::Guilds::In(player).ById(guild.Data()->gid).members;
        members.back().AddCandy(guild.Season->idx, 7010, 900);
    });
    Click("GOTabGuildMembers");
    EXPECT_EQ(Names(), " M01 M02 M03 M04 Ann");
    EXPECT_EQ(Read("GuildRankContributionItem[1]/LBRaid"), "300");
    EXPECT_EQ(Read("GuildRankContributionItem[1]/LBTotal"), "300");

    Gather(25);
    // Eight row nodes serve 25 members, so they are reused as the list moves, and M24 is looked
    // for only after scrolling to the end.
    EXPECT_EQ(NodePath("guildRankGrp/contributionWrap").Shown().at(0)->ChildCount(), 8);
    NodePath("GOContributionRankGrp/contributionWrap").Shown().at(0)->GetAbove<ScrollView>()->SetAmount(1);
    Rest();
    EXPECT_THAT(Names(), testing::HasSubstr("M24"));
}

// While somebody looks at another list, a member joins and one gives: the list stays, and its rows follow.
TEST_F(GuildRanks, NewsOfTheGuildLeavesTheChosenListInFront) {
    Found("Wicks");
    Gather(3);
    Click("GOTabGuildMembers");
    Choose("OreThisWeek");
    EXPECT_EQ(Read("rankMenu/labelSelected"), "Ore this week");
    server.journal.Clear();
    server.Edit([&](Player& player) {
        const int season = guild.Season->idx;
        auto& members = Practice::Guilds::In(player).ById(guild.Data()->gid).members;
        members[1].AddCandy(season, 7010, 900);
        members[1].goals.Add(season, 2);
        members[2].AddCandy(season, 7030, 1);
        members[0].AddCandy(season - 1, 7020, 1000);
    });
    Gather(4);
    // One piece of 7030 puts M02 ahead of M01's 900 of 7010. Ann's 1000 belong to the season
    // before, so here Ann ties with M03 at none and keeps the earlier place; in the list of all
    // seasons they lift Ann above M01.
    EXPECT_EQ(Names(), " M02 M01 Ann M03");
    EXPECT_EQ(Read("GuildRankStoneItem[2]/Goal"), "140");
    EXPECT_EQ(Read("GuildRankStoneItem[2]/Ore1"), "900");
    EXPECT_TRUE(server.journal.Arrived("_guild_contribution").empty());
    Choose("OreInAll");
    EXPECT_EQ(Names(), " M02 Ann M01 M03");
    EXPECT_EQ(Read("GuildRankStoneItem[2]/Ore2"), "1,000");
    EXPECT_FALSE(Shows("GuildRankStoneItem[2]/Goal"));
}

// While an officer's tap is on its way, and again while they are asked whether they mean it, others move up.
TEST_F(GuildRanks, WhoWasTappedIsSentAwayWhereverTheyStandByThen) {
    Found("Wicks");
    Gather(5);
    Click("GOTabGuildMembers");
    Choose("OreThisWeek");
    EXPECT_EQ(Names(), " Ann M01 M02 M03 M04");
    const auto moveUp = [&](int member, int ore) {
        server.Edit([&](Player& player) {
            Practice::GuildHall& hall = Practice::Guilds::In(player).ById(guild.Data()->gid);
            hall.members.at(member).AddCandy(guild.Season->idx, 7010, ore);
            // moveUp does not make the client reload, so the edit ends with a message in the hall,
            // as news for the open list to follow.
            hall.Write(player, hall.members[0], App::Enum::GUILD_MSG_TYPE::EDIT_INFO);
        });
    };
    server.mischief.Plan("_user_summary", Trick::Delay(2));
    // The third row is M02 when tapped. M03 then rises while the answer is two seconds away, which
    // makes M01 the third row, so the tap has to hold on to the member and not to the row number.
    NodePath("GuildRankStoneItem[3]").Shown().at(0)->Send("OnClick");
    moveUp(3, 10);
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(GUILD_USER_INFO_PANEL); }));
    Rest();
    EXPECT_EQ(Names(), " M03 Ann M01 M02 M04");
    EXPECT_EQ(Read("LBUserNick"), "M02");
    Click("Out/ButtonAbleList");
    moveUp(4, 20);
    Rest();
    Click("buttonYes");
    EXPECT_EQ(Names(), " M04 M03 Ann M01");
}

TEST_F(GuildRanks, ListsAreAskedForOnceAMinute) {
    Found("Wicks");
    Gather(3);
    server.mischief.Plan("_guild_contribution", Trick::Refuse("__busy"));
    Click("GOTabGuildMembers");
    panels.End(POPUP_PANEL);
    Rest();
    EXPECT_EQ(Names(), "");
    server.journal.Clear();
    // The refused request uses up the minute as well: the button stays disabled and sends nothing
    // until 61 seconds have gone by.
    Click("GORefreshBtn");
    EXPECT_TRUE(server.journal.Arrived("_guild_contribution").empty());
    EXPECT_FALSE(NodePath("GORefreshBtn").Shown().at(0)->Get<Button>()->IsEnabled());
    Loop::Run(61);
    Click("GORefreshBtn");
    EXPECT_EQ(server.journal.Arrived("_guild_contribution").size(), 3u);
    EXPECT_EQ(Names(), " M01 M02 Ann");
    Click("GuildRankContributionItem[2]");
    EXPECT_TRUE(panels.IsOpen(GUILD_USER_INFO_PANEL));
    EXPECT_EQ(Read("LBUserNick"), "M02");
}

}  // namespace
