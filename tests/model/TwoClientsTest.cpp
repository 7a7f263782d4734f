/*
 * Lets two client processes meet in one guild and checks that chat, gifts, ranks, mail and
 * membership reach them both. Play forks: the child is the guest, while the parent hosts the
 * server and plays the founder. A pipe brings the server's URL to the guest and holds it back
 * until the guild exists. From then on the two keep in step by polling, with StepUntil, for what
 * the other has said or done. A wait in one script therefore rests on an act in the other, and the
 * two must be changed together.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <gmock/gmock.h>
#include "core/enums/GUILD_JOIN_TYPE.h"
#include "core/enums/REWARD_TYPE.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Mail.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {

using namespace App;
using Enum::ASSET;
using Enum::GUILD_MEM_GRD;
using Practice::Trick;

constexpr int64_t FOUNDED = 4;  // the guild, after the three made-up ones
constexpr int EPIC = 1003;

// Keeps the order of the chat list and drops lines without words, such as gifts. Whoever takes
// back() of the result must know that it is not empty.
std::vector<std::string> Said() {
    std::vector<std::string> said;
    for (const auto& line : Global::Data::Guild().ChatList())
        if (!line->msg.empty()) said.push_back(line->msg);
    return said;
}

// Two client processes on real sockets; the server runs in the first.
class TwoClientsTest : public EngineTest {
protected:
    // Steps the game loop and the requests together. It gives up after 30,000 frames, and as each
    // sleeps for a millisecond, that is at least thirty seconds. The condition is asked once more
    // for the return value, so it must bear another call after it has come true.
    static bool StepUntil(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 30'000 && !condition(); ++frame) {
            Loop::Step(0.001f);
            ApiTrans::Inst().Work();
            usleep(1000);
        }
        return condition();
    }
    // Called between two acts of which the second needs the first to be done with.
    static void Settle() {
        EXPECT_TRUE(StepUntil([] { return ApiTrans::Inst().IsIdle(); }));
    }
    // Unlike Settle, this lets at least 0.2 real seconds go by even if nothing is under way, which
    // gives the other process time to act. `end` is fixed once, when the lambda is made.
    static void Pause() {
        StepUntil([end = Time::Real() + 0.2] { return Time::Real() >= end && ApiTrans::Inst().IsIdle(); });
    }
    // Sends a request with nothing filled in and waits until its reply has been decoded, which
    // shows by `result` no longer being empty. The callback holds its own reference to the reply
    // object, so that even a late answer has somewhere to go. Inside these classes the name hides
    // the global Ask, which is why that one is called with leading colons.
    template <class Operation>
    static Ref<typename Operation::Ack> Ask() {
        const auto ack = Make<typename Operation::Ack>();
        ApiTrans::Inst().Push(Make<typename Operation::Req>(), [ack](const auto&, const std::string& reply,
                                                                     const auto&) { Json::DecodeInto(reply, *ack); });
        EXPECT_TRUE(StepUntil([&] { return !ack->result.empty(); }));
        return ack;
    }
    // Each step needs the one before it: the connection has to be ready for the login, and the
    // login comes before the account with which the user is filled.
    static void SignIn() {
        ApiTrans::Inst().Begin();
        ASSERT_TRUE(StepUntil([] { return ApiTrans::Inst().IsReady(); }));
        Ask<Net::DeviceLogin>();
        Global::Data::User().Init(Ask<Net::AccountGet>()->account);
    }

    // The guest asks to be let into the guild that the founder tells of.
    void ComeIn(int pipe) {
        // The read below blocks until the founder writes the URL, and that happens after the guild
        // was founded, so Join has something to find. The array starts zeroed and one byte is held
        // back, so the text is terminated whatever its length.
        char url[200] = {};
        ASSERT_GT(read(pipe, url, sizeof url - 1), 0);
        Global::Info().URL = url;
        SignIn();
        // Listening starts before the request goes out, or a quick approval could be missed.
        guild.MemNotifyEvt.Add([this](int grade) { changes.push_back(grade); });
        guild.Join(FOUNDED, [this](const auto*, const auto&) { EXPECT_TRUE(guild.IsJoinReq(FOUNDED)); });
        ASSERT_TRUE(StepUntil([&] { return !changes.empty(); }));
    }
    // Founds the guild and lets the guest in. Both bring some weapons.
    void Found(Practice::Host& host, int pipe) {
        const auto equip = [](Practice::Player& player) {
            player.Give(ASSET::DIAMOND, 400);
            player.Grant(Enum::REWARD_TYPE::ARMS, 2, EPIC);
        };
        host.Attach();
        SignIn();
        host.server.Edit(equip);
        const auto founding = Make<Net::GuildOpen::Req>();
        founding->name = "Lamplighters";
        // With INVITE an applicant has to be approved, which the end of this method does.
        founding->joinType = static_cast<int>(Enum::GUILD_JOIN_TYPE::INVITE);
        guild.OpenReq(founding, nullptr);
        ASSERT_TRUE(StepUntil([&] { return static_cast<bool>(guild.Data()); }));
        ASSERT_GT(write(pipe, host.SocketUrl().data(), host.SocketUrl().size()), 0);
        bool hasCome = false;
        // The guest is told by an id that differs from the founder's own Uid. As long as only the
        // founder is there, this changes nobody.
        const auto greet = [&](Practice::Player& player) {
            hasCome = std::to_string(player.Id()) != Global::Data::User().Uid();
            if (hasCome) equip(player);
        };
        ASSERT_TRUE(StepUntil([&] { return host.server.Edit(greet), hasCome; }));

        // The application is the guild's first line.
        ASSERT_TRUE(guild.ChatList().empty());
        ASSERT_TRUE(StepUntil([&] { return !guild.ChatList().empty(); }));
        // The line of the application carries the applicant's uuid, and the approval goes by that.
        guild.EditMem(static_cast<int>(GUILD_MEM_GRD::APPROVE), guild.ChatList()[0]->uuid, nullptr);
    }
    // The guild has two members here, so whoever is not Self is the guest. If there is no other
    // member, nothing is sent.
    void EditGuest(GUILD_MEM_GRD grade) {
        for (const auto& member : guild.Data()->joins)
            if (member != guild.Self()) return guild.EditMem(static_cast<int>(grade), member->uuid, nullptr);
    }

    void Play(const std::function<void(int pipe)>& asGuest,
              const std::function<void(Practice::Host& host, int pipe)>& asFounder) {
        constexpr int64_t FRIDAY = 1'798'772'400;
        // Done before the fork, so that both processes start with the same tables.
        TestTables::UseWorld();
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        // Text still waiting in the buffers would be copied by the fork and printed by both
        // processes.
        std::fflush(nullptr);
        const pid_t other = fork();
        ASSERT_GE(other, 0);
        // The guest closes the writing end, ends[1], and the founder the reading end, ends[0]. If
        // the guest kept its writing end open, its read would never see the end of the pipe when
        // the founder stops early, and would wait for good.
        close(ends[other == 0]);
        if (other == 0) {
            Guard("the guest", [&] { asGuest(ends[0]); });
            // The child never returns to the test runner, so it looks at its errors here and
            // reports through its exit code. _exit does not flush the buffers, hence the flush
            // before it.
            EXPECT_THAT(errors, testing::IsEmpty());
            std::fflush(nullptr);
            _exit(HasFailure());
        }

        // Made after the fork, so the server lives in the founder's process alone.
        Practice::Host host({.startTime = FRIDAY, .ownTables = false}, Practice::Host::Way::SOCKETS);
        asFounder(host, ends[1]);
        close(ends[1]);
        int status = -1;
        // The founder keeps stepping while it waits, because the guest may still need the server.
        // Once the guest has been reaped, status is no longer -1, and that keeps waitpid from
        // being called again. A timeout leaves -1, which fails below.
        StepUntil([&] { return status != -1 || waitpid(other, &status, WNOHANG) != 0; });
        EXPECT_EQ(status, 0);
    }

    // After the fork each process has its own copy of this object, so each side knows of the
    // other's acts only through the server.
    Data::Guild& guild = Global::Data::Guild();
    std::vector<int> changes;  // of the guest's membership
};

// The guest only looks on, but for a word and a gift.
class Heirs : public TwoClientsTest {
protected:
    // A gift has no words. It makes everybody's client look at the guild anew, and then, as the hub does, at its gold.
    void Give() {
        guild.UpdateDataEvt.Add([this] {
            const auto take = [this](const Net::GuildGoldGet::Ack& ack) { golds = ack.golds; };
            ::Ask<Net::GuildGoldGet>(Make<Net::GuildGoldGet::Req>(), take, {.mayGetLost = true});
        });
        const auto gift = Make<Net::GuildArmDonation::Req>();
        gift->armIdx = EPIC;  // worth ten points
        gift->count = 1;
        ::Ask<Net::GuildArmDonation>(gift, nullptr);
        // Each gift is worth ten, so 20 is reached only when both have given. This makes Give a
        // meeting point that neither side leaves before the other has come.
        ASSERT_TRUE(StepUntil([&] { return golds == 20; }));
    }
    static void Hear(const std::string& words) {
        // Only the last line with words is looked at, so the other side must say nothing further
        // until this one has been heard.
        ASSERT_TRUE(StepUntil([&] { return !Said().empty() && Said().back() == words; }));
    }

    int64_t golds = 0;
};

TEST_F(Heirs, SeeWhatTheFounderDoesUntilTheGuildIsTheirs) {
    const auto asGuest = [&](int pipe) {
        ComeIn(pipe);
        guild.SetVisible(true);
        guild.SendChat("Good evening");
        Hear("Welcome");
        // Kept because the founder later gives up the first rank and leaves; the uuid is how the
        // guest still finds the right member.
        const std::string founder = guild.ChatList().back()->uuid;
        Give();
        ASSERT_TRUE(StepUntil([&] { return !guild.Data()->bell.IsEmpty(); }));
        EXPECT_EQ(guild.Data()->bell[1]->uuid, founder);
        ASSERT_TRUE(StepUntil([&] { return guild.Self()->grade == static_cast<int>(GUILD_MEM_GRD::MASTER); }));
        EXPECT_EQ(guild.FindMember(founder)->grade, static_cast<int>(GUILD_MEM_GRD::NORMAL));
        // One member is left: the founder is out, and the guest keeps the guild.
        ASSERT_TRUE(StepUntil([&] { return guild.Data()->joins.size() == 1; }));
    };
    const auto asFounder = [&](Practice::Host& host, int pipe) {
        Found(host, pipe);
        guild.SetVisible(true);
        Hear("Good evening");
        guild.SendChat("Welcome");
        Give();
        // MoveClock takes a difference, so this brings the server's clock to the season's mimic
        // time before the bell is rung.
        host.server.MoveClock(static_cast<double>(guild.Season->mimic - host.server.Now()));
        guild.GoldenBell(1, static_cast<int>(ASSET::DIAMOND), nullptr);
        Settle();
        // The guild is handed over, and that is settled, before the founder leaves, so it already
        // has its heir.
        EditGuest(GUILD_MEM_GRD::MASTER);
        Settle();
        guild.Out(nullptr);
        Settle();
        EXPECT_FALSE(guild.Data());
    };
    Play(asGuest, asFounder);
}

class Talkers : public TwoClientsTest {
protected:
    static constexpr int LINES_EACH = 20;
    // More than the 200 lines that a client keeps, so the oldest have to drop out.
    static constexpr int UNSEEN = 250;

    // Both talk at once, and each sees all lines once and in their order.
    static void Talk(const std::string& name) {
        // Sent without waiting for replies, so that the lines of both sides cross.
        for (int i = 0; i < LINES_EACH; ++i) Global::Data::Guild().SendChat(name + std::to_string(i));
        ASSERT_TRUE(StepUntil([] { return Said().size() >= 2 * LINES_EACH; }));
        std::map<char, int> next;
        // A line is a letter and a number: for b7 the count under b must stand at 7, so a lost,
        // doubled or swapped line shows up. The guest may have said "away" by now, which belongs
        // to neither count.
        for (const std::string& line : Said()) {
            if (line == "away") continue;
            EXPECT_EQ(line.substr(1), std::to_string(next[line[0]]++));
        }
        EXPECT_EQ(std::tuple(next['a'], next['b']), std::tuple(LINES_EACH, LINES_EACH));
    }

    void PlayGuest(int pipe) {
        ComeIn(pipe);
        Talk("b");

        // Deaf until the master has said all that.
        guild.SendChat("away");
        ASSERT_TRUE(StepUntil([] { return Said().back() == "away" && ApiTrans::Inst().IsIdle(); }));
        char signal;
        // The blocking read halts this whole process, so no chat is taken in until the founder
        // writes a byte.
        ASSERT_EQ(read(pipe, &signal, 1), 1);
        ASSERT_TRUE(StepUntil([] { return Said().back() == std::to_string(UNSEEN); }));
        ASSERT_EQ(Said().size(), 200u);
        // The founder's lines run from 0 to 250, 251 in all. The last 200 remain, so the first of
        // them is 250 - 199 = 51.
        for (int i = 0; i < 200; ++i) EXPECT_EQ(Said()[i], std::to_string(UNSEEN - 199 + i));

        // While a guild screen shows, the record follows what the master does.
        guild.SetVisible(true);
        guild.SendChat("watching");
        // The notice is the last of the founder's three acts, and each is settled before the next.
        // Once it shows, the promotion and the mail are done as well.
        ASSERT_TRUE(StepUntil([&] { return guild.Data()->notice == "Lamps on"; }));
        const auto& members = guild.Data()->joins;
        EXPECT_EQ(std::ranges::count(members, static_cast<int>(GUILD_MEM_GRD::ELITE),
                                     [](const auto& member) { return member->grade; }),
                  1);
        EXPECT_EQ(Ask<Net::InBoxList>()->iList.at(0)->title, "Welcome");

        guild.SendChat("done");
        ASSERT_TRUE(StepUntil([&] { return !guild.Data(); }));
        EXPECT_EQ(std::tuple(changes[0], changes[1]), std::tuple(8, 10));
        // The client has already dropped its guild; this asks the server whether the account has
        // lost it too.
        EXPECT_EQ(Ask<Net::AccountGet>()->account->guild->gid, 0);
    }

    void PlayFounder(Practice::Host& host, int pipe) {
        Found(host, pipe);
        Talk("a");

        // The last line is said while the reply with all the others is held back.
        ASSERT_TRUE(StepUntil([] { return Said().back() == "away"; }));
        // Gives the guest time to reach its blocking read.
        Pause();
        // Written straight into the hall on the server, so these lines cost no requests.
        host.server.Edit([](Practice::Player& player) {
            const Practice::Membership member(player);
            for (int i = 0; i < UNSEEN; ++i)
                member.hall.Write(player, member.self, Enum::GUILD_MSG_TYPE::TEXT, {}, std::to_string(i));
        });
        Pause();
        // The order counts: the cleared journal shows only the lists answered from now on, and the
        // delay has to be planned before the byte wakes the guest.
        host.server.journal.Clear();
        host.server.mischief.Plan("_guild_chat_list", Trick::Delay(1));
        ASSERT_EQ(write(pipe, "!", 1), 1);
        // An entry in the journal means that the reply is already made up, so the line sent next
        // is not in it. The guest has to put the two together.
        ASSERT_TRUE(StepUntil([&] { return !host.server.journal.Answered("_guild_chat_list").empty(); }));
        guild.SendChat(std::to_string(UNSEEN));

        ASSERT_TRUE(StepUntil([] { return Said().back() == "watching"; }));
        EditGuest(GUILD_MEM_GRD::ELITE);
        Settle();
        guild.SendInbox("Welcome", "to the guild", nullptr);
        Settle();
        const auto edit = Make<Net::GuildInfoEdit::Req>();
        edit->notice = "Lamps on";
        guild.EditInfo(edit, nullptr);

        ASSERT_TRUE(StepUntil([] { return Said().back() == "done"; }));
        EditGuest(GUILD_MEM_GRD::QUIT);
    }
};

TEST_F(Talkers, MissNothingUntilOneIsSentAway) {
    Play([this](int pipe) { PlayGuest(pipe); }, [this](auto& host, int pipe) { PlayFounder(host, pipe); });
}

}  // namespace
