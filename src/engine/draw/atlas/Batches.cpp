/*
 * Gathers polygons as vertices and indices, in runs that share one sheet and one value of `adds`.
 * Add skips what can't be seen, passes on what lies wholly inside the clip and cuts the rest;
 * where the clip has soft edges, AddSoftened splits the polygon and fades its corners. Everything
 * ends in Append, which extends only the latest run, so the order of drawing is kept.
 */
#include "engine/draw/atlas/Batches.h"

namespace {

using Corner = Polygon::Corner;

Rect BoundsOf(std::span<const Corner> corners, Vec2 Corner::*of) {
    // Needs at least one corner; the callers check that.
    Rect box{corners[0].*of, corners[0].*of};
    for (const Corner& corner : corners.subspan(1)) {
        const Vec2 point = corner.*of;
        box = {{std::min(box.min.x, point.x), std::min(box.min.y, point.y)},
               {std::max(box.max.x, point.x), std::max(box.max.y, point.y)}};
    }
    return box;
}

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.max.x && a.max.x > b.min.x && a.min.y < b.max.y && a.max.y > b.min.y;
}

bool Holds(const Rect& outer, const Rect& inner) {
    return outer.Contains(inner.min) && outer.Contains(inner.max);
}

// The part of a polygon on one side of an upright or level line.
Polygon Cut(const Polygon& whole, Vec2 Corner::*of, int axis, float line, float side) {
    Polygon part;
    // A round adds up to two corners, so the loop stops while there is still room for both.
    for (size_t i = 0; i < whole.count && part.count + 2 <= part.corners.size(); ++i) {
        const Corner &a = whole.corners[i], &b = whole.corners[(i + 1) % whole.count];
        const float inA = ((a.*of)[axis] - line) * side, inB = ((b.*of)[axis] - line) * side;
        if (inA >= 0) part.Add(a);
        // A corner on the line gives 0 and was added already, so it isn't added twice. For a line
        // at 10 between corners at 4 and 16, t is -6 / -12 = 0.5.
        if (inA * inB >= 0) continue;
        const float t = inA / (inA - inB);
        part.Add({a.at + (b.at - a.at) * t, a.uv + (b.uv - a.uv) * t, a.colour + (b.colour - a.colour) * t});
    }
    return part;
}

// Also what is no number ends up within 0 to 1: the display refuses a whole batch for one coordinate outside.
float Share(float value) {
    return value > 0 ? (value < 1 ? value : 1) : 0;
}

uint8_t Byte(float channel) {
    return static_cast<uint8_t>(Share(channel) * 255 + 0.5f);
}

}  // namespace

Rect Polygon::Bounds(Vec2 Corner::*of) const {
    return count ? BoundsOf(Corners(), of) : Rect{};
}

Polygon Polygon::Inside(const Rect& box, Vec2 Corner::*of) const {
    const Rect bounds = Bounds(of);
    Polygon part = *this;
    for (const int axis : {0, 1}) {
        // The bounds are those of the uncut polygon. Sides that don't reach past the box need no
        // cut.
        if (bounds.min[axis] < box.min[axis]) part = Cut(part, of, axis, box.min[axis], 1);
        if (bounds.max[axis] > box.max[axis]) part = Cut(part, of, axis, box.max[axis], -1);
    }
    return part;
}

void Batches::Clear(Vec2 screenSize) {
    vertices.clear();
    indices.clear();
    runs.clear();
    screen = {{}, screenSize};
    clip = nullptr;
}

bool Batches::Shows(const Rect& box) const {
    return Overlap(box, screen) && (!clip || Overlap(box, clip->box));
}

void Batches::Add(int sheet, std::span<const Corner> corners) {
    if (corners.size() < 3) return;
    const Rect bounds = BoundsOf(corners, &Corner::at);
    if (!Shows(bounds)) return;
    if (!clip) return Append(sheet, corners);

    // Inside this box the opacity is full, so a polygon that lies wholly in it is treated as if
    // the clip had hard edges.
    const Rect solid{clip->softBox.min + clip->soft, clip->softBox.max - clip->soft};
    const bool fades = clip->soft != Vec2() && !Holds(solid, bounds);
    if (!fades && Holds(clip->box, bounds)) return Append(sheet, corners);

    Polygon polygon;
    for (const Corner& corner : corners) polygon.Add(corner);
    polygon = polygon.Inside(clip->box, &Corner::at);
    if (fades)
        AddSoftened(sheet, polygon);
    else
        Append(sheet, polygon.Corners());
}

void Batches::AddSoftened(int sheet, const Polygon& polygon) {
    const Rect& box = clip->softBox;
    const Vec2 soft = clip->soft;
    // These lines make nine cells. Colours are blended between corners, so there must be corners
    // where a fade begins and ends; one polygon across the whole clip would miss them.
    const Vec2 lines[] = {box.min, box.min + soft, box.max - soft, box.max};
    const auto opacity = [&](Vec2 at, int axis) {
        // With a soft edge of 20, a corner 5 inside the box gets 0.25. An axis without a soft edge
        // doesn't fade, and its outer cells are empty.
        return soft[axis] > 0 ? Share(std::min(at[axis] - box.min[axis], box.max[axis] - at[axis]) / soft[axis]) : 1;
    };

    const Rect bounds = polygon.Bounds(&Corner::at);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect cell{{lines[column].x, lines[row].y}, {lines[column + 1].x, lines[row + 1].y}};
            if (cell.IsEmpty() || !Overlap(cell, bounds)) continue;
            Polygon part = polygon.Inside(cell, &Corner::at);
            for (Corner& corner : part.Corners()) corner.colour.a *= opacity(corner.at, 0) * opacity(corner.at, 1);
            Append(sheet, part.Corners());
        }
    }
}

void Batches::Append(int sheet, std::span<const Corner> corners) {
    const int count = static_cast<int>(corners.size());
    if (count < 3) return;
    if (runs.empty() || runs.back().sheet != sheet || runs.back().adds != adds)
        runs.push_back({sheet, static_cast<int>(vertices.size()), 0, static_cast<int>(indices.size()), 0, adds});

    Batch& run = runs.back();
    for (const auto& [at, uv, colour] : corners) {
        // Turns y round: it is measured from the top of the screen from here on.
        vertices.push_back({{at.x, screen.max.y - at.y},
                            {Byte(colour.r), Byte(colour.g), Byte(colour.b), Byte(colour.a)},
                            {Share(uv.x), Share(uv.y)}});
    }
    // A fan around the first corner, which needs a convex polygon: four corners give 0, 1, 2 and
    // 0, 2, 3. Indices count from the start of the run, so `vertexCount` may grow only afterwards.
    for (int i = 2; i < count; ++i) {
        for (const int corner : {0, i - 1, i}) indices.push_back(run.vertexCount + corner);
    }
    run.vertexCount += count;
    run.indexCount += 3 * (count - 2);
}
