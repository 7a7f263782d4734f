/*
 * Turns taps and holds into queued jobs, and each job into levels. A click or a repeat in OnFrame
 * only puts the button into the shared queue; LevelUp does the work when the job's turn comes, and
 * reads the press as it is then, not as it was when queued. A job probes how far it can go,
 * commits the count it found and reports to its callback. The show on the card comes later than
 * the level itself, through the action given to ScaleParticle.
 */
#include "screens/main/cards/LevelUpJob.h"

#include <cmath>

#include "battle/show/UpAndFadeNum.h"
#include "core/links/Refusal.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/content/Template.h"
#include "engine/widgets/Listener.h"
#include "screens/main/cards/BaseCharItem.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(LevelUpJob) {}

namespace {
constexpr float REPEAT_SECONDS = 0.2f;
constexpr int STEPS_OF_A_PASS = 10, CHECKS_OF_A_FRAME = 30;
}  // namespace

// Probes how many levels can be bought: up to ten single ones, then tens, then hundreds. Only the probed levels are
// paid for, which makes holding cheaper than tapping; the game's balance counts on that.
struct LevelUpJob::Search {
    // False when the search is over.
    bool Pass() {
        // Each pass counts from the starting level, not from the last success. An ask of 25 probes
        // 1 to 10, then 10, 20 and 30, so upCnt can end above what was asked.
        int last = 0;
        for (int k = 1; k <= STEPS_OF_A_PASS && last < upLevel; ++k) {
            if (!unit->LevelUpCheck(unit->idx, level + multiply * k)) break;
            ++loopCount;
            upCnt = last = multiply * k;
        }
        multiply *= STEPS_OF_A_PASS;
        // A pass that stops at 7 ends the search. One that stops at 70 leads to a try at 100, and
        // if that fails, 70 stands.
        return last > 0 && upCnt < upLevel && upCnt % STEPS_OF_A_PASS == 0;
    }

    Ref<App::UI::Unit> unit;
    int level = 0, upLevel = 1;
    int upCnt = 0, loopCount = 0, multiply = 1;
};

void LevelUpJob::Init(int unitIdx, const Ref<Queue>& queue) {
    isAutoLevelUp = false;
    idx = unitIdx;
    jobs = queue;
    item = GetNode()->Get<BaseCharItem>();
    soundPlay = GetNode()->Get<ZYUISoundPlay>();
    const Ref<Listener> listener = Listener::Of(GetNode());
    listener->onClick = On(this, &LevelUpJob::LvlUpBtnClick);
    listener->onPress = On(this, &LevelUpJob::LvlUpBtnPress);
    listener->onDragOut = {this, [this](const Ref<Node>&) { SetPressed(false); }};
}

void LevelUpJob::LvlUpBtnClick(const Ref<Node>&) {
    jobs->emplace_back(this);
}

void LevelUpJob::LvlUpBtnPress(const Ref<Node>&, bool pressed) {
    SetPressed(pressed);
}

void LevelUpJob::SetPressed(bool pressed) {
    // Cleared by a new press but not by a release, so a job that runs after the finger has gone
    // still knows that the hold gained something.
    if (pressed) hasRisen = false;
    nowPress = pressed;
    // A release ends the automatic hold too, whoever caused it.
    isAutoLevelUp = isAutoLevelUp && pressed;
    time = totalTime = 0;
}

void LevelUpJob::SetHeldByItself(bool held) {
    // When the player is the one pressing, isAutoLevelUp is already false, so a request to let go
    // ends here and leaves that press alone.
    if (held == isAutoLevelUp) return;
    isAutoLevelUp = held;
    SetPressed(held);
}

void LevelUpJob::OnFrame() {
    if (!nowPress) return;
    time += Time::Delta();
    totalTime += Time::Delta();
    if (time <= REPEAT_SECONDS) return;
    // Keeps the remainder, so that uneven frames do not slow the pace; a frame queues one job at
    // most.
    time -= REPEAT_SECONDS;
    jobs->emplace_back(this);
}

int LevelUpJob::LevelsAsked() {
    if (!nowPress) return 1;
    if (pMax < 0) pMax = RoundToInt(Table::Const("Char_Max_GoldLevelup"));
    // The ask grows with the square of the time held: 1 level up to one second, 4 at two seconds,
    // 9 at three, up to pMax. The limit is read from the table at the first held job.
    return std::min(std::max(1, ToInt(std::ceil(totalTime * totalTime))), pMax);
}

Routine LevelUpJob::LevelUp(Handler<bool> callback) {
    Search search;
    bool goesOn = false;
    Guard("starting a level-up", [&] {
        search.unit = Global::UI::Data().Unit()[idx];
        search.level = search.unit->Base()->Level();
        search.upLevel = LevelsAsked();
        goesOn = item && search.level != 0;
    });
    // The flag is cleared before each pass, so a pass that does not get as far as setting it ends
    // the loop.
    while (std::exchange(goesOn, false)) {
        Guard("probing a level-up", [&] { goesOn = search.Pass(); });
        // Three full passes make 30 checks, after which the search lets a frame go by.
        if (goesOn && search.loopCount % CHECKS_OF_A_FRAME == 0) co_await Wait::Frame();
    }
    Guard("a level-up", [&] {
        if (search.upCnt > 0) return Commit(search.upCnt);
        if (item) item->SetFace(false);
        if (!nowPress && !hasRisen) Core::PlayRefusal();  // who lets go has heard the last level
    });
    App::UI::Unit::DropPendingLevelUp();
    callback(search.upCnt > 0);
}

void LevelUpJob::Commit(int levels) {
    hasRisen = true;
    Global::UI::Data().Unit()[idx]->LevelUp();
    // The action runs after the pop or when the next one cuts it short, so it carries its own
    // count of levels; by then another job may have committed a different one.
    item->ScaleParticle({this, [this, levels] {
                             if (soundPlay) soundPlay->OnApply();
                             ActionEffect(levels);
                             SetUnitLevelUp();
                             if (!nowPress) item->SetFace(false);
                         }});
    item->SetFace(true);  // last, since a pop cut short has just put the face back
}

void LevelUpJob::SetUnitLevelUp() {
    if (auto* main = Global::UI::Panel().As<App::UI::IMainPanel>(App::Enum::UI_PANEL::MAIN_PANEL))
        main->SetBtnLevelUp(idx);
}

void LevelUpJob::ActionEffect(int levels) {
    // A number still on show grows by the new levels instead of getting a second one on top of it.
    if (gained && gained->IsPlaying()) return gained->Grow(levels);
    gained = Instantiate("UI/Common/UpAndFadeNum", item->gfxPanelGroup)->Get<UpAndFadeNum>();
    gained->Play(levels);
}

Routine LevelUpJob::ProcessAutoLevelUp(Handler<bool> callback) {
    // A button that is not visible gains nothing, but its callback still has to hear so.
    if (!GetNode()->IsActiveInHierarchy()) {
        callback(false);
        co_return;
    }
    // Counts each try by a fixed step, whether or not it gains a level.
    timeAutoLevelUp += 0.3f;
    const Routine job = LevelUp(callback);
    co_await job;
}
