#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "net/operations/SignIn.h"
#include "platform/sdk/AuthV4.h"
#include "platform/sdk/IAPRecords.h"
#include "platform/sdk/PromotionRecords.h"
#include "platform/sdk/Push.h"

// The game's one entry to the publisher's services. Each operation keeps its caller's listener in a slot of its kind,
// where a later call replaces it; the answer shows the popups that it needs and tells the listener once.
class VRELManager : public Component {
    COMPONENT(VRELManager, Component)

public:
    using ResultAPI = vrel::ResultAPI;
    using ProviderType = vrel::AuthV4::ProviderType;
    using PlayerInfo = vrel::AuthV4::PlayerInfo;
    using MaybePlayer = vrel::AuthV4::MaybePlayer;

    // Each begins with (isSuccess, message); the message may be empty.
    template <class... More>
    using Answer = Handler<bool, const std::string&, More...>;
    using onVRELManagerEvent = Answer<>;
    using onVRELManagerRedirectEvent = Answer<bool /*moveToTitle: the account changed*/>;
    using onVRELManagerLocalPushEvent = Answer<const vrel::LocalPush&>;
    using onVRELManagerRemotePushEvent = Answer<const vrel::RemotePush&>;
    using onVRELManagerPurchaseEvent = Answer<const Ref<vrel::IAPV4::IAPV4Receipt>&>;
    using onVRELManagerRestoreEvent = Answer<const vrel::IAPV4::Receipts&>;  // empty: nothing is owned
    using onVRELManagerRequestPermissionEvent = Answer<const std::optional<vrel::PermissionViewData>&>;

    // Made on first use; none once the application is closing.
    static Ref<VRELManager> shared();

    // Set-up and sign-in (VRELManager.cpp). Network failures show a retry popup and do not reach the listener.
    void setServerId(const std::string& serverId);
    void setGameLanguage();  // from Global::Info().Language
    void setup(onVRELManagerEvent listener);
    void checkMaintenance(onVRELManagerEvent listener);
    void requestPermissionViewData(onVRELManagerRequestPermissionEvent listener);
    // The listener of a sign-in hears every failure and waits on, until one of these three succeeds.
    void signIn(onVRELManagerEvent listener);
    void platformSignIn(ProviderType type, onVRELManagerEvent listener);
    void showSignIn(onVRELManagerEvent listener = nullptr);
    void signOut(onVRELManagerEvent listener);
    void showGameCenterLoginCancelDialog();
    bool getAgeGateU13() const;
    void reset();
    void didLogin();
    void PlatformAuthGetResp(const std::string&, const std::string&, const Ref<App::Net::ReqBase>&) {}
    void OnAuthException(const std::exception& ex);  // a popup that ends the application

    // Links, conflicts and the views of the game services (VRELManagerLinks.cpp).
    void connect(ProviderType type, onVRELManagerRedirectEvent listener);
    void disconnect(ProviderType type, onVRELManagerEvent listener);
    void showAchievements(onVRELManagerRedirectEvent listener);
    void showLeaderboard(onVRELManagerRedirectEvent listener);
    void showConflictPopup(const PlayerInfo& other, const Ref<App::Net::PlatformAuthGet::Ack>& _ack = nullptr);
    void onSyncAccount(const ResultAPI& result, const MaybePlayer& other);  // for Helper::syncAccount
    // Somebody else has signed in: the next start looks the account up anew.
    static void QuitForAnotherAccount(const char* textKey = "CONFLICT_USER_CHANGE_TEXT");
    // The game server's code of a provider, or -100.
    static int AuthTypeOf(ProviderType type);

    // The store (VRELManagerStore.cpp).
    void shopSetup(onVRELManagerEvent listener);
    const vrel::IAPV4::Products* productList() const;  // null until the shop is set up
    // No market, not supported and cancelled end the busy panel, show their popup and do not reach the listener.
    void shopPurchase(const std::string& marketPid, onVRELManagerPurchaseEvent listener);
    void shopRestore(onVRELManagerRestoreEvent listener);
    void shopTransactionFinish(const std::string& marketPid, onVRELManagerEvent listener);
    void onGameConnectVerifyReceipt(bool success, const std::string& message, const std::string& pid);
    void onInternalVRELManagerTransactionFinish(bool, const std::string&) {}

    // Views, notices and analytics (VRELManagerViews.cpp).
    void showProfile(onVRELManagerEvent listener);
    void showInquiry(onVRELManagerEvent listener);
    void showCafe(onVRELManagerEvent listener);
    void showTerms(onVRELManagerEvent listener);
    void promotionShowBanner();
    void promotionShowNews();
    void promotionShowNotice();
    void promotionShowCustomView(const std::string& key);
    void promotionShowInAppPromotion();
    static std::string TermsContentsKey();  // of the shop's terms, in this zone
    void getBadgeInfo();                    // marks the open side menu, a Platform::NoticeBadgeScreen
    void showExit(onVRELManagerEvent listener);
    void showReview();
    void showUAShare(const std::string& msg, const std::string& link, onVRELManagerEvent listener);
    void registerLocalPush(const std::string& title, const std::string& msg, int after,
                           onVRELManagerLocalPushEvent listener = nullptr);
    void unregisterLocalPush(int noticeId);
    void unregisterLocalPushAll();
    void getRemotePush(onVRELManagerRemotePushEvent listener);
    void setRemotePush(bool isNotice, bool isNight, onVRELManagerRemotePushEvent listener);
    void SendEvent(const std::string& key);
    // Two small records to try the analytics log with.
    static vrel::JSONObject toJson();
    static vrel::JSONObject toJson2();

    // Taking one of the first three back takes those after it too.
    bool isPermissionAgreed() const { return _isPermissionAgreed; }
    void SetIsPermissionAgreed(bool agreed);
    bool isSetup() const { return _isSetup; }
    void SetIsSetup(bool done);
    bool isSignIn = false;
    bool isConnecting = false;  // an account link is in progress
    bool isAds = false;         // an advertisement is on screen

    MaybePlayer playerInfo;
    Event<bool /*isExit*/, const std::string&> onVRELManagerShowExit;

    void OnCreate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    void onSetup(const ResultAPI& result, bool, const std::string&, const std::vector<ProviderType>& providers);
    void onHelperSignIn(const ResultAPI& result, const MaybePlayer& player);
    void onShowSignIn(const ResultAPI& result, const MaybePlayer& player);
    void onPlatformSignIn(const ResultAPI& result, const MaybePlayer& player);
    void TakeSignIn(const ResultAPI& result, const MaybePlayer& player);
    void AnswerSignIn(const std::string& message);

    void onConnect(const ResultAPI& result, const MaybePlayer& other);
    void onGameServiceView(onVRELManagerRedirectEvent& slot, const ResultAPI& result, const MaybePlayer& other);
    void ResolveConflict(const MaybePlayer& other, bool isOption);
    void AskServerAbout(const PlayerInfo& other, const Ref<App::Net::PlatformAuthGet::Req>& request);
    void onConflictView(const ResultAPI& result, const MaybePlayer&);

    bool IsShopSetUp() const { return _isMarkConnected && _isGetProductInfo; }
    void onMarketConnect(const ResultAPI& result, const std::vector<vrel::IAPV4::IAPV4Type>&);
    void onProductInfo(const ResultAPI& result, const vrel::IAPV4::Products& products, int);
    void onPurchase(const ResultAPI& result, const Ref<vrel::IAPV4::IAPV4Receipt>& receipt);
    void onRestore(const ResultAPI& result, const vrel::IAPV4::Receipts& receipts);

    void onExitView(const ResultAPI& result, vrel::PromotionEventType event);
    void onEngagement(const ResultAPI&, vrel::EngagementEventType type, vrel::EngagementEventState state,
                      const vrel::JSONObject&);

    // Puts the listener into the slot, and gives the handler that passes an answer on to whoever waits there then.
    template <class... More>
    Handler<const ResultAPI&, More...> Keep(Answer<More...>& slot, std::type_identity_t<Answer<More...>> listener) {
        slot = std::move(listener);
        return {this, [&slot](const ResultAPI& result, More... more) {
                    std::exchange(slot, nullptr)(result.isSuccess(), result.message, more...);
                }};
    }

    // A caller who asks while an answer is awaited hears the same one. True when none is: then it has to be asked for.
    template <class... More>
    static bool IsFirst(Answer<More...>& slot, std::type_identity_t<Answer<More...>> listener) {
        const Answer<More...> earlier = std::move(slot);
        if (!earlier) {
            slot = std::move(listener);
            return true;
        }
        slot = [earlier, listener = std::move(listener)](bool isSuccess, const std::string& message, More... more) {
            earlier(isSuccess, message, more...);
            listener(isSuccess, message, more...);
        };
        return false;
    }

    bool _isPermissionAgreed = false;
    bool _isSetup = false;
    bool _isMarkConnected = false;
    bool _isGetProductInfo = false;
    bool _isPaused = false;
    bool _isResumeProcess = false;
    vrel::IAPV4::Products _productList;

    onVRELManagerEvent onVRELManagerSetup, onVRELManagerCheckMaintenance, onVRELManagerSignIn, onVRELManagerSignOut,
        onVRELManagerDisconnect, onVRELManagerShowProfile, onVRELManagerShowInquiry, onVRELManagerShowCafe,
        onVRELManagerShowTerms, onVRELManagerShopSetup;
    onVRELManagerRequestPermissionEvent onVRELManagerRequestPermissionViewData;
    onVRELManagerRedirectEvent onVRELManagerConnect, onVRELManagerLeaderboard, onVRELManagerAchievements;
    onVRELManagerLocalPushEvent onVRELManagerLocalPush;
    onVRELManagerRemotePushEvent onVRELManagerGetRemotePush, onVRELManagerSetRemotePush;
    onVRELManagerPurchaseEvent onVRELManagerPurchase;
    onVRELManagerRestoreEvent onVRELManagerRestore;
    Event<bool, const std::string&> onVRELManagerShowShare;
};
