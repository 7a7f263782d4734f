/*
 * Compares the screen with a picture kept in a PNG file. The captured screen is shrunk by
 * averaging square cells, then compared cell by cell with the file, which holds the shrunk form. A
 * few differing cells are let pass; beyond that the finding says how many differ and where the
 * first one is.
 */
#include "engine/journey/PictureCheck.h"

#include <cstdlib>
#include <filesystem>

#include "engine/base/Text.h"
#include "engine/draw/Display.h"
#include "engine/draw/atlas/Png.h"

namespace {
constexpr int CELL = 4;          // so many pixels each way become one
constexpr int SAME_WITHIN = 20;  // of 255, in each channel
constexpr int MOST_ODD_CELLS = 6;

Bitmap Shrunk(const Bitmap& screen) {
    Bitmap small(screen.width / CELL, screen.height / CELL);
    for (int y = 0; y < small.height; ++y) {
        for (int x = 0; x < small.width; ++x) {
            int r = 0, g = 0, b = 0;
            for (int i = 0; i < CELL * CELL; ++i) {
                // Goes through the cell row by row: i = 5 is column 1, row 1.
                const Pixel pixel = screen.At(x * CELL + i % CELL, y * CELL + i / CELL);
                r += pixel.r;
                g += pixel.g;
                b += pixel.b;
            }
            small.At(x, y) = {uint8_t(r / (CELL * CELL)), uint8_t(g / (CELL * CELL)), uint8_t(b / (CELL * CELL)), 255};
        }
    }
    return small;
}

bool Differ(Pixel one, Pixel other) {
    return std::max({std::abs(one.r - other.r), std::abs(one.g - other.g), std::abs(one.b - other.b)}) > SAME_WITHIN;
}
}  // namespace

Finding LooksLike(const std::string& file) {
    const Bitmap seen = Shrunk(Display::Capture());
    // A missing picture is saved before it is read; an existing one is not overwritten.
    if (std::getenv("RECORD_PICTURES") && !std::filesystem::exists(file)) seen.SavePng(file);
    const Bitmap kept = ReadPng(file);
    // The loop below uses one index for both pictures, so their sizes must agree.
    if (kept.width != seen.width || kept.height != seen.height) return {false, "the screen has another size"};

    std::vector<int> odd;
    for (int i = 0; i < std::ssize(seen.pixels); ++i)
        if (Differ(seen.pixels[i], kept.pixels[i])) odd.push_back(i);
    if (std::ssize(odd) <= MOST_ODD_CELLS) return {true, "it looks the same"};
    // Turns a cell index back into screen pixels: with 100 cells a row, cell 205 is at 20, 8.
    return {false, Text::Format("{0} places differ, the first at {1}, {2} from the upper left", odd.size(),
                                odd.front() % seen.width * CELL, odd.front() / seen.width * CELL)};
}
