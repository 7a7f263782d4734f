// An hour as a player has it, with levels, screens, returns and journeys to other maps: after the first stage no frame
// is to take more than 16 ms of the main thread, and none at a change of scene more than 50. It tells the longest ones
// and their causes. Fresh pages are memory touched for the first time: 4,000 take 4 ms, on many a virtual machine 100.
// The hour is played twice, and only what was long both times counts: a busy machine seldom disturbs a frame again.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <iostream>

#include "bench/Allocations.h"
#include "bench/PlayedGame.h"
#include "engine/base/Cost.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/content/ReadAhead.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Display.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Loop.h"

namespace {

constexpr double MOST_MS = 16, MOST_MS_AT_A_CHANGE = 50;
constexpr double FIRST_STAGE_SECONDS = 40;  // until then the game is still being read

// Pages of memory that this thread has touched for the first time.
int64_t TouchedPages() {
    rusage usage{};
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_minflt;
}

using FrameTimes = std::map<int, double>;

class WatchedGame : public PlayedGame {
public:
    explicit WatchedGame(const FrameTimes* before) : before(before) {}

    void Step() override {
        const std::string before = Scenes::ActiveName();
        const int64_t touched = TouchedPages();
        Cost::Sheet costs;
        Cost::sheet = &costs;
        const double start = Cost::Now();
        {
            const Cost cost("step");
            Loop::Step();
        }
        {
            const Cost cost("draw list");
            DrawList::Render();
        }
        Display::Upload();
        Pictures::DrawAhead();
        Cost::sheet = nullptr;
        const double spent = Cost::Now() - start;
        if (Scenes::ActiveName() != before) changedAt = Time::FrameCount();
        Note(spent, Time::FrameCount() <= changedAt + 2, costs, TouchedPages() - touched);
        if (spent < MOST_MS / 2) ReadAhead();  // as a window does in the time that is left
    }

    std::multimap<double, std::string, std::greater<>> longest;
    FrameTimes times;  // of the long ones
    int tooLong = 0, tooLongAtAChange = 0, frames = 0;
    double megabytes = 0;

private:
    void Note(double spent, bool isChange, const Cost::Sheet& costs, int64_t pages) {
        if (++frames % 600 == 0) megabytes = std::max(megabytes, ResidentMegabytes());
        if (spent < MOST_MS / 2) return;
        times[frames] = spent;
        if (before && !before->contains(frames)) return;
        if (before) spent = std::min(spent, before->at(frames));
        if (Time::Real() > FIRST_STAGE_SECONDS) Count(spent, isChange);
        std::string line = Text::Format("{0:0.0} ms at {1:0.0} s in {2}{3}:", spent, Time::Real(), Scenes::ActiveName(),
                                        isChange ? ", new" : "");
        for (const auto& [what, part] : costs)
            if (part > 0.5) line += Text::Format(" {0} {1:0.0}", std::string(what), part);
        line += Text::Format(", {0} fresh pages", pages);
        longest.emplace(spent, line);
    }

    void Count(double spent, bool isChange) {
        tooLong += !isChange && spent > MOST_MS;
        tooLongAtAChange += isChange && spent > MOST_MS_AT_A_CHANGE;
    }

    const FrameTimes* const before;  // none in the first round
    int64_t changedAt = 0;
};

constexpr int HEROES[] = {1001, 1002, 1003, 1004, 1005}, HELPER = 3001;

constexpr char BEGIN[] = R"(
server account maxLv=320 partyLv=4 reborn.count=3 mapTicket._c=3 slots=[1001,1002,1003,1004,1005]
server account "maps=[{\"mapID\":2,\"state\":1,\"reborn\":{},\"stage\":43,\"nowMax\":42,\"maxLv\":43,\"rage\":{},\"slots\":[1001,1002,1003,1004,1005]}]"
)";

constexpr char LOOK_ROUND[] = R"(
tap OpenMenuPanel/buttonOpen
tap buttonInventory
wait 1
back
wait 0.5
tap OpenMenuPanel/buttonOpen
wait 0.6
tap weaponPanelBtn
wait 1.5
back
until no screen GAME_INFO_PANEL 3
tap charPanelBtn
until screen GAME_INFO_PANEL 3
wait 1
back
until no screen GAME_INFO_PANEL 3
)";

constexpr char GO_HOME[] = R"(
tap OpenMenuPanel/buttonOpen
repeat 60 until node returnPivotGroup/buttonReturn
  tap essentialGroup/buttonReturn
  wait 0.5
end
tap returnPivotGroup/buttonReturn
tap buttonYes
until screen RETRUNED_PANEL 10
wait 3
if node buttonSkip
  tap buttonSkip
end
tap buttonOk
until no screen RETRUNED_PANEL 3
)";

constexpr char TO_THE_ROAD[] = "tap MapButton1\ntap buttonGo\nuntil scene Scenario 10\n";
constexpr char TO_THE_PLANET[] = "tap MapButton2\ntap buttonGo\nuntil scene Planet 10\n";

// Levels whomever the gold is enough for.
std::string PlayUntil(int minute) {
    std::string lines = Text::Format("repeat 9999 until value seconds > {0}\n", minute * 60);
    const auto level = [&](int unit) {
        lines += Text::Format("if node {0}/ChargedGrp\nhold charInfoBtnGrp/{0} 0.5\nend\n", unit);
    };
    std::ranges::for_each(HEROES, level);
    level(HELPER);
    return lines + "wait 2\nuntil no battle IMAGE 10\nend\n";
}

std::string AnHour() {
    std::string lines = BEGIN;
    for (const int hero : HEROES) lines += Text::Format("server hero {0} 60 5\n", hero);
    return lines + "enter\n" + PlayUntil(5) + LOOK_ROUND + PlayUntil(10) + GO_HOME + TO_THE_ROAD + PlayUntil(20) +
           LOOK_ROUND + PlayUntil(30) + GO_HOME + TO_THE_ROAD + PlayUntil(45) + LOOK_ROUND + GO_HOME + TO_THE_PLANET +
           PlayUntil(60);
}

void Tell(const WatchedGame& game, benchmark::State& state) {
    for (const auto& [spent, line] : game.longest) std::cerr << line << '\n';
    std::cerr << Text::Format("{0:0} MB at most\n", game.megabytes);
    state.counters["frames"] = game.frames;
    state.counters["above_16ms"] = game.tooLong;
    state.counters["above_50ms"] = game.tooLongAtAChange;
    if (const int tooLong = game.tooLong + game.tooLongAtAChange)
        state.SkipWithError(Text::Format("{0} frames took too long", tooLong).c_str());
}

void Hitches(benchmark::State& state) {
    for (auto _ : state) {
        FrameTimes before;
        for (const bool isSecond : {false, true}) {
            WatchedGame game(isSecond ? &before : nullptr);
            const std::string failure = game.journey.Play(AnHour(), "an hour");
            if (!failure.empty()) return state.SkipWithError(failure.c_str());
            before = game.times;
            if (isSecond) Tell(game, state);
        }
    }
}
BENCHMARK(Hitches)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
