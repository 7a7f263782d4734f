// The whole game left alone in its stage scene, with the practice server beside it and all content read. Stepping
// without drawing is to stay under 5 % of a core at 60 frames a second, and the process under 120 MB.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <ctime>

#include "bench/Allocations.h"
#include "bench/PlayedGame.h"
#include "engine/base/Text.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/effect/EffectData.h"
#include "engine/motion/figure/FigureData.h"
#include "engine/scene/Loop.h"

namespace {

constexpr double MOST_PERCENT_OF_A_CORE = 5, MOST_MEGABYTES = 120;

// Memory that earlier benchmarks have left in the process does not count.
const double MEGABYTES_AT_START = ResidentMegabytes();

class IdleGame : public PlayedGame {
public:
    IdleGame() {
        Start();
        for (const char* line : {"server account stage=2 maxLv=2 nowMax=1", "enter", "until value stage = 3 120"})
            journey.Do(JourneyLine(line));
    }
};

void ReadAllContent() {
    const std::set<std::string> bases = {"hero", "helper", "battle_pet", "monster", "flyer", "heavy",
                                         "boss", "summon", "mimic",      "stone",   "leader"};
    for (const ResourceFile* file : Resources::List(ResourceKind::PICTURE)) Pictures::Of(file);
    for (const ResourceFile* file : Resources::List(ResourceKind::FIGURE))
        if (!bases.contains(file->name.substr(file->name.find('/') + 1))) FigureData::Find(file->name);
    for (const ResourceFile* file : Resources::List(ResourceKind::EFFECT, "fx")) EffectData::Find(file->name);
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE))
        Template::Find(file->name).InstantiateAsleep()->DestroyNow();
}

void IdleFrame(benchmark::State& state) {
    malloc_trim(0);
    const double others = ResidentMegabytes() - MEGABYTES_AT_START;
    IdleGame game;
    ReadAllContent();

    const std::clock_t start = std::clock();
    for (auto _ : state) game.Step();
    const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    const double percent = 100 * seconds / (static_cast<double>(state.iterations()) * Loop::FRAME_SECONDS);
    malloc_trim(0);
    const double megabytes = ResidentMegabytes() - others;
    state.counters["percent_of_core"] = percent;
    state.counters["resident_MB"] = megabytes;
    if (percent > MOST_PERCENT_OF_A_CORE || megabytes > MOST_MEGABYTES)
        state.SkipWithError(Text::Format("{0:0.0} % of a core, {1:0} MB", percent, megabytes).c_str());
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond)->Iterations(3600);

// The share of that frame in which all that is shown is asked whether its parent's box has changed.
void IdleLayoutPass(benchmark::State& state) {
    const IdleGame game;
    for (auto _ : state) Loop::At(Loop::Phase::LAYOUT)();
}
BENCHMARK(IdleLayoutPass)->Unit(benchmark::kMicrosecond)->Iterations(3600);

}  // namespace
