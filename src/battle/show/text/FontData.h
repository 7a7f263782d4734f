#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"

// The records of a bitmap font, block by block as the usual text descriptions have them. Measures are font pixels.

struct FontInfo {
    std::string Face, Charset;
    int Size = 0;
    bool Bold = false, Italic = false, Unicode = true, Smooth = false;
    int StretchHeight = 0, SuperSampling = 0, Outline = 0;
    Rect Padding;
    Vec2 Spacing;  // added to every advance of the pen, and of a line
};

struct FontCommon {
    int LineHeight = 0, Base = 0;
    int ScaleW = 0, ScaleH = 0;  // of a page
    int Pages = 0;
    bool Packed = false;
    int AlphaChannel = 0, RedChannel = 0, GreenChannel = 0, BlueChannel = 0;
};

struct FontPage {
    int Id = 0;
    std::string File;
};

struct FontChar {
    std::string Description;
    char32_t Id = 0;
    int X = 0, Y = 0, Width = 0, Height = 0;
    int XOffset = 0, YOffset = 0;  // of its upper left corner from the pen, y down
    int XAdvance = 0;
    int Page = 0, Channel = 0;
    Rect Uv;  // in shares of its page, from the upper left
};

struct FontKerning {
    std::string Description;
    char32_t First = 0, Second = 0;
    int Amount = 0;
};

struct FontData {
    FontInfo Info;
    FontCommon Common;
    std::vector<FontPage> Pages;
    std::vector<FontChar> Chars;
    std::vector<FontKerning> Kernings;
};
