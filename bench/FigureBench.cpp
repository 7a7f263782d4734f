// Forty heroes and monsters in battle. Stepping and drawing them is to leave room for the rest of a 2 ms frame.
#include <benchmark/benchmark.h>

#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"

namespace {

// Heroes have the most bones.
void StageForty() {
    const char* const animations[] = {"run", "idle", "strike3", "dance"};
    Camera::CreateMain();
    for (int i = 0; i < 40; i++) {
        Ref<Node> body = Figure::Create("PC/PC" + std::to_string(1001 + i % 14));
        body->SetLocalPosition({float(i % 10) * 1.8f - 8, float(i / 10) * 2.4f - 5});
        body->Get<Figure>()->Play(0, animations[i % 4], true);
    }
}

void FiguresStep(benchmark::State& state) {
    Engine engine;
    StageForty();
    for (auto _ : state) Loop::Step();
}
BENCHMARK(FiguresStep)->Unit(benchmark::kMicrosecond);

void FiguresStepAndDraw(benchmark::State& state) {
    Engine engine;
    StageForty();
    auto frame = [] {
        Loop::Step();
        benchmark::DoNotOptimize(&DrawList::Render().batches);
    };
    for (int warmUp = 0; warmUp < 400; warmUp++) frame();
    for (auto _ : state) frame();
}
BENCHMARK(FiguresStepAndDraw)->Unit(benchmark::kMicrosecond);

void FigureRead(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        Engine engine;
        FigureData::Find("Nobody");  // lists the content
        state.ResumeTiming();
        benchmark::DoNotOptimize(FigureData::Find("PC/PC1001"));
    }
}
BENCHMARK(FigureRead)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
