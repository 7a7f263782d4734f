#pragma once

#include "screens/events/payment/WeekPaymentEventGrp.h"

// The payment bar as a page of the event window.
class PaymentEventGrp : public WeekPaymentEventGrp {
    COMPONENT(PaymentEventGrp, WeekPaymentEventGrp)
};
