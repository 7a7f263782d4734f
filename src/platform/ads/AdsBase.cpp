/*
 * Passes a video request to the provider and repeats it on FAILED until the attempts are used up.
 */
#include "platform/ads/AdsBase.h"

#include "engine/base/Log.h"

namespace Platform {

using App::Enum::ADS_RESULT;

void AdsBase::Show(Platform::OnAdvResult pResult, App::Enum::ADS_ZONE zone) {
    adsType = zone;
    pNext = std::move(pResult);
    error = 0;
    if (!Guard("AdsBase.Show", [&] { Request(adsType); })) Answer(ADS_RESULT::FAILED);
}

void AdsBase::OnAdvResult(ADS_RESULT result) {
    if (!pNext || result != ADS_RESULT::FAILED) return Answer(result);
    // With AllowError at 3, the first and second FAILED ask again and the third is answered. A
    // Request that throws ends the attempts early.
    if (++error < AllowError && Guard("AdsBase.OnAdvResult", [&] { Request(adsType); })) return;
    Log::Info("__adv_failed");
    Answer(result);
}

void AdsBase::Answer(ADS_RESULT result) {
    if (!pNext) Log::Info("__callback_null");
    std::exchange(pNext, nullptr)(result);
}

}  // namespace Platform
