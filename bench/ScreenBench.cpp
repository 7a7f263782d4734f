#include <benchmark/benchmark.h>

#include "core/enums/CHAR_INFO_PANEL_TYPE.h"
#include "engine/scene/Engine.h"
#include "model/user/User.h"
#include "tests/support/OldAccount.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/TSBasePanel.h"

namespace {

using App::Enum::CHAR_INFO_PANEL_TYPE;
using App::Enum::UI_PANEL;

// The first opening in a scene, with all heroes and all weapons: at most 100 ms from the tap to the filled page.
void HeroScreenOpens(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        const Engine engine;
        OldAccount::UseTables();
        const auto account = Make<App::Net::Account>();
        OldAccount::Fill(*account);
        Global::Data::User().Init(account);
        App::UI::Panel& panels = Global::UI::Panel();
        panels.UIRoot();
        state.ResumeTiming();

        panels.ShowPanel(UI_PANEL::GAME_INFO_PANEL, {static_cast<CHAR_INFO_PANEL_TYPE>(state.range(0))});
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

}  // namespace
