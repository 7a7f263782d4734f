#include "practice/server/Accounts.h"

#include <openssl/rand.h>
#include <openssl/sha.h>

#include "core/codec/Aes128.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/system/Files.h"
#include "practice/server/Scribe.h"

namespace Practice {
namespace {

constexpr char ACCOUNTS[] = "accounts";
constexpr char WORLD[] = "world.json";

}  // namespace

Accounts::Accounts(std::shared_ptr<Files> where) : folder(std::move(where)) {
    folder->CreateFolder(folder->PathOf(ACCOUNTS));
    for (const std::string& path : folder->List(folder->PathOf(ACCOUNTS)))
        if (path.ends_with(".json")) Read(path);
    writtenWorld = world = folder->Read(folder->PathOf(WORLD)).value_or(world);
    scribe = std::make_unique<Scribe>(folder);
}

Accounts::~Accounts() = default;

// A damaged file is left as it is, and its number is not given out again.
void Accounts::Read(const std::string& path) {
    const std::string name = path.substr(path.rfind('/') + 1);
    const int64_t uid = TryParseInt64(name.substr(0, name.find('.'))).value_or(0);
    if (uid < 1) return;
    lastUid = std::max(lastUid, uid);
    try {
        AccountFile file;
        Json::DecodeInto(folder->Read(path).value(), file);
        file.uid = uid;
        files[uid] = std::move(file);
    } catch (const std::exception& error) {
        Log::Warning(Text::Format("practice server: {0} cannot be read: {1}", path, error.what()));
    }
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

AccountFile& Accounts::Create() {
    AccountFile& file = files[++lastUid];
    file.uid = lastUid;
    return file;
}

void Accounts::Write(AccountFile& file) {
    const Ref<Session> session = file.session;
    if (session && session->lastReplyIsSecret) {
        file.session = Make<Session>(*session);
        file.session->lastReply.clear();
    }
    std::string json = Json::Encode(file);
    file.session = session;

    if (json == file.written) return;
    scribe->Write(folder->PathOf(Text::Format("{0}/{1}.json", ACCOUNTS, file.uid)), json);
    file.written = std::move(json);
}

void Accounts::WriteWorld() {
    if (world == writtenWorld) return;
    scribe->Write(folder->PathOf(WORLD), world);
    writtenWorld = world;
}

std::string Accounts::NewKey() {
    std::array<uint8_t, 16> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw GameError("No random bytes for a key");
    return Aes128::ByteArrayToHexString(bytes);
}

std::string Accounts::Digest(const std::string& key) {
    std::array<uint8_t, SHA256_DIGEST_LENGTH> digest;
    SHA256(reinterpret_cast<const uint8_t*>(key.data()), key.size(), digest.data());
    return Aes128::ByteArrayToHexString(digest);
}

}  // namespace Practice
