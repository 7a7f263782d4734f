/*
 * Fills in fixed device facts and answers the advertising id request through the inbox, not within
 * the call.
 */
#include "engine/system/RecordedDevice.h"

#include "engine/base/Inbox.h"

RecordedDevice::RecordedDevice() {
    facts = {.systemLanguage = "English",
             .model = "Recorded device",
             .name = "recorded",
             .type = "Desktop",
             .uniqueId = "00000000000000000000000000000001",
             .operatingSystem = "Linux",
             .systemMemorySize = 4096};
}

void RecordedDevice::RequestAdvertisingId(AdvertisingIdHandler handler) {
    // "ad-1" arrives as ("ad-1", true, ""), an empty id as ("", false, "").
    if (advertisingId) Inbox::Post([handler, id = *advertisingId] { handler(id, !id.empty(), ""); });
}
