/*
 * Loads rewarded videos into slots, plays the one for the requested zone and passes the outcome up
 * to AdsBase. Request either refuses at once, when the slot has nothing loaded, or shows the
 * video, whose events then lead to Finish with SUCCESS or SKIPPED. The member shown ties those
 * events to the current video, because its slot may already hold the next one.
 */
#include "platform/ads/AdmobAds.h"

#include "core/links/Panels.h"
#include "core/settings/Settings.h"
#include "engine/base/Time.h"
#include "platform/Popups.h"
#include "platform/Screens.h"
#include "platform/ads/Ads.h"
#include "platform/manager/VRELManager.h"
#include "tables/texts/UIText.h"

namespace Platform {

using App::Enum::ADS_RESULT;
using App::Enum::ADS_ZONE;
using App::Enum::UI_PANEL;

AdmobAds::SlotId AdmobAds::SlotOf(ADS_ZONE zone) {
    if (zone == ADS_ZONE::ATTEND) return LUCKY;
    if (zone == ADS_ZONE::NIGHTMARE_REWARD) return KINGDOM;
    if (zone == ADS_ZONE::MINEDEFENSE_ITEM) return MINE;
    // Relies on the order of ADS_ZONE: a zone added between these two is served from SHOP.
    return zone >= ADS_ZONE::BUFFSHOP_2X && zone <= ADS_ZONE::MOVIE_10EXP ? SHOP : DEFAULT;
}

void AdmobAds::OnCreate() {
    Name = Ads::PROVIDER;
}

void AdmobAds::OnStart() {
    AdNetwork::Inst().Initialize(On(this, &AdmobAds::LoadAdAll));
}

void AdmobAds::LoadAd() {
    CreateAndLoadRewardedAd(SlotOf(adsZone));
}

void AdmobAds::LoadAdAll() {
    for (const SlotId id : {DEFAULT, KINGDOM, MINE, LUCKY, SHOP}) CreateAndLoadRewardedAd(id);
}

void AdmobAds::CreateAndLoadRewardedAd(SlotId id) {
    const Ref<RewardedAd> ad = AdNetwork::Inst().CreateRewardedAd(Global::Settings().adUnits.at(id));
    // What an earlier video reports late is not the outcome of this one.
    const auto whileShown = [&](void (AdmobAds::*handle)()) {
        return Action(this, [this, handle, sender = ad.Get()] {
            if (shown.Get() == sender) (this->*handle)();
        });
    };
    // The handlers are attached before LoadAd, so that no event of the load is missed. This one is
    // not tied to shown, as videos also load while they are not on screen.
    ad->OnAdFailedToLoad.Add(On(this, &AdmobAds::HandleRewardedAdFailedToLoad));
    ad->OnAdOpening.Add(whileShown(&AdmobAds::HandleRewardedAdOpening));
    ad->OnAdFailedToShow.Add(whileShown(&AdmobAds::HandleRewardedAdFailedToShow));
    ad->OnUserEarnedReward.Add(whileShown(&AdmobAds::HandleUserEarnedReward));
    ad->OnAdClosed.Add(whileShown(&AdmobAds::HandleRewardedAdClosed));
    ad->LoadAd(CreateAdRequest());
    slots[id].ad = ad;
}

void AdmobAds::Request(ADS_ZONE adsTYPE) {
    if (shown && !isCloseAds) return;  // the video on screen now plays for this caller
    adsZone = adsTYPE;
    Popups::BeginBusy();
    try {
        ShowRewardVideo();
    } catch (...) {
        // Undoes what the attempt had set and throws on, so that AdsBase notices and answers
        // FAILED.
        shown = nullptr;
        VRELManager::shared()->isAds = false;
        Popups::EndBusy();
        throw;
    }
}

void AdmobAds::ShowRewardVideo() {
    // An earlier video may be closed and still waiting for its reward; its wait must not end in a
    // result for the new request.
    lateReward.Stop();
    shown = nullptr;
    isEarnAds = isCloseAds = false;
    Slot& slot = slots[SlotOf(adsZone)];
    if (!slot.ad || !slot.ad->IsLoaded()) return RefuseUnloaded(SlotOf(adsZone));

    VRELManager::shared()->isAds = true;
    slot.reloading = false;
    shown = slot.ad;
    // Set before Show, so that an opening reported inside that call still leaves it at 0.
    secondsToOpen = OPENING_SECONDS;
    shown->Show();
}

// The game stands still while it waits for a video, so a wait has an end.
void AdmobAds::OnFrame() {
    if (!shown || secondsToOpen <= 0 || isPaused) return;
    if ((secondsToOpen -= Time::UnscaledDelta()) <= 0) HandleRewardedAdFailedToShow();
}

void AdmobAds::RefuseUnloaded(SlotId id) {
    Popups::EndBusy();
    ResumeScreens(id == SHOP || id == MINE, id == SHOP || id == DEFAULT);
    // Only the first refusal starts a load. Later ones rely on it until a load fails or the slot
    // shows a video.
    if (!std::exchange(slots[id].reloading, true)) CreateAndLoadRewardedAd(id);
    Popups::Show(Popups::POPUP_STATE::NORMAL, Util::UIText("UI_ETC_098"));
    // Answer instead of OnAdvResult, because another attempt would meet the same empty slot and
    // queue the popup again.
    Answer(ADS_RESULT::FAILED);
}

void AdmobAds::HandleRewardedAdFailedToLoad() {
    // The event does not tell which slot failed, so all of them may load again.
    for (Slot& slot : slots) slot.reloading = false;
    if (!shown || isCloseAds) ResumeScreens();
}

void AdmobAds::HandleRewardedAdFailedToShow() {
    Popups::EndBusy();
    VRELManager::shared()->isAds = false;
    ResumeScreens();
    LoadAd();
    Finish(ADS_RESULT::SKIPPED);
}

// Of reward and close, the first loads the next video and the second reports.
void AdmobAds::HandleUserEarnedReward() {
    if (std::exchange(isEarnAds, true)) return;
    Popups::EndBusy();
    VRELManager::shared()->isAds = false;
    isCloseAds ? Finish(ADS_RESULT::SUCCESS) : LoadAd();
}

void AdmobAds::HandleRewardedAdClosed() {
    if (std::exchange(isCloseAds, true)) return;
    Popups::EndBusy();
    VRELManager::shared()->isAds = false;
    ResumeScreens();
    if (isEarnAds) return Finish(ADS_RESULT::SUCCESS);
    LoadAd();
    // A reward that arrives during this wait ends in SUCCESS through HandleUserEarnedReward, and
    // Finish stops the wait. After it, shown is empty and the reward is ignored.
    lateReward = Start(AwaitLateReward());
}

Routine AdmobAds::AwaitLateReward() {
    co_await Wait::RealSeconds(LATE_REWARD_SECONDS);
    Finish(ADS_RESULT::SKIPPED);
}

void AdmobAds::Finish(ADS_RESULT result) {
    lateReward.Stop();
    // Cleared before the result goes out. After a failed show isCloseAds is still false, so a
    // caller who asks for another video from its callback would otherwise be turned away by
    // Request.
    shown = nullptr;
    OnAdvResult(result);
}

void AdmobAds::ResumeScreens(bool mine, bool cave) const {
    const auto resume = [](UI_PANEL id) {
        if (auto* screen = Core::Panels::Inst().As<PausedForAdScreen>(id)) screen->Resume();
    };
    if (mine) resume(UI_PANEL::MINE_DEFENCE_MAIN_PANEL);
    if (cave) resume(UI_PANEL::CAVE_GOODS_PANEL);
}

}  // namespace Platform
