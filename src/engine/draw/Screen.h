#pragma once

#include "engine/base/Event.h"
#include "engine/base/Geometry.h"

// The size of what the game draws on, window or not. Screen points are pixels from the lower left corner, y up.
namespace Screen {

inline constexpr Vec2 DESIGN_SIZE{1280, 720};

int Width();
int Height();
Vec2 Size();
float Aspect();

// The window calls it when it was resized; headless, whoever wants another size than 1280 x 720.
void SetSize(int width, int height);
Event<>& Resized();

// The screen in the units of the interface: the design size, made wider or higher to the screen's shape.
Vec2 Units();
float PixelsPerUnit();

}  // namespace Screen
