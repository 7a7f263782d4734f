/*
 * Wraps each analytics function as a named call with JSON arguments to the native side. The calls
 * share one stateless caller bound to the service name, and results are read from the reply under
 * the call's own name.
 */
#include "platform/sdk/Analytics.h"

#include "core/json/Record.h"
#include "platform/bridge/Calls.h"

namespace vrel::Analytics {
namespace {

constexpr Calls call{"Analytics"};

}  // namespace

bool sendAnalyticsLog(const JSONObject& logData) {
    return call("sendAnalyticsLog", {{"logData", logData}})["sendAnalyticsLog"].Flag();
}

void setEnableTracker(TrackingType trackingType, bool isEnable) {
    call("setEnableTracker", {{"trackingType", trackingType}, {"isEnable", isEnable}});
}

// The native side tells calls apart by name, so this overload needs a name of its own.
void setEnableTracker(const std::string& name, bool isEnable) {
    call("setEnableTrackerWithName", {{"name", name}, {"isEnable", isEnable}});
}

void sendEvent(const std::string& eventName) {
    call("sendEvent", {{"eventName", eventName}});
}

void sendTutorialComplete() {
    call("sendTutorialComplete");
}

uint32_t getRemainAnalyticsLogCount() {
    // The reply is read as 64 bits; a plain cast to uint32_t would wrap, turning 4294967296 into
    // 0.
    return Json::Saturated<uint32_t>(call("getRemainAnalyticsLogCount")["getRemainAnalyticsLogCount"].Int64());
}

void sendUserEntryFunnelsLogs(const std::string& funnelTrack, const std::string& optionTag) {
    call("sendUserEntryFunnelsLogs", {{"funnelTrack", funnelTrack}, {"optionTag", optionTag}});
}

}  // namespace vrel::Analytics
