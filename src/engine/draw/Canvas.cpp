/*
 * Turns pictures, meshes, plain boxes and glyphs into textured corners and collects them in
 * batches. Begin clears these for a frame, then Enter sets the stance and clip that the following
 * calls draw with. Calls with a picture go through WithFill, which chooses the cut and calls back
 * for the picture and, if there is a fill, for its white twin. Emit lays such a cut on a box, and
 * EmitRepeating on a triangle.
 */
#include "engine/draw/Canvas.h"

#include "engine/base/Service.h"
#include "engine/draw/Screen.h"
#include "engine/draw/atlas/Atlas.h"

namespace {

using Corner = Polygon::Corner;

constexpr float MOST_REPEATS = 64;  // of a picture along one triangle

Vec2 ShareOf(const Rect& box, Vec2 point) {
    return {(point.x - box.min.x) / (box.max.x - box.min.x), (point.y - box.min.y) / (box.max.y - box.min.y)};
}

// From the picture's units to the sheet's coordinates. A point outside the cut's bounds would land
// beside the picture on the sheet, so callers cut their shapes to the bounds first.
Vec2 OnSheet(const Picture::Cut& cut, Vec2 picturePoint) {
    return cut.spot.from + (cut.spot.to - cut.spot.from) * ShareOf(cut.bounds, picturePoint);
}

// How large the screen shows a mesh's picture, in pixels to its unit, judged by the first triangle that runs across it.
// Of a picture that is stretched one way the other one counts, unless that is less than half.
float MeshScale(const Picture& picture, const Affine& toScreen, std::span<const MeshVertex> vertices,
                std::span<const int> indices) {
    float less = 0, more = 0;
    // Stops after the first triangle with an edge that has length on the picture. Scales of 3 and
    // 2 give 2, but 3 and 1 give 1.5; if no edge has length the result is 0.
    for (size_t first = 0; first + 3 <= indices.size() && more == 0; first += 3) {
        for (const size_t i : {first, first + 1}) {
            const MeshVertex &a = vertices[indices[i]], &b = vertices[indices[i + 1]];
            const float onPicture = ((b.uv - a.uv) * picture.Size()).Length();
            if (!(onPicture > 0)) continue;
            const float scale = toScreen.Direction(b.at - a.at).Length() / onPicture;
            less = more > 0 ? std::min(less, scale) : scale;
            more = std::max(more, scale);
        }
    }
    return std::max(less, more / 2);
}

}  // namespace

float Canvas::ZoomStep(float zoom) {
    int exponent = 0;
    // frexp finds the power of two just above 0.87 of the zoom. So 1.1 still gives 1 and 1.2 gives
    // 2: a picture may be enlarged by some 15 percent before the next step is taken.
    std::frexp(zoom * 0.87f, &exponent);
    return std::ldexp(1.0f, exponent);
}

float Canvas::ZoomOf(const Picture& picture, const Rect& box) {
    const auto [less, more] =
        std::minmax({std::abs(box.Size().x) / picture.Size().x, std::abs(box.Size().y) / picture.Size().y});
    // A picture of 10 by 10 on a box of 30 by 20 gets 3. On one of 100 by 20 it gets 8 instead of
    // 10, four times the lesser scale.
    return std::min(more, 4 * less);
}

void Canvas::Begin(Vec2 screenSize, bool blurs) {
    blurring = blurs;
    batches.Clear(screenSize);
}

void Canvas::Enter(const Stance& next, const Clip* clip) {
    stance = next;
    batches.SetClip(clip);
}

void Canvas::Snap(Vec2 point) {
    if (!stance.snaps) return;
    const Vec2 at = stance.toScreen * point;
    // Moves the point to the nearest border between pixels: 10.4 goes to 10 and 10.6 to 11. With
    // 0.51 a point that rounding errors put just under the half still goes up. The shift stays in
    // the stance until the next Enter.
    stance.toScreen.origin += Vec2(std::floor(at.x + 0.51f), std::floor(at.y + 0.51f)) - at;
}

template <class Pass>
void Canvas::WithFill(const Picture& picture, Picture::Wish wish, bool grey, Pass draw) {
    // Written so that NaN fails too: a renderer squeezed to nothing or with a broken transform
    // draws nothing and asks for no cut.
    if (!(wish.scale > 0 && std::isfinite(wish.scale * wish.spare))) return;
    draw(picture.CutFor(wish, grey ? Twin::GREY : Twin::NONE), stance.tint, false);
    if (!(stance.fill.a > 0)) return;

    // Brighter than white it is light: it is added, and leaves the other colours as they are.
    const Color fill = stance.fill;
    batches.adds = std::max({fill.r, fill.g, fill.b}) > 1;
    // When adding, the strength goes into the colour: a fill of 2, 1, 1 at strength 0.5 is laid as
    // 1, 0.5, 0.5 with alpha 1. The tint's alpha then fades it along with the picture.
    const Color laid = batches.adds ? (fill * fill.a).WithAlpha(1) : fill;
    draw(picture.CutFor(wish, Twin::WHITE), laid.WithAlpha(laid.a * stance.tint.a), true);
    // The mode belongs to the batches, so it must be taken back or all that follows would be added
    // as light too.
    batches.adds = false;
}

Picture::Wish Canvas::WishAt(const Affine& place) const {
    // The longer axis decides, so that an uneven stretch stays sharp. At a zoom of 3 the step is 4
    // and the last value 4/3, which takes the scale back up to the power of two.
    const float zoom = std::max(place.xAxis.Length(), place.yAxis.Length());
    return {stance.sharpness * zoom, false, ZoomStep(zoom) / zoom};
}

bool Canvas::Holds(const Picture& picture, const Affine& place) const {
    const Picture::Wish wish = WishAt(place);
    // What has no size is not drawn, so there is nothing to wait for. Otherwise only a sharp cut
    // without a sheet counts as missing.
    if (!(wish.scale > 0)) return true;
    const Picture::Cut& cut = picture.CutFor(wish, Twin::NONE);
    return cut.spot.sheet || !cut.sharp;
}

void Canvas::Draw(const Picture& picture, const Affine& place, Color tint, bool grey) {
    const Affine toScreen = stance.toScreen * place;
    if (!(tint.a > 0)) return;
    WithFill(picture, WishAt(place), grey, [&](const Picture::Cut& cut, Color colour, bool isFill) {
        // The fill takes just the alpha of the tint, or the tint would discolour it.
        colour = colour * (isFill ? Color().WithAlpha(tint.a) : tint);
        // Picture units run down and Emit expects up. With the ends swapped, the picture's lower
        // edge meets the box's lower corners.
        const Rect upsideDown{{cut.bounds.min.x, cut.bounds.max.y}, {cut.bounds.max.x, cut.bounds.min.y}};
        Emit(cut.spot, toScreen, upsideDown, colour, colour);
    });
}

void Canvas::DrawPart(const Picture& picture, const Rect& part, const Rect& box, float zoom, const Brush& brush) {
    if (part.IsEmpty() || !Shows(box)) return;
    WithFill(picture, {stance.sharpness * zoom, stance.steady}, brush.grey,
             [&](const Picture::Cut& cut, Color colour, bool isFill) {
                 // The cut holds the inked area only, so the box shrinks with it: if ink starts at
                 // 2 of a part 10 wide, a box of 100 is filled from 20 on.
                 const Rect inked = part.Intersection(cut.bounds);
                 if (inked.IsEmpty()) return;
                 const Vec2 from = ShareOf(part, inked.min), to = ShareOf(part, inked.max), size = box.Size();
                 // The colours are taken where the ink begins and ends within the part, so
                 // trimming does not squeeze the run from top to bottom.
                 const auto shade = [&](float down) {
                     const Color own = brush.top + (brush.bottom - brush.top) * down;
                     return colour * (isFill ? Color().WithAlpha(own.a) : own);
                 };
                 Emit({cut.spot.sheet, OnSheet(cut, inked.min), OnSheet(cut, inked.max)}, stance.toScreen,
                      {box.min + size * Vec2(from.x, 1 - to.y), box.min + size * Vec2(to.x, 1 - from.y)}, shade(from.y),
                      shade(to.y));
             });
}

void Canvas::Triangles(const Picture* picture, std::span<const MeshVertex> vertices, std::span<const int> indices,
                       bool grey) {
    const auto isVertex = [&](int index) { return index >= 0 && static_cast<size_t>(index) < vertices.size(); };
    // One index out of range drops the whole mesh, before a vertex is read.
    if (!std::ranges::all_of(indices, isVertex)) return;

    const auto each = [&](Color tint, bool isFill, auto emit) {
        for (size_t first = 0; first + 3 <= indices.size(); first += 3) {
            std::array<Corner, 3> triangle;
            for (size_t i = 0; i < 3; ++i) {
                const auto& [at, uv, colour] = vertices[indices[first + i]];
                triangle[i] = {stance.toScreen * at, uv, tint * (isFill ? Color().WithAlpha(colour.a) : colour)};
            }
            emit(triangle);
        }
    };
    if (!picture) {
        const Spot white = Service<Atlas>().White();
        return each(stance.tint, false, [&](std::array<Corner, 3>& triangle) {
            // All corners point at the same white spot, so that the vertex colours alone are seen.
            for (Corner& corner : triangle) corner.uv = white.from;
            batches.Add(white.sheet, triangle);
        });
    }
    const float scale = MeshScale(*picture, stance.toScreen, vertices, indices), unit = Screen::PixelsPerUnit();
    // A scale in motion is rounded to a step: from 1.2 to 2.2 times the unit the same cut, for 2,
    // is asked for.
    WithFill(*picture, {stance.steady ? scale : unit * ZoomStep(scale / unit)}, grey,
             [&](const Picture::Cut& cut, Color tint, bool isFill) {
                 each(tint, isFill, [&](std::span<const Corner> triangle) { EmitRepeating(*picture, cut, triangle); });
             });
}

void Canvas::Fill(const Rect& box, Color colour) {
    Quad(Service<Atlas>().White(), box, colour, colour);
}

void Canvas::Quad(const Spot& spot, const Rect& box, Color top, Color bottom) {
    Emit(spot, stance.toScreen, box, top * stance.tint, bottom * stance.tint);
}

void Canvas::Backdrop(const Rect& box, float opacity) {
    const Rect shown = stance.toScreen * box, screen{{}, batches.ScreenSize()}, within = shown.Intersection(screen);
    if (!blurring || within.IsEmpty()) return;
    const Vec2 low = ShareOf(screen, within.min), high = ShareOf(screen, within.max);
    const Color colour = Color().WithAlpha(opacity);
    // The box is in pixels already, so the transform is the identity. The blurred picture counts
    // from its upper edge, hence the turned y.
    Emit({Batches::BACKDROP, {low.x, 1 - high.y}, {high.x, 1 - low.y}}, {}, within, colour, colour);
}

void Canvas::Emit(const Spot& spot, const Affine& toScreen, const Rect& box, Color top, Color bottom) {
    if (!spot.sheet) return;
    const Vec2 corner = toScreen * box.min;
    // Built from the axes, the box becomes a proper parallelogram when its node is turned or
    // skewed.
    const Vec2 across = toScreen.xAxis * (box.max.x - box.min.x), up = toScreen.yAxis * (box.max.y - box.min.y);
    const Corner corners[] = {{corner, {spot.from.x, spot.to.y}, bottom},
                              {corner + up, spot.from, top},
                              {corner + up + across, {spot.to.x, spot.from.y}, top},
                              {corner + across, spot.to, bottom}};
    batches.Add(spot.sheet, corners);
}

// The triangle is cut at the picture's seams and at its trimmed border, since the atlas holds one inked copy only.
void Canvas::EmitRepeating(const Picture& picture, const Picture::Cut& cut, std::span<const Corner> triangle) {
    if (!cut.spot.sheet) return;
    Polygon whole;
    // Turns y to count from the upper edge, as the cut's bounds do.
    for (const Corner& corner : triangle) whole.Add({corner.at, {corner.uv.x, 1 - corner.uv.y}, corner.colour});
    const Rect reach = whole.Bounds(&Corner::uv);
    // Limits the copies that one triangle can cause; a NaN on the picture fails the test as well.
    if (!(reach.Size().Length() <= MOST_REPEATS) || !batches.Shows(whole.Bounds(&Corner::at))) return;

    const Vec2 size = picture.Size(), first(std::floor(reach.min.x), std::floor(reach.min.y));
    const Rect inked{ShareOf({{}, size}, cut.bounds.min), ShareOf({{}, size}, cut.bounds.max)};
    // A reach from 0.5 to 2.5 takes copies 0, 1 and 2. The first is always tried, even when the
    // triangle has no extent on the picture.
    for (float row = 0; row == 0 || row < reach.max.y - first.y; ++row) {
        for (float column = 0; column == 0 || column < reach.max.x - first.x; ++column) {
            const Vec2 copy = first + Vec2(column, row);
            Polygon part = whole.Inside({inked.min + copy, inked.max + copy}, &Corner::uv);
            // Back into the single picture: 1.25 in copy 1 becomes 0.25, which on a picture 80
            // wide is 20.
            for (Corner& corner : part.Corners()) corner.uv = OnSheet(cut, (corner.uv - copy) * size);
            batches.Add(cut.spot.sheet, part.Corners());
        }
    }
}
