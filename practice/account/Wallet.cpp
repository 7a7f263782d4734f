#include "engine/base/Numbers.h"
#include "practice/account/Mailbox.h"
#include "practice/account/MineNotes.h"
#include "practice/account/Player.h"
#include "practice/account/Road.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"

namespace Practice {
namespace {

// The tickets held that no refill has brought; by CONTENT_PRICE_TYPE.
struct ExtraTickets {
    static constexpr const char* PAGE = "extra_tickets";
    StringMap<int> held;
    StringMap<int> waited;  // seconds towards the next free one, when they left no room for it
    StringMap<int> owed;
    FIELDS(held, waited, owed);
};

std::string KeyOf(ASSET asset) {
    return std::to_string(static_cast<int>(asset));
}

Ref<Asset> MakeAsset(ASSET asset, const BigInteger& value, const BigInteger& cost) {
    auto record = Make<Asset>();
    record->idx = static_cast<int>(asset);
    record->value = value.ToNet();
    record->cost = cost.ToNet();
    return record;
}

}  // namespace

BigInteger Player::Stored(ASSET asset) const {
    return account->_assets.GetOr(KeyOf(asset), "0");
}

BigInteger Player::Balance(ASSET asset) const {
    return asset == ASSET::DIAMOND ? Stored(asset) + Stored(ASSET::FREE_DIAMOND) : Stored(asset);
}

void Player::SetBalance(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    if (asset == ASSET::DIAMOND) account->_assets.Remove(KeyOf(ASSET::FREE_DIAMOND));
    account->_assets.Set(KeyOf(asset), amount.ToNet());
}

Ref<Asset> Player::Holding(ASSET asset) const {
    return MakeAsset(asset, Balance(asset), 0);
}

Ref<Asset> Player::Give(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    account->_assets.Set(KeyOf(asset), (Stored(asset) + amount).ToNet());
    if (asset == ASSET::GOLD) notes.Page<Road::Notes>().goldGiven += amount;

    // The client shows one number for both kinds.
    const ASSET shown = asset == ASSET::FREE_DIAMOND ? ASSET::DIAMOND : asset;
    return MakeAsset(shown, Balance(shown), amount);
}

Ref<Asset> Player::Pay(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    Require(amount <= Balance(asset), NOT_ENOUGH);

    const BigInteger free = asset == ASSET::DIAMOND ? amount.min(Stored(ASSET::FREE_DIAMOND)) : 0;
    if (free > 0) Pay(ASSET::FREE_DIAMOND, free);
    account->_assets.Set(KeyOf(asset), (Stored(asset) - (amount - free)).ToNet());
    return MakeAsset(asset, Balance(asset), amount);
}

std::vector<Ref<Asset>> Player::Remain(const Ref<Asset>& changed) const {
    if (changed->idx != static_cast<int>(ASSET::DIAMOND)) return {changed};
    return {MakeAsset(ASSET::DIAMOND, Stored(ASSET::DIAMOND), changed->cost),
            MakeAsset(ASSET::FREE_DIAMOND, Stored(ASSET::FREE_DIAMOND), 0)};
}

// Another device's names don't push out one whose answer is still missing.
void Player::PayFilm(const std::string& name) {
    constexpr int MOST_KNOWN = 30;
    const auto originOf = [](const std::string& film) { return film.substr(0, film.rfind('.')); };
    auto& films = account->films;
    Require(std::ranges::count(films, name) == 0);
    films.push_back(name);
    if (std::ranges::count(films, originOf(name), originOf) > MOST_KNOWN)
        films.erase(std::ranges::find(films, originOf(name), originOf));
}

Ref<TicketBase> Player::Tickets(CONTENT_PRICE_TYPE kind) {
    const Ref<TicketBase> tickets = [&]() -> Ref<TicketBase> {
        switch (kind) {
            case CONTENT_PRICE_TYPE::DUNGEON: return account->dungeonTicket;
            case CONTENT_PRICE_TYPE::PVP: return account->pvpTicket;
            case CONTENT_PRICE_TYPE::MAP: return account->mapTicket;
            case CONTENT_PRICE_TYPE::SOLO_MISSION_RESET_TICKET: return account->missionResetTicket;
            case CONTENT_PRICE_TYPE::MINE: return account->mineTicket;
            case CONTENT_PRICE_TYPE::MINE_REVIVAL: return account->mineRevivalTicket;
            case CONTENT_PRICE_TYPE::CAVE_TICKET: return account->caveTicket;
            default: throw Refusal(INVALID);
        }
    }();
    const int64_t refilled = tickets->_g;
    const int held = tickets->_c;
    tickets->Count();
    if (tickets->_g != refilled && Table::Reader().ContentPrice[static_cast<int>(kind)].RecoverTime() == 0)
        SendCovered(kind, held);
    return tickets;
}

// The day's refill covers what was left of the last, and so would take tickets that somebody has paid for or won: those
// come by mail, but for the ones that lie above it. A shift in the mine is paid when it ends.
void Player::SendCovered(CONTENT_PRICE_TYPE kind, int held) {
    const int extra = notes.Read<ExtraTickets>().held.GetOr(static_cast<int>(kind));
    if (extra == 0) return;
    const MineNotes& mine = notes.Read<MineNotes>();
    if (kind == CONTENT_PRICE_TYPE::MINE && mine.run && mine.wasDue) --held;
    const int above = std::max(held - Table::Reader().ContentPrice[static_cast<int>(kind)].Max(), 0);
    notes.Page<ExtraTickets>().held.Set(static_cast<int>(kind), std::min(extra, above));
    const int covered = std::min(extra, held) - above;
    if (covered < 1) return;
    const REWARD_TYPE reward = std::ranges::find(TICKETS, kind, &TicketKind::kind)->reward;
    notes.Page<Mailbox>().Send("UI_TICKET_MAIL", "UI_TICKET_MAIL_DESC",
                               {Make<RewardItem>(static_cast<int>(reward), covered, 0)});
}

void Player::AddTickets(CONTENT_PRICE_TYPE kind, int count) {
    const Ref<TicketBase> tickets = Tickets(kind);
    count = std::min(count, std::numeric_limits<int>::max() - tickets->_c);
    StringMap<int>& extra = notes.Page<ExtraTickets>().held;
    extra.Set(static_cast<int>(kind), std::min(extra.GetOr(static_cast<int>(kind)), tickets->_c) + count);
    ChangeTickets(kind, count);
}

int Player::PayTickets(CONTENT_PRICE_TYPE kind, int count) {
    const int id = static_cast<int>(kind), before = Tickets(kind)->Count();
    Require(count >= 0);
    Require(count <= before, NOT_ENOUGH);
    ChangeTickets(kind, -count);
    StringMap<int>& held = notes.Page<ExtraTickets>().held;
    const int extra = std::min(held.GetOr(id), before), left = std::min(extra, before - count);
    held.Set(id, left);
    TakeOwedTickets(kind);
    return extra - left;
}

void Player::GiveTicketsBack(CONTENT_PRICE_TYPE kind, int count, int extra) {
    AddTickets(kind, extra);
    ChangeTickets(kind, count - extra);
}

void Player::OweTickets(CONTENT_PRICE_TYPE kind, int count) {
    StringMap<int>& owed = notes.Page<ExtraTickets>().owed;
    owed.Set(static_cast<int>(kind), owed.GetOr(static_cast<int>(kind)) + count);
    TakeOwedTickets(kind);
}

void Player::TakeOwedTickets(CONTENT_PRICE_TYPE kind) {
    const int id = static_cast<int>(kind), owed = notes.Read<ExtraTickets>().owed.GetOr(id);
    if (owed == 0) return;
    const int free = Tickets(kind)->Count() - notes.Read<ExtraTickets>().held.GetOr(id);
    const int taken = Clamp(free, 0, owed);
    ChangeTickets(kind, -taken);
    notes.Page<ExtraTickets>().owed.Set(id, owed - taken);
}

void Player::ChangeTickets(CONTENT_PRICE_TYPE kind, int change) {
    const Ref<TicketBase> tickets = Tickets(kind);
    const auto row = Table::Reader().ContentPrice[static_cast<int>(kind)];
    const bool wasFull = tickets->_c >= row.Max();
    tickets->AddTicket(change);
    const bool isFull = tickets->_c >= row.Max();
    if (row.RecoverTime() == 0 || wasFull == isFull) return;
    StringMap<int>& waited = notes.Page<ExtraTickets>().waited;
    if (wasFull) tickets->_g -= waited.GetOr(static_cast<int>(kind));
    waited.Set(static_cast<int>(kind), isFull ? static_cast<int>(Now() - tickets->_g) : 0);
}

}  // namespace Practice
