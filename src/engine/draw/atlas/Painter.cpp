/*
 * Draws the runs of a frame with SDL, after bringing the atlas's new pictures into textures. Each
 * frame goes through PaintOnto(): first the uploads, then the blurred backdrop if a run asks for
 * it and the kept one is too old, then all runs in order. The order matters, because Draw() only
 * looks textures up and skips a run without one, and because making the backdrop changes the
 * render target. On the software renderer the triangles are cut into pieces first. Textures are
 * made on first use and dropped once the atlas no longer lists them.
 */
#include "engine/draw/atlas/Painter.h"

#include <SDL.h>

#include "engine/base/Cost.h"
#include "engine/base/Error.h"
#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/draw/atlas/Atlas.h"

namespace {

// Draw() hands our vertices to SDL by a cast, without copying, so both layouts must agree.
static_assert(sizeof(Batches::Vertex) == sizeof(SDL_Vertex));
static_assert(offsetof(Batches::Vertex, colour) == offsetof(SDL_Vertex, color));
static_assert(offsetof(Batches::Vertex, uv) == offsetof(SDL_Vertex, tex_coord));

void Check(bool done, const char* what) {
    if (!done) throw GameError(std::string("can't ") + what + ": " + SDL_GetError());
}

using Triangle = std::array<Batches::Vertex, 3>;

// The places are halved before they are added, so that the sum of two huge ones can't overflow.
// The colours are added as ints, so 200 and 100 give 150 and don't wrap at 256.
Batches::Vertex Middle(const Batches::Vertex& a, const Batches::Vertex& b) {
    const auto mean = [](int x, int y) { return static_cast<uint8_t>((x + y) / 2); };
    const Pixel &from = a.colour, &to = b.colour;
    return {a.at / 2 + b.at / 2,
            {mean(from.r, to.r), mean(from.g, to.g), mean(from.b, to.b), mean(from.a, to.a)},
            (a.uv + b.uv) / 2};
}

// Edges are halved until the box around each is small, and with it the triangle, whose own box is at most three times
// as large. A thin one stays whole, and neighbours halve the edge between them alike, so no gap opens.
void AddPieces(const Triangle& triangle, Vec2 screen, int textureSide, std::vector<Batches::Vertex>& pieces) {
    const auto& [a, b, c] = triangle;
    const auto [left, right] = std::minmax({a.at.x, b.at.x, c.at.x});
    const auto [top, bottom] = std::minmax({a.at.y, b.at.y, c.at.y});
    // This also bounds the work: of a huge triangle, only the pieces near the screen are cut
    // further.
    if (right <= 0 || bottom <= 0 || left >= screen.x || top >= screen.y) return;

    constexpr double MARGIN = 16;  // without it a thin one could be endlessly long
    const auto boxOfEdge = [](const Triangle& from) {
        const Vec2 edge = from[1].at - from[0].at;
        return (std::abs(edge.x) + MARGIN) * (std::abs(edge.y) + MARGIN);
    };
    // Turning the corners brings the edge with the largest box to the front and keeps their order
    // around the triangle.
    const Triangle turned = std::ranges::max({triangle, {b, c, a}, {c, a, b}}, {}, boxOfEdge);
    // For a texture side of 2048 the limit is 2^31 / (12 * 2048), about 87381. An edge across 279
    // by 279 pixels passes with 295 * 295 = 87025; one across 280 by 280 has 87616 and is halved.
    if (boxOfEdge(turned) * 3 * 4 * textureSide < 0x1p31) {
        pieces.insert(pieces.end(), triangle.begin(), triangle.end());
        return;
    }
    const auto& [from, to, other] = turned;
    const Batches::Vertex middle = Middle(from, to);
    AddPieces({from, middle, other}, screen, textureSide, pieces);
    AddPieces({middle, to, other}, screen, textureSide, pieces);
}

// SDL's software renderer multiplies four times the area of a triangle by a place on the texture and keeps 32 bits.
// Beyond them it shows other parts of the texture, or reads outside it and crashes. So it gets large ones in pieces.
void CutUp(const Batches& batches, const Batches::Batch& run, int textureSide, std::vector<Batches::Vertex>& pieces) {
    // An infinite edge stays infinite however often it is halved, so AddPieces() would never come
    // to an end with it.
    const auto isSomewhere = [](const Batches::Vertex& vertex) {
        return std::isfinite(vertex.at.x) && std::isfinite(vertex.at.y);
    };
    pieces.clear();
    for (int i = 0; i < run.indexCount; i += 3) {
        const auto corner = [&](int k) {
            // The indices count from the run's first vertex, hence the two offsets.
            return batches.vertices[run.firstVertex + batches.indices[run.firstIndex + i + k]];
        };
        const Triangle triangle{corner(0), corner(1), corner(2)};
        if (std::ranges::all_of(triangle, isSomewhere)) AddPieces(triangle, batches.ScreenSize(), textureSide, pieces);
    }
}

}  // namespace

Painter::Painter(SDL_Renderer* renderer) : renderer(renderer) {
    SDL_RendererInfo info;
    // If SDL can't tell what the renderer is, it counts as one with a graphics driver, and
    // triangles go to it whole.
    onProcessor = SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
}

void Painter::Texture::Release::operator()(SDL_Texture* texture) const {
    SDL_DestroyTexture(texture);
}

void Painter::Paint(const Batches& batches, Color ground, float blurInterval) {
    PaintOnto(nullptr, batches, ground, blurInterval);
}

Bitmap Painter::Capture(const Batches& batches, Color ground) {
    Bitmap bitmap(static_cast<int>(batches.ScreenSize().x), static_cast<int>(batches.ScreenSize().y));
    // An interval of 0 makes the backdrop anew for these batches, unless the game's time has gone
    // back since the last one.
    PaintOnto(Sized(picture, SDL_TEXTUREACCESS_TARGET, bitmap.width, bitmap.height), batches, ground, 0);
    // The pixels are read from the current target, so this has to come before the switch back to
    // the renderer's own output.
    Check(SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(), bitmap.width * 4) == 0,
          "read the frame");
    SDL_SetRenderTarget(renderer, nullptr);
    // The picture is to be opaque, whatever alpha the blending left in the target.
    for (Pixel& pixel : bitmap.pixels) pixel.a = 255;
    return bitmap;
}

void Painter::PaintOnto(SDL_Texture* target, const Batches& batches, Color ground, float blurInterval) {
    Upload();
    // Only the runs before the first backdrop go into the blur. Later runs with that sheet in the
    // same frame show the same blurred picture.
    const auto backdrop = std::ranges::find(batches.runs, Batches::BACKDROP, &Batches::Batch::sheet);
    if (backdrop == batches.runs.end()) {
        // A frame without a backdrop forgets the old one, so the next that needs it gets a fresh
        // one, whatever the interval.
        blurredAt.reset();
    } else if (!blurredAt || Time::Game() >= *blurredAt + blurInterval) {
        blurredAt = Time::Game();
        MakeBackdrop(batches, {batches.runs.begin(), backdrop}, ground);
    }
    SDL_SetRenderTarget(renderer, target);
    Draw(batches, batches.runs, ground);
}

void Painter::Upload() {
    const Cost cost("uploads");
    Atlas& atlas = Service<Atlas>();
    std::erase_if(textures, [&](const Texture& texture) {
        return std::ranges::find(atlas.Textures(), texture.id, &Atlas::Texture::id) == atlas.Textures().end();
    });
    for (Atlas::Sheet& sheet : atlas.Sheets()) {
        // Taking the list out of the sheet makes sure that each picture is uploaded once. Packed
        // ones are spread out in `unpacked`, which the next picture overwrites.
        for (const auto& [x, y, bitmap] : std::exchange(sheet.pending, {})) {
            const SDL_Rect area{x, y, bitmap.width, bitmap.height};
            SDL_UpdateTexture(Ready(sheet.texture), &area, bitmap.Unpacked(unpacked), bitmap.width * 4);
        }
    }
}

bool Painter::MakeTextureAhead() {
    const Atlas& atlas = Service<Atlas>();
    const auto next = std::ranges::find_if(atlas.Textures(), [this](const auto& texture) { return !Find(texture.id); });
    // Makes one texture per call at most, so that the cost can be spread.
    if (textures.empty() || next == atlas.Textures().end()) return false;
    try {
        Ready(next->id);
        return true;
    } catch (const GameError&) {
        return false;  // the frame that needs it tells
    }
}

const Painter::Texture* Painter::Find(int id) const {
    const auto found = std::ranges::find(textures, id, &Texture::id);
    return found != textures.end() ? &*found : nullptr;
}

SDL_Texture* Painter::Ready(int id) {
    if (const Texture* known = Find(id)) return known->handle.get();
    const Atlas& atlas = Service<Atlas>();
    // The atlas must list this id, since the result of the search is used unchecked.
    const Atlas::Texture& wanted = *std::ranges::find(atlas.Textures(), id, &Atlas::Texture::id);
    Texture texture;
    texture.id = id;
    Sized(texture, SDL_TEXTUREACCESS_STATIC, wanted.width, wanted.height);
    // The texture joins the list only after Sized() succeeded, so a failure leaves no entry
    // without a handle. The SDL pointer stays valid when the list grows, as only its owner moves.
    return textures.emplace_back(std::move(texture)).handle.get();
}

// What lies below is drawn at half size, halved twice more and enlarged again; smooth sampling does the blurring.
void Painter::MakeBackdrop(const Batches& batches, std::span<const Batches::Batch> below, Color ground) {
    const Vec2 screen = batches.ScreenSize();
    // A screen 1440 high has unit 0.5 and one 720 high has 1, so the first half is 361 pixels high
    // on both. Lower screens keep unit 1.
    const float unit = std::min(1.0f, 720 / screen.y);  // as blurred on a fine screen as on a coarse one
    for (size_t i = 0; i < halves.size(); ++i) {
        const Vec2 size = screen * unit / static_cast<float>(2 << i);
        // The added pixel keeps a side from becoming 0, for which SDL makes no texture.
        Sized(halves[i], SDL_TEXTUREACCESS_TARGET, static_cast<int>(size.x) + 1, static_cast<int>(size.y) + 1);
    }
    SDL_SetRenderTarget(renderer, halves[0].handle.get());
    // The vertices are in pixels of the screen; the scale fits them to the smaller target. It
    // follows the change of target, which resets it.
    SDL_RenderSetScale(renderer, halves[0].width / screen.x, halves[0].height / screen.y);
    Draw(batches, below, ground);

    // Down to the smallest and back up, so that the result ends in halves[0], where Draw() takes
    // it from.
    for (const auto& [from, to] : {std::pair(0, 1), {1, 2}, {2, 1}, {1, 0}}) {
        SDL_SetRenderTarget(renderer, halves[to].handle.get());
        SDL_Texture* picture = halves[from].handle.get();
        SDL_RenderCopy(renderer, picture, nullptr, nullptr);
        if (from < to) continue;
        // Enlarged, the pixels would show: the mean of nine copies, each shifted by up to one of them, hides them.
        int copies = 1;
        // Each step up doubles the size, so two pixels of the target are one of the source.
        for (const int y : {-2, 0, 2}) {
            for (const int x : {-2, 0, 2}) {
                if (x == 0 && y == 0) continue;
                const SDL_Rect shifted{x, y, halves[to].width, halves[to].height};
                // The n-th copy is laid over the others with a share of 1/n, which gives all the
                // same weight: 127 for the second, 85 for the third, 28 for the ninth.
                SDL_SetTextureAlphaMod(picture, static_cast<Uint8>(255 / ++copies));
                SDL_RenderCopy(renderer, picture, nullptr, &shifted);
            }
        }
        // The alpha belongs to the texture and would otherwise still hold when it is next drawn.
        SDL_SetTextureAlphaMod(picture, 255);
    }
}

void Painter::Draw(const Batches& batches, std::span<const Batches::Batch> runs, Color ground) {
    const auto byte = [](float channel) { return static_cast<Uint8>(std::clamp(channel, 0.0f, 1.0f) * 255 + 0.5f); };
    SDL_SetRenderDrawColor(renderer, byte(ground.r), byte(ground.g), byte(ground.b), 255);
    SDL_RenderClear(renderer);

    const std::vector<Atlas::Sheet>& sheets = Service<Atlas>().Sheets();
    for (const Batches::Batch& run : runs) {
        const auto sheet = std::ranges::find(sheets, run.sheet, &Atlas::Sheet::id);
        const Texture* texture = run.sheet == Batches::BACKDROP ? &halves[0] : nullptr;
        if (sheet != sheets.end()) texture = Find(sheet->texture);
        // A sheet that has had nothing uploaded yet has no texture; its runs are left out.
        if (!texture) continue;
        // The blend mode is kept by the texture, and runs of one sheet can differ in it, so it is
        // set for each run.
        SDL_SetTextureBlendMode(texture->handle.get(), run.adds ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
        std::span vertices(&batches.vertices[run.firstVertex], run.vertexCount);
        std::span indices(&batches.indices[run.firstIndex], run.indexCount);
        if (onProcessor) {
            CutUp(batches, run, std::max(texture->width, texture->height), pieces);
            if (pieces.empty()) continue;
            vertices = pieces;
            // The pieces are whole triangles, three vertices each. An empty span gives a null
            // pointer, which tells SDL to take the vertices in order.
            indices = {};
        }
        Check(SDL_RenderGeometry(renderer, texture->handle.get(), reinterpret_cast<const SDL_Vertex*>(vertices.data()),
                                 static_cast<int>(vertices.size()), indices.data(),
                                 static_cast<int>(indices.size())) == 0,
              "draw");
    }
}

SDL_Texture* Painter::Sized(Texture& texture, int access, int width, int height) {
    // A texture of the right size is reused with what it holds. If making a new one fails, the
    // handle is null, and the next call tries again.
    if (!texture.handle || texture.width != width || texture.height != height) {
        texture.handle.reset(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, access, width, height));
        Check(texture.handle != nullptr, "make a texture");
        texture.width = width;
        texture.height = height;
        SDL_SetTextureBlendMode(texture.handle.get(), SDL_BLENDMODE_BLEND);
        SDL_SetTextureScaleMode(texture.handle.get(), SDL_ScaleModeLinear);
    }
    return texture.handle.get();
}
