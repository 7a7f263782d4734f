/*
 * Shows the steps of one map as a row of items, with a tab for each map, and fetches the presents.
 * OnTab turns the tab into mapId, from which SetData and SetNextFocus read the steps afresh.
 * SetData also remembers the states it drew in shown, and Follow compares them every second to
 * redraw when play has moved on. A fetched present is booked first, then the reminder and this
 * window are redrawn.
 */
#include "screens/events/startdash/StartDashPanel.h"

#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Spring.h"
#include "model/rules/EventGifts.h"
#include "model/user/User.h"
#include "screens/events/startdash/StartDashItem.h"
#include "screens/main/MainPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/widgets/Rows.h"

DESCRIBE(StartDashPanel) {
    FIELD(buttonClose, buttonTabs, labelDesc, mPanel, grid, itemPref);
    CLICK(buttonClose, ClickCloseBtn);
    METHOD(Follow);
}

using App::Net::StartDashSet;
namespace Steps = App::Data::StartDashSteps;

namespace {

// Maps count from 1 and the table from 0, so map 3 takes entry 2. The number must lie between 1
// and 4.
Tabs::Type TabOf(int mapId) {
    using enum App::Enum::UI_TAB_TYPE;
    constexpr Tabs::Type TABS[] = {TAB_STARTDASH_MAP_NAME_1, TAB_STARTDASH_MAP_NAME_2, TAB_STARTDASH_MAP_NAME_3,
                                   TAB_STARTDASH_MAP_NAME_4};
    return TABS[mapId - 1];
}

std::vector<Steps::State> StatesOf(const std::vector<Steps::Step>& steps) {
    std::vector<Steps::State> states;
    std::ranges::transform(steps, std::back_inserter(states), &Steps::Step::state);
    return states;
}

// Does nothing when there is no main panel to be had.
void RefreshReminder() {
    if (auto* main = Global::UI::Panel().As<MainPanel>(App::Enum::UI_PANEL::MAIN_PANEL)) {
        main->SetTipAlarmStep();
        main->ShowTipAlarm();
    }
}

}  // namespace

void StartDashPanel::OnCreate() {
    std::vector<Tabs::Page> pages;
    // The tabs share one grid as their page, so a change of tab refills the grid instead of
    // swapping it.
    for (int map = 1; map <= std::ssize(buttonTabs); ++map) pages.push_back({TabOf(map), {grid->GetNode()}});
    maps.Bind(buttonTabs, pages, On(this, &StartDashPanel::OnTab));
}

void StartDashPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    maps.Open(TabOf(Global::Data::User().CurrentPlayingMapId()));
    SetAlarms();
    CallRepeating("Follow", 1, 1);
}

// The party goes on behind the window.
void StartDashPanel::Follow() {
    // Comparing states alone avoids rebuilding the rows each second while nothing visible has
    // changed.
    if (IsShown() && StatesOf(Steps::Of(mapId)) != shown) Reload();
}

void StartDashPanel::Reload() {
    SetData();
    SetAlarms();
}

void StartDashPanel::OnTab(Tabs::Type tab) {
    for (int map = 1; map <= std::ssize(buttonTabs); ++map)
        if (TabOf(map) == tab) mapId = map;
    SetData();
    SetNextFocus();
}

void StartDashPanel::SetData() {
    const auto steps = Steps::Of(mapId);
    if (steps.empty()) {
        EndPanel();
        return Global::UI::Panel().ShowMessage(Util::UIText("__no_start_dash_data"));
    }
    shown = StatesOf(steps);
    const size_t next = Steps::NextOf(steps);
    const auto rows = Rows<StartDashItem>(grid->GetNode(), itemPref, steps.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(steps[i], i == next);
}

void StartDashPanel::SetAlarms() {
    for (int map = 1; map <= std::ssize(buttonTabs); ++map) {
        const auto steps = Steps::Of(map);
        // A tab is marked when at least one step of its own map is due, whichever map is open.
        buttonTabs[map - 1]->SetAlarm(std::ranges::count(steps, Steps::State::DUE, &Steps::Step::state) > 0);
    }
}

// The step to fetch next becomes the first in view, as far as the list reaches.
void StartDashPanel::SetNextFocus() {
    constexpr float STRENGTH = 8;
    const Ref<Node>& list = mPanel->GetNode();
    const Vec2 clip = mPanel->Panel()->ClipOffset();
    const auto range = mPanel->Limits();
    // With cells 200 wide and step 3 next, 600 is wanted. If the limits are 0 and 450, the list
    // stops at 450. When all steps are fetched the index lies past the last one, and the same
    // clamp holds the list at its end.
    const float wanted = static_cast<float>(Steps::NextOf(Steps::Of(mapId))) * grid->cell.x;
    // std::clamp needs a low bound no greater than the high one; the inner max ensures that for a
    // list shorter than its view.
    const float offset = std::clamp(wanted, range.low, std::max(range.low, range.high));
    Spring::Begin(list, {list->LocalPosition().x + clip.x - offset, list->LocalPosition().y, 0}, STRENGTH);
}

void StartDashPanel::Fetch(int map) {
    const auto request = Make<StartDashSet::Req>();
    request->mapId = map;
    // The map is captured by value because the player may have changed tabs, or closed the window,
    // before the answer comes.
    const auto take = [map, self = Lease(this)](const StartDashSet::Ack& ack) {
        App::Data::Take(ack, map);
        RefreshReminder();
        if (self) self->Reload();
        Global::UI::Panel().ShowPanel(App::UI::BoxOpening{.rewards = ack.rewardList, .box = ack.boxID});
    };
    Ask<StartDashSet>(request, take, {.covered = true});
}
