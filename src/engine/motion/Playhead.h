#pragma once

#include <cstddef>
#include <cstdint>

// The clock of a playing clip or animation. However long a step is, it reports every event of every pass in order.
struct Playhead {
    // Sums of frame lengths fall a hair short of the round number they mean.
    static constexpr double HAIR = 1e-6;

    // Calls `onEvent(event)` for each of the sorted events that is reached and `onPass()` at each end. Both answer
    // whether this is still what plays; after a no the playhead is not touched again.
    template <class Events, class OnEvent, class OnPass>
    void Advance(float step, float length, bool loop, const Events& events, OnEvent onEvent, OnPass onPass) {
        if (ended || !(step > 0)) return;
        seconds += step;
        while (true) {
            double inPass = seconds + HAIR - double(passes) * length;
            while (nextEvent < events.size() && events[nextEvent].time <= inPass && events[nextEvent].time <= length)
                if (!onEvent(events[nextEvent++])) return;
            if (inPass < length) return;
            passes++;
            nextEvent = 0;
            ended = !loop || length <= 0;
            if (ended) seconds = length;
            if (!onPass() || ended) return;
        }
    }

    // Seconds since the present pass began; the length once it has ended.
    double InPass(float length) const { return ended ? length : seconds - double(passes) * length; }

    double seconds = 0;  // over all passes
    int64_t passes = 0;  // completed ones
    size_t nextEvent = 0;
    bool ended = false;
};
