#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/system/Replaceable.h"

namespace Platform {

// Keywords and options of a load; the game sets none.
struct AdRequest {};

// One rewarded video. Its events come on the main thread, never inside a call. This base never loads.
class RewardedAd : public Object {
public:
    virtual void LoadAd(const AdRequest&) {}
    virtual bool IsLoaded() const { return false; }  // false again once it was shown
    virtual void Show() {}

    Event<> OnAdLoaded, OnAdFailedToLoad, OnAdOpening, OnAdFailedToShow, OnUserEarnedReward, OnAdClosed;
};

// The advertisement network. The one to start with never becomes ready.
class AdNetwork : public Replaceable<AdNetwork> {
public:
    static std::shared_ptr<AdNetwork> MakeDefault() { return std::make_shared<AdNetwork>(); }

    virtual void Initialize(Action /*done*/) {}
    virtual Ref<RewardedAd> CreateRewardedAd(const std::string& /*adUnitId*/) { return Make<RewardedAd>(); }
};

}  // namespace Platform
