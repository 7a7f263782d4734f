#pragma once
#include "engine/system/Device.h"

// A Linux desktop. It has no advertising id, and without a battery it reads as full.
class DesktopDevice : public Device {
public:
    DesktopDevice();

    // The name of the language of a locale such as "ko_KR.UTF-8".
    static std::string LanguageOfLocale(std::string_view locale);

    Battery ReadBattery() const override;
    void OpenUrl(const std::string& url) override;
    void RequestAdvertisingId(AdvertisingIdHandler handler) override;
    int UtcOffsetSeconds() const override;
};
