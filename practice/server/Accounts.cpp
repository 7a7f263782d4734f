/*
 * Keeps the accounts and the shared world in memory and moves them to and from an archive of JSON
 * texts. The constructor reads both; lookups then work in memory alone. Each account remembers the
 * text last written, so Store and the destructor write only what differs from it. Restore goes the
 * other way and returns memory to what is on disk. Damage found while reading is remembered, and
 * RequireWhole refuses requests that it could affect.
 */
#include "practice/server/Accounts.h"

#include <openssl/rand.h>
#include <openssl/sha.h>

#include "core/codec/Aes128.h"
#include "core/enums/AUTH_TYPE.h"
#include "engine/base/Numbers.h"
#include "practice/account/Notebook.h"
#include "practice/server/Refusal.h"

namespace Practice {

FIELDS_OF(Session, keyDigest, uid, language, country, lastTid, lastApi, lastReply);
// The members written and player are not listed, so they exist in memory only and do not make an
// account count as changed.
FIELDS_OF(AccountFile, uid, pid, formerPids, userKeyDigests, links, session, lastSeen, game);

namespace {

constexpr char ACCOUNTS[] = "accounts";
constexpr char WORLD[] = "world.json";
constexpr size_t FORMER_PLAYERS = 8;

std::string NameOf(int64_t uid) {
    return Text::Format("{0}/{1}.json", ACCOUNTS, uid);
}

// Throws for what cannot be an account.
AccountFile FileOf(int64_t uid, const std::string& json) {
    AccountFile file;
    Json::DecodeInto(json, file);
    if (!file.game.json.starts_with('{')) throw GameError("It holds no game");
    // The number in the file's name wins over the one in its text.
    file.uid = uid;
    // Remembers the text as it was read, so AddChanged can tell whether the account has changed
    // since.
    file.written = json;
    return file;
}

}  // namespace

// A player who links a sign-in, or plays on a second device, may become another one to the publisher.
void AccountFile::PlayedBy(int64_t newPid) {
    if (newPid == pid) return;
    // A player who comes back must not be present and former at once: with pid 5 and former 3, 4,
    // a return of 3 gives pid 3 and former 4, 5.
    std::erase(formerPids, newPid);
    // A pid of 0 means that no player was known yet. New ones go to the end, so the limit below
    // drops the oldest.
    if (pid != 0) formerPids.push_back(pid);
    if (formerPids.size() > FORMER_PLAYERS) formerPids.erase(formerPids.begin());
    pid = newPid;
}

Accounts::Accounts(std::shared_ptr<Files> folder, Archive::Pace pace) : archive(std::move(folder), pace) {
    for (const std::string& name : archive.List(ACCOUNTS)) Read(name);
    const auto read = [this](const std::string& json) {
        // A trial load before the text is taken over: if it throws, the world stays as it was.
        Notebook().Load(json);
        world = writtenWorld = json;
    };
    const Archive::Found found = archive.Read(WORLD, read);
    worldIsDamaged = found == Archive::Found::DAMAGED;
    // With the written text emptied, a world that came from the copy counts as changed, and the
    // next Store writes it again.
    if (found == Archive::Found::COPY) writtenWorld.clear();
}

Accounts::~Accounts() {
    Archive::Texts texts;
    for (auto& [uid, file] : files) AddChanged(file, texts);
    if (!texts.empty()) archive.Write(std::move(texts));
}

// The number of a damaged file is not given out again.
void Accounts::Read(const std::string& name) {
    // Cuts the number out between slash and dot: accounts/12.json gives 12. Names without a
    // positive number are skipped.
    const size_t number = name.find('/') + 1;
    const int64_t uid = TryParseInt64(name.substr(number, name.find('.') - number)).value_or(0);
    if (uid < 1) return;
    lastUid = std::max(lastUid, uid);
    // FileOf runs before the entry is made, so a text that it rejects leaves no empty account
    // behind.
    const auto read = [&](const std::string& json) { files[uid] = FileOf(uid, json); };
    const Archive::Found found = archive.Read(name, read);
    anAccountIsDamaged |= found == Archive::Found::DAMAGED;
    if (found == Archive::Found::COPY) files[uid].written.clear();
}

// While an account is damaged, one that was not found may be that very account, so a request
// without a file is refused; accounts that were read go on as usual.
void Accounts::RequireWhole(const AccountFile* file) const {
    Require(!worldIsDamaged && (file || !anAccountIsDamaged), DAMAGED);
}

template <class Test>
AccountFile* Accounts::FindIf(Test test) {
    for (auto& [uid, file] : files)
        if (test(file)) return &file;
    return nullptr;
}

AccountFile* Accounts::Find(int64_t uid) {
    const auto found = files.find(uid);
    return found == files.end() ? nullptr : &found->second;
}

AccountFile* Accounts::FindByUserKey(const std::string& key) {
    // Only digests of keys are stored, so the key that comes in is digested before it is compared.
    const std::string digest = Digest(key);
    return FindIf([&](const AccountFile& file) { return std::ranges::count(file.userKeyDigests, digest); });
}

AccountFile* Accounts::FindBySession(const std::string& key) {
    const std::string digest = Digest(key);
    return FindIf([&](const AccountFile& file) { return file.session && file.session->keyDigest == digest; });
}

AccountFile* Accounts::FindByLink(int authType, const std::string& platformKey) {
    return FindIf([&](const AccountFile& file) {
        return std::ranges::any_of(
            file.links, [&](const auto& link) { return link.authType == authType && link.platformKey == platformKey; });
    });
}

AccountFile* Accounts::FindByPlayer(int64_t pid, int64_t preferredUid) {
    // A guest link holds the player's number as its platform key.
    const std::string guest = std::to_string(pid);
    const auto isOf = [&](const AccountFile& file) {
        const auto isGuest = [&](const auto& link) {
            return link.authType == App::Enum::AUTH_TYPE::GUEST && link.platformKey == guest;
        };
        return pid != 0 && !file.userKeyDigests.empty() &&
               (file.pid == pid || std::ranges::any_of(file.links, isGuest));
    };
    const auto wasOf = [&](const AccountFile& file) {
        return pid != 0 && !file.userKeyDigests.empty() && std::ranges::count(file.formerPids, pid) > 0;
    };
    // The preferred account wins even if the player is only a former one of it. After that, an
    // account that has the player now goes before one that once had them.
    AccountFile* preferred = Find(preferredUid);
    if (preferred && (isOf(*preferred) || wasOf(*preferred))) return preferred;
    AccountFile* present = FindIf(isOf);
    return present ? present : FindIf(wasOf);
}

// An account that was withdrawn has no key.
AccountFile* Accounts::FindUnlinked(int64_t pid) {
    return FindIf([&](const AccountFile& file) {
        return pid != 0 && file.pid == pid && file.links.empty() && !file.userKeyDigests.empty();
    });
}

AccountFile& Accounts::Create() {
    // Counts on from the highest number seen, damaged files included.
    AccountFile& file = files[++lastUid];
    file.uid = lastUid;
    return file;
}

int64_t Accounts::LastSeen() const {
    int64_t latest = 0;
    for (const auto& [uid, file] : files) latest = std::max(latest, file.lastSeen);
    return latest;
}

bool Accounts::AddChanged(AccountFile& file, Archive::Texts& texts) {
    std::string json = Json::Encode(file);
    if (json == file.written) return false;
    // The account counts as written from here on, so the caller has to pass the texts to the
    // archive.
    texts[NameOf(file.uid)] = file.written = std::move(json);
    return true;
}

// The world goes with all who play: a heartbeat may have moved something from there to an account.
void Accounts::Store(AccountFile* file) {
    Archive::Texts texts;
    if (file) AddChanged(*file, texts);
    // A damaged world is never written over.
    if (world != writtenWorld && !worldIsDamaged) {
        texts[WORLD] = writtenWorld = world;
        for (auto& [uid, other] : files)
            if (other.player) AddChanged(other, texts);
    }
    if (!texts.empty()) archive.Write(std::move(texts));
}

void Accounts::Restore() {
    for (auto entry = files.begin(); entry != files.end();) {
        auto& [uid, file] = *entry;
        const std::string saved = archive.OnDisk(NameOf(uid));
        if (saved.empty()) {
            // An account that never reached the disk is dropped.
            entry = files.erase(entry);
            continue;
        }
        if (saved != file.written) {
            // The session object is kept, since others may hold a reference to it; only the record
            // of its last reply is taken from the disk.
            const Ref<Session> session = file.session;
            file = FileOf(uid, saved);
            // The line goes on, and knows the last reply that holds.
            if (session && file.session) {
                session->lastTid = file.session->lastTid;
                session->lastApi = file.session->lastApi;
                session->lastReply = file.session->lastReply;
            }
            file.session = session;
        }
        ++entry;
    }
    const std::string saved = archive.OnDisk(WORLD);
    // A world that was never saved starts as an empty object.
    world = writtenWorld = saved.empty() ? "{}" : saved;
}

std::string Accounts::NewKey() {
    std::array<uint8_t, 16> bytes;
    // Fails rather than giving out a predictable key. The 16 bytes become 32 hex digits.
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw GameError("No random bytes for a key");
    return Aes128::ByteArrayToHexString(bytes);
}

// Receipts are signed with this as well as keys stored by it, so another algorithm would
// invalidate both.
std::string Accounts::Digest(const std::string& key) {
    std::array<uint8_t, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const uint8_t*>(key.data()), key.size(), digest.data());
    return Aes128::ByteArrayToHexString(digest);
}

}  // namespace Practice
