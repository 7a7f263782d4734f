#pragma once

namespace Util {

// The ranking zone of the player's country; -100 when the country is not listed.
int GetGlobalZoneID();

}  // namespace Util
