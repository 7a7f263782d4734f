/*
 * Finds places for bitmaps on a few textures and returns them as Spots, whose corners are shares
 * of the texture. A texture holds sheets; a sheet is either one large picture or a page, whose
 * shelves fill from the left. Add chooses between the two, and Put works out the Spot and leaves
 * the pixels in the sheet's pending list. Room comes back when AddSheet drops large pictures that
 * are no longer drawn and when Tidy drops pages whose time is up. Both raise the generation, which
 * tells the keepers of Spots to ask Holds again.
 */
#include "engine/draw/atlas/Atlas.h"

#include "engine/base/Time.h"

namespace {

// Three pages hold several screenfuls. With the one that leaves they take four of the textures; the large pictures of a
// stage and of a screen over it fill four others, and while one screen follows another a fifth.
constexpr int MOST_PAGES = 3, STANDING_TEXTURES = 9;
constexpr int64_t FRAMES_TO_LEAVE = 180, ALWAYS = std::numeric_limits<int64_t>::max();

bool Overlap(const PixelArea& a, const PixelArea& b) {
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

}  // namespace

bool Atlas::StandsAlone(int width, int height) const {
    // A page is half as high as it is wide, so both limits are half a page: 1024 and 512 for a
    // size of 2048.
    return width > pageSize / 2 || height > pageSize / 4;
}

Spot Atlas::Add(const Bitmap& bitmap, PixelArea area) {
    if (area.width <= 0 || area.height <= 0) return {};
    return Add(bitmap.Part({area.x - 1, area.y - 1, area.width + 2, area.height + 2}));
}

Spot Atlas::Add(Bitmap bordered) {
    // Read before the bitmap is moved into Put.
    const int width = bordered.width, height = bordered.height;
    if (width <= 2 || height <= 2) return {};
    if (StandsAlone(width - 2, height - 2))
        return Put(AddSheet(width, height, Time::FrameCount()), 0, 0, std::move(bordered));

    Shelf& shelf = FindShelf(width, height);
    const int x = std::exchange(shelf.used, shelf.used + width);
    return Put(shelf.sheet, x, shelf.y, std::move(bordered));
}

void Atlas::Use(const Spot& spot) {
    const auto sheet = std::ranges::find(sheets, spot.sheet, &Sheet::id);
    // The sheets of pages keep ALWAYS, which also stops DropUnused from taking them.
    if (sheet != sheets.end() && sheet->lastUse != ALWAYS) sheet->lastUse = Time::FrameCount();
}

void Atlas::Drop(int sheet) {
    std::erase_if(sheets, [&](const Sheet& each) { return each.id == sheet; });
    // Looked at after the sheet is gone, so an extra texture leaves with the last sheet on it.
    std::erase_if(textures, [&](const Texture& texture) {
        return !texture.stays && std::ranges::find(sheets, texture.id, &Sheet::texture) == sheets.end();
    });
}

Spot Atlas::White() {
    if (!white.sheet || IsLeaving(white)) {
        white = Add(Bitmap(1, 1, {255, 255, 255, 255}), {0, 0, 1, 1});
        // Both ends lie in the middle of the texel, so sampling takes nothing from the border.
        white.from = white.to = (white.from + white.to) * 0.5f;
    }
    return white;
}

bool Atlas::IsLeaving(const Spot& spot) const {
    const auto page = std::ranges::find(pages, spot.sheet, &Page::sheet);
    return page != pages.end() && page->leavesAt > 0;
}

bool Atlas::Holds(const Spot& spot) const {
    return spot.sheet == 0 || std::ranges::find(sheets, spot.sheet, &Sheet::id) != sheets.end();
}

void Atlas::Tidy() {
    const auto isOver = [now = Time::FrameCount()](const Page& page) {
        return page.leavesAt > 0 && page.leavesAt <= now;
    };
    for (const Page& page : pages)
        if (isOver(page)) Drop(page.sheet);
    if (std::erase_if(pages, isOver) > 0) ++generation;
}

void Atlas::Clear(int size) {
    // The ids go on counting from `lastId`, so Holds is false for every earlier Spot that had a
    // sheet.
    sheets.clear();
    shelves.clear();
    if (textures.empty() || pageSize != size) {
        textures.clear();
        for (int i = 0; i < STANDING_TEXTURES; ++i) textures.push_back({++lastId, size, size / 2, true});
    }
    pageSize = size;
    pages.clear();
    white = {};
    ++generation;
}

int Atlas::AddSheet(int width, int height, int64_t lastUse) {
    const bool fits = width <= pageSize && height <= pageSize / 2;
    // Each round gives up one unused sheet and tries again. A sheet larger than a page drops
    // nothing, as no standing texture could take it; it gets a texture of its own size, where the
    // second call finds room at 0, 0.
    do {
        for (const Texture& texture : textures) {
            const std::optional<PixelArea> area = FindRoom(texture, width, height);
            if (!area) continue;
            sheets.push_back({++lastId, texture.id, *area, lastUse, {}});
            return lastId;
        }
    } while (fits && DropUnused());
    textures.push_back({++lastId, fits ? pageSize : width, fits ? pageSize / 2 : height});
    return AddSheet(width, height, lastUse);
}

// An area in a corner between the edges of the texture and of what lies there already.
std::optional<PixelArea> Atlas::FindRoom(const Texture& texture, int width, int height) const {
    std::vector<PixelArea> taken;
    // With one sheet of 1024 by 600 at the origin the corners to try are x 0 and 1024 and y 0 and
    // 600. The sets are sorted, so the highest place wins, then the leftmost.
    std::set<int> lefts{0}, tops{0};
    for (const Sheet& sheet : sheets) {
        if (sheet.texture != texture.id) continue;
        taken.push_back(sheet.area);
        lefts.insert(sheet.area.x + sheet.area.width);
        tops.insert(sheet.area.y + sheet.area.height);
    }
    for (const int top : tops) {
        for (const int left : lefts) {
            const PixelArea area{left, top, width, height};
            const bool isInside = left + width <= texture.width && top + height <= texture.height;
            if (isInside && std::ranges::none_of(taken, [&](const PixelArea& other) { return Overlap(area, other); }))
                return area;
        }
    }
    return std::nullopt;
}

// The sheet that was not drawn for the longest time. False when all were in the last frame.
bool Atlas::DropUnused() {
    const auto oldest = std::ranges::min_element(sheets, {}, &Sheet::lastUse);
    // What was drawn in the last frame or this one stays, since it is probably on the screen.
    if (oldest == sheets.end() || oldest->lastUse >= Time::FrameCount() - 1) return false;
    Drop(oldest->id);
    ++generation;
    return true;
}

int Atlas::AddPage() {
    const auto stays = [](const Page& page) { return page.leavesAt == 0; };
    if (std::ranges::count_if(pages, stays) >= MOST_PAGES) {
        Page& oldest = *std::ranges::find_if(pages, stays);
        oldest.leavesAt = Time::FrameCount() + FRAMES_TO_LEAVE;
        // Without shelves the page takes nothing new, while its sheet and Spots stay valid until
        // Tidy drops it.
        std::erase_if(shelves, [&](const Shelf& shelf) { return shelf.sheet == oldest.sheet; });
    }
    pages.push_back({AddSheet(pageSize, pageSize / 2, ALWAYS)});
    return pages.back().sheet;
}

// The shelves of a page lie one below the other without a gap. Something new lies across as many as it needs, on the
// first page with room and as far to the left as it can; the rows it covers become one shelf.
Atlas::Shelf& Atlas::FindShelf(int width, int height) {
    size_t first = shelves.size();
    // Starts one past the last x that fits: a width of 100 on 2048 gives 1949, so a left edge of
    // 1948 is still accepted.
    Shelf found{0, 0, height, pageSize - width + 1};
    for (size_t i = 0; i < shelves.size() && (!found.sheet || shelves[i].sheet == found.sheet); ++i) {
        const int top = shelves[i].y;
        if (top + height > pageSize / 2) continue;
        int left = 0;
        // Goes down over the shelves that the new thing would cover; the fullest of them sets its
        // left edge. The shelves fill the page without a gap, so the walk ends within it.
        for (size_t k = i; left < found.used; ++k) {
            left = std::max(left, shelves[k].used);
            if (shelves[k].y + shelves[k].height >= top + height) break;
        }
        if (left >= found.used) continue;
        first = i;
        found = {shelves[i].sheet, top, height, left};
    }
    if (!found.sheet) {
        found = {AddPage(), 0, height, 0};
        shelves.push_back({found.sheet, 0, pageSize / 2, 0});
        first = shelves.size() - 1;
    }

    auto next = shelves.begin() + static_cast<ptrdiff_t>(first);
    // Covered shelves disappear and the last one keeps its lower rest. With shelves of 20 and 30
    // rows, used to 50 and 40, something 35 high makes a shelf of 35 used to 50, and 15 rows used
    // to 40 remain below.
    for (int rows = height; rows > 0;) {
        const int taken = std::min(rows, next->height);
        rows -= taken;
        next->y += taken;
        next->height -= taken;
        if (next->height == 0) next = shelves.erase(next);
    }
    return *shelves.insert(next, found);
}

Spot Atlas::Put(int id, int x, int y, Bitmap bordered) {
    Sheet& sheet = *std::ranges::find(sheets, id, &Sheet::id);
    const Texture& texture = *std::ranges::find(textures, sheet.texture, &Texture::id);
    x += sheet.area.x;
    y += sheet.area.y;
    const auto share = [&](int px, int py) {
        return Vec2{static_cast<float>(px) / texture.width, static_cast<float>(py) / texture.height};
    };
    // The Spot leaves out the border: 12 pixels with border at x 0 give 1 to 11, divided by the
    // texture's width.
    const Spot spot{id, share(x + 1, y + 1), share(x + bordered.width - 1, y + bordered.height - 1)};
    sheet.pending.push_back({x, y, std::move(bordered)});
    return spot;
}
