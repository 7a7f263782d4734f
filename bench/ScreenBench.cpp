/*
 * Measures the hero screen with a large account: how long a page takes to open, and how long the
 * slowest frame of a moving weapon list takes. Both benchmarks set up global state in the same
 * order: the engine, the tables, the account, the user model, and the panel last. Opening is timed
 * by the benchmark itself, with the setup paused. The list takes its own time for each frame and
 * reports the worst as a counter, since the benchmark's time covers a whole glide.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "engine/draw/DrawList.h"
#include "engine/journey/NodePath.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/User.h"
#include "screens/heroes/GameInfoPanel.h"
#include "tests/support/OldAccount.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/TSBasePanel.h"

namespace {

using App::Enum::CHAR_INFO_PANEL_TYPE;
using App::Enum::UI_PANEL;

// The first opening in a scene, with all heroes and all weapons: at most 100 ms from the tap to the filled page.
void HeroScreenOpens(benchmark::State& state) {
    for (auto _ : state) {
        // Each pass gets a fresh engine, so no panel from an earlier pass is there to be reused.
        state.PauseTiming();
        const Engine engine;
        OldAccount::UseTables();
        const auto account = Make<App::Net::Account>();
        OldAccount::Fill(*account);
        Global::Data::User().Init(account);
        App::UI::Panel& panels = Global::UI::Panel();
        // The result is dropped: the call stands here so that its work falls outside the measured
        // time.
        panels.UIRoot();
        state.ResumeTiming();

        panels.ShowPanel(GameInfoPanel::Opening{static_cast<CHAR_INFO_PANEL_TYPE>(state.range(0))});
        // Called by hand in place of waiting for the opening animation, so that the time holds
        // work and no idle frames.
        panels.GetActiveBasePanel(UI_PANEL::GAME_INFO_PANEL).As<TSBasePanel>()->OpenAniEndEvent();
        state.PauseTiming();
        panels.CloseAllSubPanel();
        state.ResumeTiming();
    }
}
BENCHMARK(HeroScreenOpens)
    ->Arg(static_cast<int>(CHAR_INFO_PANEL_TYPE::CHAR))
    ->Arg(static_cast<int>(CHAR_INFO_PANEL_TYPE::WEAPON))
    ->Arg(static_cast<int>(CHAR_INFO_PANEL_TYPE::PET))
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);

// A list of 600 weapons, half of them owned, glides from one end to the other. The worst frame is to stay under 4 ms.
void WeaponListFlung(benchmark::State& state) {
    const Engine engine;
    OldAccount::UseTables(87, 1);
    const auto account = Make<App::Net::Account>();
    account->characters.Add(1001, OldAccount::MakeUnit<App::Net::Character>(1001));
    // Weapons with odd ids are owned, so filled and missing entries both pass through the list.
    for (const auto [id, row] : Table::Reader().Arms)
        if (id % 2) account->weaponInven.Set(id, Make<App::Net::WeaponItem>(id, 3, 5));
    Global::Data::User().Init(account);
    Global::UI::Panel().ShowPanel(GameInfoPanel::Opening{CHAR_INFO_PANEL_TYPE::WEAPON});
    // One frame and one render go by before the measuring, so that the first filling of the list
    // does not count as the worst frame.
    Loop::Run(1);
    DrawList::Render();
    const auto list = NodePath("weaponWrap").Single()->GetAbove<ScrollView>();

    double worst = 0;
    for (auto _ : state) {
        // The direction follows from where the list stands: at 0 it gets -300, near the end 300,
        // so each pass crosses back over the last one.
        list->Scroll(list->Amount() < 0.5f ? -300 : 300);
        // The frame comes before the question, so a pass measures at least one frame.
        do {
            const auto begun = std::chrono::steady_clock::now();
            Loop::Step();
            DrawList::Render();
            const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - begun;
            worst = std::max(worst, passed.count());
        } while (list->IsMoving());
    }
    state.counters["worst frame, ms"] = worst;
}
BENCHMARK(WeaponListFlung)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
