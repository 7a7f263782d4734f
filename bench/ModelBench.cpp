#include <benchmark/benchmark.h>

#include "core/json/NJson.h"
#include "engine/scene/Engine.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "net/operations/AccountState.h"
#include "tests/support/OldAccount.h"

namespace {

using App::Net::AccountGet;

// An engine with the old account's tables, and the reply that brings that account.
struct OldPlayer {
    OldPlayer() {
        OldAccount::UseTables();
        AccountGet::Ack ack;
        ack.account = Make<App::Net::Account>();
        OldAccount::Fill(*ack.account);
        reply = NJson::Encode(ack);
        Load();
    }
    void Load() const { Global::Data::User().Init(NJson::Decode<AccountGet::Ack>(reply)->account); }

    Engine engine;
    std::string reply;
};

// From the reply's text to the finished model; at most 10 ms.
void ModelLoaded(benchmark::State& state) {
    const OldPlayer player;
    for (auto _ : state) player.Load();
    if (Global::Data::User().bModified) state.SkipWithError("the stats failed");
    state.counters["bytes"] = static_cast<double>(player.reply.size());
}
BENCHMARK(ModelLoaded)->Unit(benchmark::kMillisecond);

// At most 1 ms.
void ModelStats(benchmark::State& state) {
    const OldPlayer player;
    for (auto _ : state) benchmark::DoNotOptimize(App::Game::GameStats::Calculate(Global::Data::User().data, 0));
}
BENCHMARK(ModelStats)->Unit(benchmark::kMillisecond);

// With ten listeners; at most 1 µs.
void ModelWalletChange(benchmark::State& state) {
    const OldPlayer player;
    App::Data::User& user = Global::Data::User();
    int64_t heard = 0;
    for (int i = 0; i < 10; ++i) user.AssetEvt.Add(&user, [&](auto, const BigInteger&) { ++heard; });
    const BigInteger gain("1234567890123456789012");
    for (auto _ : state) user.Assets()[App::Enum::ASSET::GOLD]->Calculator(gain);
    if (heard != 10 * state.iterations()) state.SkipWithError("a listener was left out");
}
BENCHMARK(ModelWalletChange);

}  // namespace
