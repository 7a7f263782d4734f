/*
 * Watches the rhythm of taps in two stages. SetClickPosition remembers when each pixel was last
 * tapped and stores the time between taps on it; Check later compares those intervals, counts how
 * often each difference occurs, and sends one report if a count passes the threshold. All of this
 * lives in Global::Taps, so it is not bound to one scene.
 */
#include "app/scenes/TapWatch.h"

#include "core/Global.h"
#include "engine/base/Time.h"
#include "net/connection/Ask.h"
#include "net/operations/Reports.h"
#include "tables/Tables.h"

namespace TapWatch {
namespace {

using Position = Global::TapRhythm::Position;

constexpr int STEADY_TAPS = 8;  // the reason of the report
constexpr size_t MOST_ENTRIES = 100'000;
constexpr float MILLISECOND = 0.001f;

float Threshold() {
    return Table::Const("AUTO_CHECK_FEVER");
}

// Rounding makes nearly equal times fall on the same map key: 0.1234 s is 123.4 ms, becomes 123
// and returns as 0.123.
float WholeMilliseconds(double seconds) {
    return static_cast<float>(std::nearbyint(seconds / MILLISECOND)) * MILLISECOND;
}

// Keeps a map from growing without end: once it holds 100,000 entries it is emptied as a whole
// before further use.
template <class Map>
Map& Bounded(Map& map) {
    if (map.size() >= MOST_ENTRIES) map.clear();
    return map;
}

void AddTimeIntervalCount(const Position& position, float interval) {
    Bounded(Global::Taps().ClickTimeInterval)[position].push_back(interval);
}

// Counts by how much each interval differs from the first one. True when one difference has come too often.
bool CountDifferences(const std::vector<float>& intervals) {
    bool found = false;
    float reference = 0;
    for (const float interval : intervals) {
        // Zero stands for "no reference yet", so leading intervals that were rounded to 0 are
        // passed over.
        if (reference == 0) {
            reference = interval;
            continue;
        }
        int& count = Bounded(Global::Taps().ClickTimeIntervalCount)[WholeMilliseconds(std::abs(reference - interval))];
        // With a threshold of 3, five equal intervals give one reference and four differences of
        // 0; the fourth makes the count 4 and is a finding.
        found |= static_cast<float>(++count) > Threshold();
    }
    return found;
}

}  // namespace

void SetClickPosition(Vec2 screenPosition) {
    if (Threshold() == 0) return;
    const Position position(screenPosition.x, screenPosition.y, 0);
    const double now = Time::Real();
    const auto [tap, isFirst] = Bounded(Global::Taps().ClickPositionTime).try_emplace(position, now);
    if (!isFirst) AddTimeIntervalCount(position, WholeMilliseconds(now - std::exchange(tap->second, now)));
}

void Check() {
    Global::TapRhythm& taps = Global::Taps();
    bool found = false;
    for (const auto& [position, intervals] : Bounded(taps.ClickTimeInterval)) found |= CountDifferences(intervals);
    // Judged intervals must go, or the next check would count them again. The counts of
    // differences stay and add up over several checks until there is a finding.
    taps.ClickTimeInterval.clear();
    taps.ClickPositionTime.clear();
    if (!found) return;

    taps.ClickTimeIntervalCount.clear();
    Ask<App::Net::AbuseAdd>(Make<App::Net::AbuseAdd::Req>(STEADY_TAPS), nullptr, App::Net::SILENTLY,
                            {.covered = true, .mayGetLost = true});
}

}  // namespace TapWatch
