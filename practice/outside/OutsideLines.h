#pragma once

#include <functional>

class Journey;
class JourneyLine;

namespace Practice {

class Outside;

// Plays the words that follow `outside` in a journey, or the option --outside (docs/platform.md).
void TellOutside(Outside& outside, const JourneyLine& line);

// Teaches a journey `outside ...`, `expect called ...` and the values charges, notices and noticesShown.
void TeachOutsideLines(Journey& journey, std::function<Outside&()> outside);

}  // namespace Practice
