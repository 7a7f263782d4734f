#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "platform/ads/AdsBase.h"

namespace Platform {

// The front of the rewarded videos. Add it to a persistent node; it adds its provider there itself.
class Ads : public Component {
    COMPONENT(Ads, Component)

public:
    static constexpr const char* PROVIDER = "rewarded";

    // Ad units by service and domain.
    struct Info {
        explicit Info(std::string_view json);
        std::string Get(const std::string& service, const std::string& domain) const;

        OrderedMap<std::string, OrderedMap<std::string, std::string>> iMap;
    };

    // `pResult` hears exactly once: FAILED when no video is loaded (inside this call), SKIPPED when it could not be
    // shown or was closed early. Nothing happens for a name that no provider has.
    void Show(Platform::OnAdvResult pResult, App::Enum::ADS_ZONE adsType, std::string_view name = PROVIDER);
    void OnAdvResult(App::Enum::ADS_RESULT result);
    // Gives the pending caller FAILED after five seconds. No show starts it: a video lasts longer.
    Routine WaitForResult();

    void OnCreate() override;

    std::vector<Ref<AdsBase>> adsList;

private:
    Platform::OnAdvResult pNext;
};

// A provider that never has a video.
class RewardAds : public Component {
public:
    bool IsLoadedAd() const { return false; }
};

}  // namespace Platform
