/*
 * Makes pixels from SVG texts, keeps them as runs, finds and copies the part that shows, and
 * writes PNG files. A bitmap holds its picture in `pixels` or, after Pack(), in `packed`; width
 * and height stay the same. Inked(), Part() and SavePng() read `pixels` directly, so they belong
 * before the packing; afterwards Unpacked() leads to the picture.
 */
#include "engine/draw/atlas/Bitmap.h"

#include "engine/base/Error.h"

#include <SDL.h>
#include <SDL_image.h>

namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

}  // namespace

Bitmap::Bitmap(int width, int height, Pixel ground)
    : width(width), height(height), pixels(static_cast<size_t>(width) * height, ground) {}

Bitmap Bitmap::FromSvg(const std::string& svg, int width, int height) {
    SDL_RWops* source = SDL_RWFromConstMem(svg.data(), static_cast<int>(svg.size()));
    if (!source) return {};
    const Surface drawn(IMG_LoadSizedSVG_RW(source, width, height), SDL_FreeSurface);
    SDL_RWclose(source);
    if (!drawn) return {};

    Bitmap bitmap(drawn->w, drawn->h);
    // RGBA32 means the bytes r, g, b, a in this order on every machine, which is how Pixel lays
    // them out.
    SDL_ConvertPixels(drawn->w, drawn->h, drawn->format->format, drawn->pixels, drawn->pitch, SDL_PIXELFORMAT_RGBA32,
                      bitmap.pixels.data(), bitmap.width * 4);
    return bitmap;
}

void Bitmap::Pack() {
    std::vector<Run> runs;
    // The exchange leaves `pixels` empty, so IsEmpty() is true from here on although there is a
    // picture.
    for (const Pixel& pixel : std::exchange(pixels, {})) {
        // A length is one byte: 600 equal pixels become runs of 255, 255 and 90.
        if (runs.empty() || runs.back().pixel != pixel || runs.back().length == 255) runs.push_back({pixel, 0});
        ++runs.back().length;
    }
    packed = std::make_shared<std::vector<Run>>(runs.begin(), runs.end());
}

const Pixel* Bitmap::Unpacked(std::vector<Pixel>& room) const {
    if (!packed) return pixels.data();
    // The room only grows, so it may be larger than this picture. The result points into it and
    // holds until the room is used again.
    room.resize(std::max(room.size(), static_cast<size_t>(width) * height));
    Pixel* to = room.data();
    for (const Run& run : *packed) to = std::fill_n(to, run.length, run.pixel);
    return room.data();
}

PixelArea Bitmap::Inked() const {
    int left = width, top = height, right = -1, bottom = -1;
    for (int y = 0; y < height; ++y) {
        int first = 0, last = width - 1;
        while (first < width && At(first, y).a == 0) ++first;
        // A blank row must be left here, since the search from the right stops only at a pixel
        // that shows.
        if (first == width) continue;
        while (At(last, y).a == 0) --last;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y;
    }
    if (right < 0) return {};

    // With ink in columns 3 to 5 of 10, left becomes 2 and the width min(7, 10) - 2 = 5: columns 2
    // to 6.
    left = std::max(left - 1, 0);
    top = std::max(top - 1, 0);
    return {left, top, std::min(right + 2, width) - left, std::min(bottom + 2, height) - top};
}

Bitmap Bitmap::Part(PixelArea area) const {
    Bitmap part(area.width, area.height);
    // Columns of the part from left up to right come from the bitmap. For x = -1 and width 12 on a
    // bitmap 10 wide they are 1 and 11, so columns 0 and 11 repeat the border.
    const int left = std::clamp(-area.x, 0, area.width), right = std::clamp(width - area.x, left, area.width);
    for (int y = 0; y < area.height; ++y) {
        const Pixel* from = pixels.data() + static_cast<size_t>(std::clamp(area.y + y, 0, height - 1)) * width;
        Pixel* to = part.pixels.data() + static_cast<size_t>(y) * area.width;
        std::fill(to, to + left, from[0]);
        if (right > left) std::copy(from + (area.x + left), from + (area.x + right), to + left);
        std::fill(to + right, to + area.width, from[width - 1]);
    }
    return part;
}

void Bitmap::SavePng(const std::string& file) const {
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(pixels.data()), width, height, 32,
                                                             width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
        throw GameError("can't write " + file + ": " + SDL_GetError());
}
