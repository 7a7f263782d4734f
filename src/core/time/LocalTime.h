#pragma once
#include <compare>
#include <cstdint>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

namespace Core {

// A date and a time of day without a zone, to the second. For game rules it holds the server's local time
// (Global::Utils().ToLocalTime()); the machine's zone never plays a part.
class LocalTime {
public:
    static constexpr int64_t secondsPerDay = 86400;

    constexpr LocalTime() = default;  // the earliest date, 0001-01-01: "never"
    LocalTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);  // throws on no such date
    static constexpr LocalTime FromSeconds(int64_t secondsSince1970) {
        LocalTime time;
        time.seconds = secondsSince1970;
        return time;
    }
    static LocalTime DeviceNow();  // for logs and the clock on screen, never for rules

    // Reads "yyyy-MM-dd HH:mm:ss", also with "/", with "T", with one-digit parts, without seconds or without time.
    // A time that names its zone ("Z", "+02:00") is turned into the server's.
    static std::optional<LocalTime> TryParse(std::string_view text);
    static LocalTime Parse(std::string_view text);  // throws

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfWeek() const;                       // Sunday is 0
    int DateNumber() const;                      // yyyymmdd
    LocalTime Date() const;                      // this day's midnight
    int64_t Seconds() const { return seconds; }  // since 1970-01-01 00:00 on the same clock

    LocalTime AddSeconds(int64_t count) const { return FromSeconds(seconds + count); }
    LocalTime AddMinutes(int64_t count) const { return AddSeconds(count * 60); }
    LocalTime AddHours(int64_t count) const { return AddSeconds(count * 3600); }
    LocalTime AddDays(int64_t count) const { return AddSeconds(count * secondsPerDay); }
    LocalTime AddMonths(int count) const;  // the 31st becomes the last day of a shorter month

    // Knows yyyy, yy, MM, M, dd, d, HH, H, hh, h, mm and ss; everything else stands as it is.
    std::string ToString(std::string_view format = "yyyy-MM-dd HH:mm:ss") const;

    auto operator<=>(const LocalTime&) const = default;
    int64_t operator-(const LocalTime& earlier) const { return seconds - earlier.seconds; }  // in seconds

private:
    int64_t seconds = -62135596800;
};

std::ostream& operator<<(std::ostream& stream, const LocalTime& time);

}  // namespace Core

using Core::LocalTime;
