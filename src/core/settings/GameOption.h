#pragma once
#include "core/time/Culture.h"

// Whether music and effect sounds may play now, and how dates are written.
namespace GameOption {

bool Bgm();
bool EffectSound();
const Core::Culture& CurrentCultureInfo();  // chosen once, from the device's language

}  // namespace GameOption
