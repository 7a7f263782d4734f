/*
 * Shows the count of a running event as a number, as lit lanterns and as a list of presents. Init
 * needs an event from GetDailyCountEvent, for it reads from it at once.
 */
#include "screens/events/lanterns/DailyCountGrp.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/EventGifts.h"
#include "net/connection/RunningEvents.h"
#include "screens/events/lanterns/DailyCountItem.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DailyCountGrp) {
    FIELD(labelCount, labelDate, grid, lanterns, itemPref);
}

void DailyCountGrp::Init() {
    const auto event = Global::Events()->GetDailyCountEvent();
    const auto dateOf = [](int64_t second) { return Global::CUtils::ToLocalTime(second).ToString("yyyy-MM-dd"); };
    const int count = App::Data::DailyCount(*event);
    labelCount->SetText(Text::Format(Util::UIText("UI_ReturnUser_Count"), Text::Of(count, "n0")));
    labelDate->SetText(dateOf(event->begin) + " ~ " + dateOf(event->end));

    constexpr Color DARK{0.43f, 0.35f, 0.53f, 1};
    // The lanterns light from the front: with a count of 3, those at 0, 1 and 2 turn white. A
    // count above their number lights them all.
    for (size_t i = 0; i < lanterns.size(); ++i) lanterns[i]->tint = std::cmp_less(i, count) ? Color::White() : DARK;

    const auto presents = Table::Reader().CountEventReward.Values();
    const auto rows = Rows<DailyCountItem>(grid, itemPref, presents.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(presents[i], count);
}
