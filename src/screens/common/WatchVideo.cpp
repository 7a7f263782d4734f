/*
 * Asks the platform's ads for a video and turns the result into one of two callbacks.
 */
#include "screens/common/WatchVideo.h"

#include "core/links/Refusal.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/texts/UIText.h"

void WatchVideo(App::Enum::ADS_ZONE zone, Action watched, Action notWatched) {
    using App::Enum::ADS_RESULT;
    const auto hear = [=](ADS_RESULT result) {
        if (result == ADS_RESULT::SUCCESS) return watched();
        // FAILED has a text of its own; other results without success share the second.
        const char* why = result == ADS_RESULT::FAILED ? "UI_ETC_098" : "UI_ETC_129";
        Core::Refuse(Util::UIText(why));
        notWatched();
    };
    // Without ads the same handler hears FAILED at once.
    if (const auto& ads = Global::Platform().Ads)
        ads->Show(hear, zone);
    else
        hear(ADS_RESULT::FAILED);
}
