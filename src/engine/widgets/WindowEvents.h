#pragma once

// Hands what happened to the window since the last call to Input and Loop. Call it between frames.
void PollWindowEvents();
