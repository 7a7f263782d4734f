// The raid's lobby, while somebody else of the guild fights, too.
#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "model/rules/DailyClose.h"
#include "model/rules/Raids.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Raids.h"
#include "screens/lobbies/CKCharItem.h"
#include "screens/party/PartyListSlot.h"
#include "screens/raid/RaidCharItem.h"
#include "screens/raid/RaidPanel.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"

namespace {

using namespace App::Net;
using enum App::Enum::UI_PANEL;
using App::Enum::GUILD_MEM_GRD;
using Practice::Player, Practice::GuildRaids, Practice::Guilds;
using testing::ElementsAre;

// Two players share one guild: the player at the screen, who is its master, and a fellow who acts
// through requests alone. Open brings the lobby up at a given grade, and Click presses a button
// and waits until its consequences are visible.
class RaidLobby : public ServerTest {
protected:
    RaidLobby() {
        server.Edit([this](Player& player) {
            for (const int hero : {1002, 1003, 1012}) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, hero);
            gid = Guilds::In(player).Found("Wicks").gid;
            Join(player, GUILD_MEM_GRD::MASTER);
        });
        // The order matters: server.Edit means the account that came to the server last. The edit
        // after this line therefore admits the fellow, and fetching the own account afterwards
        // turns it back.
        member.emplace(server);
        server.Edit([this](Player& player) { Join(player, GUILD_MEM_GRD::NORMAL); });
        FetchAccount();  // from now on server.Edit means the player's own
    }
    // Membership is kept twice, in the guild's list and in the account, and both have to be
    // written to agree.
    void Join(Player& player, GUILD_MEM_GRD grade) const {
        Guilds::In(player).ById(gid).Admit(player.Id(), grade);
        player.account->guild->gid = gid;
    }

    // Of that grade, as the guild's master.
    void Open(
        int grade, const std::function<void(Player&)>& edit = [](auto&) {}) {
        Arrange([&](Player& player) {
            // A grade can be opened when the one below it is beaten, so Open(7) stores 6. The
            // caller's edit runs afterwards and may override this.
            GuildRaids::Of(player, Guilds::In(player).ById(gid)).maxLv = grade - 1;
            edit(player);
        });
        // Drops what an earlier user left behind before the edited account is loaded.
        User().Reset();
        User().Init(account);
        Settle();
        // Doubled braces are literal ones in a format, so grade 7 sends {"idx": 7}. The answer has
        // to be on the user before the panel opens, as the panel is given the user's RaidInfo.
        User().SetRaidInfo(Ask<RaidBossOpen>(Text::Format(R"({{"idx": {0}}})", grade)));
        panels.ShowPanel(RaidPanel::Opening{User().RaidInfo});
        Settle();
        Loop::Run(1);
    }
    // Waits before and after settling, for a request may start late and its answer may set panels
    // in motion. A test that needs an answer to stay pending must send OnClick itself, as this
    // would wait for it.
    static void Click(const std::string& path) {
        NodePath(path).Single()->Send("OnClick");
        Loop::Run(0.5);
        Settle();
        Loop::Run(0.7);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Text(const std::string& path) { return NodePath(path).Single()->Get<Label>()->GetText(); }
    // The heroes of the eight slots from the first to the last, with -1 for an empty one.
    static std::vector<int> Places() {
        std::vector<int> places;
        for (int i = 1; i <= 8; ++i)
            places.push_back(NodePath(Text::Format("Slot{0}", i)).Single()->Get<PartyListSlot>()->CharacterIndex());
        return places;
    }
    static App::Data::User& User() { return Global::Data::User(); }

    int64_t gid = 0;
    // Empty until the guild is founded: a fellow made earlier would take over the meaning of the
    // constructor's first edit.
    std::optional<Practice::Fellow> member;
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(RaidLobby, EveryHeroKeepsThePlaceThatWasChosen) {
    Open(7, [](Player& player) {
        const auto team = Make<Account::RaidJoin>();
        team->join = {1012, 1001};  // the first may not come to this one
        player.account->raids.Add(71, team);
    });
    Click("monsterSlots[1]/buttonSelect");
    // 1001 was second in the stored party and stays in the second slot, although the first one is
    // now empty.
    EXPECT_THAT(Places(), ElementsAre(-1, 1001, -1, -1, -1, -1, -1, -1));
    // Choosing a slot decides where the next hero goes: 1003 lands in the sixth. 1002 then comes
    // without a choice and takes the first free slot.
    Click("Slot6");
    Click("Heroes/1003");
    Click("Heroes/1002");
    EXPECT_THAT(Places(), ElementsAre(1002, 1001, -1, -1, -1, 1003, -1, -1));

    // After a refusal the party goes on.
    server.mischief.Plan("_raid_boss_begin", Practice::Trick::Refuse("__raid_over"));
    Click("buttonStartBattle");
    Click("buttonYes");
    // Read from what arrived, as this request is refused by plan.
    const auto sent = server.journal.Arrived("_raid_boss_begin").back();
    // Empty slots aren't sent: the first two become the party that joins, and the sixth becomes
    // its stand-by.
    EXPECT_EQ(sent.Field("team.join"), "[1002,1001]");
    EXPECT_EQ(sent.Field("team.standBy"), "[1003]");
    // Tapping a filled slot takes its hero out and moves nobody else; choosing 1001 again fills
    // that gap.
    Click("Slot2");
    EXPECT_THAT(Places(), ElementsAre(1002, -1, -1, -1, -1, 1003, -1, -1));
    Click("Heroes/1001");
    EXPECT_THAT(Places(), ElementsAre(1002, 1001, -1, -1, -1, 1003, -1, -1));
}

TEST_F(RaidLobby, TheNewDaysRaidsCanBeOpenedByWhoLooksOn) {
    Open(1);
    Click("buttonQuit");
    Click("buttonYes");
    Click("buttonStart");
    Loop::Run(3);
    // Moves the clock by so many seconds, then lets requests and screen catch up.
    const auto pass = [](int64_t seconds) {
        Time::PassRealTime(static_cast<double>(seconds));
        Settle();
        Loop::Run(1);
    };
    const LocalTime now = Global::Utils().ToLocalTime();
    // The time up to midnight less 300 seconds, which is 23:55. The 600 seconds after it lead to
    // 00:05 of the next day.
    pass(now.Date().AddDays(1) - now - 300);
    EXPECT_FALSE(Shows("buttonStart")) << "both of today's are over";
    pass(600);
    EXPECT_TRUE(Shows("buttonStart/enabledSet"));
}

TEST_F(RaidLobby, WhatOthersDoIsSeenAtOnce) {
    Open(1);
    Click("monsterSlots[1]/buttonSelect");
    Click("Heroes/1001");
    EXPECT_TRUE(Shows("buttonStartBattle/enabledSet"));
    // The fellow begins a fight while the player stands in front of the same monster. The button
    // has to change without any click or reopening.
    const auto fight = member->Ask<RaidBossBegin>(R"({"idx": 1, "bossId": 2302, "team": {"join": [1001]}})");
    Loop::Run(1);
    EXPECT_FALSE(Shows("buttonStartBattle/enabledSet")) << "one after the other";
    EXPECT_TRUE(Shows("buttonPracticeBattle/enabledSet"));

    Click("buttonGoBack");
    Click("monsterSlots[1]/buttonSelect");
    // Choosing a monster that is being fought brings a message instead of the party's screen.
    EXPECT_TRUE(panels.IsOpen(POPUP_PANEL));
    EXPECT_FALSE(Shows("partyEditGroup"));
    Click("GOAlertBtn");
    // The server's clock and the client's are moved by the same amount, or they would disagree
    // about the fight. After 61 seconds without an end it no longer keeps others out.
    server.MoveClock(61);
    Time::PassRealTime(61);
    Click("monsterSlots[1]/buttonSelect");
    Click("Heroes/1001");
    EXPECT_TRUE(Shows("buttonStartBattle/enabledSet"));

    Click("buttonStartBattle");
    EXPECT_TRUE(panels.IsOpen(CONFRIM_PANEL));
    // The fellow's fight still counts by its key, even though it no longer blocked anybody. It
    // ends with no life left in the monster, while the player's own question is still open.
    member->Ask<RaidBossEnd>(Text::Format(R"({{"gameKey": "{0}", "boss": 2302, "hp": "0"}})", fight->gameKey));
    Loop::Run(1);
    EXPECT_FALSE(Shows("buttonStartBattle/enabledSet")) << "he is beaten";
    EXPECT_FALSE(Shows("buttonPracticeBattle/enabledSet"));
    Click("buttonGoBack");
    EXPECT_EQ(NodePath("killMarkGroup").Shown().size(), 1);
}

TEST_F(RaidLobby, PractiseAsksOnceAndBeginsOnlyForWhoeverWaits) {
    Open(1);
    Click("monsterSlots[1]/buttonSelect");
    Click("Heroes/1001");
    // The answer takes four seconds, so the second tap falls into the wait for the first.
    server.mischief.Plan("_raid_boss_team", Practice::Trick::Delay(4));
    for (int tap = 0; tap < 2; ++tap) {
        NodePath("buttonPracticeBattle").Single()->Send("OnClick");
        Loop::Run(0.5);
        NodePath("buttonYes").Single()->Send("OnClick");
    }
    // The player leaves before the answer comes. The five seconds that follow outlast the delay,
    // so the answer does arrive and must start nothing.
    panels.CloseAllSubPanel();
    Loop::Run(5);
    EXPECT_EQ(server.journal.Answered("_raid_boss_team").size(), 1u);
    EXPECT_FALSE(User().RaidBegin);
}

TEST_F(RaidLobby, SaysHowLongTheGateIsOpenAlsoOverMidnight) {
    Open(1);
    // Sets the server's clock to the given time and the client's to the same, then runs long
    // enough for the label to be renewed.
    const auto at = [&](const char* time) {
        server.MoveClock(static_cast<double>(Global::CUtils::ToSecs(LocalTime::Parse(time)) - server.Now()));
        Global::Utils().SetServerTime(server.Now());
        Loop::Run(1.5);
        return Text("labelTime");
    };
    // The gate closes at 23:50, which is 90 seconds away and shows as one full minute.
    EXPECT_EQ(at("2027-03-01 23:48:30"), "Time left for today's raids: 1m ");
    EXPECT_EQ(at("2027-03-01 23:50:00"), at("2027-03-01 23:59:50"));
    // Both times above lie within the close, so it doesn't matter which of them was evaluated
    // last.
    EXPECT_EQ(Text("labelTime"), "The gate is closed for today.");
    // The full 23 hours and 50 minutes are already a little shorter when the label is read, hence
    // 49m.
    EXPECT_EQ(at("2027-03-02 00:00:00"), "Time left for today's raids: 23h 49m ");
}

// The hour, half the minutes that it is closed before it, the time of day, and from when to when it is closed next.
TEST_F(EngineTest, TheDailyCloseIsPartOfAnHour) {
    // With 5 the close lasts twice 5 minutes, from 23:50 to 00:00. The end no longer belongs to
    // it: at 04:00 the next day's close is given. With 31 it would last 62 minutes, more than an
    // hour, and begin and end fall together, so there is none.
    const struct {
        int hour, halfMinutes;
        const char *now, *begin, *end;
    } cases[] = {
        {0, 5, "12:00", "01 23:50", "02 00:00"},  {0, 5, "23:55", "01 23:50", "02 00:00"},
        {0, 5, "00:00", "01 23:50", "02 00:00"},  {4, 30, "03:30", "01 03:00", "01 04:00"},
        {4, 30, "04:00", "02 03:00", "02 04:00"}, {4, 31, "03:30", "01 04:00", "01 04:00"},
    };
    for (const auto& test : cases) {
        // The table holds the half in seconds: 5 becomes 300.
        TestTables::UseOnly({{"CONST", Text::Format(R"([{{"Const": "PvP_StartTime", "Value": {0}}},
                                                        {{"Const": "PvP_Time_Delay", "Value": {1}}}])",
                                                    test.hour, test.halfMinutes * 60)}});
        const auto close = App::Data::DailyClose::At(LocalTime::Parse(std::string("2027-03-01 ") + test.now));
        EXPECT_EQ(close.begin, LocalTime::Parse(std::string("2027-03-") + test.begin)) << test.hour << test.now;
        EXPECT_EQ(close.end, LocalTime::Parse(std::string("2027-03-") + test.end)) << test.hour << test.now;
    }
}

TEST_F(RaidLobby, TheDamageOfTwoRaids) {
    Open(1);
    const auto join = [&](const std::string& uuid, int boss, const char* damage) {
        const auto fight = Make<RaidBoss::Join>();
        fight->uuid = uuid;
        fight->boss = boss;
        fight->damage = damage;
        return fight;
    };
    const std::string own = User().GuildUUID;
    const auto earlier = Make<RaidBoss>();
    earlier->grade = 16;
    // The second entry belongs to somebody who is no longer in the guild, and it must not appear
    // in the ranks.
    earlier->joins = {join(own, 2422, "5"), join("who left", 2422, "900")};
    User().RaidInfo->history = {earlier};
    User().RaidInfo->raid->joins = {join(own, 2302, "99999"), join(own, 2331, "5")};
    // Thirty more entries make the list far longer than the screen, so the rows have to be used
    // again.
    for (int i = 0; i < 30; ++i) User().RaidInfo->raid->joins.push_back(join(own, 2302, "1"));
    Click("buttonRaidInfo");
    const auto column = [](const char* name) {
        std::vector<std::string> texts;
        for (const Ref<Node>& label : NodePath(name).Shown()) texts.push_back(label->Get<Label>()->GetText());
        return texts;
    };
    const auto damages = [&] { return column("labelDamagePercent"); };
    // 32 entries of this raid and the own one of the earlier raid; eight rows are visible at a
    // time.
    EXPECT_EQ(damages().size(), 8) << "33 in all";
    EXPECT_EQ(damages()[0], "100.00%");
    EXPECT_EQ(damages()[2], "0.06%") << "of equals the first round's first";
    Click("tabRound1");
    // One row with a name: the own entry of the earlier raid, without the one of the player who
    // left.
    EXPECT_THAT(column("RaidDamageRankItem/labelUserName"), ElementsAre(testing::Ne("")));
    Click("tabRound2");
    EXPECT_EQ(damages()[0], "100.00%");
    EXPECT_FALSE(Shows("raidLeftSet"));
}

TEST_F(RaidLobby, ItsRulesTurnRoundAndOpenWhereTheyWereLeft) {
    panels.ShowPanel(RAID_INFO_PANEL);
    Loop::Run(0.6);
    const std::string first = Text("labelInfo");
    Click("buttonNext");
    EXPECT_THAT(Text("labelInfo"), testing::HasSubstr(" 5 seconds "));
    Click("RaidInfoPanel/buttonClose");
    panels.ShowPanel(RAID_INFO_PANEL);
    Loop::Run(0.6);
    // The panel reopens on the second page, so three steps lead over the third and fourth back to
    // the first. Had it started at the first page again, they would end on the fourth.
    for (int page = 2; page <= 4; ++page) Click("buttonNext");
    EXPECT_EQ(Text("labelInfo"), first);
}

TEST_F(RaidLobby, ACardShowsWhetherItsRageMayBeLetOut) {
    User().Init(account);
    const auto unit = Global::UI::Data().Unit()[1001];
    const Ref<Node> parent = Node::Create("cards");
    const auto raider = Instantiate("UI/Raid/RaidCharItem", parent)->Get<RaidCharItem>();
    raider->Init(unit, false, 2);
    Loop::Run(0.1);
    EXPECT_FALSE(Shows("RaidCharItem/battleGrp"));
    EXPECT_EQ(Text("RaidCharItem/labelOrder"), "2");
    // Every card hears of every hero, so a call with another hero's index must change nothing.
    raider->BattleEnterPC(1002);
    EXPECT_FALSE(Shows("RaidCharItem/battleGrp"));
    raider->BattleEnterPC(1001);
    EXPECT_TRUE(Shows("RaidCharItem/battleGrp"));
    // The number in the queue gives way to the battle's display.
    EXPECT_FALSE(Shows("RaidCharItem/labelOrder"));

    const auto climber = Instantiate("UI/CapsuleKingdom/CKCharItem", parent)->Get<CKCharItem>();
    climber->Init(unit);
    climber->DeadPc(1002);
    EXPECT_TRUE(Shows("CKCharItem/bgGrp"));
    // The same rule as above: the card reacts to 1001, its own hero, and not to 1002.
    climber->DeadPc(1001);
    EXPECT_FALSE(Shows("CKCharItem/bgGrp"));
}

}  // namespace
