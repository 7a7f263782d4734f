#pragma once

#include "engine/journey/Journey.h"

// Whether the screen looks like a picture that was kept of it at a quarter of its size: small enough that the smoothing
// of edges does not count, large enough that a missing icon or another word does.
Finding LooksLike(const std::string& file);
