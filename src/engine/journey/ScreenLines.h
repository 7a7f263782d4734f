#pragma once

#include <string>

class Journey;

// Teaches a journey what a player does and sees: tap, hold, drag, type, back, focus; `expect node`, `expect text` and
// `expect latin`.
void AddScreenLines(Journey& journey);

// The sum of the numbers that the shown nodes of that path say: "x12" and "1,005" are 1017.
double SumOfNumbers(const std::string& path);
