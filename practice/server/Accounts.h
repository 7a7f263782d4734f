#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/json/Record.h"
#include "engine/base/OrderedMap.h"
#include "net/operations/SignIn.h"
#include "practice/server/Archive.h"

class Files;

namespace Practice {

class Player;

// What one login has begun. A client has one request on its way at a time, so the last reply is all that it takes to
// answer a resend without doing the work again; and beside it the last one of each kind that overtakes others.
struct Session : Core::Record {
    struct Reply {
        int64_t tid = 0;
        std::string api, text;
        HAS_FIELDS;
    };

    std::string keyDigest;
    int64_t uid = 0;  // 0 until the device has signed in
    std::string language, country;
    std::string pushKey;  // of the device, which sends it before it has an account
    int64_t lastTid = 0;
    std::string lastApi;
    std::string lastReply;
    std::vector<Reply> overtakers;
    std::string unheard;        // what it asked for last, until it shows that it has the answer
    int64_t heardAt = 0;        // when it has, unless it asks again
    std::string userKeyDigest;  // tells apart the games on one device
    std::string formerDigest;   // of the session that it goes on from
    HAS_FIELDS;

    static constexpr int64_t NEVER = std::numeric_limits<int64_t>::max();

    bool lastReplyIsSecret = false;  // and so stays out of the file
    std::string device;
    int64_t line = 0;       // the latest that it was on
    int64_t heartBeat = 0;  // when the last one came

    void KeepOvertaker(Reply reply) {
        std::erase_if(overtakers, [&](const Reply& other) { return other.api == reply.api; });
        overtakers.push_back(std::move(reply));
    }
    void TakeReply(const Session& other) {
        lastTid = other.lastTid;
        lastApi = other.lastApi;
        lastReply = other.lastReply;
        overtakers = other.overtakers;
        lastReplyIsSecret = other.lastReplyIsSecret;
        unheard = other.unheard;
        heardAt = other.heardAt;
    }
};

// One account as its file holds it. Keys are kept as digests only.
struct AccountFile {
    int64_t uid = 0;
    int64_t pid = 0;                  // its player's id with the publisher
    std::vector<int64_t> formerPids;  // of those who have played it before, the last at the end
    std::vector<std::string> userKeyDigests;
    std::vector<App::Net::authTypeInfo> links;
    Ref<Session> session;
    // By user key, the digest of the last session that another login has taken the place of.
    OrderedMap<std::string, std::string> endedByUserKey;
    Json::Raw game;  // the Player, as of its last successful request
    HAS_FIELDS;

    void PlayedBy(int64_t newPid);

    std::shared_ptr<Player> player;  // `game` at work; made on first use, since that takes the tables
    int64_t lastOpened = 0;          // the latest second for which it was
    std::string written;
};

// All accounts, one file each, and the file of what they share.
class Accounts {
public:
    static constexpr char DAMAGED[] = "__damaged_account";

    Accounts(std::shared_ptr<Files> folder, Archive::Pace pace);
    ~Accounts();  // when all is on the disk

    AccountFile* Find(int64_t uid);
    AccountFile* FindByUserKey(const std::string& key);
    AccountFile* FindBySession(const std::string& key);
    bool HasEnded(const std::string& sessionKey);
    AccountFile* FindByLink(int authType, const std::string& platformKey);
    // The one that the publisher's player plays, or else has played; of several, that account if it is among them.
    AccountFile* FindByPlayer(int64_t pid, int64_t preferredUid);
    // What the publisher's player has begun, and no sign-in leads back to yet.
    AccountFile* FindUnlinked(int64_t pid);
    AccountFile& Create();

    // Hands the account and the world to the archive, as far as they have changed.
    void Store(AccountFile* file);
    // After a failed write: all accounts and the world as they are on the disk. Sessions go on.
    void Restore();

    // Why somebody whom no file knows may not begin a new game, or nobody may play at all: a file is damaged, and its
    // copy too. Refuses then.
    void RequireWhole(const AccountFile* file) const;

    static std::string NewKey();
    static std::string Digest(const std::string& key);

    std::string world = "{}";  // JSON
    Archive archive;

private:
    template <class Test>
    AccountFile* FindIf(Test test);
    void Read(const std::string& name);
    bool AddChanged(AccountFile& file, Archive::Texts& texts);

    std::map<int64_t, AccountFile> files;
    int64_t lastUid = 0;
    std::string writtenWorld;
    bool anAccountIsDamaged = false, worldIsDamaged = false;
};

}  // namespace Practice
