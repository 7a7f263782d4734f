#pragma once
#include <string>
#include <string_view>

namespace Core::Md5 {

// The MD5 digest as 32 lower-case hexadecimal digits.
std::string Hex(std::string_view bytes);

}  // namespace Core::Md5

namespace Md5 = Core::Md5;
