#pragma once

#include "platform/ads/Ads.h"
#include "platform/store/IAPBase.h"

namespace Global {

// The store and the advertisements as the game reaches them. Both are none until a scene has put them here.
struct CPlatform {
    CPlatform();  // lets the player's model buy through `IAP`

    Ref<::Platform::IAPBase> IAP;
    Ref<::Platform::Ads> Ads;
};

CPlatform& Platform();

}  // namespace Global
