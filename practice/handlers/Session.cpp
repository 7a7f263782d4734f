#include "net/operations/Session.h"

#include "net/protocol/QueueProcess.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "tables/store/TableSet.h"

namespace Practice {
namespace {

// The language that the player chose in the options; it is needed before the tables are.
std::string ChosenLanguage(const AccountFile& file) {
    struct Game {
        struct Choices {
            Ref<Option> option;
            FIELDS(option);
        };
        std::optional<Choices> account;
        FIELDS(account);
    } game;
    Json::DecodeInto(file.game.json, game);
    return game.account && game.account->option ? game.account->option->_l : "";
}

// Where a new player is taken to live: all that a client tells is its language.
std::string CountryOf(const std::string& language) {
    constexpr std::pair<std::string_view, const char*> HOMES[] = {
        {"KO", "KR"}, {"JP", "JP"}, {"CS", "CN"}, {"CT", "TW"}, {"TH", "TH"}};
    for (const auto& [spoken, country] : HOMES)
        if (spoken == language) return country;
    return "US";
}

// A batch as the server reads it: each request is kept as its text.
struct Batch {
    struct Req : ReqBase {
        static constexpr const char* Api = QueueProcess::Req::Api;
        std::vector<Json::Raw> pList;
        FIELDS(pList);
    };
    using Ack = QueueProcess::Ack;
};

}  // namespace

HANDLE_VISITOR(ClientLogin) {
    Server& server = call.server;
    Require(req.accessKey == server.settings.accessKey && req.secretKey == server.settings.secretKey, "__invalid_key");

    AccountFile* file = server.accounts->FindByUserKey(req.userKey);
    const std::string chosen = file ? ChosenLanguage(*file) : "";
    const std::string language = chosen.empty() ? req.language : chosen;
    ack.language = server.content.HasLanguage(language) ? language : "EN";
    ack.session = Accounts::NewKey();
    ack.uid = file != nullptr;
    ack.table = Table::BUILT_TABLE_VERSION;
    ack.cdn = server.address;
    ack.serverTime = Now();
    ack.agreement = 1;
    ack.etc = {{"email", "help@lanternfolk.example"}};

    // A client whose session was refused logs in anew and then sends its last request again, so the last reply is
    // inherited. One that was started again cannot be mistaken for it: it begins by loading the account.
    const auto session = file && file->session ? Make<Session>(*file->session) : Make<Session>();
    session->keyDigest = Accounts::Digest(ack.session);
    session->language = ack.language;
    session->country = CountryOf(req.language);
    if (file) server.SignIn(session, *file);
    call.session = session;
}

// Since a session lasts until another login takes its place, a device that was away meanwhile hears of it now: what it
// shows of the account is old.
HANDLE_VISITOR(ClientReconnect) {
    const AccountFile* file = call.server.accounts->FindBySession(req.session);
    Require(file, "__expired_session");
    call.server.HangUp(file->session);
    call.session = file->session;
    ack.serverTime = Now();
}

HANDLE_VISITOR(HeartBeat) {
    Require(static_cast<bool>(call.session), "__invalid_session");
    ack.serverTime = Now();
    EventNotes& events = call.server.world.Page<EventNotes>();
    if (call.server.hasSeasons) events.AnnounceSeasons();
    ack.eventVersion = events.version;
    if (!call.File()) return;
    const Mailbox& mailbox = call.SignedIn().notes.Page<Mailbox>();
    ack.inbox = mailbox.Waiting();
    ack.guildGiftInboxCheck = mailbox.lastGid > mailbox.lastListed;
}

HANDLE_VISITOR(Batch) {
    std::vector<int64_t> ids;
    for (const Json::Raw& request : req.pList) {
        ReqBase envelope;
        Json::DecodeInto(request.json, envelope);
        ids.push_back(envelope.tid);
    }
    for (size_t i = 0; i < ids.size(); ++i) ack.pAck.Add(ids[i], call.server.AnswerInBatch(call, req.pList[i].json));
}

}  // namespace Practice
