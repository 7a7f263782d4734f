// Thousands of requests over a line on which everything goes wrong. BAD_LINE_SEED repeats a run, and
// BAD_LINE_REQUESTS=10000 makes it the long one.
#include <iostream>
#include <random>

#include "engine/base/Numbers.h"
#include "net/operations/Shops.h"
#include "net/operations/Stages.h"
#include "tables/rows/CMonster.h"
#include "tests/net/connection/LineTest.h"

namespace {
using namespace App::Net;
using namespace App::Enum;

// Falls back to the usual value when the variable is not set.
int64_t FromEnvironment(const char* name, int64_t usual) {
    const char* text = std::getenv(name);
    return text ? ParseInt64(text) : usual;
}

// Keeps its own books of what the requests should have brought, added up as they are sent. At the
// end the account on the server must agree with them, so a lost request shows as too little and a
// doubled one as too much.
class BadLineTest : public LineTest {
protected:
    static constexpr int BOX_OF_100_STONES = 511;
    static constexpr int LITTLE_MONSTERS = 101;  // the achievement

    // The client gives up after four sends of a request and after three attempts to connect, and is right to. So the
    // line loses at most two things between one answer and the next.
    Trick Misbehave(const std::string& api) {
        // The upper bound is excluded, so one reconnect in three is hit and one of any other
        // message in eight.
        if (dice.Below(0, api == "_client_reconnect" ? 3 : 8) > 0) return {};
        const Trick tricks[] = {{Trick::IGNORE}, {Trick::DROP},   {Trick::CUT},   {Trick::CLOSE},
                                {Trick::DOUBLE}, Trick::Delay(1), Trick::Delay(7)};
        const Trick& trick = tricks[dice.Below(0, std::size(tricks))];
        // Delays and doubles use up this allowance too. It is renewed when an answer comes in.
        if (losses >= 2) return {};
        ++losses;
        ++played[trick.kind];
        return trick;
    }

    void MaybeRestartServer() {
        // The conditions are tested in this order, so the die is thrown only on a ready line with
        // nothing lost since the last answer. A restart then comes about once in 150 calls and
        // uses up one of the two losses.
        if (losses > 0 || !trans.IsReady() || dice.Below(0, 150) > 0) return;
        ++losses;
        ++restarts;
        server.Stop();
        Loop::Run(dice.Between(0, 2));
        server.Start();
    }

    // Opens a counter for one request and returns the handler that raises it. A request never
    // answered leaves 0, one handled twice leaves 2. The handler keeps the index rather than a
    // reference, because the vector moves its elements as it grows.
    OnNetRecv Counted() {
        calls.push_back(0);
        ++waiting;
        return [this, number = calls.size() - 1](const std::string& result, const auto&, const auto&) {
            EXPECT_EQ(result, "success") << "request " << number;
            ++calls[number];
            --waiting;
            losses = 0;
        };
    }

    void SendOne(int monster) {
        // Out of ten requests about one opens a box, one joins the batch with a reward of one to
        // four stones, and eight report gold.
        const int kind = dice.Below(0, 10);
        if (kind == 0) {
            stones += 100;
            ++boxes;
            trans.Push(Make<OpenBox::Req>(BOX_OF_100_STONES, 1), Counted());
        } else if (kind == 1) {
            const auto dance = Make<HelperDanceReward::Req>();
            dance->asset = static_cast<int>(ASSET::STONE);
            stones += dance->count = dice.Below(1, 5);
            trans.AddWaitQueue(dance, Counted());
        } else {
            // One to three kills are gathered into a single report, each with a gain of 1 to 999.
            for (int left = dice.Below(1, 4); left > 0; --left, ++kills) {
                const int gain = dice.Below(1, 1000);
                gold += gain;
                AssetApplyGold::Inst().Add(AssetApplyGold::Req::Action::MONSTER, monster, std::to_string(gain));
            }
            // The kills pile up in the shared instance, and a copy of it is what gets sent.
            const auto sync = AssetApplyGold::Inst().Clone();
            // Sends the total, not the gain: with 1000 gold before and kills worth 300 and 200
            // this is "1500".
            sync->golds = std::to_string(gold);
            trans.Push(sync, Counted());
        }
    }

    Dice dice;
    int losses = 0, restarts = 0, waiting = 0;
    std::map<Trick::Kind, int> played;
    std::vector<int> calls;
    int64_t gold = 0, stones = 0, kills = 0, boxes = 0;
};

TEST_F(BadLineTest, NothingIsLostAndNothingIsDoubled) {
    const int64_t seed = FromEnvironment("BAD_LINE_SEED", std::random_device()());
    const int requests = static_cast<int>(FromEnvironment("BAD_LINE_REQUESTS", 1000));
    // Printed before anything can fail, so that a failed run can be repeated.
    std::cout << "BAD_LINE_SEED=" << seed << std::endl;
    dice.Seed(seed);

    const auto monsters = Table::Reader().Monster.Values();
    const int monster = std::ranges::find(monsters, 1, &TBL::Data::CMonster::Type2)->ID();
    // As many boxes as requests, so they last even if every request opens one.
    Arrange([&](Practice::Player& player) { player.GrantBox(BOX_OF_100_STONES, requests); });
    int toldKills = 0;
    // A notice that leaves the achievement out keeps the last number told.
    notices.Achieved.Add(
        [&](const StringMap<int>& progress) { toldKills = progress.GetOr(LITTLE_MONSTERS, toldKills); });
    server.mischief.chooser = [this](const std::string& api) { return Misbehave(api); };

    for (int sent = 0; sent < requests; ++sent) {
        SendOne(monster);
        MaybeRestartServer();
        // Holds the next request back until fewer than 20 are unanswered.
        ASSERT_TRUE(StepUntil([&] { return waiting < 20; }, 120)) << "stuck after request " << sent;
    }
    // The requests still waiting finish on a good line, since the totals can be compared only when
    // all are answered.
    server.mischief.Clear();
    Settle();

    // Fetched anew, so that the server's figures are compared and not the client's.
    account = FetchAccount();
    EXPECT_THAT(calls, testing::Each(1));
    EXPECT_EQ(account->_assets.At("1"), std::to_string(gold));
    EXPECT_EQ(account->_assets.At("4"), std::to_string(stones));
    EXPECT_EQ(account->boxInven[BOX_OF_100_STONES], requests - boxes);
    EXPECT_EQ(account->achieves[LITTLE_MONSTERS]->value, kills);
    EXPECT_EQ(toldKills, kills);
    // Seven tricks are drawn from, but the two delays are of one kind.
    EXPECT_EQ(played.size(), 6u) << "every kind of trick was played";
    std::cout << restarts << " restarts in " << ToInt(Time::Real()) << " seconds of the game" << std::endl;
}

}  // namespace
