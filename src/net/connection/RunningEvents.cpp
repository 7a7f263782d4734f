/*
 * Keeps the event list in a service and returns the Ref itself by reference, so a caller can
 * replace the whole list.
 */
#include "net/connection/RunningEvents.h"

#include "engine/base/Service.h"

Ref<App::Net::EventMap>& Global::Events() {
    struct Held {
        Ref<App::Net::EventMap> events = Make<App::Net::EventMap>();
    };
    return Service<Held>().events;
}
