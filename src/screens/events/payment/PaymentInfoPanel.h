#pragma once

#include "ui/panels/base/TSBasePanel.h"

class PaymentEventGrp;

// What buying brings besides while an event runs, looked at from the shop.
class PaymentInfoPanel : public TSBasePanel {
    COMPONENT(PaymentInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> buttonClose;
    Ref<PaymentEventGrp> paymentGroup;
};
