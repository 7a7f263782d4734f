#pragma once

#include <cstdint>

#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "core/json/Record.h"
#include "core/time/LocalTime.h"

namespace App::Net {

// A ticket counter as the reply to a purchase carries it.
struct TicketBuyResult : Core::Record {
    int _c = 0;
    int64_t _g = 0;
    int _b = 0;
    LocalTime _d;
    int64_t _d2 = 0;
    HAS_FIELDS;
};

// A counter of tickets that refills by itself, over time or once a day, by its row of the ContentPrice table.
struct TicketBase : Core::Record {
    int _c = 0;      // tickets held, which may exceed the maximum
    int64_t _g = 0;  // server second of the last generation
    int _b = 0;      // tickets bought that day
    LocalTime _d;
    int64_t _d2 = 0;  // server second at which `_b` began to count
    HAS_FIELDS;

    // The tickets held now. Applies the refill that is due.
    int Count();
    // Seconds until the next ticket; 0 when full.
    int64_t Remain();
    // Tickets bought today.
    int BuyCount();
    int64_t LastGen() const { return _g; }
    void AddTicket(int count) { _c += count; }
    void Set(const TicketBase& other);
    void Set(const TicketBuyResult& result);
    static bool IsEqualDate(LocalTime a, LocalTime b) { return a.Date() == b.Date(); }

protected:
    // Throws when the table has no row of that kind.
    explicit TicketBase(Enum::CONTENT_PRICE_TYPE kind);

private:
    void Recover();
    bool RefillDaily();

    int iMax = 0;
    float iRecover = 0;  // seconds a ticket; 0: none over time
    int initTime = 0;    // hour of the daily refill
    int recoverType = 0;
};

template <Enum::CONTENT_PRICE_TYPE kind>
struct Ticket : TicketBase {
    Ticket() : TicketBase(kind) {}
};

using DungeonTicket = Ticket<Enum::CONTENT_PRICE_TYPE::DUNGEON>;
using PvPTicket = Ticket<Enum::CONTENT_PRICE_TYPE::PVP>;
using MapTicket = Ticket<Enum::CONTENT_PRICE_TYPE::MAP>;
using SoloMissionResetTicket = Ticket<Enum::CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET>;
using MineTicket = Ticket<Enum::CONTENT_PRICE_TYPE::MINE>;
using MineRevivalTicket = Ticket<Enum::CONTENT_PRICE_TYPE::MINE_REVIVAL>;
using CaveTicket = Ticket<Enum::CONTENT_PRICE_TYPE::CAVE_TICKET>;

}  // namespace App::Net
