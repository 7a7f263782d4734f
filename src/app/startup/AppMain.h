#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/enums/AUTH_TYPE.h"
#include "engine/scene/Component.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/AccountState.h"
#include "net/operations/SignIn.h"
#include "platform/sdk/IAPRecords.h"
#include "platform/sdk/Push.h"

// Takes the client from the logos to "touch to start" (docs/startup.md): the publisher's services, the connection, the
// tables and the sign-in; then the store and the account side by side; then the account's data and its mail.
class AppMain : public Component {
    COMPONENT(AppMain, Component)

    void OnStart() override;
    void OnFrame() override;

private:
    using Words = const std::string&;
    using Request = const Ref<App::Net::ReqBase>&;
    using ReplyHandler = void (AppMain::*)(Words result, Words reply, Request request);

    // Up to the sign-in, the store branch and the account's data: AppMain.cpp.
    void onVRELManagerSetup(bool success, Words message);
    void GameConnectProcess();
    void onVRELManagerCheckMaintenance(bool success, Words message);
    Routine TableConnectProcess();
    Routine AwaitConnection();
    Routine LoadTables();
    void SignIn();

    void onVRELManagerShopSetup(bool success, Words message);
    void onIAPV4RestoreCB(bool success, Words message, const vrel::IAPV4::Receipts& receipts);
    void onVRELManagerGetRemotePush(bool success, Words message, const vrel::RemotePush& consent);

    void AccountGetResp(Words result, Words reply, Request request);
    Routine ChangeLanguage(Ref<App::Net::AccountGet::Ack> ack);
    void TakeAccount(const Ref<App::Net::AccountGet::Ack>& ack);
    void InBoxGetResp(Words result, Words reply, Request request);

    // The account branch: AppMainSignIn.cpp.
    void onVRELManagerSignIn(bool success, Words message);
    void OfferSignInAgain(Words reason);
    void AskGoogle(std::string googleKey);
    void FindAccount(int type, std::string platformKey, std::string googleKey);
    void PlatformAuthGetResp(Words result, Words reply, Request request);
    void GoOn();
    void KeepAccount();
    void ConnectPlatformID(const App::Net::PlatformAuthGet::Ack& ack, Words platformKey, Words googleKey);
    void ConnectPlatformLoginResp(Words result, Words reply, Request request);
    void AskForFacebook(std::string_view textKey);
    void onVRELManagerConnect(bool success, Words message, bool moveToTitle);
    void onVRELManagerDisconnect(bool success, Words message);
    void InitDeviceLogin(App::Enum::AUTH_TYPE type, Words platformKey, Words googleKey);
    void InitDeviceLoginResp(Words result, Words reply, Request request);
    void PlatformAuthLinkResp(Words result, Words reply, Request request);

    // The handler runs only for a result that is no error; an error, or what it throws, ends in OnAuthException.
    void Send(Ref<App::Net::ReqBase> request, ReplyHandler handler);
    static void OnAuthException(const std::exception& ex);
    static void ShowProgressText(std::string_view key);

    // A request that expired has no reply: then it throws that result.
    template <class Ack>
    static Ref<Ack> Read(Words result, Words reply) {
        if (reply.empty()) throw GameError(result);
        return &*NJson::Decode<Ack>(reply);
    }

    bool trackingEnable = true;
    bool IsShopProcess = false;     // the store branch is done
    bool IsGameProcess = false;     // the account branch is done
    bool IsAccountProcess = false;  // the account was asked for
    bool IsLoadedScene = false;

    std::string platformName;
    int authType = 0;  // what a new account is linked to
    std::optional<std::vector<App::Net::authTypeInfo>> platformAuthTypeList;
};
