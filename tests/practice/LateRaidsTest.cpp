// Fights in a raid that the server hears of when it is over: they pay what was promised then.
#include "net/operations/Raids.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "practice/society/Guilds.h"
#include "tests/support/ServerTest.h"

namespace {
using namespace Practice;

// Each test starts with the player as master of a guild whose raid is already open. Hall and
// account are both told of the membership, and that comes before the request to open the gate.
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
        // The feast lasts 600 seconds from now. The first fight begins inside it, and the clock
        // then goes 3600 seconds on, so the first report and the whole second fight fall after its
        // end.
        player.world.Page<EventNotes>().Announce(feast);
    });
    const auto first = Fight();
    server.MoveClock(3600);
    // Declarators are initialised from left to right, so the first fight is reported before the
    // second begins, and the health left goes from 9000 to 8000.
    const auto late = Report(*first, "9000"), next = Report(*Fight(), "8000");
    EXPECT_EQ(BigInteger(late->point->cost), BigInteger(next->point->cost) * 2);
}

}  // namespace
