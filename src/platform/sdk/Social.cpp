/*
 * Connects two Google services, ProviderGoogle and SocialGoogle, each with its own READINGS table
 * and executeEngine. The profile reply is read as a plain list, while the player id reply needs
 * decoding and can turn into a failure on the way.
 */
#include "platform/sdk/Social.h"

#include "core/codec/Base64.h"
#include "platform/bridge/Calls.h"

namespace vrel::ProviderGoogle {
namespace {

// The one answer whose result stands at its top level.
void TellPlayerId(const Reply& r) {
    ResultAPI result(r.json);
    std::string id, authCode;
    try {
        id = Json::RepairUtf8(Base64::Decode(r["googlePlayerId"].Text()));
        authCode = Json::RepairUtf8(Base64::Decode(r["authCode"].Text()));
    } catch (const GameError& error) {
        // If only authCode fails to decode, id is already filled; clearing it keeps a failed
        // result from carrying half an answer. authCode is still empty, as the throw came before
        // its assignment.
        id.clear();
        result = ResultAPI(ResultAPI::ErrorCode::RESPONSE_FAIL, error.what());
        result.code = ResultAPI::Code::AuthV4InvalidResponseData;
        result.message = error.what();
    }
    // TellOnly passes this local result, which the failure branch may have replaced.
    r.TellOnly<onGooglePlayerIdResult>(result, id, authCode);
}

const Reading READINGS[]{
    {{"getGooglePlayerId"}, TellPlayerId},
    {{"achievementsReveal", "achievementsUnlock", "achievementsIncrement", "showAchievements",
      "leaderboardsSubmitScore", "showLeaderboards"},
     [](const Reply& r) { r.Tell<Handler<const ResultAPI&>>(); }},
};

}  // namespace

void getGooglePlayerId(onGooglePlayerIdResult listener) {
    Calls{"ProviderGoogle"}("getGooglePlayerId", listener);
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::ProviderGoogle

namespace vrel::SocialGoogle {
namespace {

const Reading READINGS[]{
    {{"getMyProfile"}, [](const Reply& r) { r.Tell<onProfileGoogle>(r["profileList"].List<ProfileGooglePlay>()); }},
};

}  // namespace

void getMyProfile(onProfileGoogle listener) {
    Calls{"SocialGoogle"}("getMyProfile", listener);
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::SocialGoogle
