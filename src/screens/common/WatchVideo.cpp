#include "screens/common/WatchVideo.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
#include "platform/CPlatform.h"
#include "platform/ads/Ads.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

namespace {

// Kept on the device: whoever waits in vain for the answer may close the game.
std::string KeyOf(App::Enum::ADS_ZONE zone) {
    return Text::Format("SparedVideo{0}", static_cast<int>(zone));
}

void SpareNext(App::Enum::ADS_ZONE zone) {
    Prefs::SetInt(KeyOf(zone), 1);
    Prefs::Save();
}

bool IsSpared(App::Enum::ADS_ZONE zone) {
    if (!Prefs::HasKey(KeyOf(zone))) return false;
    Prefs::DeleteKey(KeyOf(zone));
    Prefs::Save();
    return true;
}

}  // namespace

void WatchVideo(App::Enum::ADS_ZONE zone, Action watched, Action notWatched) {
    using App::Enum::ADS_RESULT;
    if (IsSpared(zone)) return watched();
    const auto hear = [=](ADS_RESULT result) {
        if (result == ADS_RESULT::SUCCESS) return watched ? watched() : SpareNext(zone);
        const char* why = result == ADS_RESULT::FAILED ? "UI_ETC_098" : "UI_ETC_129";
        Core::Refuse(Util::UIText(why));
        notWatched();
    };
    if (const auto& ads = Global::Platform().Ads)
        ads->Show(hear, zone);
    else
        hear(ADS_RESULT::FAILED);
}

App::Net::OnRefused OrSpareNextVideo(App::Enum::ADS_ZONE zone, App::Net::OnRefused refused) {
    return [zone, refused = std::move(refused)](const std::string& result) {
        SpareNext(zone);
        refused(result);
    };
}
