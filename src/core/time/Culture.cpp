/*
 * Picks a date pattern by the system's name for its language and fills it with the parts of a
 * date. The tables are constants, so a reference from OfLanguage stays valid for the whole run.
 */
#include "core/time/Culture.h"

#include "engine/base/Text.h"

namespace Core {
namespace {
constexpr std::array<std::string_view, 7> chineseWeekdays = {"星期日", "星期一", "星期二", "星期三",
                                                             "星期四", "星期五", "星期六"};

constexpr Culture english = {
    "en-US", "{3}, {4} {2}, {0}", {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"}};

// A culture whose pattern lacks {3}, like the Japanese one, can leave its weekdays empty.
constexpr std::pair<std::string_view, Culture> cultures[] = {
    {"Korean",
     {"ko-KR", "{0}년 {1}월 {2}일 {3}", {"일요일", "월요일", "화요일", "수요일", "목요일", "금요일", "토요일"}}},
    {"Japanese", {"ja-JP", "{0}年{1}月{2}日", {}}},
    {"Chinese", {"zh-CN", "{0}年{1}月{2}日 {3}", chineseWeekdays}},
    {"ChineseTraditional", {"zh-HK", "{0}年{1}月{2}日 {3}", chineseWeekdays}},
};

constexpr std::string_view months[] = {"January", "February", "March",     "April",   "May",      "June",
                                       "July",    "August",   "September", "October", "November", "December"};
}  // namespace

const Culture& Culture::OfLanguage(std::string_view systemLanguage) {
    for (const auto& [language, culture] : cultures)
        if (language == systemLanguage) return culture;
    return english;
}

std::string Culture::LongDate(LocalTime time) const {
    // The order of these arguments is what the numbers in the patterns refer to. Weekdays start
    // with Sunday to match DayOfWeek(), while months count from 1, so May reads index 4.
    return Text::Format(longDate, time.Year(), time.Month(), time.Day(), weekdays[time.DayOfWeek()],
                        months[time.Month() - 1]);
}

}  // namespace Core
