#pragma once

#include <array>

#include "platform/ads/AdsBase.h"
#include "platform/outside/AdNetwork.h"

namespace Platform {

// Keeps five videos of the network loaded, shows the one that serves a placement and turns its events into one result.
class AdmobAds : public AdsBase {
public:
    // The reward may come after the close; a video without one by then was closed early.
    static constexpr float LATE_REWARD_SECONDS = 1;
    // With the game in front: a video that has not opened by then never will.
    static constexpr float OPENING_SECONDS = 10;

    void LoadAd();  // of the placement shown last
    void LoadAdAll();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override { isPaused = paused; }

private:
    // In the order of the setting `adUnits`.
    enum SlotId { DEFAULT, KINGDOM, MINE, LUCKY, SHOP, SLOT_COUNT };
    struct Slot {
        Ref<RewardedAd> ad;
        bool reloading = false;  // a show found it empty
    };

    static SlotId SlotOf(App::Enum::ADS_ZONE zone);

    void Request(App::Enum::ADS_ZONE adsTYPE) override;
    void ShowRewardVideo();
    void RefuseUnloaded(SlotId id);
    void CreateAndLoadRewardedAd(SlotId id);
    static AdRequest CreateAdRequest() { return {}; }

    void HandleRewardedAdFailedToLoad();
    void HandleRewardedAdOpening() { secondsToOpen = 0; }
    void HandleRewardedAdFailedToShow();
    void HandleUserEarnedReward();
    void HandleRewardedAdClosed();
    Routine AwaitLateReward();
    void Finish(App::Enum::ADS_RESULT result);
    void ResumeScreens(bool mine = true, bool cave = true) const;

    std::array<Slot, SLOT_COUNT> slots;
    App::Enum::ADS_ZONE adsZone{};
    Ref<RewardedAd> shown;  // until its result, whatever is in its slot by then
    bool isEarnAds = false, isCloseAds = false;
    Routine lateReward;
    float secondsToOpen = 0;  // that it still has; 0 once it plays
    bool isPaused = false;
};

}  // namespace Platform
