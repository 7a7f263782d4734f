/*
 * Derives the game's time from a pair of values: the server's time at the last synchronisation and
 * the device's real time at that moment. Each reading adds what has passed since, so nothing has
 * to tick. The text helpers keep no state; Placeholders is run first and its result is handed to
 * ToRichTextFmt.
 */
#include "core/time/CUtils.h"

#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"

namespace Global {
namespace {
// Rounds down also below zero, as happens when game time lies behind clientTime: -0.5 gives -1,
// not 0.
int64_t Whole(double amount) {
    return ToInt64(std::floor(amount));
}

bool IsPercent(const std::vector<std::string>& matches) {
    return !matches.empty() && Text::Contains(matches.front(), ":P");
}
}  // namespace

CUtils& Utils() {
    return Service<CUtils>();
}

int64_t CUtils::Secs() const {
    return serverTime + Whole(Time::Real() - clientTime);
}

int64_t CUtils::MSecs() const {
    return serverTime * 1000 + Whole((Time::Real() - clientTime) * 1000);
}

int64_t CUtils::GameSecs() const {
    return serverTime + Whole(Time::Game() - clientTime);
}

int64_t CUtils::GameMSecs() const {
    return serverTime * 1000 + Whole((Time::Game() - clientTime) * 1000);
}

void CUtils::SetServerTime(int64_t value, int64_t age) {
    if (value <= 0) return;
    // The true time lies between value and value + age, so a clock within that span is left alone.
    // With value 1000 and age 5, a clock at 1003 stays, 1010 goes back to 1005 and 990 goes up to
    // 1000.
    const int64_t now = Secs(), possible = std::clamp(now, value, value + age);
    if (std::abs(now - possible) <= 1) return;
    // Both fields change together, since Secs() adds the time passed since clientTime to
    // serverTime.
    serverTime = possible;
    clientTime = Time::Real();
}

int CUtils::GetWeekNum(LocalTime date) {
    const LocalTime newYear(date.Year(), 1, 1);
    const float days = static_cast<float>(date - newYear) / LocalTime::secondsPerDay;
    return CeilToInt((days + static_cast<float>(newYear.DayOfWeek())) / 7);
}

std::vector<std::string> CUtils::Placeholders(std::string_view text) {
    std::vector<std::string> matches;
    // An opening brace without a closing one ends the search.
    for (size_t open, close = 0;
         (open = text.find('{', close)) != text.npos && (close = text.find('}', open)) != text.npos;)
        matches.emplace_back(text.substr(open, close - open + 1));
    return matches;
}

BigInteger CUtils::Rounded(const BigInteger& value) {
    constexpr float ROUNDS_UP = 0.995f;
    return value.minority < ROUNDS_UP ? value : value.Ceil();
}

std::string CUtils::ToRichTextFmt(const std::vector<std::string>& matches, std::string_view text, float value) {
    if (!IsPercent(matches)) return Text::Format(text, value);
    const float percent = value * 100;
    std::string shown = Text::Of(percent, "F2");
    // Decimals show only below 10 and only when they are not zero: 0.0525 gives 5.25, 0.05 gives 5
    // and 0.1275 gives 12, cut off and not rounded.
    if (percent >= 10 || shown.ends_with(".00")) shown = shown.substr(0, shown.find('.'));
    return Text::Replace(text, matches.front(), shown);
}

std::string CUtils::ToRichTextFmt(const std::vector<std::string>& matches, std::string_view text,
                                  const BigInteger& value) {
    if (!IsPercent(matches)) return Text::Format(text, Rounded(value).ToDisplay());
    return Text::Replace(text, matches.front(), Rounded(value * 100).ToPercent());
}

std::string CUtils::GetResourceName(std::string_view path) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is returned.
    return std::string(path.substr(path.rfind('/') + 1));
}

}  // namespace Global
