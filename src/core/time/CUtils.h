#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/numbers/BigInteger.h"
#include "core/time/LocalTime.h"

namespace Global {

// The only clock for game rules: the server's time, carried forward by real time between synchronisations and shown
// in the server's zone, UTC+9. Besides, a few small helpers for dates and texts.
class CUtils {
public:
    static constexpr int tz = 9;
    static constexpr int tzBySec = tz * 3600;

    int64_t Secs() const;  // since 1970-01-01 00:00 UTC
    int64_t MSecs() const;
    int64_t GameSecs() const;  // carried forward by game time: only differences mean something
    int64_t GameMSecs() const;
    int64_t ServerTime() const { return serverTime; }  // at the last synchronisation
    // What the server's clock said up to `age` seconds ago. A change of one second is ignored.
    void SetServerTime(int64_t value, int64_t age = 0);
    static int TzBySec() { return tzBySec; }

    LocalTime ToLocalTime() const { return ToLocalTime(Secs()); }
    static LocalTime ToLocalTime(int64_t secs) { return LocalTime::FromSeconds(secs + tzBySec); }
    static LocalTime ToLocalTime(LocalTime utc) { return utc.AddHours(tz); }
    static int64_t ToSecs(LocalTime local) { return local.Seconds() - tzBySec; }
    static bool IsEqualDate(LocalTime a, LocalTime b) { return a.Date() == b.Date(); }
    bool IsToday(int64_t secs) const { return IsEqualDate(ToLocalTime(secs), ToLocalTime()); }
    static int GetWeekNum(LocalTime date);

    // Every "{...}" of a text, in order: the `matches` of ToRichTextFmt.
    static std::vector<std::string> Placeholders(std::string_view text);
    // For a text that shows up to two decimals of a small number: 52.999 becomes 53.
    static BigInteger Rounded(const BigInteger& value);
    // Puts a number into a localised text. A first placeholder with ":P" shows it as a percentage, without the sign.
    static std::string ToRichTextFmt(const std::vector<std::string>& matches, std::string_view text, float value);
    static std::string ToRichTextFmt(const std::vector<std::string>& matches, std::string_view text,
                                     const BigInteger& value);

    static std::string GetResourceName(std::string_view path);

    // The key columns of a StageBG or MimicBoxAni row, as lists.
    template <class Row>
    static std::vector<std::string> ToKeyName(const Row& row) {
        std::vector<std::string> names;
        for (int i = 0; i < row.KeyNameLength(); ++i) names.emplace_back(row.KeyName(i));
        return names;
    }
    template <class Row>
    static std::vector<int> ToKeyTime(const Row& row) {
        std::vector<int> times;
        for (int i = 0; i < row.KeyTimeLength(); ++i) times.push_back(row.KeyTime(i));
        return times;
    }

private:
    int64_t serverTime = 0;
    double clientTime = 0;  // real time at the last synchronisation
};

CUtils& Utils();

}  // namespace Global
