#pragma once

#include "platform/ads/Ads.h"
#include "platform/store/IAPBase.h"

namespace Global {

// The store and the advertisements as the game reaches them. Both are none until a scene has put them here.
struct CPlatform {
    CPlatform();  // links the player's model to the store, the notices and analytics

    Ref<::Platform::IAPBase> IAP;
    Ref<::Platform::Ads> Ads;
};

CPlatform& Platform();

}  // namespace Global
