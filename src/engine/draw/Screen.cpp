/*
 * Holds the one screen size from which all other measures are derived. SetSize keeps both sides at
 * 1 or more, so the divisions hold, and raises Resized only when the size really changed.
 */
#include "engine/draw/Screen.h"

#include "engine/base/Service.h"

namespace {

struct ScreenState {
    Vec2 size = Screen::DESIGN_SIZE;
    Event<> resized;
};

}  // namespace

int Screen::Width() {
    return static_cast<int>(Size().x);
}

int Screen::Height() {
    return static_cast<int>(Size().y);
}

Vec2 Screen::Size() {
    return Service<ScreenState>().size;
}

float Screen::Aspect() {
    return Size().x / Size().y;
}

void Screen::SetSize(int width, int height) {
    const Vec2 size(static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1)));
    if (std::exchange(Service<ScreenState>().size, size) != size) Resized().RaiseGuarded("Screen.Resized");
}

Event<>& Screen::Resized() {
    return Service<ScreenState>().resized;
}

Vec2 Screen::Units() {
    const Vec2 size = Size();
    // Compares the shapes without dividing: 1024 x 768 is narrower than the design and gives 1280
    // x 960 units.
    if (size.x * DESIGN_SIZE.y >= size.y * DESIGN_SIZE.x) return {DESIGN_SIZE.y * size.x / size.y, DESIGN_SIZE.y};
    return {DESIGN_SIZE.x, DESIGN_SIZE.x * size.y / size.x};
}

float Screen::PixelsPerUnit() {
    return Size().y / Units().y;
}
