/*
 * Puts a clock, tables and player of its own in the place of the client's, and brings those back
 * in the destructor.
 */
#include "practice/server/OwnServices.h"

#include "tables/Manager.h"

namespace Practice {

OwnServices::OwnServices(Table::Manager* tables, int64_t now, std::shared_ptr<Core::Player> player)
    : clientClock(&Global::Utils()), clientTables(&Table::Manager::Inst()), clientPlayer(Core::Player::Shared()) {
    clock.SetServerTime(now);
    Services::instance<Global::CUtils> = &clock;
    // Without tables of its own, it goes on with those already in place.
    if (tables) Services::instance<Table::Manager> = tables;
    Core::Player::Use(std::move(player));
}

OwnServices::~OwnServices() {
    Services::instance<Global::CUtils> = clientClock;
    Services::instance<Table::Manager> = clientTables;
    Core::Player::Use(std::move(clientPlayer));
}

}  // namespace Practice
