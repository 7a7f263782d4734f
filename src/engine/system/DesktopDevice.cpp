/*
 * Answers the game's questions about a Linux desktop. The constructor gathers the fixed facts
 * once, from the system's own calls and files, the environment and SDL. Battery, time offset and
 * addresses are handled afresh at each call.
 */
#include "engine/system/DesktopDevice.h"

#include <SDL.h>
#include <openssl/sha.h>
#include <sys/utsname.h>

#include <ctime>
#include <fstream>

#include "engine/base/Inbox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace {
// A file that is missing or unreadable leaves the line empty, so it gives the fallback just as an
// empty first line does.
std::string FirstLineOr(const char* path, const std::string& fallback) {
    std::string line;
    std::ifstream file(path);
    std::getline(file, line);
    return line.empty() ? fallback : line;
}

std::string UserLocale() {
    // The usual POSIX precedence: LC_ALL overrides LC_MESSAGES, which overrides LANG. An empty
    // variable counts as unset.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(name); locale && *locale) return locale;
    return {};
}

// The machine's own id is not for servers to see, so they get a digest that holds for this purpose alone.
std::string IdFrom(const std::string& machineId) {
    // This text is part of what is hashed, so changing it would give every machine a new id.
    const std::string salted = "game device id " + machineId;
    uint8_t digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const uint8_t*>(salted.data()), salted.size(), digest);
    std::string id;
    // The first 16 of the digest's 32 bytes, as 32 hex digits.
    for (const uint8_t byte : std::span(digest, 16)) id += Text::Of(byte, "X2");
    return Text::Lower(id);
}
}  // namespace

DesktopDevice::DesktopDevice() {
    utsname system{};
    uname(&system);
    // Designated initializers must follow the order of the fields in Facts. Without a machine-id
    // file the id comes from the host name and changes with it.
    facts = {.systemLanguage = LanguageOfLocale(UserLocale()),
             .model = FirstLineOr("/sys/class/dmi/id/product_name", "PC"),
             .name = system.nodename,
             .type = "Desktop",
             .uniqueId = IdFrom(FirstLineOr("/etc/machine-id", system.nodename)),
             .operatingSystem = Text::Join({system.sysname, system.release, system.machine}, " "),
             .systemMemorySize = SDL_GetSystemRAM()};
}

std::string DesktopDevice::LanguageOfLocale(std::string_view locale) {
    constexpr std::pair<std::string_view, const char*> languages[] = {
        {"ko_", "Korean"},
        {"ja_", "Japanese"},
        {"th_", "Thai"},
        {"zh_TW", "ChineseTraditional"},
        {"zh_HK", "ChineseTraditional"},
        {"zh_MO", "ChineseTraditional"},
        {"zh_", "ChineseSimplified"},
    };
    // The first match wins, so the longer Chinese entries must stand before "zh_": "zh_TW.UTF-8"
    // is traditional, "zh_SG" simplified. An empty locale falls through to English.
    for (const auto& [start, language] : languages)
        if (locale.starts_with(start)) return language;
    return "English";
}

Device::Battery DesktopDevice::ReadBattery() const {
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    // The percentage stays negative when SDL cannot tell it; otherwise 45 becomes 0.45.
    return {percent < 0 ? 1 : static_cast<float>(percent) / 100, state == SDL_POWERSTATE_CHARGING};
}

// Addresses come from servers and tables; the desktop would also open files and start programs.
void DesktopDevice::OpenUrl(const std::string& url) {
    // The comparison is case-sensitive. A refusal is logged, and the caller hears nothing of it.
    if (!url.starts_with("https://") && !url.starts_with("http://") && !url.starts_with("mailto:"))
        Log::Warning("Not a web or mail address: " + url);
    else if (SDL_OpenURL(url.c_str()) != 0)
        Log::Warning(std::string("The address cannot be opened: ") + SDL_GetError());
}

// A desktop has no such id, and no switch that forbids its use.
void DesktopDevice::RequestAdvertisingId(AdvertisingIdHandler handler) {
    // Posted rather than called here, so the handler does not run inside the request.
    Inbox::Post([handler] { handler("", true, ""); });
}

int DesktopDevice::UtcOffsetSeconds() const {
    const time_t now = UnixMilliseconds() / 1000;
    tm local{};
    localtime_r(&now, &local);
    // Seconds east of UTC at this moment, daylight saving included: 32400 for UTC+9.
    return static_cast<int>(local.tm_gmtoff);
}
