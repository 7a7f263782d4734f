#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

struct ResourceFile;

// Where and how strong one copy of an effect's picture is at a moment.
struct EffectPiece {
    int picture = 0;  // index into EffectData::pictures
    Vec2 place;       // of its pin
    Vec2 pin;         // as a share of the picture, from its upper left corner
    Vec2 scale;
    float degrees = 0;
    float alpha = 1;
    bool under = false;  // behind the figure
};

// What an effect does at a moment to the figure it plays on, about that figure's feet.
struct FigureInfluence {
    Vec2 shift;
    Vec2 scale{1, 1};
    float degrees = 0;
    Color colour;
    bool inFront = false;  // of all pieces
};

// An effect's timing text (docs/effects.md), read once and shared. Times are milliseconds; the space is that of the
// text: y points down, angles run clockwise, a figure's feet stand at FEET.
class EffectData : public Object {
public:
    static constexpr Vec2 MIDDLE{100, 100}, FEET{100, 189};
    // The length of a flight's way as it is written.
    static constexpr float WAY = 200;

    // A moment of a playing effect.
    struct Moment {
        double ms = 0;
        bool loop = false;
        double lastBirth = 1e300;  // copies that would begin later do not appear
        float reach = 1;           // times every distance from a line's centre
        float gravity = 1;         // times every fall
    };

    // By resource name ("fx/blade"). None when missing; a mistake in the text throws with its line.
    static Ref<EffectData> Find(std::string_view name);

    // Replaces `pieces` with what is to be seen, in drawing order.
    void PiecesAt(const Moment& moment, std::vector<EffectPiece>& pieces) const;
    FigureInfluence InfluenceAt(const Moment& moment) const;
    // Of a flight: how far along x the flying thing is.
    float HeadAt(const Moment& moment) const;

    float length = 0;
    float longestLife = 0;  // of any copy
    bool loop = false, flight = false;
    bool backdrop = false;  // what lies `under` passes behind all fighters
    bool hasUnder = false;  // some piece may lie behind the figure
    std::vector<const ResourceFile*> pictures;

private:
    enum class Way { LIN, IN, OUT, BOTH, BACK };
    using Values = std::vector<float>;

    struct Line {
        std::vector<int> pictures;  // none: the line moves the figure
        float start = 0, life = 0;
        Way way = Way::OUT;
        Values x, y, s, w, h, r, a, o;                    // run over a copy's life
        Values size, reach;                               // take turns among the copies
        Values n, every, step, c, turn, flat, fall, pin;  // plain numbers
        bool aim = false, under = false, flip = false, over = false;
        Color tint;

        float At(const Values& values, float age, float fallback) const;
        EffectPiece Piece(int copy, float age, const Moment& moment) const;
    };

    void ReadHead(const std::vector<std::string_view>& words);
    void ReadLine(const std::vector<std::string_view>& words, const ResourceFile& file);
    static void ReadWord(std::string_view word, Line& line);
    // The share of its life that a copy has behind it; none while it is not there.
    std::optional<float> Age(const Line& line, int copy, const Moment& moment) const;

    std::vector<Line> lines;
};
