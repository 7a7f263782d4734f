#pragma once

#include <string>

#include "engine/journey/Journey.h"

// Whether the player sees all that stands in the server's account, given as its JSON. Names the first difference.
Finding ShowsAccount(const std::string& stored);
