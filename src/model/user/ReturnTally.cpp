/*
 * Keeps a count per Uid in the device's Prefs and subtracts it from the account's total.
 */
#include "model/user/ReturnTally.h"

#include "engine/system/Prefs.h"
#include "model/user/User.h"

namespace App::Data::ReturnTally {
namespace {

std::string Key() {
    return "ReservedReturns" + Global::Data::User().Uid();
}

}  // namespace

void NoteReserved() {
    Prefs::SetInt(Key(), Prefs::GetInt(Key()) + 1);
}

int ByHand() {
    // A total of 5 with 7 noted gives 0, not -2.
    return std::max(Global::Data::User().AllSumRebornCount() - Prefs::GetInt(Key()), 0);
}

}  // namespace App::Data::ReturnTally
