// Five characters, the helper, three battle pets and 25 monsters.
// BattleFrame: a fight that never ends. "step_us", the mode's own step, is to stay under 100 and the whole frame with
// its animations under 1 ms. It fails when warm frames allocate.
// ThousandStages: 20 s of game time each, at time scale 2. It fails beyond five minutes, or when memory piles up.
#include <benchmark/benchmark.h>
#include <malloc.h>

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
        ResetGameTTL();  // no stage may last longer than five minutes
        const double start = Time::Machine();
        Field::NextTick();
        stepSeconds += Time::Machine() - start;
    }
};

struct Setting {
    Setting() {
        Table::Manager::Inst().Use(Table::ReadBuiltTableSet());
        const Ref<FieldScene> scene = FieldScene::Create();
        fight = Make<EndlessFight>();
        scene->Play(fight);
        fight->Begin();
    }

    Engine engine;
    Ref<EndlessFight> fight;
};

void BattleFrame(benchmark::State& state) {
    // A pool or list still grows now and then, when a moment is busier than all before.
    constexpr double NEW_PEAKS = 0.05;
    const Setting setting;
    EndlessFight& fight = *setting.fight;
    Loop::Run(600);

    fight.stepSeconds = 0;
    const int64_t before = AllocationCount();
    for (auto _ : state) Loop::Step();
    const double allocations =
        static_cast<double>(AllocationCount() - before) / static_cast<double>(state.iterations());
    state.counters["allocations"] = allocations;
    state.counters["step_us"] = {fight.stepSeconds * 1e6, benchmark::Counter::kAvgIterations};
    if (fight.IsEnd() || fight.StageNo() != 1) state.SkipWithError("the fight ended");
    if (allocations > NEW_PEAKS) state.SkipWithError("warm frames allocate");
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond)->Iterations(36000);

// The monsters fall after that many frames' seconds; their deaths and the run to the goal take the rest.
bool PlayStage(EndlessFight& fight, double seconds) {
    const int stage = fight.StageNo();
    Loop::Run(seconds);
    for (int frame = 0; frame < 1000 && fight.StageNo() == stage; ++frame) {
        for (const auto& monster : fight.UnitsOf(Enum::UNIT_GROUP::ENEMY)) monster->ForceDie(false);
        Loop::Step();
    }
    return fight.StageNo() == stage + 1;
}

void ThousandStages(benchmark::State& state) {
    constexpr double SPEED = 2, FIGHT_SECONDS = 16, MOST_SECONDS = 300, MOST_GROWTH = 1 << 20;
    const Setting setting;
    EndlessFight& fight = *setting.fight;
    Global::Data::User().ShopBuff().Set(Enum::SHOP_BUFF::TIME_SCALE_UP, SPEED);
    fight.SetTimeScale(SPEED);

    const double start = Time::Machine(), gameStart = Time::Game();
    double warmHeap = 0;
    for (auto _ : state) {
        while (fight.StageNo() <= 1000) {
            if (!PlayStage(fight, FIGHT_SECONDS / SPEED)) return state.SkipWithError("a stage was not won");
            if (fight.StageNo() == 200) warmHeap = static_cast<double>(mallinfo2().uordblks);
        }
    }
    const double growth = static_cast<double>(mallinfo2().uordblks) - warmHeap;
    state.counters["heap_growth"] = growth;
    state.counters["stage_seconds"] = (Time::Game() - gameStart) * SPEED / 1000;
    if (growth > MOST_GROWTH) state.SkipWithError("memory piles up");
    if (Time::Machine() - start > MOST_SECONDS) state.SkipWithError("too slow");
}
BENCHMARK(ThousandStages)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
