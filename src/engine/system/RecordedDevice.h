#pragma once
#include <optional>
#include <vector>

#include "engine/system/Device.h"

// A device that is the same on every machine: its facts can be set, and it notes the addresses it should open.
class RecordedDevice : public Device {
public:
    RecordedDevice();

    Battery ReadBattery() const override { return battery; }
    void OpenUrl(const std::string& url) override { openedUrls.push_back(url); }
    void RequestAdvertisingId(AdvertisingIdHandler handler) override;
    int UtcOffsetSeconds() const override { return utcOffsetSeconds; }

    Battery battery;
    std::vector<std::string> openedUrls;
    std::optional<std::string> advertisingId = "ad-1";  // empty: tracking is off; none: the answer never comes
    int utcOffsetSeconds = 0;
};
