/*
 * Shows one mark with its amount and picture, greyed once its present was sent, and opens the
 * popup for it. The event is kept because the click comes after Init.
 */
#include "screens/events/payment/WeekPaymentEventItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/payment/EventRewardInfoPanel.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(WeekPaymentEventItem) {
    FIELD(buttonInfo, goActive, goDeActive, labelPayment, spriteIcon);
    CLICK(buttonInfo, OnClickInfo);
}

std::string WeekPaymentEventItem::IconOf(const App::Net::EventItem& event) {
    constexpr int PICTURES = 6;
    // The text has a fixed 0 before a single digit: 4 gives Icon_Event_04, while 0 or 7 falls back
    // to Icon_Event_01.
    return Text::Format("Icon_Event_0{0}", event.image >= 1 && event.image <= PICTURES ? event.image : 1);
}

void WeekPaymentEventItem::Init(const Ref<App::Net::EventItem>& event, bool isRewarded) {
    eventItem = event;
    labelPayment->SetText(Text::Format(Util::UIText("UI_EVENT_TEXT_04"), Text::Of(event->value, "n0")));
    labelPayment->tint = Util::ConvertColor(isRewarded ? "200,200,200,255" : "50,50,50,255");
    spriteIcon->SetSpriteName(IconOf(*event));
    spriteIcon->tint = isRewarded ? Util::ConvertColor("80,80,80,255") : Color::White();
    goActive->SetActive(!isRewarded);
    goDeActive->SetActive(isRewarded);
}

void WeekPaymentEventItem::OnClickInfo() {
    Global::UI::Panel().ShowPanel(EventRewardInfoPanel::Opening{eventItem});
}
