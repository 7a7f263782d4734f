#pragma once

#include <cstdint>
#include <span>
#include <string>

struct Bitmap;

// The bytes of a PNG with the picture of a PNG or JPEG file. Throws when the file is neither.
std::string ConvertToPng(std::span<const uint8_t> file);

// Throws when the file holds no picture.
Bitmap ReadPng(const std::string& file);
