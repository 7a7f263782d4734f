/*
 * Reads PNG and JPEG data through SDL_image, either to write it again as a PNG in memory or to get
 * its pixels. Both ways end in an exception when there is no picture, so callers never get an
 * empty result for a bad file.
 */
#include "engine/draw/atlas/Png.h"

#include <memory>

#include <SDL_image.h>

#include "engine/base/Error.h"
#include "engine/draw/atlas/Bitmap.h"

std::string ConvertToPng(std::span<const uint8_t> file) {
    using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;
    // The streams close themselves at the end of the scope; the zeros passed to SDL_image below
    // keep it from closing them too.
    const Stream in(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    // Both tests put the stream back where it was, so the loading starts at the first byte.
    const bool known = in && (IMG_isPNG(in.get()) || IMG_isJPG(in.get()));
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(known ? IMG_Load_RW(in.get(), 0) : nullptr,
                                                                           SDL_FreeSurface);
    if (!picture) throw GameError("The picture is no PNG or JPEG");

    // More than the picture needs when nothing of it can be compressed.
    std::string png((picture->w * size_t{5} + 16) * picture->h + 4096, '\0');
    const Stream out(SDL_RWFromMem(png.data(), static_cast<int>(png.size())), SDL_RWclose);
    if (!out || IMG_SavePNG_RW(picture.get(), out.get(), 0) != 0) throw GameError(SDL_GetError());
    // The place in the stream is the number of bytes written; the rest of the estimate is cut off.
    png.resize(SDL_RWtell(out.get()));
    return png;
}

Bitmap ReadPng(const std::string& file) {
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(IMG_Load(file.c_str()), SDL_FreeSurface);
    Bitmap bitmap(picture ? picture->w : 0, picture ? picture->h : 0);
    if (!picture || SDL_ConvertPixels(picture->w, picture->h, picture->format->format, picture->pixels, picture->pitch,
                                      SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(), bitmap.width * 4) != 0)
        throw GameError("can't read " + file + ": " + SDL_GetError());
    return bitmap;
}
