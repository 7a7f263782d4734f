#include "screens/common/WatchVideo.h"

#include <map>

#include "core/links/Refusal.h"
#include "engine/base/Service.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
#include "net/connection/Ask.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using App::Enum::ADS_ZONE;

namespace {

// How many videos were watched for which the server has granted nothing yet. The device keeps it.
std::string KeyOf(ADS_ZONE zone) {
    return Text::Format("SparedVideo{0}", static_cast<int>(zone));
}

void Count(ADS_ZONE zone, int videos) {
    Prefs::SetInt(KeyOf(zone), Prefs::GetInt(KeyOf(zone)) + videos);
    Prefs::Save();
}

// Those of them whose request is on its way.
struct VideosInUse {
    std::map<ADS_ZONE, int> count;
};

void Use(ADS_ZONE zone, const Action& watched) {
    ++Service<VideosInUse>().count[zone];
    const auto answered = [zone](bool isGranted) {
        --Service<VideosInUse>().count[zone];
        if (isGranted) Count(zone, -1);
    };
    if (!App::Net::Asking::Follow(watched, answered)) answered(false);
}

}  // namespace

void WatchVideo(ADS_ZONE zone, Action watched, Action notWatched) {
    using App::Enum::ADS_RESULT;
    if (Prefs::GetInt(KeyOf(zone)) > Service<VideosInUse>().count[zone]) return Use(zone, watched);
    const auto hear = [=](ADS_RESULT result) {
        if (result == ADS_RESULT::SUCCESS) {
            Count(zone, 1);
            return Use(zone, watched);
        }
        const char* why = result == ADS_RESULT::FAILED ? "UI_ETC_098" : "UI_ETC_129";
        Core::Refuse(Util::UIText(why));
        notWatched();
    };
    if (const auto& ads = Global::Platform().Ads)
        ads->Show(hear, zone);
    else
        hear(ADS_RESULT::FAILED);
}
