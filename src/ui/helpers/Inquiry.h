#pragma once

#include <string>
#include <string_view>

namespace Util {

// Opens a mail to the support, with the facts of account and device and the enciphered log. A failure is only logged.
void InitInquiry();

// Percent-encoded; a space becomes "%20".
std::string EscapeURL(std::string_view text);

}  // namespace Util
