#include "engine/draw/atlas/Atlas.h"

#include "engine/base/Time.h"

namespace {

// Two pages hold several screenfuls; more would carry an hour of play past 200 MB.
constexpr int MOST_PAGES = 2;
constexpr int64_t FRAMES_TO_LEAVE = 180;

// Sheets of a few sizes only, so that the display can use their textures again.
int InSteps(int size) {
    constexpr int STEP = 128;
    return (size + STEP - 1) / STEP * STEP;
}

}  // namespace

bool Atlas::StandsAlone(int width, int height) const {
    return width > pageSize / 2 || height > pageSize / 4;
}

Spot Atlas::Add(const Bitmap& bitmap, PixelArea area) {
    if (area.width <= 0 || area.height <= 0) return {};
    return Add(bitmap.Part({area.x - 1, area.y - 1, area.width + 2, area.height + 2}));
}

Spot Atlas::Add(Bitmap bordered) {
    const int width = bordered.width, height = bordered.height;
    if (width <= 2 || height <= 2) return {};
    if (StandsAlone(width - 2, height - 2))
        return Put(AddSheet(InSteps(width), InSteps(height)), 0, 0, std::move(bordered));

    Shelf& shelf = FindShelf(width, height);
    const int x = std::exchange(shelf.used, shelf.used + width);
    return Put(shelf.sheet, x, shelf.y, std::move(bordered));
}

void Atlas::Drop(int sheet) {
    std::erase_if(sheets, [&](const Sheet& each) { return each.id == sheet; });
}

Spot Atlas::White() {
    if (!white.sheet || IsLeaving(white)) {
        white = Add(Bitmap(1, 1, {255, 255, 255, 255}), {0, 0, 1, 1});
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
    sheets.clear();
    shelves.clear();
    pageSize = size;
    pages.clear();
    white = {};
    ++generation;
}

int Atlas::AddSheet(int width, int height) {
    sheets.push_back({++lastId, width, height, {}});
    return lastId;
}

int Atlas::AddPage() {
    const auto stays = [](const Page& page) { return page.leavesAt == 0; };
    if (std::ranges::count_if(pages, stays) >= MOST_PAGES) {
        Page& oldest = *std::ranges::find_if(pages, stays);
        oldest.leavesAt = Time::FrameCount() + FRAMES_TO_LEAVE;
        std::erase_if(shelves, [&](const Shelf& shelf) { return shelf.sheet == oldest.sheet; });
    }
    pages.push_back({AddSheet(pageSize, pageSize)});
    return pages.back().sheet;
}

// The shelves of a page lie one below the other without a gap. Something new lies across as many as it needs, on the
// first page with room and as far to the left as it can; the rows it covers become one shelf.
Atlas::Shelf& Atlas::FindShelf(int width, int height) {
    size_t first = shelves.size();
    Shelf found{0, 0, height, pageSize - width + 1};
    for (size_t i = 0; i < shelves.size() && (!found.sheet || shelves[i].sheet == found.sheet); ++i) {
        const int top = shelves[i].y;
        if (top + height > pageSize) continue;
        int left = 0;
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
        shelves.push_back({found.sheet, 0, pageSize, 0});
        first = shelves.size() - 1;
    }

    auto next = shelves.begin() + static_cast<ptrdiff_t>(first);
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
    const auto share = [&](int px, int py) {
        return Vec2{static_cast<float>(px) / sheet.width, static_cast<float>(py) / sheet.height};
    };
    const Spot spot{id, share(x + 1, y + 1), share(x + bordered.width - 1, y + bordered.height - 1)};
    sheet.pending.push_back({x, y, std::move(bordered)});
    return spot;
}
