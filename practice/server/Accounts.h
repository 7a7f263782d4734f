#pragma once

#include <cstdint>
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
// answer a resend without doing the work again.
struct Session : Core::Record {
    std::string keyDigest;
    int64_t uid = 0;  // 0 until the device has signed in
    std::string language, country;
    int64_t lastTid = 0;
    std::string lastApi;
    std::string lastReply;
    HAS_FIELDS;
};

// One account as its file holds it. Keys are kept as digests only.
struct AccountFile {
    int64_t uid = 0;
    int64_t pid = 0;                  // its player's id with the publisher
    std::vector<int64_t> formerPids;  // of those who have played it before, the last at the end
    std::vector<std::string> userKeyDigests;
    std::vector<App::Net::authTypeInfo> links;
    Ref<Session> session;
    int64_t lastSeen = 0;
    Json::Raw game;  // the Player, as of its last successful request
    HAS_FIELDS;

    void PlayedBy(int64_t newPid);

    std::shared_ptr<Player> player;  // `game` at work; made on first use, since that takes the tables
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
    AccountFile* FindByLink(int authType, const std::string& platformKey);
    // The one that the publisher's player plays, or else has played; of several, that account if it is among them.
    AccountFile* FindByPlayer(int64_t pid, int64_t preferredUid);
    // The account that the publisher's player has begun, and to which no sign-in leads back yet.
    AccountFile* FindUnlinked(int64_t pid);
    AccountFile& Create();
    int64_t LastSeen() const;  // by the server's clock, whoever it was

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
