#pragma once

#include <exception>
#include <string>
#include <string_view>

namespace Util {

// The text of a key in the player's language: from the text table, else the default (once the tables are loaded),
// else from the start-up texts that the application carries, else the key itself.
std::string UIText(std::string_view code, std::string_view defalutText = {});

// What the player reads of a failure: the text of its code, or a general one when no words were written for it.
std::string ErrorText(std::string_view code);
std::string ErrorText(const std::exception& error);

}  // namespace Util
