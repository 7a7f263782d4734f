#pragma once

#include <memory>

#include "core/links/Player.h"
#include "core/time/CUtils.h"

namespace Table {
class Manager;
}

namespace Practice {

// Records and table look-ups ask the client's services for the tables, the time and the party level. While this
// object lives they get the server's instead, so handlers use the same rules as the client and none of its state.
class OwnServices {
public:
    // Without tables, the client's stay in place.
    OwnServices(Table::Manager* tables, int64_t now, std::shared_ptr<Core::Player> player);
    ~OwnServices();
    OwnServices(const OwnServices&) = delete;
    OwnServices& operator=(const OwnServices&) = delete;

private:
    Global::CUtils clock;
    Global::CUtils* clientClock;
    Table::Manager* clientTables;
    std::shared_ptr<Core::Player> clientPlayer;
};

}  // namespace Practice
