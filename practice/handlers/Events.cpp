#include "net/operations/Events.h"

#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"

namespace Practice {

// The first heartbeat asks for it, with or without an account.
HANDLE_VISITOR(EventGet) {
    EventNotes& announced = call.server.world.Page<EventNotes>();
    if (call.server.hasSeasons) announced.AnnounceSeasons();
    ack.version = announced.version;
    ack.events = announced.events;
}

}  // namespace Practice
