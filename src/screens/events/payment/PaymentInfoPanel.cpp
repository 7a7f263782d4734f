/*
 * Asks the server for the joined events and hands the answer to the payment group, which stays
 * hidden until its own Init decides whether to show it. A refusal is shown and closes the panel.
 */
#include "screens/events/payment/PaymentInfoPanel.h"

#include "model/rules/EventGifts.h"
#include "net/connection/Ask.h"
#include "screens/events/payment/PaymentEventGrp.h"

DESCRIBE(PaymentInfoPanel) {
    FIELD(buttonClose, paymentGroup);
    CLICK(buttonClose, ClickCloseBtn);
}

void PaymentInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    using App::Net::EventJoin;
    TSBasePanel::Init(id, arguments);
    paymentGroup->SetActive(false);
    // The answer may come after the panel is gone; it is still taken into the data then.
    const auto take = [self = Lease(this)](const EventJoin::Ack& ack) {
        App::Data::Take(ack);
        if (self) self->paymentGroup->Init(ack.items);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Net::ShowRefusal(result);
        if (self) self->EndPanel();
    };
    Ask<EventJoin>(Make<EventJoin::Req>(), take, refused, {.covered = true, .mayGetLost = true});
}
