#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/settings/Settings.h"
#include "engine/base/Dice.h"
#include "net/protocol/AckBase.h"
#include "net/protocol/Frame.h"
#include "practice/account/Notebook.h"
#include "practice/server/Accounts.h"
#include "practice/server/Call.h"
#include "practice/server/Content.h"
#include "practice/server/Journal.h"
#include "practice/server/Mischief.h"
#include "practice/server/Pushed.h"

namespace Table {
class Manager;
}

namespace Practice {

// The server's end of one connection.
class Line {
public:
    virtual ~Line() = default;
    virtual void Send(std::string bytes) = 0;
    virtual void Close() = 0;  // after what was sent
};

// The practice server (docs/practice.md): it answers the game's protocol on whatever lines it is given, keeps the
// accounts and misbehaves on demand. It lives on the main thread and outlives restarts of the engine.
class Server {
public:
    struct Options {
        std::string folder;       // of the accounts; empty keeps them in memory
        uint64_t seed = 1;        // of boxes and all other chance
        double startTime = 0;     // seconds since 1970; 0 takes the device's date
        bool ownTables = true;    // false: whatever tables the client in this process has
        bool hasSeasons = false;  // announces the fairs of the year by itself
        std::optional<Archive::Pace> pace;
        std::shared_ptr<Files> files;  // in place of the folder
    };

    enum class Presence { RUNNING, STOPPED, SILENT };

    // Takes its keys from the settings as they are now.
    explicit Server(const Options& options);
    ~Server();

    // The lines report here, and the host steps the server on.
    void Opened(std::shared_ptr<Line> line);
    void Received(Line& line, const std::string& text);
    void Closed(Line& line);
    void Advance(double seconds);
    // Whether a reply waits for the disk.
    bool IsSaving() const { return !unsaved.empty(); }

    // Closes all lines and forgets all that is not in the files. A silent server leaves new lines hanging.
    void Stop(Presence how = Presence::STOPPED);
    void Start();
    Presence State() const { return presence; }  // from any thread
    void CloseLines();

    // To every client that has logged in. `api`, `tid` and, where it is missing, `result` are added to the members.
    void Push(const std::string& api, const std::string& membersJson = "{}", int64_t onlyUid = 0);

    int64_t Now() const { return static_cast<int64_t>(startTime + uptime); }
    void MoveClock(double seconds) { startTime += std::max(seconds, 0.0); }  // never back

    // Runs on the account that played last as a handler would, and stores what it changed. Before there is one, it
    // waits for the first.
    void Edit(std::function<void(Player&)> edit);

    // For the handlers of logins: the account now belongs to this session, and whoever played it before is told so.
    void SignIn(const Ref<Session>& session, AccountFile& file);
    // For the handler of resumed sessions. What an older line still holds was sent again, or given up, by then.
    void HangUp(const Ref<Session>& session);
    Player& PlayerOf(AccountFile& file);
    // For the handler of batches: the reply to one request in it.
    std::string AnswerInBatch(Call& call, const std::string& request);

    const Core::Settings settings;
    const bool hasSeasons;
    std::string address;  // "http://127.0.0.1:PORT", where `content` is served
    Content content;
    Mischief mischief;
    Journal journal;
    Dice dice;
    std::optional<Accounts> accounts;  // none while it is stopped
    Notebook world;                    // what belongs to no single account

private:
    struct Connection {
        std::shared_ptr<Line> line;
        Ref<Session> session;
    };
    struct Delayed {
        double due;
        std::weak_ptr<Line> line;
        std::string text;
    };
    struct Reply {
        std::string json;
        std::string result;  // empty for a reply from memory
    };
    struct Unsaved {
        int64_t write;  // the one that has to be on the disk
        std::function<void(bool saved)> leave;
    };

    Player& Open(AccountFile& file);
    void FollowDate(int64_t latest);
    void DoWhatIsDue();
    Reply Answer(Call& call, const App::Net::ReqBase& envelope, const std::string& request);
    Reply Handle(Call& call, const App::Net::ReqBase& envelope, const std::string& request, bool outermost);
    void Deliver(const std::shared_ptr<Line>& line, const std::string& reply, const Trick& trick);
    void WhenSaved(std::function<void(bool saved)> leave);
    void SendSaved();
    void SendPushes();
    void HangUp(const std::shared_ptr<Line>& line);
    void WithOwnServices(const std::function<void()>& work);
    void Commit(AccountFile* file);
    void RollBack(AccountFile* file);

    const App::Net::Frame frame;
    const std::shared_ptr<Files> folder;
    const Archive::Pace pace;
    const bool ownTables;
    std::unique_ptr<Table::Manager> tables;
    std::atomic<Presence> presence = Presence::STOPPED;
    double startTime;
    double uptime = 0;
    std::vector<std::shared_ptr<Connection>> connections;
    double nothingDueBefore = 0;
    std::deque<Unsaved> unsaved;  // replies and pushes that tell of what is not on the disk yet
    std::vector<Delayed> delayed;
    std::vector<Pushed> pushes;  // of handlers that succeeded
    int64_t lastUid = 0;
    std::vector<std::function<void(Player&)>> waitingEdits;
};

}  // namespace Practice
