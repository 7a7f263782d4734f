// Five characters, the helper, three battle pets and 25 monsters in a fight that never ends. "step_us", the mode's own
// step, is to stay under 100, the whole frame with its animations under 1 ms, and a warm frame is not to allocate.
#include <benchmark/benchmark.h>

#include "battle/kinds/BattlePet.h"
#include "battle/kinds/NPC.h"
#include "battle/kinds/UnitPools.h"
#include "battle/tools/FieldScene.h"
#include "bench/Allocations.h"
#include "engine/base/Time.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "model/units/BattlePet.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/store/TableSet.h"

namespace {
using namespace App;

template <class Record>
Ref<Record> NewRecord(int idx) {
    const auto record = Make<Record>();
    record->idx = idx;
    record->level.SetValue(1);
    record->grade.SetValue(0);
    return record;
}

class EndlessFight : public Game::Field {
public:
    void Begin() {
        Global::Data::User().data = Make<Net::Account>();
        Global::Data::User().helper = Make<Data::Helper>(NewRecord<Net::Helper>(3001));
        for (const int idx : {1001, 1002, 1003, 1005, 1006}) party.push_back(NewCharacter(idx, 1, 3));
        for (int i = 0; i < 25; ++i) monsters.push_back({2011 + i % 12 * 10 + i % 3, 1, 1 + i % 5});
        Load();
        for (const int idx : {9990, 9991, 9992}) {
            const auto battlePet = Global::Pool::BattlePet().GetObject();
            battlePet->Init(Make<Data::BattlePet>(NewRecord<Net::BattlePet>(idx)), this);
            ctrlList.AddUnit(battlePet);
        }
    }

    BigInteger maxHp(const Data::Unit&, int, int) override { return int64_t{1} << 50; }

    double stepSeconds = 0;

private:
    void NextTick() override {
        const double start = Time::Machine();
        Field::NextTick();
        stepSeconds += Time::Machine() - start;
    }
};

void BattleFrame(benchmark::State& state) {
    const Engine engine;
    Table::Manager::Inst().Use(Table::ReadBuiltTableSet());
    const Ref<FieldScene> scene = FieldScene::Create();
    const auto fight = Make<EndlessFight>();
    scene->Play(fight);
    fight->Begin();
    Loop::Run(60);

    fight->stepSeconds = 0;
    const int64_t before = AllocationCount();
    for (auto _ : state) Loop::Step();
    state.counters["allocations"] = {static_cast<double>(AllocationCount() - before),
                                     benchmark::Counter::kAvgIterations};
    state.counters["step_us"] = {fight->stepSeconds * 1e6, benchmark::Counter::kAvgIterations};
    if (fight->IsEnd() || fight->StageNo() != 1) state.SkipWithError("the fight ended");
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond);

}  // namespace
