// The account as a whole, its options, and what the client reports about itself.
#include "net/operations/AccountState.h"
#include "net/operations/Reports.h"
#include "net/operations/SignIn.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"

namespace Practice {
namespace {

constexpr size_t KEPT_EXCEPTIONS = 10;
constexpr size_t LONGEST_EXCEPTION = 300;

struct ReportNotes {
    static constexpr const char* PAGE = "reports";
    std::string pushKey;
    StringMap<int> abuses;  // by reason
    std::vector<std::string> exceptions;
    FIELDS(pushKey, abuses, exceptions);
};

}  // namespace

HANDLE(AccountGet) {
    ack.account = player.account;
    ack.season = CurrentSeason();
}

HANDLE(OptionSet) {
    Require(req.option && Table::Reader().Language.Contains(req.option->_l));
    for (const int flag : {req.option->_b, req.option->_e, req.option->_p}) Require(flag == 0 || flag == 1);
    player.account->option = req.option;
}

// The terms are confirmed before there is an account; the key then has nowhere to go.
HANDLE_VISITOR(PushKeySet) {
    if (call.File()) call.SignedIn().notes.Page<ReportNotes>().pushKey = req.key;
}

HANDLE(AbuseAdd) {
    StringMap<int>& abuses = player.notes.Page<ReportNotes>().abuses;
    abuses.Add(req.reason, abuses.GetOr(req.reason) + 1);
}

// Never refused: the client would report the refusal.
HANDLE_VISITOR(GameException) {
    if (!call.File()) return;
    std::vector<std::string>& kept = call.SignedIn().notes.Page<ReportNotes>().exceptions;
    if (kept.size() >= KEPT_EXCEPTIONS) kept.erase(kept.begin());
    kept.push_back(req.condition.substr(0, LONGEST_EXCEPTION));
}

}  // namespace Practice
