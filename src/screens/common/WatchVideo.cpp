#include "screens/common/WatchVideo.h"

#include "core/links/Refusal.h"
#include "model/rules/WatchedFilm.h"
#include "net/connection/Ask.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using App::Enum::ADS_ZONE;

namespace {

struct Video : App::Data::WatchedFilm {
    static constexpr const char* NAME = "WatchedVideos";
    ADS_ZONE zone{};
    FIELDS(zone);

    bool isInUse = false;  // its request is on its way
};

using Videos = App::Data::DeviceNotes<Video>;

void Use(const Ref<Video>& video, const Action& watched) {
    const auto answered = [video](bool isGranted) {
        video->isInUse = false;
        if (isGranted) Videos::Inst().Remove(video);
    };
    video->isInUse = true;
    if (!App::Net::Asking::PayByFilm(video->name, watched, answered)) answered(false);
}

}  // namespace

void WatchVideo(ADS_ZONE zone, Action watched, Action notWatched) {
    using App::Enum::ADS_RESULT;
    for (const Ref<Video>& video : App::Data::UnusedFilms<Video>())
        if (video->zone == zone && !video->isInUse) return Use(video, watched);
    const auto hear = [=](ADS_RESULT result) {
        if (result == ADS_RESULT::SUCCESS) {
            const auto video = Make<Video>();
            video->zone = zone;
            Videos::Inst().Add(video);
            return Use(video, watched);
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
