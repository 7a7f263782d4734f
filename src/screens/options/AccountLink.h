#pragma once

#include "engine/base/Event.h"
#include "platform/sdk/AuthRecords.h"

// Links the account with a further sign-in, once the player agrees: the publisher connects the identity, the game
// server says whose it is, and then it is linked or disconnected again. `onLinked` hears only of success; the player
// reads of every outcome.
void LinkAccount(vrel::AuthV4::ProviderType provider, Action onLinked);
