#pragma once

#include "engine/base/Geometry.h"

// Tells a machine's taps from a player's: no finger hits the same pixel again and again at the same pace.
// CONST "AUTO_CHECK_FEVER" is how often that may happen; 0 switches the watch off.
namespace TapWatch {

void SetClickPosition(Vec2 screenPosition);
// Judges the taps since the last check, and reports a finding to the server.
void Check();

}  // namespace TapWatch
