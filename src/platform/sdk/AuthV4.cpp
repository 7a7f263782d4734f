#include "platform/sdk/AuthV4.h"

#include "engine/base/Text.h"
#include "platform/bridge/Calls.h"

namespace vrel::AuthV4 {
namespace {

constexpr Calls call{"AuthV4"};

ProviderType ProviderOf(const JSONObject& name) {
    return getProviderType(name.Text());
}

void TellSetup(const Reply& r) {
    r.Tell<onAuthV4Setup>(r["isAutoSignIn"].Flag(), r["did"].Text(), r["providerTypeList"].List(ProviderOf));
}

void TellFriends(const Reply& r) {
    OrderedMap<std::string, int64_t> friends;
    const JSONObject& ids = r["providerUserIdList"];
    for (const std::string& name : ids.Names()) friends.Set(name, ids[name].Int64());
    r.Tell<onGetProviderFriendsList>(ProviderOf(r["providerType"]), friends);
}

void TellPermissions(const Reply& r) {
    r.Tell<onAuthV4RequestPermissionViewData>(r.json.Has("data") ? std::optional(PermissionViewData(r["data"]))
                                                                 : std::nullopt);
}

const Reading READINGS[]{
    {{"setup"}, TellSetup},
    {{"getProviderFriendsList"}, TellFriends},
    {{"requestPermissionViewData"}, TellPermissions},
    {{"signIn", "showSignIn", "selectConflict", "showConflictSelection"},
     [](const Reply& r) { r.Tell<onAuthV4SignIn>(r.Maybe<PlayerInfo>("playerInfo")); }},
    {{"signOut", "disconnect", "showProfile", "showCafe", "showInquiry", "showChatbotInquiry", "showTerms",
      "showAdultConfirm", "resolveConflict"},
     [](const Reply& r) { r.Tell<onResult>(); }},
    {{"connect"}, [](const Reply& r) { r.Tell<onAuthV4Connect>(r.Maybe<PlayerInfo>("conflictPlayer")); }},
    {{"getProfile"}, [](const Reply& r) { r.Tell<onAuthV4GetProfile>(r["profileInfoList"].List<ProfileInfo>()); }},
    {{"checkProvider", "setProviderChangedListener"},
     [](const Reply& r) { r.Tell<onDeviceProviderInfo>(ProviderInfo(r["providerInfo"])); }},
    {{"checkMaintenance", "checkBlacklist"},
     [](const Reply& r) { r.Tell<onAuthV4Maintenance>(r["AuthV4MaintenanceInfoList"].List<AuthV4MaintenanceInfo>()); }},
    {{"showGameCenterLoginCancelDialog"},
     [](const Reply& r) { r.TellOnly<onAuthV4DialogDismiss>(r.json.Has("isDismiss")); }},
};

}  // namespace

void setup(onAuthV4Setup listener) {
    call("setup", listener);
}

void signIn(ProviderType providerType, onAuthV4SignIn listener) {
    call("signIn", listener, {{"providerType", providerType}});
}

void signOut(onAuthV4SignOut listener) {
    call("signOut", listener);
}

void connect(ProviderType providerType, onAuthV4Connect listener) {
    call("connect", listener, {{"providerType", providerType}});
}

void disconnect(ProviderType providerType, onAuthV4Disconnect listener) {
    call("disconnect", listener, {{"providerType", providerType}});
}

void selectConflict(int64_t selectedPlayerId, onAuthV4SignIn listener) {
    call("selectConflict", listener, {{"selectedPlayerId", selectedPlayerId}});
}

void resolveConflict(onAuthV4ResolveConflict listener) {
    call("resolveConflict", listener);
}

void getProfile(const std::vector<int64_t>& playerIdList, onAuthV4GetProfile listener) {
    JSONObject ids;
    for (const int64_t id : playerIdList) ids.Add(std::to_string(id));
    call("getProfile", listener, {{"playerIdList", ids}});
}

void checkProvider(ProviderType providerType, onDeviceProviderInfo listener) {
    call("checkProvider", listener, {{"providerType", providerType}});
}

void setProviderChangedListener(onDeviceProviderInfo listener) {
    call("setProviderChangedListener", listener);
}

void getProviderFriendsList(ProviderType providerType, onGetProviderFriendsList listener) {
    call("getProviderFriendsList", listener, {{"providerType", providerType}});
}

void checkMaintenance(bool isShow, onAuthV4Maintenance listener) {
    call("checkMaintenance", listener, {{"isShow", isShow}});
}

void checkBlacklist(bool isShow, onAuthV4Maintenance listener) {
    call("checkBlacklist", listener, {{"isShow", isShow}});
}

void requestPermissionViewData(onAuthV4RequestPermissionViewData listener) {
    call("requestPermissionViewData", listener);
}

void showSignIn(onAuthV4SignIn listener) {
    call("showSignIn", listener);
}

void showConflictSelection(const JSONObject& currentPlayerData, const JSONObject& conflictPlayerData,
                           onAuthV4SignIn listener) {
    call("showConflictSelection", listener,
         {{"currentPlayerData", currentPlayerData}, {"conflictPlayerData", conflictPlayerData}});
}

void showProfile(int64_t playerId, onAuthV4ShowProfile listener) {
    call("showProfile", listener, {{"playerId", playerId}});
}

void showCafe(onAuthV4ShowCafe listener) {
    call("showCafe", listener);
}

void showInquiry(onAuthV4ShowInquiry listener) {
    call("showInquiry", listener);
}

void showTerms(onAuthV4ShowTerms listener) {
    call("showTerms", listener);
}

void showChatbotInquiry(const std::string& additionalInfo, onAuthV4ShowChatbotInquiry listener) {
    call("showChatbotInquiry", listener, {{"additionalInfo", Text::Replace(additionalInfo, "\"", "\\\"")}});
}

void showAdultConfirm(onAuthV4AdultConfirm listener) {
    call("showAdultConfirm", listener);
}

void showGameCenterLoginCancelDialog(onAuthV4DialogDismiss listener) {
    call("showGameCenterLoginCancelDialog", listener);
}

PlayerInfo getPlayerInfo() {
    return PlayerInfo(call("getPlayerInfo")["getPlayerInfo"]);
}

bool isAutoSignIn() {
    return call("isAutoSignIn")["isAutoSignIn"].Flag();
}

bool getAgeGateU13() {
    return call("getAgeGateU13")["ageGateU13"].Flag();
}

void reset() {
    call("reset");
}

ProviderType getProviderType(std::string_view providerTypeName) {
    return ByName(providerTypeName, ProviderType::GUEST);
}

void executeEngine(const JSONObject& reply) {
    DeliverOnce(reply, READINGS);
}

}  // namespace vrel::AuthV4
