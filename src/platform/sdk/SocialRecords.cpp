/*
 * Lists the fields by which the shared record code reads, writes and logs each social record;
 * ProfileVrel's relationRoute is left out, so that code doesn't touch it.
 */
#include "platform/sdk/SocialRecords.h"

namespace vrel {

FIELDS_OF(ProfileGooglePlay, playerId, playerName);
FIELDS_OF(ProfileFacebook, uid, email, gender, language, country, username, bio, profileImageUrl);
FIELDS_OF(ProfileVrel, vid, uid, identifier, userName, facebookId, googleplusId, profileImageUrl, country, comment,
          cached, testAccount, email, birthday, gender, gameFriend, assnet);
FIELDS_OF(FacebookMessage, recipients, dialogTitle, message, data);
FIELDS_OF(MessageContent, vid, uid, message, imageUrl, thumbnailUrl, usePush);

}  // namespace vrel
