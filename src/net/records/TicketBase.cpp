#include "net/records/TicketBase.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace App::Net {

FIELDS_OF(TicketBuyResult, _c, _g, _b, _d, _d2);
FIELDS_OF(TicketBase, _c, _g, _b, _d, _d2);

namespace {

constexpr int DAILY_REFILL = 2;

}  // namespace

TicketBase::TicketBase(Enum::CONTENT_PRICE_TYPE kind) {
    const auto row = Table::Reader().ContentPrice[static_cast<int>(kind)];
    iMax = row.Max();
    iRecover = static_cast<float>(row.RecoverTime());
    initTime = row.InitTime();
    recoverType = row.RecoverType();
}

int TicketBase::Count() {
    if (iRecover != 0)
        Recover();
    else if (recoverType == DAILY_REFILL)
        RefillDaily();
    return _c;
}

int64_t TicketBase::Remain() {
    if (Count() >= iMax) return 0;
    return std::max<int64_t>(0, _g + ToInt(iRecover) - Global::Utils().Secs());
}

int TicketBase::BuyCount() {
    if (_b < 1) return 0;
    if (recoverType == DAILY_REFILL) return RefillDaily() ? 0 : _b;
    return Global::Utils().IsToday(_d2) ? _b : 0;
}

void TicketBase::Set(const TicketBase& other) {
    _c = other._c;
    _g = other._g;
    _b = other._b;
    _d = other._d;
    _d2 = other._d2;
}

void TicketBase::Set(const TicketBuyResult& result) {
    _c = result._c;
    _g = result._g;
    _b = result._b;
    _d = result._d;
    _d2 = result._d2;
}

void TicketBase::Recover() {
    const int64_t now = Global::Utils().Secs();
    if (_c >= iMax) {
        _g = now;  // so that the period starts afresh when a ticket is spent
        return;
    }
    // The client's clock may lag the server's by a second, which must not cost a ticket.
    const int64_t periods = std::max(0, FloorToInt(static_cast<float>(now - _g) / iRecover));
    if (_c + periods > iMax) {
        _c = iMax;
        _g = now;
    } else {
        _c += static_cast<int>(periods);
        _g += periods * ToInt(iRecover);
    }
}

// True when today's refill was due. At midnight the server, whose clock may be a second ahead, has done it already.
bool TicketBase::RefillDaily() {
    const auto& clock = Global::Utils();
    const LocalTime now = clock.ToLocalTime();
    if (_g > clock.Secs() || clock.IsToday(_g) || now <= now.Date().AddHours(initTime)) return false;
    _g = _d2 = clock.Secs();
    _b = 0;
    _c = std::max(_c, iMax);
    return true;
}

}  // namespace App::Net
