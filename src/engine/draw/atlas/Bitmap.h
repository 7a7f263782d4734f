#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// A colour in four bytes; alpha is not multiplied in.
struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Pixel&) const = default;
};

// Whole pixels of a bitmap or a sheet; y counts from the top.
struct PixelArea {
    int x = 0, y = 0, width = 0, height = 0;
};

// Pixels in memory, row by row from the top.
struct Bitmap {
    struct Run {
        Pixel pixel;
        uint8_t length;
    };

    int width = 0, height = 0;
    std::vector<Pixel> pixels;
    std::shared_ptr<const std::vector<Run>> packed;

    Bitmap() = default;
    Bitmap(int width, int height, Pixel ground = {});

    // Draws an SVG text into at most so many pixels, keeping its shape. Empty when it can't be drawn.
    static Bitmap FromSvg(const std::string& svg, int width, int height);

    bool IsEmpty() const { return pixels.empty(); }
    Pixel& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    Pixel At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }

    // Keeps how often each pixel follows itself in their place: art in flat colours takes a tenth of the room then, and
    // copies share it. The pixels come back in `room`, if they were packed.
    void Pack();
    const Pixel* Unpacked(std::vector<Pixel>& room) const;

    // The smallest area that holds all that shows, and a clear line around it where there is room.
    PixelArea Inked() const;
    // A copy of an area. Where the area reaches beyond the bitmap, the border's pixels repeat.
    Bitmap Part(PixelArea area) const;
    // Throws when the file can't be written.
    void SavePng(const std::string& file) const;
};
