#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/atlas/Bitmap.h"

// Where a clipping panel lets its contents show, in screen points.
struct Clip {
    Rect box;      // of all clipping panels around, together
    Rect softBox;  // of the nearest one with a soft border
    Vec2 soft;     // how wide that border is
};

// A convex polygon on the screen that can be cut.
struct Polygon {
    struct Corner {
        Vec2 at, uv;
        Color colour;
    };

    void Add(const Corner& corner) { corners[count++] = corner; }
    std::span<Corner> Corners() { return {corners.data(), count}; }
    std::span<const Corner> Corners() const { return {corners.data(), count}; }

    // The box around its places (&Corner::at) or its texture coordinates (&Corner::uv), and its part inside a box.
    Rect Bounds(Vec2 Corner::*of) const;
    Polygon Inside(const Rect& box, Vec2 Corner::*of) const;

    std::array<Corner, 20> corners;
    size_t count = 0;
};

// The triangles of one frame, clipped and in order, in runs that share a sheet: one draw call each.
class Batches {
public:
    static constexpr int BACKDROP = -1;  // as a sheet: the blurred picture of the batches before

    // In pixels from the upper left, as the display wants it.
    struct Vertex {
        Vec2 at;
        Pixel colour;
        Vec2 uv;
    };
    struct Batch {
        int sheet = 0;
        int firstVertex = 0, vertexCount = 0;
        int firstIndex = 0, indexCount = 0;  // the indices count from the first vertex
        bool adds = false;
    };

    void Clear(Vec2 screenSize);
    void SetClip(const Clip* next) { clip = next; }
    Vec2 ScreenSize() const { return screen.max; }

    // Corners in screen points, in order around a convex shape.
    void Add(int sheet, std::span<const Polygon::Corner> corners);

    // Whether anything within that box would be seen.
    bool Shows(const Rect& box) const;

    bool adds = false;  // what comes is added to the light below it

    std::vector<Vertex> vertices;
    std::vector<int> indices;
    std::vector<Batch> runs;

private:
    void AddSoftened(int sheet, const Polygon& polygon);
    void Append(int sheet, std::span<const Polygon::Corner> corners);

    Rect screen;
    const Clip* clip = nullptr;
};
