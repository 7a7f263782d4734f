#pragma once

#include <string_view>
#include <vector>

// Reading the short texts in which curves, keys and effects are written.
namespace Words {

// The parts between any of the separators, without empty ones.
std::vector<std::string_view> Of(std::string_view text, std::string_view separators = " \t\r\n");

// ".5", "-8", "+3". Throws on anything else.
float Number(std::string_view word);

std::vector<float> Numbers(std::string_view text, std::string_view separators = " \t\r\n");

}  // namespace Words
