/*
 * Holds the money and tickets of a player. Amounts are stored as text by asset number, and each
 * change answers with a record of the new balance and the amount moved. Diamonds are kept in two
 * kinds, paid and free, which Balance adds up and Pay draws from in turn. Tickets are reached
 * through one lookup, which refuses unknown kinds.
 */
#include "engine/base/Numbers.h"
#include "practice/account/Player.h"
#include "practice/account/Road.h"

namespace Practice {
namespace {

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
    // An asset that the account has no entry for counts as zero.
    return account->_assets.GetOr(KeyOf(asset), "0");
}

BigInteger Player::Balance(ASSET asset) const {
    return asset == ASSET::DIAMOND ? Stored(asset) + Stored(ASSET::FREE_DIAMOND) : Stored(asset);
}

void Player::SetBalance(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    // The whole amount goes to the paid kind; free ones left behind would be added on top by
    // Balance.
    if (asset == ASSET::DIAMOND) account->_assets.Remove(KeyOf(ASSET::FREE_DIAMOND));
    account->_assets.Set(KeyOf(asset), amount.ToNet());
}

Ref<Asset> Player::Holding(ASSET asset) const {
    return MakeAsset(asset, Balance(asset), 0);
}

Ref<Asset> Player::Give(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    account->_assets.Set(KeyOf(asset), (Stored(asset) + amount).ToNet());
    // Gold given here is also counted in the road's notes; SetBalance leaves that count alone.
    if (asset == ASSET::GOLD) notes.Page<Road::Notes>().goldGiven += amount;

    // The client shows one number for both kinds.
    const ASSET shown = asset == ASSET::FREE_DIAMOND ? ASSET::DIAMOND : asset;
    // With 30 paid and 20 free, a gift of 10 free ones is told as 60 diamonds, with 10 as the
    // amount.
    return MakeAsset(shown, Balance(shown), amount);
}

Ref<Asset> Player::Pay(ASSET asset, const BigInteger& amount) {
    Require(amount >= 0);
    Require(amount <= Balance(asset), NOT_ENOUGH);

    // Free diamonds go first. With 30 paid and 20 free, a price of 25 takes 20 free ones by the
    // inner call, then 5 paid ones, and the record names the whole 25. The inner call asks for the
    // free kind, so it goes no deeper.
    const BigInteger free = asset == ASSET::DIAMOND ? amount.min(Stored(ASSET::FREE_DIAMOND)) : 0;
    if (free > 0) Pay(ASSET::FREE_DIAMOND, free);
    account->_assets.Set(KeyOf(asset), (Stored(asset) - (amount - free)).ToNet());
    return MakeAsset(asset, Balance(asset), amount);
}

std::vector<Ref<Asset>> Player::Remain(const Ref<Asset>& changed) const {
    if (changed->idx != static_cast<int>(ASSET::DIAMOND)) return {changed};
    // Splits the joint number into both kinds again; the whole cost stands with the paid kind,
    // even if free ones covered it.
    return {MakeAsset(ASSET::DIAMOND, Stored(ASSET::DIAMOND), changed->cost),
            MakeAsset(ASSET::FREE_DIAMOND, Stored(ASSET::FREE_DIAMOND), 0)};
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
    // Before any caller looks at the count, so that AddTickets and PayTickets reckon with the
    // number that this leaves.
    tickets->Count();
    return tickets;
}

void Player::AddTickets(CONTENT_PRICE_TYPE kind, int count) {
    const Ref<TicketBase> tickets = Tickets(kind);
    // Keeps the sum within int: at 2147483640 tickets, no more than 7 are added.
    count = std::min(count, std::numeric_limits<int>::max() - tickets->_c);
    tickets->AddTicket(count);
}

void Player::PayTickets(CONTENT_PRICE_TYPE kind, int count) {
    const Ref<TicketBase> tickets = Tickets(kind);
    // A negative count would pass the next check and add tickets.
    Require(count >= 0);
    Require(count <= tickets->_c, NOT_ENOUGH);
    tickets->AddTicket(-count);
}

}  // namespace Practice
