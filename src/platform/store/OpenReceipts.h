#pragma once

#include "engine/base/Event.h"
#include "platform/sdk/IAPRecords.h"

// Purchases that the store was paid for and has not closed: User::restoreList. Each stays there until the server says
// that it has arrived, whatever answer was lost.
namespace Platform::OpenReceipts {

void Keep(const Ref<vrel::IAPV4::IAPV4Receipt>& receipt);
Ref<vrel::IAPV4::IAPV4Receipt> Of(const std::string& marketPid);  // or none
void Drop(const std::string& marketPid);                          // it has arrived

// The second store keeps no list of them, so the device does, for each account. Call it once the account has come.
void KeepOfTransaction(const std::string& marketPid, const std::string& tid);
void Recall();

// Closes at the store what the server has delivered, or knows to be another account's on this device.
struct Settlement {
    bool hasArrived = false;  // there was any
    bool isKnown = true;      // the others are this account's; otherwise the server has not answered
};
void Settle(const Handler<Settlement>& then);
// Asks the store for all of them, and settles them: it may have been away before, or a late payment has come through.
void Fetch();

}  // namespace Platform::OpenReceipts
