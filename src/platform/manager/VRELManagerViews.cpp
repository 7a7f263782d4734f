// The publisher's own screens, the device's notices, and analytics.
#include "core/links/Panels.h"
#include "core/settings/Settings.h"
#include "platform/NotificationIdHandler.h"
#include "platform/Screens.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Analytics.h"
#include "platform/sdk/Configuration.h"
#include "platform/sdk/Promotion.h"

using namespace vrel;

namespace {

// The views open and close by themselves.
void IgnoreViewEvent(const ResultAPI&, PromotionEventType) {}

// Acts on NOTICE badges alone and only ever switches the mark on; it never clears it. A failed
// query leaves the menu as it is.
void MarkNotices(const ResultAPI& result, const std::vector<PromotionBadgeInfo>& badges) {
    if (!result.isSuccess()) return;
    for (const PromotionBadgeInfo& badge : badges) {
        auto* menu = Core::Panels::Inst().As<Platform::NoticeBadgeScreen>(App::Enum::UI_PANEL::OPEN_MENU_PANEL);
        // The lookup gives null when there is no such menu to update, and the badge is then
        // skipped.
        if (menu && badge.target == PromotionBadgeTarget::NOTICE) menu->UpdateNoticeNotifiedInfo(true);
    }
}

}  // namespace

// Opens the profile of the player who is current at the time of the call, since the id is read
// from the SDK here and not stored.
void VRELManager::showProfile(onVRELManagerEvent listener) {
    AuthV4::showProfile(AuthV4::getPlayerInfo().playerId, Keep(onVRELManagerShowProfile, std::move(listener)));
}

void VRELManager::showInquiry(onVRELManagerEvent listener) {
    AuthV4::showInquiry(Keep(onVRELManagerShowInquiry, std::move(listener)));
}

void VRELManager::showCafe(onVRELManagerEvent listener) {
    AuthV4::showCafe(Keep(onVRELManagerShowCafe, std::move(listener)));
}

void VRELManager::showTerms(onVRELManagerEvent listener) {
    AuthV4::showTerms(Keep(onVRELManagerShowTerms, std::move(listener)));
}

void VRELManager::promotionShowBanner() {
    Promotion::showPromotion(PromotionType::BANNER, false, &IgnoreViewEvent);
}

void VRELManager::promotionShowNews() {
    Promotion::showPromotion(PromotionType::NEWS, true, &IgnoreViewEvent);
}

void VRELManager::promotionShowNotice() {
    Promotion::showPromotion(PromotionType::NOTICE, true, &IgnoreViewEvent);
}

void VRELManager::promotionShowCustomView(const std::string& key) {
    Promotion::showCustomContents(PromotionCustomType::VIEW, key, &IgnoreViewEvent);
}

void VRELManager::promotionShowInAppPromotion() {
    Promotion::showCustomContents(PromotionCustomType::SPOT, "10000", nullptr);
}

// SANDBOX takes the sandbox key and every other zone takes the regular one. The result is a copy,
// so it does not depend on the settings object afterwards.
std::string VRELManager::TermsContentsKey() {
    const Core::Settings& settings = Global::Settings();
    return Configuration::getZone() == ZoneType::SANDBOX ? settings.sandboxTermsKey : settings.termsKey;
}

// The handler is a free function without captures, so the answer does not depend on this manager
// still being there.
void VRELManager::getBadgeInfo() {
    Promotion::getBadgeInfo(&MarkNotices);
}

// Listeners are collected rather than replaced, so each caller that asks for the dialog hears its
// events through onExitView.
void VRELManager::showExit(onVRELManagerEvent listener) {
    onVRELManagerShowExit.Add(std::move(listener));
    Promotion::showExit(On(this, &VRELManager::onExitView));
}

// The listeners stay until the dialog has gone.
void VRELManager::onExitView(const ResultAPI& result, PromotionEventType event) {
    // The copy is taken before the slot may be cleared. It also keeps the set being called steady
    // if a listener asks for the dialog again.
    const auto listeners = onVRELManagerShowExit;
    // A successful OPEN is the one event that keeps the listeners. For OPEN followed by EXIT they
    // hear false first and then true; a failure or another event gives false and drops them.
    if (event != PromotionEventType::OPEN || !result.isSuccess()) onVRELManagerShowExit.Clear();
    listeners(event == PromotionEventType::EXIT && result.isSuccess(), result.message);
}

void VRELManager::showReview() {
    Promotion::showNativeReview();
}

void VRELManager::showUAShare(const std::string& msg, const std::string& link, onVRELManagerEvent listener) {
    onVRELManagerShowShare.Add(std::move(listener));
    const auto answer = [this](const ResultAPI& result) {
        // Empties the slot before calling, so a listener that shares again is kept for the next
        // answer and is not called twice.
        std::exchange(onVRELManagerShowShare, {})(result.isSuccess(), result.message);
    };
    Promotion::showUAShare(msg, link, {this, answer});
}

// A purchase inside a promotion switches the channel off.
void VRELManager::onEngagement(const ResultAPI&, EngagementEventType type, EngagementEventState state,
                               const JSONObject&) {
    // The result is not looked at: a purchase that ended in failure or a cancel must switch the
    // channel on again too. Other events and states change nothing.
    if (type == EngagementEventType::IAP_PURCHASE && state == EngagementEventState::END)
        Promotion::setEngagementReady(true);
}

// Takes a fresh id for each notice and passes it both to the handler's record and to the SDK, so
// the two agree on what is scheduled.
void VRELManager::registerLocalPush(const std::string& title, const std::string& msg, int after,
                                    onVRELManagerLocalPushEvent listener) {
    const LocalPush notice(NotificationIdHandler::GetNotificationId(), title, msg, after);
    // unregisterLocalPushAll finds its notices through this record alone, so an id missing from it
    // would not be cancelled there.
    NotificationIdHandler::AddScheduledNotificaion(notice.noticeId);
    Push::registerLocalPush(notice, Keep(onVRELManagerLocalPush, std::move(listener)));
}

void VRELManager::unregisterLocalPush(int noticeId) {
    Push::unregisterLocalPush(noticeId);
}

// Cancels each recorded notice first and empties the record afterwards. In the reverse order there
// would be no ids left to cancel.
void VRELManager::unregisterLocalPushAll() {
    for (const int id : NotificationIdHandler::GetScheduledNotificaions()) Push::unregisterLocalPush(id);
    NotificationIdHandler::RemoveAllScheduledNotificaions();
}

void VRELManager::getRemotePush(onVRELManagerRemotePushEvent listener) {
    Push::getRemotePush(Keep(onVRELManagerGetRemotePush, std::move(listener)));
}

// The two flags are passed by position, notice first and night second; both are bool, so the
// compiler would not notice a swap.
void VRELManager::setRemotePush(bool isNotice, bool isNight, onVRELManagerRemotePushEvent listener) {
    Push::setRemotePush({isNotice, isNight}, Keep(onVRELManagerSetRemotePush, std::move(listener)));
}

void VRELManager::SendEvent(const std::string& key) {
    Analytics::sendEvent(key);
}

// The content is fixed and does not depend on the manager's state. The level is a JSON number, not
// text.
JSONObject VRELManager::toJson() {
    return JSONObject::Object({{"Name", "Wick"}, {"Level", 23}});
}

JSONObject VRELManager::toJson2() {
    return JSONObject::Object({{"Name", "Ember"}, {"Level", 7}});
}
