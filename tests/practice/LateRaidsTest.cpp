// Fights in a raid that the server hears of when it is over: they pay what was promised then.
#include "net/operations/Raids.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

struct LateRaidsTest : ServerTest {
    LateRaidsTest() {
        server.Edit([](Player& player) {
            GuildHall& hall = Guilds::In(player).Found("Wicks");
            hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER);
            player.account->guild->gid = hall.gid;
        });
        Ask<RaidBossOpen>(R"({"idx": 1})");
    }
    static Ref<RaidBossBeginAck> Fight() {
        return Ask<RaidBossBegin>(R"({"idx": 1, "bossId": 2302, "team": {"join": [1001]}})");
    }
    static auto Report(const RaidBossBeginAck& fight, const char* left) {
        return Ask<RaidBossEnd>(Text::Format(
            R"({{"gameKey": "{0}", "boss": 2302, "hp": "{1}", "damage": {{"1001": "100"}}}})", fight.gameKey, left));
    }
};

TEST_F(LateRaidsTest, TheRewardIsThatOfTheFeastInWhichTheyFought) {
    server.Edit([](Player& player) {
        const auto feast = Make<EventItem>();
        Json::DecodeInto(R"({"idx": 1, "category": 3, "value": "6"})", *feast);
        feast->begin = Now();
        feast->end = Now() + 600;
        player.world.Page<EventNotes>().Announce(feast);
    });
    const auto first = Fight();
    server.MoveClock(3600);
    const auto late = Report(*first, "9000"), next = Report(*Fight(), "8000");
    EXPECT_EQ(BigInteger(late->point->cost), BigInteger(next->point->cost) * 2);
}

TEST_F(LateRaidsTest, ABossWhoFellIsPaidForDaysAndRaidsLater) {
    constexpr int HAS_LEFT = 501, HAS_COME = 502;
    const auto hall = [](Player& player) -> GuildHall& { return *Guilds::In(player).Of(player.Id()); };
    server.Edit([=](Player& player) { hall(player).Admit(HAS_LEFT, GUILD_MEM_GRD::NORMAL); });
    for (const char* left : {"9000", "8000"}) Report(*Fight(), left);
    const auto last = Fight();
    for (int day = 0; day < 2; ++day) {
        server.MoveClock(24 * 3600);
        Loop::Run(1);
        EXPECT_EQ(Result<RaidBossOpen>(R"({"idx": 1})"), "success");
    }
    server.Edit([=](Player& player) {
        hall(player).Remove(HAS_LEFT);
        hall(player).Admit(HAS_COME, GUILD_MEM_GRD::NORMAL).post.clear();
        hall(player).Find(HAS_LEFT)->post.clear();
    });
    EXPECT_EQ(Report(*last, "0")->killed, 1);
    server.Edit([=](Player& player) {
        EXPECT_EQ(player.notes.Page<Mailbox>().mails.size(), 2) << "for the boss, and the day's third fight";
        EXPECT_EQ(hall(player).Find(HAS_LEFT)->post.size(), 1);
        EXPECT_TRUE(hall(player).Find(HAS_COME)->post.empty());
    });
}

}  // namespace
