/*
 * Turns the running payment events and the player's joined items into a bar, a date line and a
 * list. ListSetting makes two orders of the same events: saveEvents by amount for the bar, and
 * events by state for the list. Init must run it first, because the grid, the title and the rows
 * read those lists, and the empty case has to leave before anything divides by their size.
 */
#include "screens/events/payment/WeekPaymentEventGrp.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Progress.h"
#include "engine/widgets/ScrollView.h"
#include "net/connection/RunningEvents.h"
#include "screens/events/payment/WeekPaymentEventItem.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/widgets/Rows.h"

DESCRIBE(WeekPaymentEventGrp) {
    FIELD(grid, arrowGrid, spendGoalgrid, labelEventDate, labelPaymentCnt, textList, arrowList, progressBar, mPanel);
}

namespace {

constexpr float GRID_LENGTH = 830;  // of the strip of marks
constexpr int GROUP = 1;

enum State { UNTOUCHED = 0, UNDER_WAY = 1, REWARDED = 2 };

std::string DateText(int64_t seconds) {
    return Global::CUtils::ToLocalTime(seconds).ToString("yyyy-MM-dd HH:mm");
}

}  // namespace

void WeekPaymentEventGrp::Init(const JoinItems& items) {
    eventJoinItems = items;
    ListSetting(Global::Events()->GetIAPEvent(GROUP));
    SetActive(!saveEvents.empty());
    if (saveEvents.empty()) return;
    SetGrid();
    SetTitle();
    ShowTiers();
    SetPosition();
}

int WeekPaymentEventGrp::StateOf(const App::Net::EventItem& event) const {
    const auto joined = std::ranges::find(eventJoinItems, event.idx, [](const auto& item) { return item->idx; });
    // An event without a joined item counts as untouched.
    return joined == eventJoinItems.end() ? UNTOUCHED : (*joined)->state;
}

// A mark at 0 would be no goal.
void WeekPaymentEventGrp::ListSetting(Events running) {
    std::erase_if(running, [](const auto& event) { return event->value < 1; });
    std::ranges::stable_sort(running, {}, [](const auto& event) { return event->value; });
    saveEvents = std::move(running);
    events.clear();
    // Three passes keep the rising amounts within a state: 100 rewarded, 300 under way and 500
    // untouched are listed as 300, 500, 100. An event in another state would be missing from the
    // list but stay on the bar.
    for (const int state : {UNDER_WAY, UNTOUCHED, REWARDED})
        std::ranges::copy_if(saveEvents, std::back_inserter(events),
                             [&](const auto& event) { return StateOf(*event) == state; });
}

void WeekPaymentEventGrp::SetGrid() {
    for (size_t i = 0; i < textList.size(); ++i) {
        // The first label stands for 0, so two events show three labels and the rest are hidden.
        const bool isShown = i <= saveEvents.size();
        textList[i]->GetNode()->SetActive(isShown);
        arrowList[i]->GetNode()->SetActive(isShown);
        if (isShown) textList[i]->SetText(i == 0 ? "0" : Text::Of(saveEvents[i - 1]->value, "n0"));
    }
    for (const Ref<Grid>& strip : {arrowGrid, spendGoalgrid}) {
        strip->cell.x = GRID_LENGTH / static_cast<float>(saveEvents.size());
        strip->Reposition();
    }
}

void WeekPaymentEventGrp::SetTitle() {
    const Ref<App::Net::EventItem>& last = events.empty() ? saveEvents.back() : events.back();
    labelEventDate->SetText(DateText(last->begin) + " ~ " + DateText(last->end));

    int64_t paid = 0;
    // The highest value among the joined items of this bar counts, not their sum; items of other
    // events are passed over.
    for (const auto& item : eventJoinItems)
        if (std::ranges::count(saveEvents, item->idx, [](const auto& event) { return event->idx; }))
            paid = std::max(paid, item->value);
    labelPaymentCnt->SetText(Text::Format(Util::UIText("UI_EVENT_TEXT_04"), Text::Of(paid, "n0")));
    SetProgressBar(paid);
}

float WeekPaymentEventGrp::BarValue(int64_t paid, const Events& marks) {
    // With marks at 100, 300 and 1000 and 200 paid, the first part is full and the second half
    // full: 1.5 of 3, so 0.5. The divisor is not zero, since a mark equal to the one before is
    // already passed. More than the last mark gives 1.
    float filled = 0;
    int64_t from = 0;
    for (const auto& mark : marks) {
        if (paid <= mark->value) {
            filled += static_cast<float>(paid - from) / static_cast<float>(mark->value - from);
            break;
        }
        filled += 1;
        from = mark->value;
    }
    return filled / static_cast<float>(marks.size());
}

void WeekPaymentEventGrp::SetProgressBar(int64_t paid) {
    progressBar->SetValue(BarValue(paid, saveEvents));
    for (size_t i = 0; i < textList.size(); ++i) {
        // Label i belongs to mark i - 1, and a mark that is met exactly counts as reached.
        const bool isReached = i == 0 || (i <= saveEvents.size() && saveEvents[i - 1]->value <= paid);
        textList[i]->tint = arrowList[i]->tint = Util::ConvertColor(isReached ? "255,213,43,255" : "150,150,150,255");
    }
}

void WeekPaymentEventGrp::ShowTiers() {
    const auto rows = Rows<WeekPaymentEventItem>(grid, Template::Find("UI/Event/WeekPaymentEventItem"), events.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(events[i], StateOf(*events[i]) == REWARDED);
}

void WeekPaymentEventGrp::SetPosition() {
    mPanel->ResetPosition();
}
