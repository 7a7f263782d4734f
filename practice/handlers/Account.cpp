// The account as a whole, its options, and what the client reports about itself.
#include "engine/base/Numbers.h"
#include "net/operations/AccountState.h"
#include "net/operations/Reports.h"
#include "net/operations/SignIn.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/society/Guilds.h"
#include "practice/society/Pot.h"
#include "practice/society/Standings.h"

namespace Practice {

HANDLE(AccountGet) {
    if (const auto pid = TryParseInt64(req.pid)) player.server.accounts->Find(player.Id())->PlayedBy(*pid);
    Pot::RaiseRecord(player);
    ack.account = player.account;
    ack.season = CurrentSeason();
}

HANDLE(PidGet) {
    Require(req.uid == player.Id());
    ack.pid = player.server.accounts->Find(req.uid)->pid;
}

// The number stays taken, but nobody finds the account any more, and nothing is left in it.
HANDLE(Withdraw) {
    Guilds::In(player).Forget(player);
    const auto isThem = [&](const Standing& one) { return one.uid == player.Id(); };
    Standings& standings = player.world.Page<Standings>();
    for (Standings::List* list : {&standings.today, &standings.yesterday}) std::erase_if(*list, isThem);

    player.account = Player(player.server, player.Id(), "null").account;
    player.notes.Load("{}");
    AccountFile& file = *player.server.accounts->Find(player.Id());
    file.userKeyDigests.clear();
    file.links.clear();
}

HANDLE(OptionSet) {
    Require(req.option && Table::Reader().Language.Contains(req.option->_l));
    for (const int flag : {req.option->_b, req.option->_e, req.option->_p}) Require(flag == 0 || flag == 1);
    player.account->option = req.option;
}

// Nothing here goes by these reports. Refused, the client would report the refusal.
HANDLE_VISITOR(PushKeySet) {}
HANDLE(AbuseAdd) {}
HANDLE_VISITOR(GameException) {}

}  // namespace Practice
