#pragma once

#include <string>
#include <string_view>

// Checks of what players type. A banned word is found anywhere in a text, in any letter case.
namespace Util {

bool CheckProhibitText(std::string_view text);
// The first banned word of the table that the text holds; empty when there is none.
std::string GetCheckProhibitText(std::string_view text);
// Stars in place of the banned words.
std::string CheckProhibitTextChange(std::string_view text);
// It holds white space or a sign that names may not have.
bool CheckSpecialText(std::string_view text);

}  // namespace Util
