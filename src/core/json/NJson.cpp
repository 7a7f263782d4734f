#include "core/json/NJson.h"

#include "core/log/AppLogger.h"

namespace {
constexpr size_t excerptLength = 160;
constexpr size_t secretLength = 16;  // so many letters and digits in a row may be a key that has lost its name

// The text is broken, so nothing tells where a secret's value ends: all that follows its name is hidden.
std::string CutAtFirstSecret(std::string_view text) {
    const std::string lower = Text::Lower(text);
    size_t end = text.npos;
    for (const std::string_view word : {"key", "session", "secret", "token", "receipt"})
        if (const size_t place = lower.find(word); place != lower.npos) end = std::min(end, place + word.size());
    return std::string(text.substr(0, end)) + (end == text.npos ? "" : "***");
}

std::string HideLongWords(std::string_view text) {
    std::string shown;
    while (!text.empty()) {
        const auto inWord = [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '/' || c == '-'; };
        const size_t length = std::max<size_t>(std::ranges::find_if_not(text, inWord) - text.begin(), 1);
        shown += length < secretLength ? text.substr(0, length) : "***";
        text.remove_prefix(length);
    }
    return shown;
}
}  // namespace

std::string Json::Excerpt(std::string_view text) {
    const std::string start = HideLongWords(CutAtFirstSecret(text.substr(0, excerptLength)));
    return RepairUtf8(start) + " (" + std::to_string(text.size()) + " bytes)";
}

std::string Core::NJson::EncodeAs(const Json::Codec& type, const void* value) {
    try {
        return Json::EncodeWith(type, value);
    } catch (const std::exception& error) {
        AppLogger::Warn("Error Json Encode : {0}", error.what());
        return {};
    }
}

bool Core::NJson::DecodeAs(const Json::Codec& type, std::string_view text, void* value, bool logText) {
    try {
        Json::DecodeWith(type, text, value);
        return true;
    } catch (const std::exception& error) {
        AppLogger::Warn("Error Json Decode : {0}", error.what());
        if (logText) AppLogger::Warn(Json::Excerpt(text));
        return false;
    }
}
