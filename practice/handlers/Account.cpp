// The account as a whole, its options, and what the client reports about itself.
#include "engine/base/Numbers.h"
#include "net/operations/AccountState.h"
#include "net/operations/Reports.h"
#include "net/operations/SignIn.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"

namespace Practice {
namespace {

constexpr size_t KEPT_EXCEPTIONS = 10;
constexpr size_t LONGEST_EXCEPTION = 300;

struct ReportNotes {
    static constexpr const char* PAGE = "reports";
    StringMap<int> abuses;  // by reason
    std::vector<std::string> exceptions;
    FIELDS(abuses, exceptions);
};

}  // namespace

HANDLE(AccountGet) {
    if (const auto pid = TryParseInt64(req.pid)) player.server.accounts->Find(player.Id())->PlayedBy(*pid);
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

HANDLE_VISITOR(PushKeySet) {
    call.session->pushKey = req.key;
}

HANDLE(AbuseAdd) {
    StringMap<int>& abuses = player.notes.Page<ReportNotes>().abuses;
    abuses.Add(req.reason, abuses.GetOr(req.reason) + 1);
}

// Never refused: the client would report the refusal.
HANDLE_VISITOR(GameException) {
    Notebook& notes = call.File() ? call.SignedIn().notes : call.server.world;
    std::vector<std::string>& kept = notes.Page<ReportNotes>().exceptions;
    if (kept.size() >= KEPT_EXCEPTIONS) kept.erase(kept.begin());
    kept.push_back(req.condition.substr(0, LONGEST_EXCEPTION));
}

}  // namespace Practice
