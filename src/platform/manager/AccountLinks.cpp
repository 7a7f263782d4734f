/*
 * Finds out which of the player's sign-ins the game server ties to this account, and links those
 * that are free. Settle asks whose a sign-in is, KeyToLink decides from the answer whether it may
 * be linked, and Link does so and notes the success. SendMissing runs this for the unconfirmed
 * sign-ins one by one and ends with the guest link as a last resort. The notes in Prefs carry the
 * account, the player and the confirmed names from one start to the next.
 */
#include "platform/manager/AccountLinks.h"

#include "core/enums/AUTH_TYPE.h"
#include "core/json/Record.h"
#include "engine/system/Prefs.h"
#include "net/connection/Ask.h"
#include "net/operations/SignIn.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Social.h"

namespace Platform::AccountLinks {
namespace {

using App::Enum::AUTH_TYPE;
using App::Net::PlatformAuthGet;
using App::Net::PlatformAuthLink;
using vrel::AuthV4::getPlayerInfo;
using vrel::AuthV4::PlayerInfo;

constexpr char KEY[] = "AccountLinks";

struct Notes {
    int64_t uid = 0;       // of the account; 0 on a device that has noted nothing yet
    int64_t playerId = 0;  // of the publisher's player
    std::vector<std::string> confirmed;
    FIELDS(uid, playerId, confirmed);
};

// Nothing is cached: each call decodes the stored text anew, so a change to the returned notes
// counts only once Write has stored it.
Notes Read() {
    Notes notes;
    if (Prefs::HasKey(KEY)) Guard(KEY, [&] { Json::DecodeInto(Prefs::GetString(KEY), notes); });
    return notes;
}

void Write(const Notes& notes) {
    Prefs::SetString(KEY, Json::Encode(notes));
    Prefs::Save();
}

// The player's sign-in of that kind, as it is noted; empty when there is none.
std::string NameOf(int authType) {
    // The name holds the kind and the identity, such as "3:abc". If the player later signs in with
    // another identity of that kind, the name differs and the old confirmation no longer applies.
    const PlayerInfo player = getPlayerInfo();
    if (authType == AUTH_TYPE::GUEST) return Text::Format("{0}:{1}", authType, player.playerId);
    for (const auto& [provider, identity] : player.providerInfoData)
        if (VRELManager::AuthTypeOf(provider) == authType)
            return Text::Format("{0}:{1}", authType, identity.providerUserId);
    return {};
}

bool IsConfirmed(int authType) {
    const std::string name = NameOf(authType);
    return !name.empty() && std::ranges::count(Read().confirmed, name) > 0;
}

// The key to link under; none when the identity, or the account's place for one of its kind, is taken.
std::optional<std::string> KeyToLink(const PlatformAuthGet::Req& asked, const PlatformAuthGet::Ack& found) {
    const auto links = found.authTypeList.value_or(std::vector<App::Net::authTypeInfo>());
    const auto ofSameKind = std::ranges::find(links, asked.authType, &App::Net::authTypeInfo::authType);
    if (ofSameKind == links.end()) {
        // With no link of this kind in the list, the key is refused only if the identity already
        // leads to an account that has a login.
        const bool isForeign = found.uid != 0 && found.authType != AUTH_TYPE::NO_LOGIN;
        return isForeign ? std::nullopt : std::optional(asked.platformKey);
    }
    // Either key counts as a match, because the server may hold the link under the provider's user
    // id and not under the game services' id.
    const bool isOwn = std::ranges::any_of(links, [&](const App::Net::authTypeInfo& link) {
        return link.platformKey == asked.platformKey ||
               (!asked.googleKey.empty() && link.platformKey == asked.googleKey);
    });
    // The stored key is returned, not the asked one. If "g1" was asked with the Google key "p1"
    // and the list holds "p1", the link is sent again under "p1".
    return isOwn ? std::optional(ofSameKind->platformKey) : std::nullopt;
}

App::Net::OnRefused Unknown(const Settled& settled) {
    return [settled](const std::string& result) { settled(Outcome::UNKNOWN, result); };
}

// The account record holds no links, so a lost answer needs no reload of it.
void Link(int authType, const std::string& key, const Settled& settled) {
    const PlayerInfo player = getPlayerInfo();
    const auto request = Make<PlatformAuthLink::Req>();
    request->authType = authType;
    request->userId = key;
    request->userInfo = player.playerName;
    request->pid = player.playerId;
    const auto take = [=](const PlatformAuthLink::Ack&) {
        // Noted before the listener hears of it, so IsLinked already holds inside the listener.
        Confirm(authType);
        settled(Outcome::LINKED, {});
    };
    Ask<PlatformAuthLink>(request, take, Unknown(settled), {.mayGetLost = true});
}

// `googleId` is the player's id in that provider's game services, which the server prefers.
void AskWhose(ProviderType provider, const std::string& googleId, const Settled& settled) {
    const PlayerInfo player = getPlayerInfo();
    const auto* identity = player.providerInfoData.Find(provider);
    if (!identity) return settled(Outcome::NOT_CONNECTED, {});

    const auto request = Make<PlatformAuthGet::Req>();
    request->authType = VRELManager::AuthTypeOf(provider);
    request->platformKey = googleId.empty() ? identity->providerUserId : googleId;
    // Sent beside the platform key, so that KeyToLink can recognise a link made under the
    // provider's user id.
    if (provider == ProviderType::GOOGLE) request->googleKey = identity->providerUserId;
    request->pid = player.playerId;
    request->isOption = true;
    const auto take = [=](const PlatformAuthGet::Ack& found) {
        if (const auto key = KeyToLink(*request, found)) return Link(request->authType, *key, settled);
        const bool isNobodys = found.uid == 0 || found.authType == AUTH_TYPE::NO_LOGIN;
        // No key was given, so something is in the way. With account 7 on this device, an identity
        // of account 42 is TAKEN; one that is nobody's or belongs to 7 means that the place for
        // its kind is OCCUPIED.
        settled(isNobodys || IsOwn(found.uid) ? Outcome::OCCUPIED : Outcome::TAKEN, {});
    };
    Ask<PlatformAuthGet>(request, take, Unknown(settled), {.mayGetLost = true});
}

void LinkPlayer() {
    const std::vector<ProviderType> signIns = getPlayerInfo().providerInfoData.Keys();
    // The guest link is needed only while no other sign-in leads back to the account, and once
    // confirmed it is not sent again.
    if (std::ranges::any_of(signIns, &IsLinked) || IsConfirmed(+AUTH_TYPE::GUEST)) return;
    Link(+AUTH_TYPE::GUEST, std::to_string(getPlayerInfo().playerId), [](Outcome, const std::string&) {});
}

// One after the other. Where there is no answer, the next start tries again.
void SettleAll(std::vector<ProviderType> missing) {
    if (missing.empty()) return LinkPlayer();
    const ProviderType provider = missing.back();
    missing.pop_back();
    Settle(provider, [=](Outcome outcome, const std::string&) {
        // Stops the whole chain, so the guest link is not sent either while it is unclear whether
        // a sign-in could be linked.
        if (outcome == Outcome::UNKNOWN) return;
        if (outcome != Outcome::TAKEN) return SettleAll(missing);
        // The rest goes on whether or not the disconnect succeeded.
        VRELManager::shared()->disconnect(provider, [missing](bool, const std::string&) { SettleAll(missing); });
    });
}

}  // namespace

void UseAccount(int64_t uid) {
    Notes notes = Read();
    const int64_t playerId = getPlayerInfo().playerId;
    if (notes.uid == uid && notes.playerId == playerId) return;
    // Another account starts with no confirmations. A mere change of player keeps them, since the
    // names contain the identities.
    if (notes.uid != uid) notes = {.uid = uid};
    notes.playerId = playerId;
    Write(notes);
}

bool IsOwn(int64_t uid) {
    return Read().uid == uid;
}

bool IsSamePlayer() {
    return Read().playerId == getPlayerInfo().playerId;
}

bool HasPlayerChanged() {
    // Without the test of the uid, a new device, whose notes hold player 0, would count as
    // changed.
    return Read().uid != 0 && !IsSamePlayer();
}

void Confirm(int authType) {
    if (NameOf(authType).empty() || IsConfirmed(authType)) return;
    Notes notes = Read();
    notes.confirmed.push_back(NameOf(authType));
    Write(notes);
}

bool IsLinked(ProviderType provider) {
    return IsConfirmed(VRELManager::AuthTypeOf(provider));
}

void Settle(ProviderType provider, Settled settled) {
    if (provider != ProviderType::GOOGLE) return AskWhose(provider, "", settled);
    const auto answer = [=](const vrel::ResultAPI& result, const std::string& id, const std::string& authCode) {
        if (!result.isSuccess()) return settled(Outcome::NOT_NAMED, {});
        // The game services' id is passed on only when an auth code came with it; otherwise
        // AskWhose falls back to the provider's user id.
        AskWhose(provider, authCode.empty() ? "" : id, settled);
    };
    vrel::ProviderGoogle::getGooglePlayerId(answer);
}

void SendMissing() {
    std::vector<ProviderType> missing = getPlayerInfo().providerInfoData.Keys();
    // A provider that the game server has no code for gives -100 and is left out. Even an empty
    // list goes to SettleAll, which then considers the guest link.
    std::erase_if(missing, [](ProviderType one) { return VRELManager::AuthTypeOf(one) < 0 || IsLinked(one); });
    SettleAll(missing);
}

}  // namespace Platform::AccountLinks
