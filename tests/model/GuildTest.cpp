/*
 * Plays a guild's life between the client's guild object and a practice server: founding, joining,
 * chat, donations, bells, the ore pot, votes and missions. The tests change the server's side
 * through Prepare and Edit, send requests through the guild or with Ask, and let Rest carry the
 * replies and pushes through before they look. Results gather in told in the order of the replies,
 * and the server's journal shows how many requests were really sent.
 */
#include "model/social/Guild.h"

#include <gmock/gmock.h>
#include "net/operations/Mail.h"
#include "net/operations/Missions.h"
#include "net/operations/Stages.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using Enum::ASSET;
using Enum::GUILD_MEM_GRD;
using Practice::Trick;
using testing::ElementsAre;

constexpr int OPEN_GUILD = 3;  // the made-up one that takes everybody

std::vector<std::string> LinesSaid() {
    std::vector<std::string> said;
    for (const auto& line : Global::Data::Guild().ChatList())
        if (!line->msg.empty()) said.push_back(line->msg);
    return said;
}

Ref<Net::GuildOpen::Req> Founding(int joinType) {
    const auto req = Make<Net::GuildOpen::Req>();
    req->name = "Lamplighters";
    req->joinType = joinType;
    return req;
}

class GuildTest : public UserTest {
protected:
    // Pushes follow a reply and lead to further requests.
    void Rest() {
        // The increment part runs after the body, so each of the three rounds is one step of the
        // loop followed by a Settle.
        for (int round = 0; round < 3; ++round, Settle()) Loop::Step();
    }
    // The callback keeps a pointer to the test and writes one entry for a reply: "ok", or the text
    // of the error.
    Data::Guild::OnRecv Told() {
        return [this](const std::exception* error, const auto&) { told.push_back(error ? error->what() : "ok"); };
    }
    // Puts the first "ok" into told, which is why the lists expected later begin with one that the
    // test itself did not ask for.
    void Found() {
        Prepare([](Practice::Player& player) { player.Give(ASSET::DIAMOND, 400); });
        guild.OpenReq(Founding(1), Told());
        Rest();
    }
    // To the first second of a phase, as the season's record names it.
    void WaitFor(int64_t Net::Guild::Season::*phase) {
        // The start is read from guild.Season, so the season must be loaded by then. The request
        // after the move passes no callback and thus leaves no entry in told.
        server.MoveClock(static_cast<double>((*guild.Season).*phase - server.Now()));
        guild.MimicCandy(nullptr);
        Rest();
    }
    // Writes straight into the hall on the server, both ends included, with the number as the
    // text. The client has sent nothing and can learn of the lines by a push or a request alone.
    void WriteLines(int from, int to) {
        server.Edit([=](Practice::Player& player) {
            const Practice::Membership member(player);
            for (int i = from; i <= to; ++i)
                member.hall.Write(player, member.self, Enum::GUILD_MSG_TYPE::TEXT, {}, std::to_string(i));
        });
    }

    Data::Guild& guild = Global::Data::Guild();
    Lines told;
};

TEST_F(GuildTest, IsFoundJoinedAndLeft) {
    guild.FindFirst("", 125, Told());
    Rest();
    ASSERT_EQ(guild.FindList()->size(), 3u);
    guild.Join(1, Told());
    Rest();
    guild.Join(OPEN_GUILD, Told());
    Rest();
    // The middle entry is the refusal by guild 1; it does not keep the user from joining another
    // one afterwards.
    EXPECT_THAT(told, ElementsAre("ok", "__guild_no_right", "ok"));
    EXPECT_EQ(guild.Data()->joins.size(), 5u);
    EXPECT_EQ(guild.Data()->joins.back()->uuid, user.GuildUUID);
    EXPECT_THAT(LinesSaid(), ElementsAre("Hello, whoever comes next!"));

    guild.Out(Told());
    Rest();
    EXPECT_FALSE(guild.Data());
    EXPECT_TRUE(guild.ChatList().empty());
    EXPECT_EQ(std::tuple(user.Guild(), FetchAccount()->guild->gid), std::tuple(0, 0));
}

TEST_F(GuildTest, AFailedLoadIsRepeated) {
    Found();
    server.mischief.Plan("_guild_get", Trick::Refuse("__busy"));
    server.journal.Clear();
    guild.SetVisible(true);
    // SetVisible and two calls of Get give three occasions to load, yet two requests are expected:
    // the refused one and its repeat. Once the guild is there, Get sends nothing more.
    for (int i = 0; i < 2; ++i) {
        Rest();
        guild.Get();
    }
    Rest();
    EXPECT_EQ(server.journal.Answered("_guild_get").size(), 2u);
}

TEST_F(GuildTest, ChatBeginsEmptyKeepsTheNewestAndMissesNoPush) {
    Found();
    guild.SendChat("first");
    Rest();
    EXPECT_THAT(LinesSaid(), ElementsAre("first"));

    WriteLines(1, 250);
    Rest();
    ASSERT_EQ(LinesSaid().size(), 200u);
    for (int i = 0; i < 200; ++i) EXPECT_EQ(LinesSaid()[i], std::to_string(51 + i));

    server.journal.Clear();
    server.mischief.Plan("_guild_chat_list", Trick::Delay(1));
    WriteLines(251, 251);
    ASSERT_TRUE(StepUntil([&] { return !server.journal.Answered("_guild_chat_list").empty(); }));
    WriteLines(252, 252);
    Rest();
    EXPECT_EQ(std::tuple(LinesSaid()[198], LinesSaid()[199]), std::tuple("251", "252"));
}

TEST_F(GuildTest, ALineWithAStrangeIdBreaksNothing) {
    Found();
    WriteLines(1, 2);
    server.Edit([](Practice::Player& player) { Practice::Membership(player).hall.chat[1]->mid = "strange"; });
    Rest();
    WriteLines(3, 3);
    Rest();
    EXPECT_THAT(LinesSaid(), ElementsAre("2", "1", "3"));
}

TEST_F(GuildTest, DonationsPayForTheShopAndCountAsContributions) {
    Found();
    server.Edit([](Practice::Player& player) {
        player.Grant(Enum::REWARD_TYPE::ARMS, 12, 1003);  // each is worth ten points
        // Chosen to fall just short of the price: 1971 and the 30 points donated below make 2001,
        // and the purchase leaves 1, so the ware costs 2000. Before the donation the same purchase
        // is refused.
        Practice::Membership(player).hall.golds = 1971;
    });
    EXPECT_EQ(Ask<Net::GuildShopBuy>(R"({"idx": 5001})")->result, "__not_enough_item_count");
    EXPECT_EQ(Ask<Net::GuildArmDonation>(R"({"armIdx": 1004, "count": 3})")->result, Practice::NOT_OWNED);
    EXPECT_EQ(Ask<Net::GuildArmDonation>(R"({"armIdx": 1003, "count": 11})")->result, Practice::INVALID);
    EXPECT_EQ(Ask<Net::GuildArmDonation>(R"({"armIdx": 1003, "count": 3})")->donation, 30);
    EXPECT_EQ(Ask<Net::GuildShopBuy>(R"({"idx": 5001})")->golds->value, "1");

    user.SetInBox(Ask<Net::InBoxList>());
    ASSERT_EQ(user.InboxList.size(), 1u);
    EXPECT_EQ(Ask<Net::InBoxAccept>()->rewardList.size(), 1u);
    // A second accept finds nothing, so the bought box is handed out once, and the account fetched
    // next holds exactly one.
    EXPECT_TRUE(Ask<Net::InBoxAccept>()->rewardList.empty());
    EXPECT_EQ(FetchAccount()->boxInven.GetOr(408), 1);

    // The numbers are the requests answered so far: the first round asks the server, the second is
    // served from the kept answer, and the third asks again because a refresh was demanded.
    for (const size_t sent : {1, 1, 2}) {
        guild.SetContributionRefresh(sent == 2);
        guild.GetNowContribution([&](const auto*, const Ref<Net::AckBase>& ack) {
            told.push_back(std::to_string(ack.As<Net::GuildContribution::Ack>()->data.At(user.GuildUUID)[4]));
        });
        Rest();
        EXPECT_EQ(server.journal.Answered("_guild_contribution").size(), sent);
    }
    EXPECT_THAT(told, ElementsAre("ok", "30", "30", "30"));
}

// The made-up guilds are of one size.
TEST_F(GuildTest, TheContributionsOfAnotherGuildAreNotKept) {
    Prepare([](Practice::Player& player) { player.account->partyLv = 2; });
    for (const int64_t gid : {2, OPEN_GUILD}) {
        guild.Join(gid, nullptr);
        Rest();
        for (const auto ask : {&Data::Guild::GetNowContribution, &Data::Guild::GetContributionLastWeekRank}) {
            (guild.*ask)([&](const auto*, const Ref<Net::AckBase>& ack) {
                // The own id must be in the data of the guild just joined. If it is missing, the
                // answer is one kept from the guild left before.
                told.push_back(ack.As<Net::GuildContribution::Ack>()->data.Contains(user.GuildUUID) ? "ok" : "old");
            });
            Rest();
        }
        guild.Out(nullptr);
        Rest();
    }
    EXPECT_THAT(told, ElementsAre("ok", "ok", "ok", "ok"));
}

TEST_F(GuildTest, ABellRingsOnceAndAFailedCountIsNotKept) {
    Found();
    WaitFor(&Net::Guild::Season::mimic);
    // The second ring is refused and costs nothing: of the 400 diamonds 100 are left after the
    // founding and one bell.
    for (int i = 0; i < 2; ++i, Rest()) guild.GoldenBell(1, 2, Told());
    guild.MimicCandy(Told());
    Rest();
    EXPECT_THAT((Lines{Balance(ASSET::DIAMOND), Balance(ASSET::GUILD_CANDY3)}), ElementsAre("100", "5"));
    EXPECT_TRUE(guild.EnableMimicReward());

    server.mischief.Plan("_guild_mimic_joins", Trick::Refuse("__busy"));
    // Three calls lead to two requests. The refused one leaves no count behind, so the second call
    // asks again, and the third is answered from what the second brought.
    for (int i = 0; i < 3; ++i, Rest()) guild.MimicJoins(Told());
    EXPECT_THAT(told, ElementsAre("ok", "ok", "__guild_bell_nomore_request", "ok", "__busy", "ok", "ok"));
    EXPECT_EQ(guild.Data()->mimicJoins, 1);
    EXPECT_EQ(server.journal.Answered("_guild_mimic_joins").size(), 2u);
}

TEST_F(GuildTest, OreFromTheStagesFillsThePotWhichPaysOnceAtTheSeasonsEnd) {
    Found();
    Prepare([&](Practice::Player& player) {
        player.account->stage = player.account->maxLv = 10;
        player.account->nowMax = 9;
        // With 599 on record, the single piece of ore from stage 10 makes exactly 600. Ending the
        // stage a second time brings no ore.
        Practice::Membership(player).self.AddCandy(guild.Season->idx, 7010, 599);
    });
    user.ApplyStageReward(*Ask<Net::ScenarioBegin>(R"({"stageNo": 10, "slots": [1001]})")->stageReward);
    EXPECT_TRUE(guild.IsEnableMimic(10));
    EXPECT_FALSE(guild.IsEnableMimic(11));
    EXPECT_EQ(Ask<Net::ScenarioEnd>(R"({"stageNo": 10, "bClear": 1})")->candy->value, "600");
    EXPECT_FALSE(Ask<Net::ScenarioEnd>(R"({"stageNo": 10, "bClear": 1})")->candy);
    Reload();

    guild.MimicReward(Told());
    Rest();
    WaitFor(&Net::Guild::Season::next);
    // The phase's start is read anew here, so this call moves the clock on as far as the season
    // record has changed since the first one.
    WaitFor(&Net::Guild::Season::next);
    EXPECT_TRUE(guild.EnableMimicReward());
    const auto copies = [&] {
        int sum = 0;
        // Counts copies and not kinds, since a weapon already owned may just get a higher count.
        for (const auto& [idx, weapon] : user.WeaponInven()) sum += weapon->Count();
        return sum;
    };
    const int weapons = copies();
    for (int i = 0; i < 2; ++i, Rest()) guild.MimicReward(Told());
    EXPECT_THAT(told, ElementsAre("ok", "__guild_not_reward_period", "ok", "__guild_mimic_empty_box"));
    EXPECT_EQ(copies(), weapons + 11) << "one for the guild's step, ten for the own ore";
    EXPECT_EQ(FetchAccount()->weaponInven.Keys(), user.WeaponInven().Keys());

    Reload();
    Rest();
    EXPECT_FALSE(guild.EnableMimicReward());
}

TEST_F(GuildTest, TheDecidingVoteReplacesAMasterWhoStaysAway) {
    Found();
    server.Edit([](Practice::Player& player) {
        Practice::GuildHall& hall = Practice::Membership(player).hall;
        hall.members[0].grade = GUILD_MEM_GRD::NORMAL;
        for (const int uid : {50, 51, 52}) {
            player.world.Page<Practice::Standings>().today.push_back({.uid = uid});
            // The votes of 51 and 52 are already on record and 50, the master, has none, which
            // leaves the deciding vote to the player, now an ordinary member.
            hall.Admit(uid, uid == 50 ? GUILD_MEM_GRD::MASTER : GUILD_MEM_GRD::NORMAL).voted =
                uid == 50 ? 0 : Practice::Now() + 1;
        }
    });
    EXPECT_EQ(Ask<Net::GuildVote>()->result, "__guild_no_right");

    server.MoveClock(7 * LocalTime::secondsPerDay);
    guild.Vote(1, 1);
    // Checked before Rest, so the time of the vote must be noted when it is sent and not when the
    // reply comes.
    EXPECT_EQ(guild.LastImpeach, Global::Utils().Secs());
    guild.SummaryReq(user.Guild(), [&](const auto*, const Ref<Net::AckBase>& ack) {
        // Collects whoever holds the master's grade; a single id shows that the old master has
        // lost it.
        for (const auto& member : ack.As<Net::GuildSummary::Ack>()->guild->joins)
            if (member->grade == static_cast<int>(GUILD_MEM_GRD::MASTER)) told.push_back(member->uuid);
    });
    Rest();
    EXPECT_THAT(told, ElementsAre("ok", user.GuildUUID));
}

TEST_F(GuildTest, AMissionRunsItsTimeAndPushesTheExpedition) {
    Found();
    user.SetMissions(Ask<Net::GuildMissionList>()->newMissionList);
    const auto started =
        Ask<Net::SoloMissionStart>(R"({"index": 2, "joinCharacterIdxList": [1001], "performancePerMin": 90})");
    user.SetMissionStarted(2, started->missionInfo);
    user.ResetMissions(Ask<Net::SoloMissionRenewal>()->newMissionList);
    EXPECT_EQ(Json::Encode(user.Missions()), Json::Encode(FetchAccount()->soloMissions));
    EXPECT_EQ(std::tuple(user.GetNumOfMission(1, false), user.GetNumOfMission(2, false)), std::tuple(5, 1));

    server.MoveClock(480 * 60);
    // The client has a clock of its own, which must be moved along with the server's before it can
    // see the eight hours as over.
    Global::Utils().SetServerTime(server.Now() + 1);
    EXPECT_TRUE(user.IsFullTimeMission(2));
    const auto expedition = [](Practice::Player& player) { return Practice::Membership(player).hall.missions.at(0); };
    int done = 0;
    server.Edit([&](Practice::Player& player) {
        // Leaves 80 steps to the goal. The mission brings 480, so 80 finish this expedition and
        // 400 are carried over to the next.
        expedition(player)->curProgress = Table::ConstInt("Mission_ReqContribution") - 80;
        // Noted before the end of the mission, because the letter names the finished expedition
        // and its place is taken by the next one.
        done = expedition(player)->dataIdx;
    });
    EXPECT_EQ(Ask<Net::SoloMissionEnd>(R"({"index": 2})")->result, "success");
    EXPECT_NE(Ask<Net::SoloMissionEnd>(R"({"index": 2})")->result, "success");
    EXPECT_EQ(user.GetGuildMission()->curProgress, 400) << "the steps beyond the goal are the next one's";
    EXPECT_EQ(Ask<Net::GuildGoldGet>()->golds, 500);

    const Ref<Net::InBox> letter = Ask<Net::InBoxList>()->iList.at(0);
    EXPECT_EQ(std::pair(letter->category, letter->title), std::pair(14, std::string())) << "the client has the words";
    EXPECT_EQ(letter->body, Text::Format(R"({{"exploreIndex":"{0}"}})", done));
}

}  // namespace
