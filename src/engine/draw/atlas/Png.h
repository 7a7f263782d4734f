#pragma once

#include <cstdint>
#include <span>
#include <string>

// The bytes of a PNG with the picture of a PNG or JPEG file. Throws when the file is neither.
std::string ConvertToPng(std::span<const uint8_t> file);
