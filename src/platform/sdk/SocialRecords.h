/*
 * Carries profiles, messages and a badge count of the social services between JSON and the game.
 * The three profiles get their common record code from VREL_RECORD, while the two message types
 * only write JSON, through WriteFields and JsonFields. HAS_FIELDS goes with a FIELDS_OF list in
 * the .cpp, so a new member has to be added there too before it takes part.
 */
#pragma once

#include <string>
#include <vector>

#include "platform/bridge/Records.h"

// The profiles and messages of the social services.
namespace vrel {

NAMED_ENUM(VrelRelationRoute, DEFAULT, VREL, FACEBOOK, GAME, CONTACT);

struct ProfileGooglePlay {
    VREL_RECORD(ProfileGooglePlay, "ProfileGoogle { ");
    ProfileGooglePlay(std::string playerId, std::string playerName)
        : playerId(std::move(playerId)), playerName(std::move(playerName)) {}

    std::string playerId, playerName;
    HAS_FIELDS;
};

struct ProfileFacebook {
    VREL_RECORD(ProfileFacebook, "ProfileFacebook { ");
    ProfileFacebook(std::string uid, std::string email, std::string gender, std::string language, std::string country,
                    std::string username, std::string bio, std::string profileImageUrl)
        : uid(std::move(uid)),
          email(std::move(email)),
          gender(std::move(gender)),
          language(std::move(language)),
          country(std::move(country)),
          username(std::move(username)),
          bio(std::move(bio)),
          profileImageUrl(std::move(profileImageUrl)) {}

    std::string uid, email, gender, language, country, username, bio, profileImageUrl;
    HAS_FIELDS;
};

struct ProfileVrel {
    VREL_RECORD(ProfileVrel, "ProfileVrel { ");

    std::string vid, uid, identifier, userName, facebookId, googleplusId, profileImageUrl, country, comment;
    bool cached = false, testAccount = false;
    std::string email, birthday, gender;
    bool gameFriend = false;
    std::string assnet;
    VrelRelationRoute relationRoute = VrelRelationRoute::DEFAULT;  // never read from an answer
    HAS_FIELDS;
};

struct FacebookMessage {
    // The field list names recipients too, but its value comes from ArrayOrNull, so this Set has
    // to stay after WriteFields.
    JSONObject toJson() const {
        return WriteFields(JsonFields()).Set("recipients", JSONObject::ArrayOrNull(recipients));
    }
    // Built from the fields and not from toJson, so the log line doesn't show what ArrayOrNull
    // makes of recipients.
    std::string toString() const { return LogLine("FacebookMessage { ", ListFields(JsonFields())); }

    std::vector<std::string> recipients;
    std::string dialogTitle, message, data;
    HAS_FIELDS;
};

struct MessageContent {
    JSONObject toJson() const { return WriteFields(JsonFields()); }
    std::string toString() const { return LogLine("MessageContent { ", toJson().Print()); }

    std::string vid, uid, message, imageUrl, thumbnailUrl;
    bool usePush = false;
    HAS_FIELDS;
};

// Without HAS_FIELDS there is no list to extend: a new member needs its own entry in the JSON
// constructor and in toJson.
struct SocialBadge {
    SocialBadge() = default;
    explicit SocialBadge(const JSONObject& json) : messageCount(json["messageCount"].Int()) {}
    JSONObject toJson() const { return JSONObject::Object({{"messageCount", messageCount}}); }
    std::string toString() const { return LogLine("SocialBadge { ", toJson().Print()); }

    int messageCount = 0;
};

}  // namespace vrel
