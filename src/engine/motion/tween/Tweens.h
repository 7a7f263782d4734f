#pragma once

#include <functional>
#include <vector>

#include "engine/motion/tween/TweenHandle.h"

class Node;

// Tweens from code:  Tweens::MoveY(view, 8, 1.2f).With(Ease::OUT_CUBIC).OnComplete(On(this, &Unit::Gone));
// They go from the value that the node has when they begin. They run on while it is hidden, and end silently when it
// is destroyed or its life ends (it goes back to its pool). For a node that is none nothing starts.
namespace Tweens {

// In the world.
TweenHandle Move(Ref<Node> node, Vec3 to, float seconds);
TweenHandle MoveX(Ref<Node> node, float to, float seconds);
TweenHandle MoveY(Ref<Node> node, float to, float seconds);

// In its parent.
TweenHandle LocalMove(Ref<Node> node, Vec3 to, float seconds);
TweenHandle LocalMoveX(Ref<Node> node, float to, float seconds);
TweenHandle LocalMoveY(Ref<Node> node, float to, float seconds);
// On a smooth curve through the points, at an even pace.
TweenHandle LocalPath(Ref<Node> node, std::vector<Vec3> points, float seconds);

TweenHandle Scale(Ref<Node> node, Vec3 to, float seconds);
TweenHandle Scale(Ref<Node> node, float to, float seconds);
// The three local angles themselves, not by the shortest turn.
TweenHandle Rotate(Ref<Node> node, Vec3 to, float seconds);
// The node's alpha, and so that of all below it.
TweenHandle Fade(Ref<Node> node, float to, float seconds);

// Jolts to and fro, ever less, and ends where it began. Each jolt is up to `randomness` degrees off the way back.
TweenHandle Shake(Ref<Node> node, float seconds, float strength, int joltsPerSecond = 10, float randomness = 90);
// Swells by `punch` and swings out to the scale it began with; `rebound` is the share of each swing below that scale.
// A punch still running on the node is completed first.
TweenHandle PunchScale(Ref<Node> node, Vec3 punch, float seconds, int swings = 10, float rebound = 1);

// Any number or colour, for as long as `subject` lives.
TweenHandle Value(Lease<Object> subject, float from, float to, float seconds, std::function<void(float)> set);
TweenHandle Value(Lease<Object> subject, Color from, Color to, float seconds, std::function<void(Color)> set);

// A call after so many seconds of real time; with a subject, only if that still lives then.
TweenHandle Later(float seconds, Action action);
TweenHandle Later(Lease<Object> subject, float seconds, Action action);

// All tweens of a node or other subject.
void KillAll(Ref<Object> subject);

}  // namespace Tweens
