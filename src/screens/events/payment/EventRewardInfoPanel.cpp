/*
 * Shows the amount, the picture and the presents of one mark, all taken from the event that the
 * opening carries, with no request of its own.
 */
#include "screens/events/payment/EventRewardInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/EventRewardItem.h"
#include "screens/events/PresentFace.h"
#include "screens/events/payment/WeekPaymentEventItem.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(EventRewardInfoPanel) {
    FIELD(buttonClose, grid, labelPayment, iconEvent, itemPref);
    CLICK(buttonClose, ClickCloseBtn);
}

void EventRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto event = data.Get<Opening>(0).event;
    labelPayment->SetText(Text::Format(Util::UIText("UI_EVENT_TEXT_04"), Text::Of(event->value, "n0")));
    // The list item chooses the picture, so the popup and the row that opened it agree on the same
    // event.
    iconEvent->SetSpriteName(WeekPaymentEventItem::IconOf(*event));

    const auto rows = Rows<EventRewardItem>(grid, itemPref, event->rewards.size());
    // The rows follow the order in which the event holds its rewards.
    for (size_t i = 0; i < rows.size(); ++i) {
        const App::Net::RewardItem& reward = *event->rewards[i];
        rows[i]->SetData(PresentFace::Of(static_cast<App::Enum::REWARD_TYPE>(reward.type), reward.value, reward.count));
    }
}
