// The blows of a crowd in one frame. Twice as many numbers are to take twice as long.
#include <benchmark/benchmark.h>

#include "battle/show/FloatingValue.h"
#include "engine/content/Template.h"
#include "engine/scene/Engine.h"

namespace {

void NumbersOfAFrame(benchmark::State& state) {
    Engine engine;
    std::vector<Ref<FloatingValue>> numbers;
    for (int i = 0; i < state.range(0); ++i)
        numbers.push_back(Instantiate("Effects/Common/eff_floating_value 1")->Get<FloatingValue>());
    for (auto _ : state)
        for (const Ref<FloatingValue>& number : numbers)
            number->DisplayValue("120", {}, {1, 2, 0}, nullptr, 1, 1, 0.5f, FloatingValue::DIRECT::UP, Ease::OUT_CUBIC,
                                 1, 0.5f, Ease::OUT_CUBIC, 0.7f, Ease::OUT_CUBIC);
}
BENCHMARK(NumbersOfAFrame)->Arg(1000)->Arg(3000)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
