#pragma once

#include "net/operations/AccountState.h"
#include "platform/sdk/AuthV4.h"

// The request for the account, naming the player who is signed in with the publisher, if one is.
inline Ref<App::Net::AccountGet::Req> MakeAccountRequest() {
    const auto request = Make<App::Net::AccountGet::Req>();
    if (const vrel::AuthV4::PlayerInfo player = vrel::AuthV4::getPlayerInfo(); player.playerId != 0) {
        request->pid = std::to_string(player.playerId);
        request->did = player.did;
    }
    return request;
}
