#pragma once

#include "engine/base/Text.h"
#include "model/rules/BannedWords.h"

// The text that tells why a guild cannot be called that; none for a sound name. Banned words are another matter.
inline const char* FaultOfGuildName(const std::string& name) {
    constexpr size_t SHORTEST = 2;
    if (Text::ToCodePoints(name).size() < SHORTEST) return "UI_GUILD_066";
    return Util::CheckSpecialText(name) ? "UI_ETC_136" : nullptr;
}
