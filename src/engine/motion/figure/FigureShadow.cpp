/*
 * Shades the ground under a figure: a white oval picture, fetched at the first draw, is tinted and
 * stretched to the radii asked for.
 */
#include "engine/motion/figure/FigureShadow.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"

namespace {

constexpr Vec2 MIDDLE{64, 16}, RADIUS{62, 14};
constexpr const char* OVAL = R"(<svg xmlns="http://www.w3.org/2000/svg" width="128" height="32" viewBox="0 0 128 32">)"
                             R"(<ellipse cx="64" cy="16" rx="62" ry="14" fill="#FFFFFF"/></svg>)";

}  // namespace

DESCRIBE(FigureShadow) {
    FIELD(tint, radius);
}

void FigureShadow::Draw(Canvas& canvas, const Affine& place, float strength) {
    if (!oval) oval = &Pictures::FromSvg("figure shadow", OVAL);
    // Applied from the right: the oval's middle moves to the origin, then its radii of 62 and 14
    // become `radius`.
    const Affine toNode = Affine::Stretch({radius.x / RADIUS.x, radius.y / RADIUS.y}) * Affine::Shift(-MIDDLE);
    canvas.Draw(*oval, place * toNode, tint.WithAlpha(tint.a * strength));
}
