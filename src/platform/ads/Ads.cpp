/*
 * Forwards a request for a video to the provider of the given name and hands the result back to
 * the caller. One caller at a time waits in pNext, and every result passes through OnAdvResult,
 * which empties it.
 */
#include "platform/ads/Ads.h"

#include "core/json/Record.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Node.h"
#include "platform/ads/AdmobAds.h"
#include "tables/Tables.h"

DESCRIBE(Platform::Ads) {}

namespace Platform {

using App::Enum::ADS_RESULT;

Ads::Info::Info(std::string_view json) {
    Json::DecodeInto(json, iMap);
}

std::string Ads::Info::Get(const std::string& service, const std::string& domain) const {
    // Without an entry, gold gives rewardedVideo and any other domain gives video.
    return iMap.GetOr(service).GetOr(domain, domain == "gold" ? "rewardedVideo" : "video");
}

void Ads::OnCreate() {
    adsList.push_back(GetNode()->Add<AdmobAds>());
}

void Ads::Show(Platform::OnAdvResult pResult, App::Enum::ADS_ZONE adsType, std::string_view name) {
    const auto provider = std::ranges::find_if(adsList, [&](const auto& each) { return each->Name == name; });
    // Left before pNext is touched, so an unknown name does not disturb a caller who still waits.
    if (provider == adsList.end()) return;

    OnAdvResult(ADS_RESULT::SKIPPED);  // whoever still waits has been replaced
    // Stored before the provider starts, since the provider may answer inside its Show.
    pNext = std::move(pResult);
    const bool started = Guard("Ads.Show", [&] {
        Global::Info().NextOffLimit = ToInt(Table::Const("Offline_Delay"));
        (*provider)->Show(On(this, &Ads::OnAdvResult), adsType);
    });
    if (!started) OnAdvResult(ADS_RESULT::FAILED);
}

void Ads::OnAdvResult(ADS_RESULT result) {
    Guard("Ads.OnAdvResult", [&] { std::exchange(pNext, nullptr)(result); });
}

Routine Ads::WaitForResult() {
    co_await Wait::Seconds(5);
    OnAdvResult(ADS_RESULT::FAILED);
}

}  // namespace Platform
