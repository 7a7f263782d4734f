/*
 * Sends notice settings and local notices to the native side and hands the replies to listeners as
 * records. The consent and foreground records are written from their field lists, while a local
 * notice has a writer of its own. The set and get requests of one setting share a READINGS row, so
 * a listener receives the same record type from either.
 */
#include "platform/sdk/Push.h"

#include "platform/bridge/Calls.h"

namespace vrel {

FIELDS_OF(RemotePush, isAgreeNotice, isAgreeNight);
FIELDS_OF(PushSetting, useForegroundRemotePush, useForegroundLocalPush);
// TOJSON below does not use this list, so a new member that is to be sent must be added in both
// places.
FIELDS_OF(LocalPush, noticeId, title, msg, after, bigmsg, ticker, type, icon, sound, active, broadcastAction,
          buckettype, bucketsize, bigpicture, icon_color);

// Two entries differ from a plain dump of the fields: noticeId goes out as "noticeID", and
// icon_color is parsed so that it travels as JSON instead of quoted text.
JSONObject LocalPush::TOJSON() const {
    return JSONObject::Object({{"active", active},
                               {"after", after},
                               {"bigmsg", bigmsg},
                               {"bigpicture", bigpicture},
                               {"broadcastAction", broadcastAction},
                               {"bucketsize", bucketsize},
                               {"buckettype", buckettype},
                               {"icon", icon},
                               {"icon_color", JSONObject::Parse(icon_color)},
                               {"msg", msg},
                               {"noticeID", noticeId},
                               {"sound", sound},
                               {"ticker", ticker},
                               {"title", title},
                               {"type", type}});
}

}  // namespace vrel

namespace vrel::Push {
namespace {

constexpr Calls call{"Push"};

const Reading READINGS[]{
    {{"registerLocalPush", "unregisterLocalPush"},
     [](const Reply& r) { r.Tell<onLocalPush>(LocalPush(r["localPush"])); }},
    {{"getRemotePush", "setRemotePush"}, [](const Reply& r) { r.Tell<onRemotePush>(RemotePush(r["remotePush"])); }},
    {{"setForegroundPush", "getForegroundPush"},
     [](const Reply& r) { r.Tell<onPushSetting>(PushSetting(r["pushSetting"])); }},
};

}  // namespace

void getRemotePush(onRemotePush listener) {
    call("getRemotePush", listener);
}

void setRemotePush(const RemotePush& remotePush, onRemotePush listener) {
    call("setRemotePush", listener, {{"remotePush", remotePush.TOJSON()}});
}

void registerLocalPush(const LocalPush& localPush, onLocalPush listener) {
    call("registerLocalPush", listener, {{"localPush", localPush.TOJSON()}});
}

void unregisterLocalPush(int noticeID) {
    // The key is spelled as in TOJSON, so the number to give is the noticeId the notice was
    // registered with.
    call("unregisterLocalPush", {{"noticeID", noticeID}});
}

void setForegroundPush(const PushSetting& setting, onPushSetting listener) {
    call("setForegroundPush", listener, {{"pushSetting", setting.TOJSON()}});
}

void getForegroundPush(onPushSetting listener) {
    call("getForegroundPush", listener);
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::Push
