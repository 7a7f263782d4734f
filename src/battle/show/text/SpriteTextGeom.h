#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

class SpriteText;

// What a SpriteText must work out anew.
enum SpriteTextFlags { UpdateNone = 0, UpdateGeom = 1, UpdateColor = 2, UpdateBuffer = 4 };

// Builds the quads of one SpriteText, and no more of them than its changes ask for.
class SpriteTextGeom {
public:
    bool NeedUpdate() const { return flags != UpdateNone; }
    void SetChanged(SpriteTextFlags changed) { flags |= changed; }

    // Without markup, as of the last Recalc.
    std::string DisplayedText() const;

    void Recalc(SpriteText& text);

private:
    struct Shade {
        Color top, bottom;
    };
    struct Line {
        size_t firstVertex, endVertex;
        float width;
    };

    void ReadText(const SpriteText& text);
    size_t ReadMarkup(std::u32string_view rest);
    void LayOut(SpriteText& text);
    void PushLine(SpriteText& text, std::u32string_view line);
    void Place(SpriteText& text) const;
    void ApplyColor(SpriteText& text) const;

    int flags = UpdateBuffer;
    std::u32string displayed;
    std::vector<std::optional<Shade>> marked;  // for each displayed sign, what markup gave it
    std::vector<size_t> signOfQuad;
    std::vector<Line> lines;
    int slots = 0;  // how much of the capacity is used
    Vec2 size;      // of the block, in font pixels
};
