#pragma once

#include <span>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/Picture.h"
#include "engine/draw/atlas/Batches.h"

// A corner of a triangle. Its place on the picture counts from the lower left, 0 to 1; beyond that the picture repeats.
struct MeshVertex {
    Vec2 at;
    Vec2 uv;
    Color colour;
};

// How a picture is laid on a box.
struct Brush {
    Color top, bottom;  // multiplied in, running from one end of the box to the other
    bool grey = false;
};

// What a renderer draws on, in the space of its node. The canvas brings in the renderer's colour and fill, the alpha of
// the nodes above and the panel's clip, picks the picture's resolution, and batches the triangles.
class Canvas {
public:
    // How the next renderer stands on the screen.
    struct Stance {
        Affine toScreen;
        Color tint;
        Color fill{1, 1, 1, 0};  // its alpha is the strength
        float sharpness = 1;     // pixels to a unit that pictures are made for
        bool steady = true;      // its scale is at rest, so it is worth pictures of the exact size
        bool snaps = false;      // it stands still and upright in the interface, so it belongs on whole pixels
    };

    // The whole picture. `place` takes the picture's own units (from its upper left, y down) to the node's space.
    void Draw(const Picture& picture, const Affine& place, Color tint = {}, bool grey = false);

    // Whether there is something to draw for it already. If not, it has been ordered.
    bool Holds(const Picture& picture, const Affine& place) const;

    // A part of a picture (its own units, y down), stretched over a box. `zoom` is the size in which the picture as a
    // whole is meant to be seen, so that all parts are taken from one cut.
    void DrawPart(const Picture& picture, const Rect& part, const Rect& box, float zoom, const Brush& brush = {});

    // Three indices a triangle. Without a picture they are plain colour.
    void Triangles(const Picture* picture, std::span<const MeshVertex> vertices, std::span<const int> indices,
                   bool grey = false);

    // A box of plain colour.
    void Fill(const Rect& box, Color colour);

    // Pixels that are on the atlas already: glyphs.
    void Quad(const Spot& spot, const Rect& box, Color top, Color bottom);

    // All that was drawn before the first backdrop of the frame, blurred. Nothing unless a Blur is on.
    void Backdrop(const Rect& box, float opacity);

    // Shifts what follows by less than a pixel, so that this point lies between pixels; only while it stands still.
    void Snap(Vec2 point);

    // Moves the origin of what follows.
    void Transform(const Affine& by) { stance.toScreen = stance.toScreen * by; }

    // Takes the renderer's own colour back out and leaves its alpha, for those who colour each corner themselves.
    void Untint() { stance.tint = Color().WithAlpha(stance.tint.a); }

    // Whether anything within a box would be seen, for those who can save work.
    bool Shows(const Rect& box) const { return batches.Shows(stance.toScreen * box); }

    float Opacity() const { return stance.tint.a; }
    float Sharpness() const { return stance.sharpness; }

    // The power of two at which something is made that is shown `zoom` times its size and may be growing or shrinking.
    static float ZoomStep(float zoom);

    // One zoom for a picture that a box stretches unevenly: the larger, unless that would be a waste.
    static float ZoomOf(const Picture& picture, const Rect& box);

    // For the draw list: a new frame, then each renderer's stance and clip.
    void Begin(Vec2 screenSize, bool blurs);
    void Enter(const Stance& next, const Clip* clip);
    const Batches& Result() const { return batches; }

private:
    Picture::Wish WishAt(const Affine& place) const;
    // Calls `draw(cut, tint, isFill)` for the picture, and again for its white twin when there is a fill.
    template <class Pass>
    void WithFill(const Picture& picture, Picture::Wish wish, bool grey, Pass draw);
    void Emit(const Spot& spot, const Affine& toScreen, const Rect& box, Color top, Color bottom);
    void EmitRepeating(const Picture& picture, const Picture::Cut& cut, std::span<const Polygon::Corner> triangle);

    Stance stance;
    Batches batches;
    bool blurring = false;
};
