/*
 * Turns a count of seconds into calendar parts and back, and reads and writes dates as text. The
 * count is the only state; each part is worked out anew from it. Numbers from outside pass through
 * Compose, which gives nothing for a date that does not exist: the constructor turns that into an
 * exception, TryParse hands it on. TryParse takes its text apart with a Scanner, which notes a
 * failure and goes on, so the result is checked once at the end.
 */
#include "core/time/LocalTime.h"

#include <chrono>
#include <ostream>

#include "core/time/CUtils.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/system/Device.h"

namespace Core {
namespace {
namespace calendar = std::chrono;  // only its calendar, none of its clocks

// The remainder of a negative number is negative or zero, so a day is added and the remainder
// taken again: -1 becomes 86399, the last second of the day before 1970.
int SecondOfDay(int64_t seconds) {
    return static_cast<int>((seconds % LocalTime::secondsPerDay + LocalTime::secondsPerDay) % LocalTime::secondsPerDay);
}

// A time outside the years 1 to 9999 has the date of the nearer end.
calendar::sys_days DayOf(int64_t seconds) {
    // Taking off the second of the day first makes the division exact. For -1 it is -86400 / 86400
    // = -1, the day before 1970, where dividing -1 itself would give day 0.
    seconds = std::clamp<int64_t>(seconds, LocalTime().Seconds(), 253402300799);
    return calendar::sys_days(calendar::days((seconds - SecondOfDay(seconds)) / LocalTime::secondsPerDay));
}

calendar::year_month_day DateOf(int64_t seconds) {
    return DayOf(seconds);
}

std::optional<LocalTime> Compose(int year, int month, int day, int hour, int minute, int second) {
    const auto within = [](int value, int low, int high) { return value >= low && value <= high; };
    // The ranges come first because the calendar's month and day types hold only small values
    // reliably, so a large number could turn into a valid one.
    if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, 31)) return {};
    if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return {};
    const calendar::year_month_day date = calendar::year(year) / month / day;
    // Catches days that the month lacks, such as 31 April, or 29 February outside a leap year.
    if (!date.ok()) return {};
    const int64_t days = calendar::sys_days(date).time_since_epoch().count();
    return LocalTime::FromSeconds(days * LocalTime::secondsPerDay + hour * 3600 + minute * 60 + second);
}

// Takes a date's text apart from the front.
struct Scanner {
    // Takes one character if it is among those given; otherwise the text stays untouched, so
    // optional parts can simply be tried.
    bool Take(std::string_view oneOf) {
        if (rest.empty() || oneOf.find(rest.front()) == oneOf.npos) return false;
        rest.remove_prefix(1);
        return true;
    }

    // Stops after maxDigits, so "20190504" yields 2019 and leaves the rest. Too few digits clear
    // `good`, which is never set again, and the number returned then has no meaning.
    int Number(int minDigits, int maxDigits) {
        int number = 0, digits = 0;
        for (; digits < maxDigits && !rest.empty() && rest.front() >= '0' && rest.front() <= '9'; ++digits) {
            number = number * 10 + (rest.front() - '0');
            rest.remove_prefix(1);
        }
        good = good && digits >= minDigits;
        return number;
    }

    int NumberAfter(std::string_view separators) {
        good = good && Take(separators);
        return Number(1, 2);
    }

    // Seconds east of UTC; none when no zone is named.
    std::optional<int> Zone() {
        if (Take("Z")) return 0;
        // No sign means no zone, which differs from an offset of 0. The colon and the minutes may
        // be missing: "+09" gives 32400 and "-0530" gives -19800.
        const int sign = Take("+") ? 1 : Take("-") ? -1 : 0;
        if (sign == 0) return {};
        const int hours = Number(2, 2);
        Take(":");
        return sign * (hours * 3600 + Number(0, 2) * 60);
    }

    std::string_view rest;
    bool good = true;
};
}  // namespace

LocalTime::LocalTime(int year, int month, int day, int hour, int minute, int second) {
    const std::optional<LocalTime> time = Compose(year, month, day, hour, minute, second);
    if (!time)
        throw GameError(Text::Format("no such date: {0}-{1}-{2} {3}:{4}:{5}", year, month, day, hour, minute, second));
    *this = *time;
}

LocalTime LocalTime::DeviceNow() {
    return FromSeconds(Device::Inst().LocalMilliseconds() / 1000);
}

std::optional<LocalTime> LocalTime::TryParse(std::string_view text) {
    Scanner scanner{Text::Trimmed(text)};
    const int year = scanner.Number(4, 4);
    const int month = scanner.NumberAfter("-/");
    const int day = scanner.NumberAfter("-/");
    int hour = 0, minute = 0, second = 0;
    std::optional<int> zone;
    if (scanner.Take(" T")) {
        hour = scanner.Number(1, 2);
        minute = scanner.NumberAfter(":");
        if (scanner.Take(":")) second = scanner.Number(1, 2);
        // Fractions of a second are read past and dropped, without rounding.
        if (scanner.Take(".")) scanner.Number(1, 9);
        zone = scanner.Zone();
    }
    // Text left over makes the date invalid too, which `good` alone would not tell.
    if (!scanner.good || !scanner.rest.empty()) return {};

    const std::optional<LocalTime> time = Compose(year, month, day, hour, minute, second);
    // Takes off the named offset and adds the server's: 12:00+02:00 moves by 32400 - 7200 = 25200
    // seconds to 19:00. Without a zone the time counts as the server's already.
    return time && zone ? time->AddSeconds(Global::CUtils::tzBySec - *zone) : time;
}

LocalTime LocalTime::Parse(std::string_view text) {
    if (const std::optional<LocalTime> time = TryParse(text)) return *time;
    throw GameError("not a date: " + std::string(text));
}

int LocalTime::Year() const {
    return static_cast<int>(DateOf(seconds).year());
}

int LocalTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds).month()));
}

int LocalTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(DateOf(seconds).day()));
}

int LocalTime::Hour() const {
    return SecondOfDay(seconds) / 3600;
}

int LocalTime::Minute() const {
    return SecondOfDay(seconds) / 60 % 60;
}

int LocalTime::Second() const {
    return SecondOfDay(seconds) % 60;
}

int LocalTime::DayOfWeek() const {
    return static_cast<int>(calendar::weekday(DayOf(seconds)).c_encoding());
}

int LocalTime::DateNumber() const {
    return Year() * 10000 + Month() * 100 + Day();
}

LocalTime LocalTime::Date() const {
    return AddSeconds(-SecondOfDay(seconds));
}

LocalTime LocalTime::AddMonths(int count) const {
    const calendar::year_month_day date = DateOf(seconds);
    // Adding months to a year and month carries into the year and cannot meet a missing day. The
    // day is then limited to the last of the new month: 31 January 2019 plus one month is 28
    // February.
    const calendar::year_month_day_last last = (date.year() / date.month() + calendar::months(count)) / calendar::last;
    const calendar::sys_days day = last.year() / last.month() / std::min(date.day(), last.day());
    // Only whole days are added, so the time of day stays.
    return AddDays((day - DayOf(seconds)).count());
}

std::string LocalTime::ToString(std::string_view format) const {
    std::string text;
    while (!format.empty()) {
        const char letter = format.front();
        // A run of one letter is one field. At the end of the format the search finds nothing, and
        // min takes the rest.
        const size_t width = std::min(format.find_first_not_of(letter), format.size());
        format.remove_prefix(width);

        int number = 0;
        switch (letter) {
            case 'y': number = width <= 2 ? Year() % 100 : Year(); break;
            case 'M': number = Month(); break;
            case 'd': number = Day(); break;
            case 'H': number = Hour(); break;
            // Midnight and noon show as 12, and 13 becomes (13 + 11) % 12 + 1 = 1.
            case 'h': number = (Hour() + 11) % 12 + 1; break;
            case 'm': number = Minute(); break;
            case 's': number = Second(); break;
            // This continues the while loop, so the text is copied and no number is written.
            default: text.append(width, letter); continue;
        }
        const std::string digits = std::to_string(number);
        // Fills up with zeros but never cuts: May is "05" for MM, and the 14th is "14" for d.
        text.append(width - std::min(width, digits.size()), '0').append(digits);
    }
    return text;
}

std::ostream& operator<<(std::ostream& stream, const LocalTime& time) {
    return stream << time.ToString();
}

}  // namespace Core
