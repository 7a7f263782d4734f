#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/system/Replaceable.h"

// What the game asks about the machine that it runs on. Until main() puts DesktopDevice in place, it is a
// RecordedDevice.
class Device : public Replaceable<Device> {
public:
    struct Facts {
        std::string systemLanguage;  // "English", "Korean", "Japanese", "ChineseSimplified", "Thai", ...
        std::string model;
        std::string name;
        std::string type;  // "Unknown", "Handheld", "Console" or "Desktop"
        std::string uniqueId;
        std::string operatingSystem;
        int systemMemorySize = 0;  // in MB
        // The window fills these in when it opens.
        std::string graphicsDeviceName;
        int graphicsMemorySize = 0;
        int graphicsShaderLevel = 0;
    };

    struct Battery {
        float level = 1;  // 0 to 1
        bool charging = false;
    };

    using AdvertisingIdHandler = std::function<void(const std::string& id, bool tracking, const std::string& error)>;

    static std::shared_ptr<Device> MakeDefault();

    virtual Battery ReadBattery() const = 0;
    virtual void OpenUrl(const std::string& url) = 0;  // a web address or "mailto:"
    // The answer comes in a later frame, or never.
    virtual void RequestAdvertisingId(AdvertisingIdHandler handler) = 0;

    // The device's own clock; game rules never use it.
    int64_t UnixMilliseconds() const;  // Time::DeviceNow(), which a test can set
    virtual int UtcOffsetSeconds() const = 0;
    int64_t LocalMilliseconds() const { return UnixMilliseconds() + UtcOffsetSeconds() * int64_t{1000}; }

    Facts facts;
};
