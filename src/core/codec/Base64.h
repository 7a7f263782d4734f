#pragma once
#include <string>
#include <string_view>

// Standard Base64 with "=" fill and without line breaks. Bytes travel in std::string.
namespace Core::Base64 {

std::string Encode(std::string_view bytes);
std::string Decode(std::string_view text);  // skips white space; throws GameError on anything else that is no Base64

}  // namespace Core::Base64

namespace Base64 = Core::Base64;
