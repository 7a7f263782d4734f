#pragma once

#include <string>

#include "platform/bridge/JSONObject.h"

namespace vrel {
NAMED_ENUM(TrackingType, ADJUST, SINGULAR, APPSFLYER);
}

// Events and tracker switches. Every call answers at once.
namespace vrel::Analytics {

bool sendAnalyticsLog(const JSONObject& logData);
void setEnableTracker(TrackingType trackingType, bool isEnable);
void setEnableTracker(const std::string& name, bool isEnable);
void sendEvent(const std::string& eventName);
void sendTutorialComplete();
uint32_t getRemainAnalyticsLogCount();
void sendUserEntryFunnelsLogs(const std::string& funnelTrack, const std::string& optionTag);

// No call of this service has a listener, so its answers take none.
inline void executeEngine(const JSONObject& /*reply*/) {}

}  // namespace vrel::Analytics
