// The whole client on the story's road, beside the practice server. From the touch on the title to the first fighting
// frame is to take under a second; a frame of the main screen over 25 monsters under 3 ms, and drawn under 16; and an
// hour of play is to leave the memory under 200 MB, and where it was after ten minutes.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "app/scenes/StageScene.h"
#include "battle/kinds/NPC.h"
#include "battle/kinds/UnitPools.h"
#include "battle/managers/Battle.h"
#include "bench/Allocations.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/journey/NodePath.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Button.h"
#include "model/units/NPC.h"
#include "modes/Scenario.h"
#include "practice/Host.h"
#include "practice/account/Player.h"
#include "practice/outside/Outside.h"
#include "ui/panels/Panel.h"

namespace {
using namespace App;

constexpr int STAGE = 31, MONSTERS = 25, LEVELS_FOR_A_DAY = 17;

Game::GameMode& Mode() {
    return *Global::Manager::Battle().Now();
}

template <class Condition>
void StepUntil(Condition holds) {
    for (const double end = Time::Real() + 30; !holds(); Loop::Step())
        if (Time::Real() > end) throw GameError("The game did not get there");
}

// A client that waits at the title, with a party of five.
class Road {
public:
    Road() {
        host.Attach();
        outside.Attach(&host.server);
        host.server.Edit([](Practice::Player& player) {
            player.account->maxLv = player.account->stage = STAGE;
            player.account->slots = {1001, 1002, 1003, 1005, 1006};
            for (const int idx : player.account->slots) {
                if (idx != 1001) player.Grant(Enum::REWARD_TYPE::CHARACTER, 1, idx);
                player.Hero(idx)->level.SetValue(STAGE);
            }
            player.Grant(Enum::REWARD_TYPE::SHOP_BUFF, 1, LEVELS_FOR_A_DAY);
        });
        Game::StageMode::SaveStillImageView(1);
        Scenes::Load("Logo");
        StepUntil([] { return !NodePath("goStart").Shown().empty(); });
    }
    ~Road() { engine.reset(); }  // the game still calls the stand-ins while it ends

    void Enter() {
        NodePath("goStart").Single()->Get<Button>()->OnClick();
        StepUntil([] { return Mode().State() == Enum::STAGE_STATE::BATTLE; });
    }

private:
    std::optional<Engine> engine{std::in_place};
    Practice::Host host{{}, Practice::Host::Way::DIRECT};
    Practice::Outside outside;
};

// The stage's monsters get company, and nobody falls.
class EndlessFight : public Game::Scenario {
public:
    BigInteger maxHp(const Data::Unit&, int, int) override { return int64_t{1} << 50; }

    void Crowd() {
        for (; npcNum < MONSTERS; ++npcNum) {
            const auto data = Make<Data::NPC>(2011 + npcNum % 12 * 10, monLv, Enum::UNIT_GROUP::ENEMY);
            const auto monster = Global::Pool::NPC().GetObject(data->Idx());
            monster->Init(data, this);
            monster->Spawn(1 + npcNum % 5, npcNum / 5, 5);
            ctrlList.AddUnit(monster);
        }
    }
};

class EndlessHost : public StageScene {
    COMPONENT(EndlessHost, StageScene)

    void OnGameStart() override {
        const auto fight = Make<EndlessFight>();
        Host(fight, "Scenario");
        fight->Crowd();
    }
};

DESCRIBE(EndlessHost) {}

// Reading a pixel waits until all was really drawn.
void AwaitDriver() {
    const SDL_Rect corner{0, 0, 1, 1};
    Uint32 pixel = 0;
    SDL_RenderReadPixels(Display::RawRenderer(), &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
}

void Draw() {
    Display::Submit(DrawList::Render().batches);
    AwaitDriver();
}

// From a bare engine until the title asks for the touch; the logos are most of "frames_ms".
void RoadStartToTitle(benchmark::State& state) {
    for (auto _ : state) {
        const double start = Time::Machine();
        const Road road;
        state.SetIterationTime(Time::Machine() - start);
        state.counters["frames_ms"] = Time::Real() * 1000;
    }
}
BENCHMARK(RoadStartToTitle)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);

// The player waits for the work and for the frames, "frames_ms", whichever is longer.
void RoadTouchToFight(benchmark::State& state) {
    for (auto _ : state) {
        Road road;
        const double start = Time::Machine(), touched = Time::Real();
        road.Enter();
        state.SetIterationTime(Time::Machine() - start);
        state.counters["frames_ms"] = (Time::Real() - touched) * 1000;
    }
}
BENCHMARK(RoadTouchToFight)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(3);

void RoadFrame(benchmark::State& state) {
    Road road;
    road.Enter();
    const Ref<Node> game = Node::FindAnywhere("Game");
    game->Get<StageScene>()->Destroy();
    Loop::Step();
    game->Add<EndlessHost>();
    Loop::Run(15);

    const bool draws = state.range(0);
    if (draws) Draw();
    for (auto _ : state) {
        Loop::Step();
        if (draws) Draw();
    }
    const Game::UnitList& monsters = Mode().UnitsOf(Enum::UNIT_GROUP::ENEMY);
    const auto isHit = [](const auto& monster) { return monster->NowHP() < monster->MaxHP(); };
    if (monsters.size() < MONSTERS || std::ranges::none_of(monsters, isHit)) state.SkipWithError("nobody fights");
}
BENCHMARK(RoadFrame)
    ->ArgName("drawn")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(120)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

// With the argument 1 the power is being saved, and thirty such frames a second are drawn in place of sixty.
void RoadFrameLeftAlone(benchmark::State& state) {
    Road road;
    road.Enter();
    if (state.range(0)) Global::UI::Panel().ShowPanel(Enum::UI_PANEL::BLACKOUT_PANEL);
    Loop::Run(5);
    for (auto _ : state) {
        Loop::Step();
        Draw();
    }
}
BENCHMARK(RoadFrameLeftAlone)
    ->ArgName("saves")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(120)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime()
    ->MeasureProcessCPUTime();

// The driver's own time for blending one picture over the whole screen. The crowded frame covers it about four times.
void RoadFrameFloor(benchmark::State& state) {
    const Engine engine;
    SDL_Renderer* renderer = Display::RawRenderer();
    const Bitmap veil(1280, 720, {255, 255, 255, 128});
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, veil.width, veil.height);
    SDL_UpdateTexture(texture, nullptr, veil.pixels.data(), veil.width * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    for (auto _ : state) {
        SDL_RenderCopy(renderer, texture, nullptr, nullptr);
        AwaitDriver();
    }
    SDL_DestroyTexture(texture);
}
BENCHMARK(RoadFrameFloor)->Iterations(120)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

// What it costs to start the graphics driver and have it fill the screen, before it holds any picture of ours.
double DriverMegabytes() {
    const double before = ResidentMegabytes();
    SDL_RenderFillRect(Display::RawRenderer(), nullptr);
    AwaitDriver();
    return ResidentMegabytes() - before;
}

// Of the whole process, the server and "MB_driver" included: run it alone.
void RoadMemoryAfterAnHour(benchmark::State& state) {
    Road road;
    road.Enter();
    const auto play = [](int minutes) {
        for (int i = 0; i < minutes * 6; ++i) Loop::Run(10), Draw();
        return ResidentMegabytes();
    };
    for (auto _ : state) {
        state.counters["MB_driver"] = DriverMegabytes();
        state.counters["MB_10min"] = play(10);
        state.counters["MB_60min"] = play(50);
    }
}
BENCHMARK(RoadMemoryAfterAnHour)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
