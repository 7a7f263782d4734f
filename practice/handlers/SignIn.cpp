// Accounts are made and found here. There is no publisher to ask, so a provider's user key is taken at its word.
#include "net/operations/SignIn.h"

#include "core/codec/Aes128.h"
#include "core/enums/AUTH_TYPE.h"
#include "practice/Handler.h"
#include "practice/Server.h"

namespace Practice {
namespace {

constexpr size_t DEVICES_PER_ACCOUNT = 8;

void CheckDevice(const Call& call, const DeviceLogin::Req& req) {
    const Core::Aes128Info cipher(call.server.settings.deviceLoginKey, call.server.settings.iv);
    DeviceLogin::Req::Desc device;
    Json::DecodeInto(Aes128::DecryptText(req.authKey, cipher.Key, cipher.IV), device);
    Require(call.session && !device.unique.empty());
}

void LetIn(Call& call, AccountFile& file, const DeviceLogin::Req& req, DeviceLogin::Ack& ack) {
    call.server.SignIn(call.session, file);
    ack.uid = file.uid;
    ack.userKey = Accounts::NewKey();
    if (file.userKeyDigests.size() == DEVICES_PER_ACCOUNT) file.userKeyDigests.erase(file.userKeyDigests.begin());
    file.userKeyDigests.push_back(Accounts::Digest(ack.userKey));
    file.PlayedBy(req.pid);
}

// By the sign-in; else by the publisher's player, who was a guest before and whose sign-in was perhaps never reported.
struct Found {
    AccountFile* file;
    int authType;
};
Found FindPlayer(Call& call, int authType, const std::string& platformKey, int64_t pid) {
    Accounts& accounts = *call.server.accounts;
    if (AccountFile* file = accounts.FindByLink(authType, platformKey)) return {file, authType};
    return {accounts.FindByLink(+AUTH_TYPE::GUEST, std::to_string(pid)), +AUTH_TYPE::GUEST};
}

void Describe(Call& call, AccountFile* file, int authType, PlatformAuthGet::Ack& ack) {
    ack.authType = file ? authType : +AUTH_TYPE::NO_LOGIN;
    ack.authTypeList.emplace();
    if (!file) return;

    const Player owner(call.server, file->uid, file->game.json);
    ack.uid = file->uid;
    ack.nick = owner.Name();
    ack.level = owner.account->partyLv;
    ack.authTypeList = file->links;
}

}  // namespace

HANDLE_VISITOR(PlatformAuthGet) {
    // Before a further sign-in is linked, it is compared with those that the account has.
    const Found found = req.isOption
                            ? Found{call.server.accounts->FindByLink(req.authType, req.platformKey), req.authType}
                            : FindPlayer(call, req.authType, req.platformKey, req.pid);
    call.server.accounts->RequireWhole(found.file);
    Describe(call, found.file, found.authType, ack);
    if (const AccountFile* own = call.File(); own && req.isOption) ack.authTypeList = own->links;
}

// A device whose first start was cut short goes on with the account that it made.
HANDLE_VISITOR(DeviceLogin) {
    Accounts& accounts = *call.server.accounts;
    accounts.RequireWhole(nullptr);
    CheckDevice(call, req);
    AccountFile* begun = accounts.FindUnlinked(req.pid);
    LetIn(call, begun ? *begun : accounts.Create(), req, ack);
    call.SignedIn();
}

HANDLE_VISITOR(UserLogin) {
    CheckDevice(call, req);
    AccountFile* file = FindPlayer(call, req.authType, req.platformKey, req.pid).file;
    call.server.accounts->RequireWhole(file);
    Require(file && file->uid == req.target, "__not_existed_account");
    LetIn(call, *file, req, ack);
}

HANDLE_VISITOR(PlatformAuthLink) {
    AccountFile* file = call.File();
    Require(file, "__not_existed_account");
    const AccountFile* linked = call.server.accounts->FindByLink(req.authType, req.userId);
    Require(!linked || linked == file, "__already_linked");

    // A provider that names no user links nothing: everybody would find this account.
    if (!linked && !req.userId.empty()) {
        // A guest's name changes with the device.
        std::erase_if(file->links, [&](const authTypeInfo& link) {
            return link.authType == req.authType && req.authType != AUTH_TYPE::GUEST;
        });
        file->links.push_back({req.authType, req.userId});
    }
    Describe(call, file, req.authType, ack);
}

}  // namespace Practice
