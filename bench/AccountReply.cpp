// An account reply of 1 MB is to become records in at most 2 times what the JSON library needs to parse it.
// Both times include giving the memory back.
#include <benchmark/benchmark.h>

#include <boost/json.hpp>

#include "core/json/NJson.h"
#include "engine/scene/Engine.h"
#include "net/operations/AccountState.h"
#include "tests/support/SampleAccount.h"
#include "tests/support/TestTables.h"

namespace {

constexpr int MEGABYTE_ACCOUNT = 1850;

void AccountReplyDecoded(benchmark::State& state) {
    const Engine engine;
    TestTables::UseWorld();
    const std::string reply = SampleAccountReply(MEGABYTE_ACCOUNT);
    for (auto _ : state) {
        const auto ack = NJson::Decode<App::Net::AccountGet::Ack>(reply);
        if (ack->account->characters.Size() != MEGABYTE_ACCOUNT) state.SkipWithError("characters are missing");
    }
    state.counters["bytes"] = static_cast<double>(reply.size());
}
BENCHMARK(AccountReplyDecoded)->Unit(benchmark::kMillisecond);

// The floor: the library's parse alone, without records.
void AccountReplyParsedOnly(benchmark::State& state) {
    const std::string reply = SampleAccountReply(MEGABYTE_ACCOUNT);
    for (auto _ : state) {
        boost::json::monotonic_resource memory;
        benchmark::DoNotOptimize(boost::json::parse(reply, &memory));
    }
    state.counters["bytes"] = static_cast<double>(reply.size());
}
BENCHMARK(AccountReplyParsedOnly)->Unit(benchmark::kMillisecond);

}  // namespace
