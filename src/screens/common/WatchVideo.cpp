#include "screens/common/WatchVideo.h"

#include <set>

#include "core/links/Refusal.h"
#include "engine/base/Service.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace {

struct SparedVideos {
    std::set<App::Enum::ADS_ZONE> zones;
};

}  // namespace

void WatchVideo(App::Enum::ADS_ZONE zone, std::function<void()> watched, std::function<void()> notWatched) {
    using App::Enum::ADS_RESULT;
    if (Service<SparedVideos>().zones.erase(zone) > 0) return watched();
    const auto hear = [=](ADS_RESULT result) {
        if (result == ADS_RESULT::SUCCESS) return watched();
        const char* why = result == ADS_RESULT::FAILED ? "UI_ETC_098" : "UI_ETC_129";
        Core::Refuse(Util::UIText(why));
        if (notWatched) notWatched();
    };
    if (const auto& ads = Global::Platform().Ads)
        ads->Show(hear, zone);
    else
        hear(ADS_RESULT::FAILED);
}

App::Net::OnRefused OrSpareNextVideo(App::Enum::ADS_ZONE zone, App::Net::OnRefused refused) {
    return [zone, refused = std::move(refused)](const std::string& result) {
        using namespace App::Net;
        if (result == Result::EXPIRED || result == Result::UNREADABLE) Service<SparedVideos>().zones.insert(zone);
        refused(result);
    };
}
