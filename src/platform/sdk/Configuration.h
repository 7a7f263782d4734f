#pragma once

#include <string>

#include "engine/base/NamedEnum.h"

namespace vrel {
NAMED_ENUM(ZoneType, SANDBOX, TEST, REAL, DEV);  // REAL is the live store
}

// Tells the publisher's services who the game is. Every call answers at once.
namespace vrel::Configuration {

void setAppId(const std::string& appId);
void setServerId(const std::string& serverId);
std::string setGameLanguage(const std::string& language);
ZoneType getZone();

// The services' code for one of the game's languages: "JP" gives "ja", an unknown one "en".
std::string LanguageOf(std::string_view gameLanguage);

}  // namespace vrel::Configuration
