#pragma once

#include <cstdint>

// Every clock of the engine, in seconds. They are the loop's own, so a test is as fast as the machine, until the window
// asks them to follow the device.
namespace Time {
inline constexpr float PHYSICS_STEP = 0.02f;

// The length of this frame times Scale(); PHYSICS_STEP during a physics step.
float Delta();
float UnscaledDelta();

// The sum of all frames' Delta(); the same throughout a frame.
double Game();

// Since the start; goes on while the device sleeps.
double Real();

// The device's date as seconds since 1970, which the player can change. Game rules use the server clock instead.
double DeviceNow();
void SetDeviceNow(double seconds);

int64_t FrameCount();

// The game leaves it at 1: speed and pause of a battle belong to its mode.
float Scale();
void SetScale(float scale);

// Lets real time pass without a frame, as when the device sleeps.
void PassRealTime(double seconds);

// From now on real time is the machine's.
void FollowDevice();
bool FollowsDevice();

// The machine's own clock, whatever the above do: for pacing frames, budgets and measuring.
double Machine();

// For the loop alone.
void BeginFrame(float seconds);
void SetInPhysics(bool inside);
}  // namespace Time
