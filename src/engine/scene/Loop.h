#pragma once

#include "engine/base/Event.h"

// One frame of the game, in the same order with or without a window.
namespace Loop {
inline constexpr float FRAME_SECONDS = 1.0f / 60;

// Where the engine's systems join the frame. Each handler runs under its own guard.
enum class Phase {
    INPUT,    // first; then the inbox, the physics steps, OnFrame, delayed calls and OnAnimate
    ANIMATE,  // then the routines and OnLateFrame
    LAYOUT,
    DRAW,       // then the end-of-frame waits; destroyed nodes go
    FRAME_END,  // a scene asked for loads here
    COUNT
};
Event<>& At(Phase phase);

void Step(float seconds = FRAME_SECONDS);

// Frames of the usual length until so many seconds have passed.
void Run(double seconds);

// Tells the live components, between frames: OnFocus and OnPause, after this event.
void SetFocus(bool gained);
Event<bool>& FocusChanged();

// Asks for the end of the application: whoever calls Step stops after this frame, and the engine's end calls OnQuit.
void Quit();
bool IsQuitting();

// Frames a second that the window aims at.
int FrameRate();
void SetFrameRate(int framesPerSecond);
}  // namespace Loop
