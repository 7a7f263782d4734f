/*
 * Puts one picture on the box of a node. The setters that change the picture end in Show, which
 * replaces atlas, name and picture together, looks the variant up again and has the node measured
 * anew where its size depends on the picture. Draw packs canvas, picture, box, brush and fill into
 * a Laying and calls the one of its methods that suits the settings. A flip is a transform of the
 * canvas, so Draw turns the colours and the side of the fill round beforehand to keep them where
 * they were named.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/Error.h"
#include "engine/content/Look.h"
#include "engine/content/Resources.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Pictures.h"
#include "engine/scene/Node.h"

namespace {

using FillFrom = Sprite::FillFrom;

constexpr Vec2 SIZE_WITHOUT_PICTURE{64, 64};
constexpr float MOST_TILES = 4096;
constexpr int QUAD[] = {0, 1, 2, 0, 2, 3};

Sprite::Art ArtOf(const Picture* picture) {
    if (!picture) return {};
    const std::string& path = picture->Path();
    const size_t slash = path.rfind('/');
    // The path is cut at its last slash: "ui/icons/lock" gives the atlas "ui/icons", and a path
    // without a slash gives an empty one.
    return {slash == path.npos ? "" : path.substr(0, slash), std::string(picture->Name()), picture};
}

// One picture on one box, in the ways a sprite can lay it there.
struct Laying {
    // The brush for a part of the box.
    Brush BrushOf(const Rect& part) const {
        // The gradient runs over the whole box, so a part takes the colours at its own edges: in a
        // box from 0 to 100, a part from 50 to 75 gets 0.25 of the way to the bottom colour above
        // and 0.5 below.
        const auto at = [&](float y) {
            return brush.top + (brush.bottom - brush.top) * ((box.max.y - y) / box.Size().y);
        };
        return brush.top == brush.bottom ? brush : Brush{at(part.max.y), at(part.min.y), brush.grey};
    }

    // The part of the box that a straight fill covers, at least `least` large.
    Rect Filled(Vec2 least = {}) const {
        const int axis = from == FillFrom::TOP || from == FillFrom::BOTTOM;
        // The box itself is the upper limit: with a side of 100, a fill of 0.1 and a least of 24
        // the length is 24, but on a side of 20 it is 20. ROUND comes here only when full, where
        // the side makes no difference.
        const float whole = box.Size()[axis], length = std::min(whole, std::max(least[axis], whole * fill));
        Rect part = box;
        if (from == FillFrom::RIGHT || from == FillFrom::TOP)
            part.min[axis] = part.max[axis] - length;
        else
            part.max[axis] = part.min[axis] + length;
        return part;
    }

    // What lies within `shown` of a copy of the picture that covers `copy`.
    void DrawCopy(const Rect& copy, const Rect& shown) const {
        const Rect part = copy.Intersection(shown);
        if (part.IsEmpty()) return;
        const Vec2 units(picture.Size().x / copy.Size().x, picture.Size().y / copy.Size().y);
        // Box coordinates grow upwards and picture coordinates downwards, so y is measured from
        // the upper edge of the copy.
        const auto onPicture = [&](float x, float y) { return Vec2(x - copy.min.x, copy.max.y - y) * units; };
        canvas.DrawPart(picture, {onPicture(part.min.x, part.max.y), onPicture(part.max.x, part.min.y)}, part,
                        Canvas::ZoomOf(picture, copy), BrushOf(part));
    }

    void DrawTiled() const {
        const Vec2 tile = picture.Size();
        const Rect shown = Filled();
        // Rounded up, so a box 100 wide with tiles of 32 has 4 columns, and the last one is cut to
        // 4 by `shown`. Too many tiles draw nothing at all.
        const float columns = std::ceil(box.Size().x / tile.x), rows = std::ceil(box.Size().y / tile.y);
        if (columns * rows > MOST_TILES) return;
        for (float row = 0; row < rows; ++row) {
            for (float column = 0; column < columns; ++column) {
                const Vec2 corner(box.min.x + column * tile.x, box.max.y - (row + 1) * tile.y);
                DrawCopy({corner, corner + tile}, shown);
            }
        }
    }

    void DrawSliced(float corners) const {
        const Slice& cut = *picture.Slices();
        const Vec2 natural = picture.Size(), ends(cut.left + cut.right, cut.top + cut.bottom);
        const auto zoomFor = [&](Vec2 size) {
            // A scale that was set wins. Otherwise the corners follow the height, or shrink until
            // they fit but never grow: ends of 40 on a side of 20 give 0.5.
            if (corners > 0) return corners;
            return cut.fitHeight ? size.y / natural.y : std::min({1.0f, size.x / ends.x, size.y / ends.y});
        };
        // A small fill still leaves room for both ends, so that it looks like a short bar and not
        // like a cut one.
        const Rect shown = Filled(ends * zoomFor(box.Size()));
        const Vec2 size = shown.Size();
        const float zoom = zoomFor(size);

        // Corners that do not fit side by side are squeezed.
        const float wide = std::min(zoom, size.x / ends.x), high = std::min(zoom, size.y / ends.y);
        const float us[] = {0, cut.left, natural.x - cut.right, natural.x};
        const float vs[] = {0, cut.top, natural.y - cut.bottom, natural.y};
        const float xs[] = {shown.min.x, shown.min.x + cut.left * wide, shown.max.x - cut.right * wide, shown.max.x};
        const float ys[] = {shown.max.y, shown.max.y - cut.top * high, shown.min.y + cut.bottom * high, shown.min.y};
        for (int row = 0; row < 3; ++row) {
            for (int column = 0; column < 3; ++column) {
                const Rect cell{{xs[column], ys[row + 1]}, {xs[column + 1], ys[row]}};
                // Cells are empty where a cut is 0 or where the corners leave no middle.
                if (cell.IsEmpty()) continue;
                canvas.DrawPart(picture, {{us[column], vs[row]}, {us[column + 1], vs[row + 1]}}, cell, zoom,
                                BrushOf(cell));
            }
        }
    }

    // `share` is a place in the box from 0 to 1.
    MeshVertex Corner(Vec2 share, Vec2 uv) const {
        return {box.min + box.Size() * share, uv, brush.bottom + (brush.top - brush.bottom) * share.y};
    }

    // A slice of the box, clockwise from the top, an eighth at a time.
    void DrawRound() const {
        const auto rim = [&](float turn) {
            const Vec2 way(std::sin(turn * 360 * DEGREE), std::cos(turn * 360 * DEGREE));
            // Dividing by the longer component moves the point from a circle out to the edge of
            // the box: a turn of 0.125 gives (1, 1), the upper right corner.
            const Vec2 share = Vec2(0.5f, 0.5f) + way * (0.5f / std::max(std::abs(way.x), std::abs(way.y)));
            return Corner(share, share);
        };
        // Steps of an eighth meet every corner of the box, so the outer edge of a triangle stays
        // on one side. A fill of 0.3 draws two whole eighths and one from 0.25 to 0.3.
        for (float turn = 0; turn < fill; turn += 0.125f) {
            const MeshVertex slice[] = {Corner({0.5f, 0.5f}, {0.5f, 0.5f}), rim(turn),
                                        rim(std::min(turn + 0.125f, fill))};
            canvas.Triangles(&picture, slice, std::span(QUAD).first(3), brush.grey);
        }
    }

    void DrawShifted(Vec2 offset, Vec2 scale) const {
        const auto corner = [&](Vec2 share) { return Corner(share, offset + share * scale); };
        const MeshVertex quad[] = {corner({0, 0}), corner({0, 1}), corner({1, 1}), corner({1, 0})};
        canvas.Triangles(&picture, quad, QUAD, brush.grey);
    }

    Canvas& canvas;
    const Picture& picture;
    Rect box;
    Brush brush;
    float fill;
    FillFrom from;
};

// A mirrored sprite still fills from the side that was named.
FillFrom Mirrored(FillFrom from, Vec2 mirror) {
    // The canvas mirrors what is drawn, so a fill from the left has to be laid from the right to
    // end up on the left.
    switch (from) {
        case FillFrom::LEFT: return mirror.x < 0 ? FillFrom::RIGHT : from;
        case FillFrom::RIGHT: return mirror.x < 0 ? FillFrom::LEFT : from;
        case FillFrom::TOP: return mirror.y < 0 ? FillFrom::BOTTOM : from;
        case FillFrom::BOTTOM: return mirror.y < 0 ? FillFrom::TOP : from;
        default: return from;
    }
}

}  // namespace

DESCRIBE(Sprite) {
    FIELD(art, fill, from, flip, grey, tiled, corners, backdrop);
}

void ParseValue(std::string_view text, Sprite::Art& art) {
    art = ArtOf(Pictures::Find(text));
    // Text that names a picture must find one, unlike names set in code, which may find nothing.
    if (!art.picture && !text.empty()) throw GameError("no picture \"" + std::string(text) + "\"");
}

void Sprite::SetAtlas(std::string_view path) {
    SetSprite(path, art.name);
}

void Sprite::SetSpriteName(std::string_view name) {
    SetSprite(art.atlas, name);
}

void Sprite::SetSprite(std::string_view atlas, std::string_view name) {
    if (atlas == art.atlas && name == art.name) return;
    // Atlas and name are kept even if no picture is found, so that SetAtlas and SetSpriteName can
    // pass through a pair that doesn't exist. Both are copied here because the views may point
    // into `art`, which Show replaces.
    Show({std::string(atlas), std::string(name), Pictures::Of(Resources::FindSprite(atlas, name))});
}

bool Sprite::AtlasHolds(std::string_view name) const {
    return Resources::FindInAtlas(art.atlas, name);
}

void Sprite::SetArt(std::string_view path) {
    SetPicture(Pictures::Find(path));
}

void Sprite::SetPicture(const Picture* picture) {
    Show(ArtOf(picture));
}

void Sprite::SetVariant(std::string_view suffix) {
    // Kept also without a picture, because Show applies it to the next one.
    variantSuffix = suffix;
    variant = art.picture && !suffix.empty() ? Pictures::Find(art.picture->Path() + variantSuffix) : nullptr;
}

void Sprite::SetFill(float share) {
    // What is no number fails the comparison and becomes 0.
    fill = share > 0 ? std::min(share, 1.0f) : 0;
}

void Sprite::MakePixelPerfect(float scale) {
    if (art.picture) SetSize(art.picture->Size() * scale);
}

bool Sprite::IsSliced() const {
    return art.picture && art.picture->Slices();
}

std::optional<Vec2> Sprite::NaturalSize(Vec2 settled) const {
    const Vec2 natural = art.picture ? art.picture->Size() : SIZE_WITHOUT_PICTURE;
    if (IsSliced() || (settled.x > 0) == (settled.y > 0)) return natural;
    // One settled side sets the other by the picture's shape: 100 by 50 with a settled width of
    // 200 becomes 200 by 100.
    return natural * (settled.x > 0 ? settled.x / natural.x : settled.y / natural.y);
}

void Sprite::Draw(Canvas& canvas) {
    const Picture* picture = ShownPicture();
    const Rect box = OwnNode().Box();
    if (!picture || box.IsEmpty() || !(fill > 0)) return;
    if (backdrop) canvas.Backdrop(box, std::min(1.0f, 1.5f * canvas.Opacity()));

    const Vec2 mirror(flip == Flip::X || flip == Flip::XY ? -1 : 1, flip == Flip::Y || flip == Flip::XY ? -1 : 1);
    // Shifted to the origin, mirrored and shifted back, so that the box stays in its place.
    if (flip != Flip::NONE)
        canvas.Transform(Affine::Shift(box.Centre()) * Affine::Stretch(mirror) * Affine::Shift(-box.Centre()));
    canvas.Snap({box.min.x, box.max.y});
    canvas.Untint();

    auto [top, bottom] = Ends();
    if (mirror.y < 0) std::swap(top, bottom);
    const Laying laying{canvas, *picture, box, {top, bottom, grey}, std::min(fill, 1.0f), Mirrored(from, mirror)};
    // The order decides when several settings apply: a sliced picture is never tiled, and a
    // shifted or scaled one isn't either. A full ROUND is drawn like any other sprite.
    if (from == FillFrom::ROUND && fill < 1)
        laying.DrawRound();
    else if (picture->Slices())
        laying.DrawSliced(corners);
    else if (textureOffset != Vec2() || textureScale != Vec2(1, 1))
        laying.DrawShifted(textureOffset, textureScale);
    else if (tiled)
        laying.DrawTiled();
    else
        laying.DrawCopy(box, laying.Filled());
}

void Sprite::Show(Art next) {
    const Picture* before = std::exchange(art, std::move(next)).picture;
    if (art.picture == before) return;
    SetVariant(std::string(variantSuffix));

    // A side that nobody wrote is the picture's.
    if (!art.picture || !GetNode() || (before && before->Size() == art.picture->Size())) return;
    // A 0 stands for a side that isn't written. With both sides written the new picture can't
    // change the size, so the layout is left alone.
    const Vec2 written = OwnNode().placement.size.value_or(Vec2());
    if (written.x == 0 || written.y == 0) Remeasure();
}
