/*
 * Answers the client's protocol messages from the accounts it keeps. Received decodes a message,
 * draws a trick for it and runs its handler through Answer and Handle, which commit the changes or
 * roll them back. Commit copies the loaded player and the world notebook into the account data,
 * and Store then hands that to the archive. Numbered replies and pushes queue in `unsaved` until
 * the write they depend on is reported as saved. Advance has to be called regularly: it moves the
 * clock, sends what is saved or delayed and runs what is due.
 */
#include "practice/Server.h"

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/system/DiskFiles.h"
#include "engine/system/FolderLock.h"
#include "engine/system/MemoryFiles.h"
#include "net/operations/AccountState.h"
#include "net/operations/Session.h"
#include "net/operations/SignIn.h"
#include "net/protocol/QueueProcess.h"
#include "practice/account/Player.h"
#include "practice/server/DueList.h"
#include "practice/server/Handlers.h"
#include "practice/server/OwnServices.h"
#include "tables/Manager.h"
#include "tables/store/TableSet.h"

namespace Practice {
namespace {

constexpr char NOT_SAVED[] = "__not_saved";
constexpr double PATIENCE = 10;  // with a disk that fails

struct Clock {
    static constexpr const char* PAGE = "clock";
    int64_t ahead = 0;  // of the device's date
    FIELDS(ahead);
};

// The accounts of one server, also while it is stopped.
struct AccountFolder : DiskFiles {
    explicit AccountFolder(const std::string& folder)
        : DiskFiles(folder),
          lock(folder, "The accounts in " + folder +
                           " are in use by a practice-server or an open game. End that first, join the practice-server "
                           "with ./play --settings content/settings.json, or name another folder with --data.") {}
    // Belongs to the folder object, which the server holds for its whole life, so Stop does not
    // release the lock.
    const FolderLock lock;
};

// Given files win over a folder name; with neither, the accounts live in memory and end with the
// server.
std::shared_ptr<Files> OpenFolder(const Server::Options& options) {
    if (options.files) return options.files;
    if (options.folder.empty()) return std::make_shared<MemoryFiles>();
    return std::make_shared<AccountFolder>(options.folder);
}

std::string Encode(AckBase& ack, const ReqBase& request, std::string result) {
    ack.tid = request.tid;
    ack.api = request.api;
    ack.result = std::move(result);
    return Json::Encode(ack);
}

std::string Refused(const ReqBase& request, std::string result) {
    AckBase ack;
    return Encode(ack, request, std::move(result));
}

// What the server reads of a message before it knows what to do with it.
struct Envelope : ReqBase {
    // Filled for a batch and empty for other requests. Just the names are used here, as the
    // handler gets the full JSON text.
    std::vector<Ref<ReqBase>> pList;
    FIELDS(pList);

    std::vector<std::string> Batched() const {
        std::vector<std::string> names;
        for (const auto& item : pList) names.push_back(item->api);
        return names;
    }
};

// A stored empty reply never counts as a resend, so requests whose reply was not kept run again.
// With tid 7 answered and its reply kept, a second 7 of the same api gets the same text back.
bool IsResend(const Session& session, const ReqBase& request) {
    return request.tid == session.lastTid && request.api == session.lastApi && !session.lastReply.empty();
}

// Reads the player without loading it, so there is no value before a login or after a rollback has
// dropped the player.
std::optional<BigInteger> DiamondsOf(const Call& call) {
    const AccountFile* file = call.File();
    return file && file->player ? std::optional(file->player->Balance(ASSET::DIAMOND)) : std::nullopt;
}

}  // namespace

AccountFile* Call::File() const {
    return session ? server.accounts->Find(session->uid) : nullptr;
}

// More than a lookup: PlayerOf also marks the account as the last one seen and runs edits that
// were waiting for a player.
Player& Call::SignedIn() const {
    server.accounts->RequireWhole(File());
    Require(File(), "__not_existed_account");
    return server.PlayerOf(*File());
}

Server::Server(const Options& options)
    : settings(Global::Settings()),
      hasSeasons(options.hasSeasons),
      content(Table::BuiltContentRoot()),
      dice(options.seed),
      folder(OpenFolder(options)),
      pace(options.pace.value_or(options.folder.empty() ? Archive::Pace::AT_ONCE : Archive::Pace::BESIDE)),
      ownTables(options.ownTables),
      startTime(options.startTime > 0 ? options.startTime : std::floor(Time::DeviceNow())) {
    // Has to come before FollowDate, which needs the accounts and the world page with the stored
    // clock.
    Start();
    if (options.startTime <= 0) FollowDate(accounts->LastSeen());
}

Server::~Server() {
    CloseLines();
}

void Server::Start() {
    if (presence == Presence::RUNNING) return;
    // Reads the accounts anew from the same folder. The world is then loaded from them, so what
    // was not committed before a Stop is gone.
    accounts.emplace(folder, pace);
    RollBack(nullptr);
    presence = Presence::RUNNING;
}

void Server::Stop(Presence how) {
    // Set before the lines close, so that a client connecting again at once is already turned
    // away.
    presence = how;
    CloseLines();
    accounts.reset();
}

// The server's clock goes by the device's date, but never back: when that was put back, it stays ahead by as much.
void Server::FollowDate(int64_t latest) {
    const int64_t date = ToInt64(Time::DeviceNow()), before = world.Read<Clock>().ahead;
    // Example: the date is 1000, an account was last seen at 1300 and `before` is 0, so the clock
    // runs 300 ahead. At a later start with date 1010 the gap is 290, but the larger 300 stays and
    // time goes on at 1310. Once the date itself reaches `latest`, the lead falls to 0.
    const int64_t ahead = date >= latest ? 0 : std::max(before, latest - date);
    if (ahead != before) {
        world.Page<Clock>().ahead = ahead;
        Commit(nullptr);
        accounts->Store(nullptr);
    }
    // Now() adds the uptime again, so it is taken off here to make Now() equal to the date plus
    // the lead.
    startTime = static_cast<double>(date + ahead) - uptime;
}

void Server::CloseLines() {
    // The list is emptied first, so a line that reports Closed while it is closing does not change
    // the list being walked. Replies still queued are dropped without their callbacks being run.
    for (const auto& connection : std::exchange(connections, {})) connection->line->Close();
    delayed.clear();
    unsaved.clear();
}

void Server::Opened(std::shared_ptr<Line> line) {
    if (presence != Presence::RUNNING) return line->Close();
    connections.push_back(std::make_shared<Connection>(std::move(line)));
}

void Server::Closed(Line& line) {
    std::erase_if(connections, [&](const auto& connection) { return connection->line.get() == &line; });
}

void Server::HangUp(const std::shared_ptr<Line>& line) {
    line->Close();
    // Removes the connection at once instead of relying on the line to report it. If the line has
    // done so already, this finds nothing.
    Closed(*line);
}

void Server::Advance(double seconds) {
    constexpr double LOGOS = 0.2;  // seconds until a new client shows them; at its login it would wait for the tables
    uptime += seconds;
    // An empty piece of work is enough to have the tables read, ahead of the first request that
    // needs them.
    if (uptime > LOGOS && ownTables && !tables) WithOwnServices([] {});
    SendSaved();
    std::erase_if(delayed, [&](const Delayed& reply) {
        if (reply.due > uptime) return false;
        // Held weakly: if the line is gone by now, its delayed reply is dropped.
        if (const auto line = reply.line.lock()) line->Send(reply.text);
        return true;
    });
    if (presence == Presence::RUNNING && uptime >= nothingDueBefore) DoWhatIsDue();
}

// Something that fails is logged and not tried again.
void Server::DoWhatIsDue() {
    // Looks at the front item alone, so the list has to be kept sorted by time.
    const auto isDue = [this](const DueList& list) { return !list.items.empty() && list.items.front().time <= Now(); };
    while (isDue(world.Read<DueList>())) {
        auto& items = world.Page<DueList>().items;
        // A copy, because the item is erased and the world closed before its work runs. The
        // removal is committed first, so that the rollback after a failure does not bring the item
        // back.
        const DueList::Item due = items.front();
        items.erase(items.begin());
        Commit(nullptr);

        AccountFile* file = accounts->Find(due.uid);
        const bool done = file && Guard("practice server: " + due.name, [&] {
                              WithOwnServices([&] { DueList::Find(due.name)(Open(*file), due.about.json); });
                          });
        done ? Commit(file) : RollBack(file);
        // Also needed when the work failed or the account no longer exists, since the removal of
        // the item has to be stored too.
        accounts->Store(file);
        SendPushes();
        SendSaved();
    }
}

void Server::Received(Line& line, const std::string& text) {
    const auto found = std::ranges::find(connections, &line, [](const auto& open) { return open->line.get(); });
    if (found == connections.end()) return;
    // Keeps the connection alive to the end of this call, even if the handler or a trick hangs up
    // and takes it off the list.
    const std::shared_ptr<Connection> connection = *found;

    std::string request;
    Envelope envelope;
    std::vector<std::string> batched;
    try {
        request = frame.Decode(text);
        Json::DecodeInto(request, envelope);
        batched = envelope.Batched();
    } catch (const std::exception& error) {
        return Log::Warning(std::string("practice server: a message cannot be read: ") + error.what());
    }

    // A request ahead of a successful login stays unanswered: the client sends it again after the next.
    const bool numbered = envelope.tid > 0;
    // IGNORE also keeps the request from Answer, which relies on a session for numbered requests.
    // It differs from DROP, where the request is carried out and just the reply is lost.
    const Trick trick =
        numbered && !connection->session ? Trick{Trick::IGNORE} : mischief.Draw(envelope.api, numbered, batched);

    Reply reply;
    Call call{*this, connection->session};
    if (trick.Refuses() && !(numbered && IsResend(*call.session, envelope)))  // what is done cannot be refused
        reply = {Refused(envelope, trick.result), trick.result};
    else if (trick.kind != Trick::IGNORE)
        WithOwnServices([&] { reply = Answer(call, envelope, request); });

    if (!connection->session) request.clear();  // nothing of strangers is kept
    journal.Add({envelope.api, envelope.tid, std::move(request), uptime, reply.result, DiamondsOf(call)});
    // Copied without the batch list, because the callback may run long after this call and needs
    // no more than tid and api for a refusal.
    const ReqBase about = envelope;
    const auto leave = [this, line = connection->line, json = std::move(reply.json), trick, about](bool saved) {
        Deliver(line, saved ? json : Refused(about, NOT_SAVED), trick);
    };
    // Queued before SendPushes, so the reply leaves ahead of the pushes its request caused.
    // Messages without a number do not wait for the disk.
    numbered ? WhenSaved(leave) : leave(true);
    SendPushes();
    SendSaved();
}

// Replies and pushes leave in their order, once all that was done before them is on the disk.
void Server::WhenSaved(std::function<void(bool saved)> leave) {
    // Takes the number of the latest write, so Store has to be called before this. Otherwise the
    // entry would be tied to an earlier write and could leave too soon.
    unsaved.push_back({accounts->archive.Latest(), std::move(leave)});
}

void Server::SendSaved() {
    if (!accounts) return;
    const Archive::Progress progress = accounts->archive.Look();
    // Stops at the first entry that is not saved, which keeps the order. With writes 6, 7 and 8
    // queued and 7 saved, the first two leave and 8 waits.
    while (!unsaved.empty() && unsaved.front().write <= progress.saved) {
        const Unsaved next = std::move(unsaved.front());
        unsaved.pop_front();
        next.leave(true);
    }
    if (progress.failure.empty()) return;

    Log::Warning("practice server: nothing can be saved: " + progress.failure);
    // Goes back to what the archive can restore before the waiting clients hear of the failure.
    // The world is a loaded copy and has to be read again as well. Waiting replies then turn into
    // refusals, and waiting pushes are not sent.
    accounts->Restore();
    RollBack(nullptr);
    nothingDueBefore = uptime + PATIENCE;  // or it would be tried and undone in every frame
    for (const Unsaved& refused : std::exchange(unsaved, {})) refused.leave(false);
}

void Server::SendPushes() {
    for (Pushed& push : std::exchange(pushes, {}))
        WhenSaved([this, push = std::move(push)](bool saved) {
            if (saved) Push(push.api, push.members, push.uid);
        });
}

void Server::Deliver(const std::shared_ptr<Line>& line, const std::string& reply, const Trick& trick) {
    if (trick.kind == Trick::IGNORE || trick.kind == Trick::DROP) return;
    if (trick.kind == Trick::CUT) return HangUp(line);

    const std::string text = frame.Encode(reply);
    // With an uptime of 12.5 and a delay of 3 seconds, it leaves in the first Advance that reaches
    // 15.5.
    if (trick.kind == Trick::DELAY) return delayed.push_back({uptime + trick.seconds, line, text});
    line->Send(text);
    if (trick.kind == Trick::DOUBLE) line->Send(text);
    if (trick.kind == Trick::CLOSE || trick.kind == Trick::NOTICE) HangUp(line);
}

// The reply is stored in one file with what the request changed: after a crash there are both or neither.
Server::Reply Server::Answer(Call& call, const ReqBase& envelope, const std::string& request) {
    const bool numbered = envelope.tid > 0;
    // Returns before Handle, so a request that was sent again does not take effect twice. The
    // empty result marks it in the journal.
    if (numbered && IsResend(*call.session, envelope)) return {call.session->lastReply};

    const Reply reply = Handle(call, envelope, request, true);
    if (numbered) {
        Session& session = *call.session;
        // Set before Store below, so that they are written together with the changes. Refusals are
        // remembered too, since Handle returns them like any other reply.
        session.lastTid = envelope.tid;
        session.lastApi = envelope.api;
        // An account is read anew rather than kept twice, and keys are made anew rather than kept in the clear.
        constexpr std::string_view MADE_ANEW[] = {AccountGet::Req::Api, DeviceLogin::Req::Api, UserLogin::Req::Api};
        session.lastReply = std::ranges::count(MADE_ANEW, envelope.api) > 0 ? "" : reply.json;
    }
    // Heartbeats change nothing that could be missed: it is stored with the next request.
    if (envelope.api != HeartBeat::Req::Api) accounts->Store(call.File());
    return reply;
}

// Goes to Handle directly: requests inside a batch have no resend check and no Store of their own,
// and are stored with the batch. A batch within a batch is refused.
std::string Server::AnswerInBatch(Call& call, const std::string& request) {
    ReqBase envelope;
    Json::DecodeInto(request, envelope);
    const Trick trick =
        envelope.api == QueueProcess::Req::Api ? Trick::Refuse(INVALID) : mischief.DrawInsideBatch(envelope.api);
    const Reply reply =
        trick.Refuses() ? Reply{Refused(envelope, trick.result), trick.result} : Handle(call, envelope, request, false);
    journal.Add({envelope.api, envelope.tid, request, uptime, reply.result, DiamondsOf(call)});
    return reply.json;
}

// Commits or rolls back per request, so a refused item in a batch does not undo the items
// committed before it. An api without a handler also ends in the rollback and is refused as not
// supported.
Server::Reply Server::Handle(Call& call, const ReqBase& envelope, const std::string& request, bool outermost) {
    std::string result = "__not_supported";
    try {
        if (const Handlers::Function* handler = Handlers::Find(envelope.api)) {
            const Ref<AckBase> ack = (*handler)(call, request);
            AccountFile* file = call.File();
            // Left to the outermost reply, so achievements from a batch are reported once for the
            // whole of it. The player can be missing here, for example when the last item was
            // rolled back.
            if (outermost && file && file->player) ack->_achieve = file->player->TakeAchieved();
            // Such a refusal is returned rather than thrown, so its changes are committed.
            result = ack->result.empty() ? Result::SUCCESS : ack->result;  // a refusal that comes with members
            // Encoded before Commit, so that an error in encoding still leads to the rollback.
            std::string json = Encode(*ack, envelope, result);
            Commit(file);
            return {std::move(json), result};
        }
    } catch (const Refusal& refusal) {
        result = refusal.what();
    } catch (const std::exception& error) {
        Log::Warning(Text::Format("practice server: {0} failed: {1}", envelope.api, error.what()));
        result = INVALID;
    }
    RollBack(call.File());
    return {Refused(envelope, result), result};
}

// Changes memory alone; callers follow it with Store to get it to the disk. The player's pushes
// move to the server here, so those of a request that is rolled back vanish with its player.
void Server::Commit(AccountFile* file) {
    accounts->world = world.Save();
    world.Close();
    if (!file || !file->player) return;
    file->game.json = file->player->Save();
    for (auto& push : std::exchange(file->player->pushes, {})) pushes.push_back(std::move(push));
}

void Server::RollBack(AccountFile* file) {
    // The next Open builds the player again from the JSON of the last Commit. References to the
    // old player must not be used after this.
    if (file) file->player.reset();
    world.Load(accounts->world);
}

void Server::WithOwnServices(const std::function<void()>& work) {
    // Worked out before the manager is made, as `tables` is no longer empty afterwards. The
    // manager has to exist for the services, and the tables are read while those are in place.
    const bool firstUse = ownTables && !tables;
    if (firstUse) tables = std::make_unique<Table::Manager>();
    const OwnServices services(tables.get(), Now(), Core::Player::MakeDefault());
    if (firstUse) tables->Use(Table::ReadBuiltTableSet());
    work();
}

Player& Server::Open(AccountFile& file) {
    if (!file.player) {
        try {
            file.player = std::make_shared<Player>(*this, file.uid, file.game.json);
        } catch (const std::exception& error) {
            Log::Warning(Text::Format("practice server: account {0} cannot be read: {1}", file.uid, error.what()));
            // Becomes the result of the reply when a handler runs into it, instead of the general
            // one for unexpected errors.
            throw Refusal(Accounts::DAMAGED);
        }
    }
    Core::Player::Use(file.player);
    return *file.player;
}

Player& Server::PlayerOf(AccountFile& file) {
    Open(file).Arrive();
    // Feeds LastSeen, from which the next start with the device's date keeps the clock from going
    // back.
    file.lastSeen = Now();
    lastUid = file.uid;

    if (!waitingEdits.empty()) {
        for (const auto& edit : std::exchange(waitingEdits, {})) Guard("server edit", [&] { edit(*file.player); });
        // Committed at once, so that the edits stay even if the request that brought the player
        // here is refused.
        Commit(&file);
    }
    return *file.player;
}

void Server::Edit(std::function<void(Player&)> edit) {
    // Finds nothing while the server is stopped, and the edit then waits for the next player to
    // arrive.
    AccountFile* file = accounts ? accounts->Find(lastUid) : nullptr;
    if (!file) return waitingEdits.push_back(std::move(edit));

    WithOwnServices([&] {
        try {
            edit(PlayerOf(*file));
        } catch (const std::exception&) {
            RollBack(file);
            // The caller learns of the failure, unlike with waiting edits, which run under Guard
            // during somebody's request.
            throw;
        }
        Commit(file);
    });
    accounts->Store(file);
    SendPushes();
    SendSaved();
}

void Server::SignIn(const Ref<Session>& session, AccountFile& file) {
    const Ref<Session> former = std::exchange(file.session, session);
    // Looked up before session->uid is overwritten below: a session that moves to another account
    // has to let go of the one it had.
    if (AccountFile* left = accounts->Find(session->uid); left && left != &file) {
        left->session = nullptr;
        accounts->Store(left);
    }
    session->uid = lastUid = file.uid;
    if (!former || former == session) return;

    // Walks a copy, because HangUp takes connections off the list. The notice is sent before the
    // line closes, so the client learns why.
    for (const auto& connection : std::vector(connections)) {
        if (connection->session != former) continue;
        connection->line->Send(frame.Encode(Refused(ReqBase("_session_notify"), "__expired_session")));
        HangUp(connection->line);
    }
}

void Server::HangUp(const Ref<Session>& session) {
    for (const auto& connection : std::vector(connections))
        if (connection->session == session) HangUp(connection->line);
}

void Server::Push(const std::string& api, const std::string& membersJson, int64_t onlyUid) {
    boost::json::object message = boost::json::parse(membersJson).as_object();
    message["tid"] = 0;
    message["api"] = api;
    // Looking up a missing member adds it as null, so missing, null and empty results all become a
    // success.
    if (boost::json::value& result = message["result"]; result.is_null() || result == "") result = Result::SUCCESS;

    const std::string text = frame.Encode(boost::json::serialize(message));
    // Connections without a login get nothing, even when the push is for everyone (onlyUid 0).
    for (const auto& connection : connections)
        if (connection->session && (onlyUid == 0 || connection->session->uid == onlyUid)) connection->line->Send(text);
}

}  // namespace Practice
