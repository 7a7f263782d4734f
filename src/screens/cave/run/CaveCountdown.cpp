/*
 * Runs one count at a time: Start ends the one before, Run waits with the label hidden, then shows
 * the seconds and finally calls end.
 */
#include "screens/cave/run/CaveCountdown.h"

#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

void CaveCountdown::Start(Component& screen, const Ref<Label>& label, std::function<void()> end) {
    Stop();
    shown = label;
    label->GetNode()->SetActive(false);
    running = screen.Start(Run(label, std::move(end)));
}

void CaveCountdown::Stop() {
    running.Stop();
    if (shown) shown->GetNode()->SetActive(false);
}

Routine CaveCountdown::Run(Ref<Label> label, std::function<void()> end) {
    co_await Wait::Seconds(Table::Const("Cave_Countdown_Standby"));
    label->GetNode()->SetActive(true);
    // With 3 in the table the label reads 3, 2 and 1 for a second each, and end follows.
    for (float left = Table::Const("Cave_Countdown_Count"); left > 0; --left) {
        label->SetText(Text::Format(Util::UIText("UI_LUCKY_COIN_TEXT_01"), left));
        co_await Wait::Seconds(1);
    }
    end();
}
