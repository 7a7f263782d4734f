#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "engine/draw/atlas/Bitmap.h"

class Batches;
struct SDL_Renderer;

// Where frames end up: in the window, or in a picture drawn by the same code without one. A run that opens no window
// and asks for no picture never touches a graphics driver and rasterises nothing.
namespace Display {

// Opens the game's window, after which every step of the loop is drawn and Screen follows the window's size.
// False when there is no display. The window closes when the engine stops.
bool OpenWindow(const std::string& title);

// At once, while the game still steps.
void HideWindow();

// Whether showing a frame waits for the monitor.
bool WaitsForMonitor();

// The screen point of a place in the window as the system reports it (from the upper left, not always in pixels), and
// the other way round.
Vec2 FromWindow(Vec2 place);
Vec2 ToWindow(Vec2 screenPoint);

// The name of what draws; empty before anything was drawn.
std::string DriverName();

// The scene as it stands now, in the size of the screen.
Bitmap Capture();
void SavePng(const std::string& file);

// Drivers take long to make a large texture: makes the next one ahead. False when all stand that will be needed.
bool MakeTextureAhead();

// For measuring: draws finished batches and nothing else, only takes over new pictures as each frame does before that,
// and the renderer that does it.
void Submit(const Batches& batches);
void Upload();
SDL_Renderer* RawRenderer();

}  // namespace Display
