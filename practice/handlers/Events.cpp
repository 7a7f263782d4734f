#include "net/operations/Events.h"

#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"

namespace Practice {

// The first heartbeat asks for it, with or without an account.
HANDLE_VISITOR(EventGet) {
    const EventNotes& announced = call.server.world.Page<EventNotes>();
    ack.version = announced.version;
    ack.events = announced.events;
}

}  // namespace Practice
