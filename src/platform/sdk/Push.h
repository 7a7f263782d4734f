#pragma once

#include <string>

#include "engine/base/Event.h"
#include "platform/bridge/Records.h"
#include "platform/bridge/ResultAPI.h"

namespace vrel {

// The player's consent to notices from the publisher.
struct RemotePush {
    VREL_RECORD(RemotePush, "RemotePush { ");
    RemotePush(bool isAgreeNotice, bool isAgreeNight) : isAgreeNotice(isAgreeNotice), isAgreeNight(isAgreeNight) {}
    JSONObject TOJSON() const { return WriteFields(JsonFields()); }

    bool isAgreeNotice = false, isAgreeNight = false;
    HAS_FIELDS;
};

// Which notices are shown while the game is in front.
struct PushSetting {
    VREL_RECORD(PushSetting, "PushSetting { ");
    PushSetting(bool remote, bool local) : useForegroundRemotePush(remote), useForegroundLocalPush(local) {}
    JSONObject TOJSON() const { return WriteFields(JsonFields()); }

    bool useForegroundRemotePush = false, useForegroundLocalPush = false;
    HAS_FIELDS;
};

// A notice that the device shows after a time. The game fills the first four fields.
struct LocalPush {
    VREL_RECORD(LocalPush, "LocalPush { ");
    LocalPush(int noticeId, std::string title, std::string msg, int64_t after)
        : noticeId(noticeId), title(std::move(title)), msg(std::move(msg)), after(after) {}
    JSONObject TOJSON() const;

    int noticeId = 0;  // written as "noticeID"
    std::string title, msg;
    int64_t after = 0;  // seconds
    std::string bigmsg, ticker, type, icon, sound, active, broadcastAction;
    int buckettype = 0, bucketsize = 0;
    std::string bigpicture, icon_color;
    HAS_FIELDS;
};

}  // namespace vrel

// The service for notices.
namespace vrel::Push {

using onRemotePush = Handler<const ResultAPI&, const RemotePush&>;
using onLocalPush = Handler<const ResultAPI&, const LocalPush&>;
using onPushSetting = Handler<const ResultAPI&, const PushSetting&>;

void getRemotePush(onRemotePush listener);
void setRemotePush(const RemotePush& remotePush, onRemotePush listener);
void registerLocalPush(const LocalPush& localPush, onLocalPush listener);
void unregisterLocalPush(int noticeID);
void setForegroundPush(const PushSetting& setting, onPushSetting listener);
void getForegroundPush(onPushSetting listener);

void executeEngine(const JSONObject& reply);

}  // namespace vrel::Push
