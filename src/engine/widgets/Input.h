#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/NamedEnum.h"

// The keys that anything asks for. ESCAPE is the back key.
NAMED_ENUM(Key, ESCAPE, ENTER, BACKSPACE, TAB, SPACE, LEFT, RIGHT, UP, DOWN, C, HOME, END, DELETE);

// The raw pointer and keys of this frame, whatever the interface did with them. Points are screen pixels, y up.
// Buttons are 0 (also a finger), 1 and 2.
namespace Input {

Vec2 Pointer();
bool WentDown(int button = 0);
bool WentUp(int button = 0);

// A key counts as held in the frame in which it went down, however short the stroke.
bool IsHeld(Key key);
bool WentDown(Key key);

// Nobody has touched the screen or a key for a minute.
bool IsLeftAlone();

// What the window, a journey or a test reports. It happens, in order, at the start of the next frame. When the
// application loses the focus, all that is held is let go.
void MovePointer(Vec2 point);
void SetButton(int button, bool down);
void SetKey(Key key, bool down);
void TurnWheel(float steps);  // positive: toward the start of a list
void Type(std::string text);
void Compose(std::string unfinished);  // what an input method has so far

}  // namespace Input
