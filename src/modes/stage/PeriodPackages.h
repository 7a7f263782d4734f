#pragma once

#include "engine/base/Event.h"
#include "model/rules/Fevers.h"

// Gold fever and mine fever, bought with real money for a period: the offer to renew one that has run out, and its
// sale.
namespace App::Game::PeriodPackages {

using Data::GOLD_FEVER, Data::MINE_FEVER;

// Unforced, it looks once in a process and once a day.
void CheckPeriodPackageItem(bool isForceView);
// When a package in use has ended: asks until when its bonus runs. `then` hears whether that is known now. False, and
// nothing is asked, while none has ended.
bool FetchBonusDates(Handler<bool> then);
// When a package in use has ended: fetches the bonus dates, then forces the check.
void CheckEnded();

void PeriodPackagePurchase(int id);

}  // namespace App::Game::PeriodPackages
