/*
 * Adds no fields or clicks to those of WeekPaymentEventGrp.
 */
#include "screens/events/payment/PaymentEventGrp.h"

DESCRIBE(PaymentEventGrp) {}
