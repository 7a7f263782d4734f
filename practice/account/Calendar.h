#pragma once

#include "net/records/EventMap.h"
#include "net/records/Guild.h"
#include "practice/account/Player.h"

namespace Practice {

// Seconds between two messages of a game that goes on: its heart beats every five.
inline constexpr int64_t LONGEST_PAUSE = 15;

// The events that the server announces; a page of the world's notebook.
struct EventNotes {
    static constexpr const char* PAGE = "events";

    int version = 1;
    Ref<EventMap> events = Make<EventMap>();
    HAS_FIELDS;

    // Clients learn of it with their next heartbeat.
    void Announce(const Ref<EventItem>& event) {
        events->Add(event->idx, event);
        ++version;
    }

    // What something costs now, whose regular price is that.
    int PriceOf(SHOP_EVENT kind, int item, int regular) const;
    int TicketPrice(CONTENT_PRICE_TYPE kind, int regular) const {
        return PriceOf(SHOP_EVENT::TICKET, static_cast<int>(kind), regular);
    }
    // The same in the best sale that there can be.
    static int LowestPrice(SHOP_EVENT kind, int item, int regular);

    // The fairs and the lanterns of every year, as they come round.
    void AnnounceSeasons();
};

// The guild season of this week.
Ref<Guild::Season> CurrentSeason();

}  // namespace Practice
