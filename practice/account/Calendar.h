#pragma once

#include "net/records/EventMap.h"
#include "net/records/Guild.h"
#include "practice/account/Player.h"

namespace Practice {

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

    // What a ticket costs, whose regular price is that.
    int TicketPrice(CONTENT_PRICE_TYPE kind, int price) const {
        const int sale = events->GetPrice(SHOP_EVENT::TICKET, static_cast<int>(kind), price);
        return sale != 0 ? sale : price;
    }

    // The fairs and the lanterns of every year, as they come round.
    void AnnounceSeasons();
};

// The guild season of this week.
Ref<Guild::Season> CurrentSeason();

}  // namespace Practice
