#pragma once

#include <string_view>

#include "engine/content/loader/Blueprint.h"

// Reads one of the attributes that all nodes have. False when there is none of that name; throws on a bad value.
bool ReadNodeAttribute(Blueprint::NodePlan& plan, std::string_view name, std::string_view text);
