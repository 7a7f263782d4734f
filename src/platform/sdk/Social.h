#pragma once

#include "engine/base/Event.h"
#include "platform/bridge/ResultAPI.h"
#include "platform/sdk/SocialRecords.h"

// The id by which the game server knows a player of that provider.
namespace vrel::ProviderGoogle {

using onGooglePlayerIdResult =
    Handler<const ResultAPI&, const std::string& /*googlePlayerId*/, const std::string& /*authCode*/>;

// An answer whose texts are no Base64 reads as a failure.
void getGooglePlayerId(onGooglePlayerIdResult listener);
void executeEngine(const JSONObject& reply);

}  // namespace vrel::ProviderGoogle

// The player's profile with that provider.
namespace vrel::SocialGoogle {

using onProfileGoogle = Handler<const ResultAPI&, const std::vector<ProfileGooglePlay>&>;

void getMyProfile(onProfileGoogle listener);
void executeEngine(const JSONObject& reply);

}  // namespace vrel::SocialGoogle
