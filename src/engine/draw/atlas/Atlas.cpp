#include "engine/draw/atlas/Atlas.h"

namespace {

constexpr int MOST_PAGES = 4;

}  // namespace

bool Atlas::StandsAlone(int width, int height) const {
    return width > pageSize / 2 || height > pageSize / 4;
}

Spot Atlas::Add(const Bitmap& bitmap, PixelArea area) {
    if (area.width <= 0 || area.height <= 0) return {};

    // The border keeps smooth sampling away from the neighbours.
    Bitmap bordered = bitmap.Part({area.x - 1, area.y - 1, area.width + 2, area.height + 2});
    const int width = bordered.width, height = bordered.height;
    if (StandsAlone(area.width, area.height)) return Put(AddSheet(width, height), 0, 0, std::move(bordered));

    Shelf& shelf = FindShelf(width, height);
    const int x = std::exchange(shelf.used, shelf.used + width);
    return Put(shelf.sheet, x, shelf.y, std::move(bordered));
}

void Atlas::Drop(int sheet) {
    std::erase_if(sheets, [&](const Sheet& each) { return each.id == sheet; });
}

Spot Atlas::White() {
    if (!white.sheet) {
        white = Add(Bitmap(1, 1, {255, 255, 255, 255}), {0, 0, 1, 1});
        white.from = white.to = (white.from + white.to) * 0.5f;
    }
    return white;
}

bool Atlas::IsCrowded() const {
    return pages > MOST_PAGES;
}

void Atlas::Clear(int size) {
    sheets.clear();
    shelves.clear();
    pageSize = size;
    pages = 0;
    white = {};
    ++generation;
}

int Atlas::AddSheet(int width, int height) {
    sheets.push_back({++lastId, width, height, {}});
    return lastId;
}

Atlas::Shelf& Atlas::FindShelf(int width, int height) {
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
        const bool fits =
            shelf.height >= height && shelf.height <= height * 3 / 2 + 8 && shelf.used + width <= pageSize;
        if (fits && (!best || shelf.height < best->height)) best = &shelf;
    }
    if (best) return *best;

    const int rounded = (height + 7) / 8 * 8;
    const int below = shelves.empty() ? pageSize : shelves.back().y + shelves.back().height;
    if (below + rounded <= pageSize) return shelves.emplace_back(Shelf{shelves.back().sheet, below, rounded, 0});
    ++pages;
    return shelves.emplace_back(Shelf{AddSheet(pageSize, pageSize), 0, rounded, 0});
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
