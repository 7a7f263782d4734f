/*
 * Feeds randomly damaged replies and frames to the decoders for a set time and lets nothing but
 * GameError come out. Each round spoils one catalogue reply and then one sample account, plain or
 * framed; an account that still decodes goes on to Use(), which runs the account's rules. All
 * draws come from one generator, so it is seeded before the first round, and the printed seed
 * repeats the same draws. FUZZ_SEED and FUZZ_SECONDS set the seed and the duration.
 */
#include <cstdlib>
#include <iostream>
#include <random>

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "net/operations/AccountState.h"
#include "net/protocol/Frame.h"
#include "tests/net/operations/Catalogue.h"
#include "tests/support/EngineTest.h"
#include "tests/support/SampleAccount.h"
#include "tests/support/TestTables.h"

using namespace App::Net;

namespace {

int64_t Setting(const char* name, int64_t fallback) {
    const char* text = std::getenv(name);
    return text ? ParseInt64(text) : fallback;
}

// Spoils replies and frames. Whatever comes of it may throw GameError, but nothing else, and may not crash or hang.
struct FuzzTest : EngineTest {
    // Gives 0 to limit - 1. The limit must not be 0, which is why Mutated() stops as soon as its
    // text is empty.
    size_t Below(size_t limit) { return random() % limit; }

    // Half the changes swap a whole value, so that many texts stay JSON and reach the records.
    std::string Mutated(std::string text) {
        static const char* const values[] = {"null",
                                             "true",
                                             "0",
                                             "-1",
                                             "2147483647",
                                             "-2147483648",
                                             "9223372036854775807",
                                             "-9223372036854775808",
                                             "1e308",
                                             "\"\"",
                                             "\"-\"",
                                             "\"9999-12-31T23:59:59Z\"",
                                             "\"\\ud800\"",
                                             "[]",
                                             "[null]",
                                             "{}",
                                             "{\"1\":null}"};
        // One to three changes. A cut at position 0 can empty the text, and then the remaining
        // changes are dropped.
        for (size_t changes = 1 + Below(3); changes > 0 && !text.empty(); --changes) {
            const size_t at = Below(text.size());
            switch (Below(8)) {
                case 0: text[at] = static_cast<char>(random()); break;
                case 1: text.erase(at, 1 + Below(12)); break;
                case 2: text.insert(at, text.substr(Below(text.size()), Below(40))); break;
                case 3: text.resize(at); break;
                default:
                    // Cases 4 to 7 put a new value before the old one: {"a":5} becomes
                    // {"a":-1,"old":5}, which is still JSON.
                    const size_t colon = text.find("\":", at);
                    // No member name ends after this position, so there is nothing to swap and the
                    // change is used up.
                    if (colon == std::string::npos) break;
                    // The old value stays behind under a name that no record has.
                    text.insert(colon + 2, std::string(values[Below(std::size(values))]) + ",\"old\":");
            }
        }
        return text;
    }

    // Tells whether the work ended without GameError. Other exceptions pass through and fail the
    // test.
    template <class Work>
    bool Accepts(Work work) {
        try {
            work();
            return true;
        } catch (const GameError&) {
            return false;
        }
    }

    // The rules that run on an account right after it has arrived.
    void Use(Account& account) {
        // Each group of calls has its own Accepts(), so a refusal in one does not keep the later
        // ones from running.
        for (const Ref<TicketBase>& ticket : {Ref<TicketBase>(account.dungeonTicket),
                                              Ref<TicketBase>(account.pvpTicket), Ref<TicketBase>(account.caveTicket)})
            Accepts([&] { EXPECT_GE(ticket->Remain(), 0), ticket->BuyCount(); });
        Accepts([&] { account.assets(); });
        Accepts([&] { account.weaponInven.Init(), account.weaponInven.GetHaveStats(); });
        Accepts([&] { account.danceReward->Count(), account.fbPost->Count(); });
        Accepts([&] { account.costumeMap.GetList(1001), account.costumeMap.GetRemainDay(1); });
        Accepts([&] { account.iapHistory[4]->Date().ToString(); });
        Accepts([&] { account.characters[1001]->level.ToInt(); });
        TakeErrors();
    }

    std::mt19937_64 random;
};

TEST_F(FuzzTest, NoReplyOrFrameCrashesTheClient) {
    TestTables::UseWorld();
    const int64_t seed = Setting("FUZZ_SEED", std::random_device()());
    // Printed and flushed before the first round, so that the seed is known even if the process
    // dies.
    std::cout << "FUZZ_SEED=" << seed << std::endl;
    random.seed(seed);

    const Frame frame;
    const std::string account = SampleAccountReply(2);
    const std::string accountFrame = frame.Encode(account);
    int rounds = 0;
    int accounts = 0;
    const double end = Time::Machine() + static_cast<double>(Setting("FUZZ_SECONDS", 60));
    for (; Time::Machine() < end && !HasFailure(); ++rounds) {
        const Operation& operation = Catalogue()[Below(Catalogue().size())];
        // The result is ignored on purpose: a spoiled reply may be read or refused.
        Accepts([&] { Json::DecodeInto(Mutated(operation.reply), *operation.makeReply()); });

        AccountGet::Ack ack;
        // Three rounds in four spoil the plain JSON and the fourth spoils the encoded frame. Both
        // go through Decode(), which takes either form.
        const std::string text = Below(4) ? Mutated(account) : Mutated(accountFrame);
        // A refused text, or one that lost its account, still counts as a round.
        if (!Accepts([&] { Json::DecodeInto(frame.Decode(text), ack); }) || !ack.account) continue;
        ++accounts;
        Use(*ack.account);
    }
    std::cout << rounds << " rounds, " << accounts << " accounts accepted" << std::endl;
    // More than one round in fifty must yield an account: 1000 rounds need at least 21. Otherwise
    // the loop would pass while hardly touching the rules in Use().
    EXPECT_GT(accounts, rounds / 50) << "the mutations no longer get past the parser";
}

}  // namespace
