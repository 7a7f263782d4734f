#include "platform/sdk/Configuration.h"

#include "platform/bridge/Calls.h"

namespace vrel::Configuration {
namespace {

constexpr Calls call{"Configuration"};

constexpr std::pair<std::string_view, const char*> LANGUAGES[]{
    {"TH", "th"}, {"JP", "ja"}, {"KO", "ko"}, {"CS", "zh-hans"}, {"CT", "zh-hant"}};

}  // namespace

void setAppId(const std::string& appId) {
    call("setAppId", {{"setAppId", appId}});
}

void setServerId(const std::string& serverId) {
    call("setServerId", {{"setServerId", serverId}});
}

std::string setGameLanguage(const std::string& language) {
    return call("setGameLanguage", {{"setGameLanguage", language}})["setGameLanguage"].Text();
}

ZoneType getZone() {
    return ByName(call("getZone")["getZone"].Text(), ZoneType::SANDBOX);
}

std::string LanguageOf(std::string_view gameLanguage) {
    for (const auto& [game, service] : LANGUAGES)
        if (game == gameLanguage) return service;
    return "en";
}

}  // namespace vrel::Configuration
