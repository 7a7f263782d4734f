/*
 * Walks the event list one popup at a time, paced by the countdown `wait`. Nothing happens before
 * Start, and then Step polls for a loaded player before AnnounceNext may run. Each pass drops what
 * EventNotify already holds, so the front of `ahead` is the next to tell.
 */
#include "net/connection/EventAnnouncer.h"

#include "core/links/Player.h"
#include "core/links/RunningBattle.h"
#include "core/settings/CInfo.h"
#include "net/connection/RunningEvents.h"
#include "tables/rows/CEvent.h"

namespace App::Net {
namespace {

constexpr int EVENT_NOTICE = 2;  // the kind of system popup
constexpr float BETWEEN_LOOKS_FOR_PLAYER = 1;
constexpr float BETWEEN_WALKS = 2;
constexpr float BETWEEN_NOTICES = 3;

}  // namespace

void EventAnnouncer::Step(float dt) {
    if (!started || (wait -= dt) > 0) return;

    if (playerLoaded) {
        // Set before the call, because AnnounceNext lengthens it to 3 after a notice.
        wait = BETWEEN_WALKS;
        Guard("ShowEventNotify", [&] { AnnounceNext(); });
    } else {
        playerLoaded = Core::Player::Inst().IsLoaded();
        wait = playerLoaded ? BETWEEN_WALKS : BETWEEN_LOOKS_FOR_PLAYER;
    }
}

void EventAnnouncer::AnnounceNext() {
    // The list is read again only when the last walk is over; without a list `ahead` stays empty
    // and the walk ends at once.
    if (!std::exchange(walking, true) && Global::Events())
        for (const auto& row : Global::Events()->GetList()) ahead.push_back(row.Index());

    auto& announced = Global::Info().EventNotify;
    std::erase_if(ahead, [&](int index) { return announced.Contains(index); });
    walking = !ahead.empty();
    if (!walking) return;

    // Marked before the popup, so an event whose popup throws is not tried again.
    announced.Set(ahead.front(), true);
    wait = BETWEEN_NOTICES;
    try {
        Core::RunningBattle::Inst().OnSystemPopup(EVENT_NOTICE, ahead.front());
    } catch (const std::exception&) {
        // Between two scenes nobody can show it.
    }
}

}  // namespace App::Net
