#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Ref.h"

namespace Practice {

class Player;
class Server;
struct AccountFile;
struct Session;

// One message being handled, and whose it is.
struct Call {
    Server& server;
    Ref<Session>& session;  // of the connection; none before its login

    // None while the device has not signed in.
    AccountFile* File() const;
    // Refuses then.
    Player& SignedIn() const;
};

}  // namespace Practice
