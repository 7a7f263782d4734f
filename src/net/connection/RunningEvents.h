#pragma once

#include "net/records/EventMap.h"

namespace Global {

// The server's list of events: empty at first, replaced by every answer to EventGet, and none when that had none.
// The list's version is Info().EventVersion.
Ref<App::Net::EventMap>& Events();

}  // namespace Global
