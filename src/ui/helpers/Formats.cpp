/*
 * Writes spans of time in several styles and reads colours from text. Most styles split their
 * seconds with Span and take the unit words from UIText. InWords serves both the past and the
 * future, and TimeAgo tidies its spaces.
 */
#include "ui/helpers/Formats.h"

#include <charconv>

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "tables/texts/UIText.h"

namespace Util {

namespace {

constexpr int64_t MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
constexpr const char *DAYS = "UI_ETC_121", *HOURS = "UI_ETC_122", *MINUTES = "UI_ETC_123", *AGO = "UI_ETC_124",
                     *SECONDS = "UI_Character_024";

// A number of seconds in its parts; of a negative one, none is above 0.
struct Span {
    // Each part is what the larger units leave over: 93784 is 1 day, 2 hours, 3 minutes and 4
    // seconds.
    explicit Span(int64_t sec)
        : days(sec / DAY), hours(sec % DAY / HOUR), minutes(sec % HOUR / MINUTE), seconds(sec % MINUTE) {}
    int64_t days, hours, minutes, seconds;
};

std::string Spaced(int64_t count, const char* unitKey) {
    return std::to_string(count) + " " + UIText(unitKey);
}

// The units' texts may end in a blank, for those who put nothing between two of them.
std::string Joined(int64_t count, const char* unitKey) {
    // The trim drops the blank of the unit's text, so that the caller alone decides what separates
    // two parts.
    return std::to_string(count) + Text::Trim(UIText(unitKey));
}

std::string TwoDigits(int64_t value) {
    return (value >= 0 && value < 10 ? "0" : "") + std::to_string(value);
}

// The parts of a span that are above 0, else its seconds.
std::string InWords(const Span& span, const std::string& separator, bool isDisplay) {
    std::string text;
    if (span.days > 0) text += Joined(span.days, DAYS) + separator;
    if (span.hours > 0) text += Joined(span.hours, HOURS) + separator;
    if (span.minutes > 0) text += Joined(span.minutes, MINUTES) + separator;
    // Seconds appear only when no larger part is above 0, and never below 0, so a negative span
    // reads as 0 seconds.
    if (text.empty()) text = Joined(std::max<int64_t>(span.seconds, 0), SECONDS) + " ";
    return isDisplay ? text + " " + UIText(AGO) : text;
}

}  // namespace

std::string ConvertSecToTimeString(int64_t sec, int type) {
    // Without seconds on show, a begun minute counts in full: 3601 becomes 3661 and reads 01:01,
    // while 3600 stays 01:00.
    if (type == 3 && sec % MINUTE > 0) sec += MINUTE;
    const Span span(sec);
    // Hours come from the whole number and not from the span, since no days are shown: 90000 reads
    // 25:00:00. Type 2 leaves the hours out, so 3700 reads 01:40.
    const std::string hours = TwoDigits(sec / HOUR), minutes = TwoDigits(span.minutes);
    switch (type) {
        case 1: return hours + ":" + minutes + ":" + TwoDigits(span.seconds);
        case 2: return minutes + ":" + TwoDigits(span.seconds);
        case 3: return hours + ":" + minutes;
        default: return {};
    }
}

std::string ConvertSecToTimeUnitString(int64_t sec) {
    if (sec >= DAY) return Spaced(sec / DAY, "UI_ETC_148");
    if (sec >= HOUR) return Spaced(sec / HOUR, "UI_ETC_149");
    if (sec >= MINUTE) return Spaced(sec / MINUTE, "UI_ETC_150");
    return Spaced(sec, "UI_ETC_151");
}

std::string ConvertSecToTimeTypeString(LocalTime date, int type) {
    const int64_t left = date - Global::Utils().ToLocalTime();
    // Of a date that has passed only the minutes show.
    if (type != 3) return ConvertSecToTimeTypeString(left < 0 ? left % HOUR : left, type);
    const Span span(left);
    // These numbers are not padded: 3725 seconds read 1:2:5.
    return span.days >= 1 ? Joined(span.days, DAYS)
                          : Text::Format("{0}:{1}:{2}", span.hours, span.minutes, span.seconds);
}

std::string ConvertSecToCKSeasonTimeTypeString(int64_t sec) {
    const Span span(sec);
    if (sec >= DAY) return Text::Format(UIText("UI_Capsule_RemainingTime_1"), span.days, span.hours);
    if (sec >= HOUR) return Text::Format(UIText("UI_Capsule_RemainingTime_2"), span.hours, span.minutes);
    return Text::Format(UIText("UI_Capsule_RemainingTime_3"), sec / MINUTE);
}

std::string ConvertTimeToLang(LocalTime now, LocalTime prev, bool isDisplay, bool isLine) {
    return InWords(Span(now - prev), isLine ? "\n" : " ", isDisplay);
}

std::string ConvertLaterTimeToLang(LocalTime now, LocalTime later, bool isDisplay) {
    Span span(later - now);
    // Beside days and hours the minutes are dropped, but 1 day and 30 minutes keeps them, as its
    // hours are 0.
    if (span.days > 0 && span.hours > 0) span.minutes = 0;
    return InWords(span, " ", isDisplay);
}

// The parts of a span come with more spaces than a sentence needs.
std::string TimeAgo(LocalTime now, LocalTime prev) {
    std::string age = ConvertTimeToLang(now, prev, true, false);
    const auto isSecondSpace = [](char before, char letter) { return before == ' ' && letter == ' '; };
    // Of a run of spaces the first stays; unique only moves letters forward, so the leftover tail
    // must be erased.
    age.erase(std::ranges::unique(age, isSecondSpace).begin(), age.end());
    return age;
}

Color ConvertColor(std::string_view text) {
    const std::vector<std::string> parts = Text::Split(text, ',');
    if (parts.size() < 4) throw GameError("Not a colour: " + std::string(text));
    // The mask wraps a number outside a byte instead of refusing it: 256 becomes 0. Parts after
    // the fourth are ignored.
    const auto channel = [&](int index) { return ParseInt(parts[index]) & 0xFF; };
    return Color::Bytes(channel(0), channel(1), channel(2), channel(3));
}

Color ConvertColorHex(std::string_view text) {
    constexpr size_t DIGITS = 8;
    uint32_t rgba = 0;
    // The end pointer proves that all eight characters are hex digits, so a leading # is refused;
    // whatever follows them is ignored. FF8000FF gives 255, 128, 0, 255.
    if (text.size() < DIGITS ||
        std::from_chars(text.data(), text.data() + DIGITS, rgba, 16).ptr != text.data() + DIGITS)
        throw GameError("Not a colour: " + std::string(text));
    const auto channel = [&](int shift) { return static_cast<int>(rgba >> shift & 0xFF); };
    return Color::Bytes(channel(24), channel(16), channel(8), channel(0));
}

}  // namespace Util
