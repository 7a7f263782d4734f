#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "platform/sdk/AuthRecords.h"

// The sign-ins that lead back to this device's account. The publisher connects one first, and the game server hears of
// it later; or never, when the line or the game ends in between. So the device notes which of them the server has
// confirmed, and each start sends the others.
namespace Platform::AccountLinks {

using vrel::AuthV4::ProviderType;

// From now on this device plays that account, and does so as the publisher's present player.
void UseAccount(int64_t uid);
bool IsOwn(int64_t uid);
// The publisher's player is the one who last played here. Neither holds on a device that has noted nothing yet.
bool IsSamePlayer();
bool HasPlayerChanged();

// The server has said that the player's sign-in of that kind (AUTH_TYPE) belongs to the account.
void Confirm(int authType);
// The account is found through it.
bool IsLinked(ProviderType provider);

enum class Outcome {
    LINKED,
    TAKEN,          // it belongs to another account
    OCCUPIED,       // this account has another of its kind
    NOT_CONNECTED,  // the publisher's player has none
    NOT_NAMED,      // its game services did not say who the player is
    UNKNOWN         // the server refused to say, or did not answer: `result`
};
using Settled = std::function<void(Outcome outcome, const std::string& result)>;

// Asks the server whose that sign-in is, and links it unless it is taken.
void Settle(ProviderType provider, Settled settled);

// Sends what the server has not confirmed yet. A sign-in that is taken goes back to its owner: through it this player
// would find a stranger's account on the next device. Without any that is linked, the player's own number leads back.
void SendMissing();

}  // namespace Platform::AccountLinks
