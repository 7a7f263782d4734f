#pragma once

#include <cstdint>

#include "tables/lookups/Lookups.h"

// How the lookups of the store are made from the tables Shop, IAP and Billing.
namespace Table::Ganerate {

GameSpeed BuildGameSpeed(const TBL::Shop& shop, const TBL::CONST& constants);
int64_t FindGoodSleepLifeTime(const TBL::Shop& shop);
IapMap BuildIapMap(const TBL::IAP& prices);
PeriodIap BuildPeriodIap(const TBL::Billing& products);
Billing BuildBilling(const TBL::Billing& products);
BillingSeriesMap BuildBillingSeries(const TBL::Billing& products);
// The only lookup that logs a bad row and goes on.
AdjustIapMap BuildAdjustIap(const TBL::Billing& products, int market);

}  // namespace Table::Ganerate
