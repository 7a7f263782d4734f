/*
 * Answers questions about duels, tickets and leagues from the clock, the tables and the device's
 * settings, and reports finished duels. A report goes out through UntoldFights, and its reply
 * changes the account before the caller hears of it.
 */
#include "model/rules/Duels.h"

#include "core/time/CUtils.h"
#include "engine/system/Prefs.h"
#include "model/rules/DailyClose.h"
#include "model/rules/UntoldFights.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CAccountLv.h"

namespace App::Data {

using Enum::ASSET;

namespace {

// The account's id is part of the key, so accounts that share a device are kept apart.
std::string DuelledKey() {
    return "Duelled" + Global::Data::User().Uid();
}

void TakeEnd(const Net::PvPGameEnd::Ack& ack) {
    auto& user = Global::Data::User();
    user.PvP()->Set(*ack.pvp);
    user.Assets()[ASSET::DIAMOND]->Calculator(ack.diamond->cost);
    if (ack.boxID > 0) user.AddBoxInven(ack.boxID, 1, 0);
    // The settings are written only after the first duel, not after each one.
    if (!HasDuelled()) {
        Prefs::SetInt(DuelledKey(), 1);
        Prefs::Save();
    }
    // The buff is optional, and what follows needs one, so later additions for all duels belong
    // above this line.
    if (!ack.buff) return;
    user.Shops().Add(ack.buff->Index(), ack.buff);
    user.ResetShopBuff();
}

}  // namespace

bool AreDuelsCounted() {
    const LocalTime now = Global::Utils().ToLocalTime();
    return DailyClose::At(now).Covers(now);
}

bool HasDuelled() {
    return Prefs::GetInt(DuelledKey()) != 0;
}

int DuelTicketsBought(Net::TicketBase& ticket) {
    return Global::Utils().IsToday(ticket.LastGen()) ? ticket.BuyCount() : 0;
}

int LeagueAt(int partyLevel) {
    int league = 0;
    // The last matching row wins, which relies on levels that rise through the table: with rows at
    // 1, 10 and 20, level 15 gets the league of 10.
    for (const auto [level, row] : Table::Reader().AccountLv)
        if (level <= partyLevel) league = row.PvPLeague();
    return league;
}

// The steps of the party level name the leagues; several share one.
std::string LeagueName(int league) {
    std::string name;
    for (const auto row : Table::Reader().AccountLv.Values())
        if (row.PvPLeague() == league) name = row.PvPLeagueName();
    return name;
}

void ReportDuel(const Ref<Net::PvPGameEnd::Req>& report, std::function<void(const Net::PvPGameEnd::Ack&)> taken,
                Net::OnRefused refused, const Net::AskOptions& options) {
    // Wraps the caller's function so that it already finds the new results, diamonds and boxes in
    // the account.
    const auto take = [taken = std::move(taken)](const Net::PvPGameEnd::Ack& ack) {
        TakeEnd(ack);
        taken(ack);
    };
    UntoldFights::Inst().Tell<Net::PvPGameEnd>(report, take, std::move(refused), options);
}

}  // namespace App::Data
