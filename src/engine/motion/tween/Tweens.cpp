/*
 * Turns calls such as a move, a shake or a delayed action into running code tweens and hands back
 * handles to them. A call packs its work into a begin function, which reads the start value and
 * returns the function that applies a share of the way. Most calls reach the local Start, which
 * ties the tween to its subject; that tie ends the tween with the subject and lets later calls
 * find it again. Since the start value is read in the begin function and not in the call, a
 * delayed tween sets out from where the node is then.
 */
#include "engine/motion/tween/Tweens.h"

#include "engine/base/Dice.h"
#include "engine/motion/NodeValues.h"
#include "engine/motion/tween/CodeTween.h"
#include "engine/scene/Node.h"

namespace {

using Apply = CodeTween::Apply;

constexpr int PATH_STEPS = 10;  // straight stretches between two points of a path

// With an empty subject nothing is registered and the result is null, so callers must test it
// before they touch the tween. A caller that needs its own kind of tween passes it in; otherwise a
// plain one is made.
Ref<CodeTween> Start(Lease<Object> subject, float seconds, std::function<Apply()> begin,
                     Ref<CodeTween> tween = Make<CodeTween>()) {
    if (!subject) return nullptr;
    CodeTween::Start(seconds, std::move(begin), tween);
    tween->subject.emplace(std::move(subject));
    return tween;
}

// The tween holds both ends itself, which keeps its functions small enough to stay off the heap.
template <class Value>
struct ValueTween : CodeTween {
    ValueTween(const NodeValue<Value>& what, Value to) : what(what), to(to) {}

    NodeValue<Value> what;
    Value from{}, to;
};

// A tween's functions run only while its subject lives, so they may hold the bare node.
template <class Value>
TweenHandle To(const Ref<Node>& subject, const NodeValue<Value>& what, Value to, float seconds) {
    const auto tween = Make<ValueTween<Value>>(what, to);
    // Both functions belong to the tween, so they hold it by bare pointer; a Ref here would make
    // it keep itself alive. The start value goes into the tween, where the applying function finds
    // it on each call.
    const auto begin = [node = subject.Get(), way = tween.Get()]() -> Apply {
        way->from = way->what.get(*node);
        return [node, way](float share) { way->what.set(*node, Between(way->from, way->to, share)); };
    };
    return TweenHandle(Start(subject, seconds, begin, tween));
}

// Goes through the offsets at equal times, from and to the value that the node has at the start.
Ref<CodeTween> Swing(const Ref<Node>& subject, const NodeValue<Vec3>& what, std::vector<Vec3> offsets, float seconds) {
    // A zero offset at either end makes the motion leave from the rest value and come back to it.
    // It also guarantees two points, so there is a stretch to walk even when no offsets are given.
    offsets.insert(offsets.begin(), Vec3());
    offsets.emplace_back();
    Ref<CodeTween> tween = Start(subject, seconds, [node = subject.Get(), what, offsets]() -> Apply {
        return [node, what, offsets, rest = what.get(*node)](float share) {
            // Three offsets make five points and four stretches: share 0.6 gives place 2.4, so 0.4
            // of the time from point 2 to point 3 has passed. The lower index stops at the last
            // but one point, so share 1 ends the last stretch and does not read beyond the list.
            float place = std::clamp(share, 0.f, 1.f) * float(offsets.size() - 1);
            size_t i = std::min(size_t(place), offsets.size() - 2);
            what.set(*node, rest + Between(offsets[i], offsets[i + 1], Curve(Ease::OUT_QUAD).At(place - float(i))));
        };
    });
    // Each stretch is eased by itself above, so the whole must run evenly; the usual curve on top
    // would make the early swings faster than the late ones.
    if (tween) tween->curve = Ease::LINEAR;
    return tween;
}

// A Catmull-Rom curve as short straight stretches.
class Path {
public:
    // Needs at least one point. The inner control points lie a sixth of the neighbours' distance
    // from each end, which gives adjoining pieces the same direction where they meet. At the two
    // ends of the path the missing neighbour is replaced by the end point itself.
    explicit Path(const std::vector<Vec3>& through) : points{through.front()}, distances{0} {
        for (size_t i = 0; i + 1 < through.size(); i++) {
            Vec3 before = through[i == 0 ? 0 : i - 1], from = through[i], to = through[i + 1];
            Vec3 after = through[std::min(i + 2, through.size() - 1)];
            for (int step = 1; step <= PATH_STEPS; step++) {
                Vec3 point =
                    Bezier(from, from + (to - before) / 6, to - (after - from) / 6, to, float(step) / PATH_STEPS);
                // Each entry is the length of the path up to the point of the same index, so both
                // lists must grow together.
                distances.push_back(distances.back() + Distance(points.back(), point));
                points.push_back(point);
            }
        }
    }

    // Looks the place up by length, which keeps the pace even however far apart the points lie.
    // With distances 0, 2 and 6, share 0.5 means length 3: the next point is number 2, and the
    // answer lies a quarter of the way from point 1 to it. The search finds the first greater
    // distance, so points that coincide never lead to a division by zero. A share beyond 1 stays
    // at the last point.
    Vec3 At(float share) const {
        float distance = std::max(share, 0.f) * distances.back();
        size_t next = std::ranges::upper_bound(distances, distance) - distances.begin();
        if (next == points.size()) return points.back();
        return Between(points[next - 1], points[next],
                       (distance - distances[next - 1]) / (distances[next] - distances[next - 1]));
    }

private:
    std::vector<Vec3> points;
    std::vector<float> distances;
};

// Returns a list of its own, so that callers can end tweens while they go through it. Tweens
// without a subject, such as a plain Later, never match.
std::vector<Ref<CodeTween>> TweensOf(const Ref<Object>& subject) {
    std::vector<Ref<CodeTween>> tweens;
    for (const Ref<CodeTween>& tween : CodeTween::Running())
        if (subject && tween && tween->subject && *tween->subject == subject) tweens.push_back(tween);
    return tweens;
}

}  // namespace

namespace Tweens {

TweenHandle Move(Ref<Node> node, Vec3 to, float seconds) {
    return To(node, NodeValues::WORLD_POSITION, to, seconds);
}

TweenHandle MoveX(Ref<Node> node, float to, float seconds) {
    return To(node, NodeValues::WORLD_X, to, seconds);
}

TweenHandle MoveY(Ref<Node> node, float to, float seconds) {
    return To(node, NodeValues::WORLD_Y, to, seconds);
}

TweenHandle LocalMove(Ref<Node> node, Vec3 to, float seconds) {
    return To(node, NodeValues::POSITION, to, seconds);
}

TweenHandle LocalMoveX(Ref<Node> node, float to, float seconds) {
    return To(node, NodeValues::X, to, seconds);
}

TweenHandle LocalMoveY(Ref<Node> node, float to, float seconds) {
    return To(node, NodeValues::Y, to, seconds);
}

TweenHandle LocalPath(Ref<Node> subject, std::vector<Vec3> points, float seconds) {
    return TweenHandle(Start(subject, seconds, [node = subject.Get(), points]() mutable -> Apply {
        Vec3 start = NodeValues::POSITION.get(*node);
        // The path has to set out from where the node stands, but a caller may have written that
        // point already; doubling it would bend the curve there. This also gives Path the one
        // point that it needs.
        if (points.empty() || points.front() != start) points.insert(points.begin(), start);
        return [node, path = Path(points)](float share) { NodeValues::POSITION.set(*node, path.At(share)); };
    }));
}

TweenHandle Scale(Ref<Node> node, Vec3 to, float seconds) {
    return To(node, NodeValues::SCALE, to, seconds);
}

TweenHandle Scale(Ref<Node> node, float to, float seconds) {
    return Scale(node, Vec3::All(to), seconds);
}

TweenHandle Rotate(Ref<Node> node, Vec3 to, float seconds) {
    return To(node, NodeValues::ROTATION, to, seconds);
}

TweenHandle Fade(Ref<Node> node, float to, float seconds) {
    return To(node, NodeValues::ALPHA, to, seconds);
}

TweenHandle Shake(Ref<Node> node, float seconds, float strength, int joltsPerSecond, float randomness) {
    // Even a very short shake gets one jolt: 0.05 seconds at 10 a second would otherwise round
    // down to none.
    int count = std::max(1, int(seconds * float(joltsPerSecond)));
    std::vector<Vec3> jolts;
    float degrees = Dice::Looks().Between(0, 360);
    for (int i = 0; i < count; i++) {
        // The strength falls in equal steps: five jolts have 1, 0.8, 0.6, 0.4 and 0.2 of it. Half
        // a turn between jolts sends each one roughly back across the rest position.
        jolts.emplace_back(Affine::Rotation(degrees).xAxis * (strength * float(count - i) / float(count)));
        degrees += 180 + Dice::Looks().Between(-randomness, randomness);
    }
    return TweenHandle(Swing(node, NodeValues::POSITION, std::move(jolts), seconds));
}

TweenHandle PunchScale(Ref<Node> node, Vec3 punch, float seconds, int swings, float rebound) {
    // A new punch takes the scale it finds as its rest. Begun in the middle of another, it would
    // leave the node swollen for good.
    for (const Ref<CodeTween>& running : TweensOf(node))
        if (running && running->isPunch) running->Complete();
    std::vector<Vec3> peaks;
    // Even peaks swell and odd ones go below the rest scale. Four swings with a rebound of 0.5
    // give 1, -0.375, 0.5 and -0.125 times the punch.
    for (int i = 0; i < swings; i++)
        peaks.push_back(punch * ((i % 2 ? -rebound : 1) * float(swings - i) / float(swings)));
    Ref<CodeTween> tween = Swing(node, NodeValues::SCALE, std::move(peaks), seconds);
    if (tween) tween->isPunch = true;
    return TweenHandle(tween);
}

TweenHandle Value(Lease<Object> subject, float from, float to, float seconds, std::function<void(float)> set) {
    Apply apply = [=](float share) { set(Between(from, to, share)); };
    return TweenHandle(Start(subject, seconds, [apply] { return apply; }));
}

TweenHandle Value(Lease<Object> subject, Color from, Color to, float seconds, std::function<void(Color)> set) {
    // Runs a plain number from 0 to 1 and mixes the colours by it.
    return Value(subject, 0, 1, seconds, [=](float share) { set(Between(from, to, share)); });
}

TweenHandle Later(float seconds, Action action) {
    // Bypasses the local Start, which would refuse a call without a subject. There is nothing to
    // apply; only the time and the completion count.
    return TweenHandle(CodeTween::Start(seconds, nullptr)).InRealTime().OnComplete(std::move(action));
}

TweenHandle Later(Lease<Object> subject, float seconds, Action action) {
    // When the subject is empty the handle is too, and the action is dropped uncalled.
    return TweenHandle(Start(subject, seconds, nullptr)).InRealTime().OnComplete(std::move(action));
}

void KillAll(Ref<Object> subject) {
    for (const Ref<CodeTween>& tween : TweensOf(subject)) TweenHandle(tween).Kill();
}

}  // namespace Tweens
