#pragma once

#include "engine/base/Event.h"
#include "platform/bridge/ResultAPI.h"
#include "platform/sdk/AuthRecords.h"

// The sign-in service. A call with a listener is answered once, in a later frame; the others answer at once.
namespace vrel::AuthV4 {

using onResult = Handler<const ResultAPI&>;
using onAuthV4Setup =
    Handler<const ResultAPI&, bool /*isAutoSignIn*/, const std::string& /*did*/, const std::vector<ProviderType>&>;
using onAuthV4SignIn = Handler<const ResultAPI&, const MaybePlayer&>;
using onAuthV4Connect = onAuthV4SignIn;  // the player in conflict
using onAuthV4SignOut = onResult;
using onAuthV4Disconnect = onResult;
using onAuthV4ShowProfile = onResult;
using onAuthV4ShowCafe = onResult;
using onAuthV4ShowInquiry = onResult;
using onAuthV4ShowChatbotInquiry = onResult;
using onAuthV4ShowTerms = onResult;
using onAuthV4AdultConfirm = onResult;
using onAuthV4ResolveConflict = onResult;
using onAuthV4GetProfile = Handler<const ResultAPI&, const std::vector<ProfileInfo>&>;
using onDeviceProviderInfo = Handler<const ResultAPI&, const ProviderInfo&>;
using onAuthV4Maintenance = Handler<const ResultAPI&, const std::vector<AuthV4MaintenanceInfo>&>;
using onGetProviderFriendsList = Handler<const ResultAPI&, ProviderType, const OrderedMap<std::string, int64_t>&>;
using onAuthV4RequestPermissionViewData = Handler<const ResultAPI&, const std::optional<PermissionViewData>&>;
using onAuthV4DialogDismiss = Handler<bool>;

void setup(onAuthV4Setup listener);
void signIn(ProviderType providerType, onAuthV4SignIn listener);
void signOut(onAuthV4SignOut listener);
void connect(ProviderType providerType, onAuthV4Connect listener);
void disconnect(ProviderType providerType, onAuthV4Disconnect listener);
void selectConflict(int64_t selectedPlayerId, onAuthV4SignIn listener);
void resolveConflict(onAuthV4ResolveConflict listener);
void getProfile(const std::vector<int64_t>& playerIdList, onAuthV4GetProfile listener);
void checkProvider(ProviderType providerType, onDeviceProviderInfo listener);
void setProviderChangedListener(onDeviceProviderInfo listener);
void getProviderFriendsList(ProviderType providerType, onGetProviderFriendsList listener);
void checkMaintenance(bool isShow, onAuthV4Maintenance listener);
void checkBlacklist(bool isShow, onAuthV4Maintenance listener);
void requestPermissionViewData(onAuthV4RequestPermissionViewData listener);

void showSignIn(onAuthV4SignIn listener);
void showConflictSelection(const JSONObject& currentPlayerData, const JSONObject& conflictPlayerData,
                           onAuthV4SignIn listener);
void showProfile(int64_t playerId, onAuthV4ShowProfile listener);
void showCafe(onAuthV4ShowCafe listener);
void showInquiry(onAuthV4ShowInquiry listener);
void showChatbotInquiry(const std::string& additionalInfo, onAuthV4ShowChatbotInquiry listener);
void showTerms(onAuthV4ShowTerms listener);
void showAdultConfirm(onAuthV4AdultConfirm listener);
void showGameCenterLoginCancelDialog(onAuthV4DialogDismiss listener);

PlayerInfo getPlayerInfo();  // an empty one before the sign-in
bool isAutoSignIn();
bool getAgeGateU13();
void reset();

ProviderType getProviderType(std::string_view providerTypeName);  // GUEST for an unknown name

void executeEngine(const JSONObject& reply);

}  // namespace vrel::AuthV4
