#pragma once

#include <functional>

// The one way from other threads to the game: work that the main thread runs at the start of the next frame.
namespace Inbox {
void Post(std::function<void()> work);

// Runs what was posted before this call, each piece under its own guard.
void Drain();
void Discard();
}  // namespace Inbox
