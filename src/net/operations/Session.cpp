/*
 * Lists the fields of the session records and builds the login request with its keys filled in.
 */
#include "net/operations/Session.h"

#include "core/settings/Settings.h"

namespace App::Net {

FIELDS_OF(ClientLogin::Req, accessKey, secretKey, osVersion, market, appKey, model, deviceId, adid, version, language,
          hashKey, userKey);
FIELDS_OF(ClientLogin::Ack, session, uid, table, language, cdn, serverTime, agreement, etc);
FIELDS_OF(ClientReconnect::Req, session);
FIELDS_OF(ClientReconnect::Ack, serverTime);
FIELDS_OF(HeartBeat::Ack, serverTime, inbox, guildGiftInboxCheck, noticeInfoUpdateCheck, eventVersion);

// Both keys are copied here, so a later change of the settings does not reach a request already
// built.
ClientLogin::Req::Req()
    : ReqBase(Api, IGNORE_QUEUE), accessKey(Global::Settings().accessKey), secretKey(Global::Settings().secretKey) {}

}  // namespace App::Net
