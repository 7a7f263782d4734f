#pragma once

#include <string>

#include "core/enums/ADS_RESULT.h"
#include "core/enums/ADS_ZONE.h"
#include "engine/scene/Component.h"

namespace Platform {

using OnAdvResult = Handler<App::Enum::ADS_RESULT>;

// One provider of rewarded videos. A request that it reports as FAILED is tried again, `AllowError` times in all.
class AdsBase : public Component {
public:
    void Show(Platform::OnAdvResult pResult, App::Enum::ADS_ZONE adsType);
    void OnAdvResult(App::Enum::ADS_RESULT result);

    std::string Name;
    int AllowError = 3;

protected:
    virtual void Request(App::Enum::ADS_ZONE adsType) = 0;
    // Ends the request without another attempt.
    void Answer(App::Enum::ADS_RESULT result);

private:
    int error = 0;
    App::Enum::ADS_ZONE adsType{};
    Platform::OnAdvResult pNext;
};

}  // namespace Platform
