#include <benchmark/benchmark.h>

#include <pugixml.hpp>

#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/draw/UIRoot.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"

namespace {

// A real screen of more than 200 nodes.
constexpr const char* SCREEN = "UI/MainPanel";

// Copy, fields, layout, OnCreate and OnEnable.
void TemplateInstantiate(benchmark::State& state) {
    const Engine engine;
    const Ref<Node> root = UIRoot::Create();
    const Template screen = Template::Find(SCREEN);
    state.counters["nodes"] = static_cast<double>(screen.Instantiate(root)->Descendants().size() + 1);
    for (auto _ : state) {
        state.PauseTiming();
        root->ChildAt(root->ChildCount() - 1)->Destroy();
        Loop::Step();
        state.ResumeTiming();
        screen.Instantiate(root);
    }
}
BENCHMARK(TemplateInstantiate)->Unit(benchmark::kMicrosecond);

// What a pool does to hand one out.
void TemplateFromPool(benchmark::State& state) {
    const Engine engine;
    const Ref<Node> root = UIRoot::Create(), pool = Node::Create("pool");
    const Ref<Node> screen = Instantiate(SCREEN, root);
    for (auto _ : state) {
        state.PauseTiming();
        screen->SetActive(false);
        screen->SetParent(pool);
        Loop::Step();
        state.ResumeTiming();
        screen->SetParent(root);
        screen->SetActive(true);
    }
}
BENCHMARK(TemplateFromPool)->Unit(benchmark::kMicrosecond);

// The floor: the XML library parses the screen's own file, without its includes.
void TemplateRawParse(benchmark::State& state) {
    const Engine engine;
    const std::string text = Resources::Find(ResourceKind::TEMPLATE, SCREEN)->Read();
    for (auto _ : state) {
        pugi::xml_document document;
        benchmark::DoNotOptimize(document.load_string(text.c_str()));
    }
}
BENCHMARK(TemplateRawParse)->Unit(benchmark::kMicrosecond);

}  // namespace
