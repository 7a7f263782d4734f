/*
 * Prepares a player with a nick, a level and diamonds and gives guild tests the means to act
 * through the screens. The constructor arranges the account and calls Begin(), which loads the
 * model and shows the side panel; Click(), Type(), Read() and Shows() then work on nodes found by
 * path. Found() makes the guild that Write() and Meet() alter directly at the server. Rest() lets
 * such changes travel to the client.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/enums/GUILD_MSG_TYPE.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/TextInput.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/operations/Guilds.h"
#include "practice/lines/Fellow.h"
#include "practice/society/Guilds.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"

using namespace App::Net;
using App::Enum::GUILD_MEM_GRD;
using Practice::Fellow, Practice::Player;
using Practice::Trick;
using enum App::Enum::GUILD_MEM_GRD;
using enum App::Enum::UI_PANEL;

// A player in "Scenario" with the side panel at the edge.
class GuildScreens : public ServerTest {
protected:
    GuildScreens() {
        Arrange([](Player& player) {
            player.account->nick = "Ann";
            player.account->partyLv = 4;
            player.SetBalance(App::Enum::ASSET::DIAMOND, 1000);
        });
        Begin();
    }

    // Separate from the constructor so that a test can repeat it after restarting the client.
    void Begin() {
        Global::Data::User().Init(account);
        Global::Manager::UI().SetMode();
        Global::UI::Panel().ShowPanel(GUILD_CHATING_PANEL);
        Rest();
    }

    // Pushes follow a reply and lead to further requests.
    static void Rest() {
        // Settle() stands in the loop's step, so it follows each 0.4 seconds of running: three
        // rounds, each able to take up what the last one set off.
        for (int round = 0; round < 3; ++round, Settle()) Loop::Run(0.4);
    }
    static void Click(const std::string& path) {
        // at(0) throws when nothing of that path is shown, so a missing button fails the test
        // here.
        NodePath(path).Shown().at(0)->Send("OnClick");
        Rest();
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) {
        return NodePath(path).Shown().at(0)->GetBelow<Label>()->GetText();
    }
    static void Type(const std::string& path, const std::string& text) {
        NodePath(path).Shown().at(0)->Get<TextInput>()->SetValue(text);
    }

    void Found(const std::string& name) {
        Click("buttonOpen");
        Click("GOCreateButtonAble");
        Type("GOGuildNameInput", name);
        Click("joining/more");  // by request
        Click("GOCreateBtn");
        // ASSERT_TRUE returns from this method alone; the calling test goes on.
        ASSERT_TRUE(panels.IsOpen(GUILD_PANEL));
    }
    // The founder says something so often, from elsewhere.
    void Write(int lines, const std::string& text) {
        server.Edit([&](Player& player) {
            Practice::GuildHall& hall = Practice::Guilds::In(player).ById(guild.Data()->gid);
            for (int i = 0; i < lines; ++i)
                hall.Write(player, hall.members[0], App::Enum::GUILD_MSG_TYPE::TEXT, {}, text);
        });
    }
    // Both are in the guild, with these grades.
    void Meet(int own, int other) {
        server.Edit([&](Player& player) {
            auto& members = Practice::Guilds::In(player).ById(guild.Data()->gid).members;
            // The first call keeps the member list and later calls put it back, so somebody thrown
            // out in between is there again. The list needs two members by then.
            if (both.empty()) both = members;
            members = both;
            members.at(0).grade = static_cast<GUILD_MEM_GRD>(own);
            members.at(1).grade = static_cast<GUILD_MEM_GRD>(other);
        });
        guild.SetVisible(true);
        Settle();
        Loop::Step();
    }
    static Ref<Guild::Join> Member(const std::string& nick) {
        const auto& members = Global::Data::Guild().Data()->joins;
        // The nick has to be a member's, as the search result is dereferenced at once.
        return *std::ranges::find(members, nick, &Guild::Join::nick);
    }

    // The phase of the season ends in a second, and the client sees it happen.
    void PassPhase() {
        server.MoveClock(static_cast<double>(guild.Season->next - 1 - server.Now()));
        Global::Utils().SetServerTime(server.Now());
        server.journal.Clear();
        const int phase = guild.Season->state;
        EXPECT_TRUE(StepUntil([&] { return guild.Season->state != phase; }, 10));
        Rest();
        EXPECT_TRUE(panels.IsOpen(GUILD_PANEL));
        EXPECT_LE(server.journal.Arrived("_guild_mimic_candy").size(), 3u);
    }

    std::vector<Practice::GuildMember> both;
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    // Bound when the fixture is made; after a restart of the client, ask Global again.
    App::UI::Panel& panels = Global::UI::Panel();
    App::Data::Guild& guild = Global::Data::Guild();
};
