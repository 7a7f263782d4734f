#pragma once
#include <string>
#include <string_view>

// Text to the Base64 of its gzip form, and back. Failures throw GameError.
namespace Core::Zlib {

// What UnZip gives at most: a few hostile kilobytes must not fill the memory.
constexpr size_t maxUnzippedSize = size_t{256} << 20;

std::string Zip(std::string_view text);
std::string UnZip(std::string_view base64Text);

}  // namespace Core::Zlib

namespace Zlib = Core::Zlib;
