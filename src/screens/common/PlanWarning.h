#pragma once

#include <string>

// For what ends with the run: that a planned return will end it. Empty without a plan.
std::string PlanWarning();
