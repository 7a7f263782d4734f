// An account of 1 MB is to become records in at most 2 times what the JSON library needs to parse it.
#include <benchmark/benchmark.h>

#include <boost/json/monotonic_resource.hpp>
#include <boost/json/parse.hpp>

#include "core/json/NJson.h"
#include "engine/scene/Engine.h"
#include "net/records/Account.h"
#include "tests/support/TestTables.h"

namespace {
using namespace App::Net;

// A long-time player: weapons, achievements and pets until the text is a megabyte long.
std::string AccountText() {
    TestTables::UseWorld();
    Account account;
    std::string text;
    for (int id = 1001; text.size() < 1'000'000; ++id) {
        const Ref<WeaponItem> weapon = Make<WeaponItem>();
        weapon->_i = id;
        account.weaponInven.Set(id, weapon);

        const Ref<Achievement> achievement = Make<Achievement>();
        achievement->idx = id;
        achievement->value = id * 37;
        account.achieves.Add(id, achievement);

        const Ref<Pet> pet = Make<Pet>();
        pet->petId = id;
        pet->grade = pet->level = CText(id % 90);
        pet->passiveList = {Make<PetPassive>(), Make<PetPassive>()};
        pet->passiveList[0]->value = static_cast<float>(id) / 1000;
        account.pets.Add(id, pet);

        if (id % 50 == 0) text = NJson::Encode(account);
    }
    return text;
}

// Both include giving the memory back.
void AccountReplyDecode(benchmark::State& state) {
    const Engine engine;
    const std::string text = AccountText();
    for (auto _ : state) benchmark::DoNotOptimize(NJson::Decode<Account>(text)->pets.Size());
}
BENCHMARK(AccountReplyDecode)->Unit(benchmark::kMillisecond);

void AccountReplyParseAlone(benchmark::State& state) {
    const Engine engine;
    const std::string text = AccountText();
    for (auto _ : state) {
        boost::json::monotonic_resource memory;
        benchmark::DoNotOptimize(boost::json::parse(text, &memory).as_object().size());
    }
}
BENCHMARK(AccountReplyParseAlone)->Unit(benchmark::kMillisecond);

}  // namespace
