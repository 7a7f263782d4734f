/*
 * Plays timelines that set values of nodes and call methods at given times. OnCreate sorts each
 * clip and builds its tracks, pairs of functions that show one value of one node at a time or put
 * it back. Starting a clip shows its first moment; after that OnAnimate advances the playhead,
 * makes the calls that are due and shows the new moment. Each start and stop changes `run`, by
 * which a step notices that a call has replaced or ended its clip.
 */
#include "engine/motion/Animator.h"

#include "engine/base/Time.h"
#include "engine/scene/Node.h"

DESCRIBE(Animator) {
    FIELD(name, play);
    FIELD_AS(clips, "Clip");
}

DESCRIBE_RECORD(Animator::Clip) {
    FIELD(name, loop);
    FIELD_AS(length, "time");
    FIELD_AS(keys, "key");
    FIELD_AS(calls, "event");
}

DESCRIBE_RECORD(Animator::Key) {
    FIELD(node, at, x, y, alpha, scale, turn, tint, curve);
}

DESCRIBE_RECORD(Animator::Call) {
    FIELD_AS(time, "at");
    FIELD_AS(method, "call");
}

bool Animator::Play(std::string_view clip) {
    return (IsPlaying() && current->name == clip) || Restart(clip);
}

bool Animator::Restart(std::string_view clip) {
    if (!IsLive() || !HasClip(clip)) return false;
    // Other clips leave their nodes as they are, and the new clip begins on top of that.
    if (current && current->loop) Restore(*current);  // a loop has no last moment to stay at
    Stop();
    // Points into the vector, so `clips` must not grow or be reordered while a clip is current.
    current = &clips[IndexOf(clip)];
    Show(*current, 0);
    return true;
}

void Animator::Stop() {
    current = nullptr;
    head = {};
    run++;
}

void Animator::SampleStart(std::string_view clip) {
    Stop();
    if (HasClip(clip)) Show(clips[IndexOf(clip)], 0);
}

std::string_view Animator::CurrentClip() const {
    return current ? std::string_view(current->name) : "";
}

bool Animator::HasClip(std::string_view clip) const {
    return IndexOf(clip) >= 0;
}

float Animator::Length(std::string_view clip) const {
    return HasClip(clip) ? clips[IndexOf(clip)].length : 0;
}

int Animator::IndexOf(std::string_view clip) const {
    // Of two clips with the same name the first is taken.
    auto found = std::ranges::find(clips, clip, &Clip::name);
    return found == clips.end() ? -1 : int(found - clips.begin());
}

void Animator::OnCreate() {
    for (Clip& clip : clips) {
        // The tracks search their points by time and need them sorted. A stable sort keeps keys
        // and calls of the same moment in their written order.
        std::ranges::stable_sort(clip.keys, {}, &Key::at);
        std::ranges::stable_sort(clip.calls, {}, &Call::time);
        BuildTracks(clip);
    }
}

void Animator::BuildTracks(Clip& clip) {
    std::set<std::string> paths;
    for (const Key& key : clip.keys) paths.insert(key.node);
    for (const std::string& path : paths) {
        // An empty path means the animator's own node. Otherwise the path is followed from there,
        // then searched for anywhere below, and last compared with the own node's name.
        Ref<Node> node = path.empty() ? GetNode() : GetNode()->FindPath(path);
        if (!node) node = GetNode()->FindBelow(path);
        if (!node && GetNode()->Name() == path) node = GetNode();
        if (!node) throw GameError(GetNode()->Path() + ": the clip " + clip.name + " finds no node \"" + path + "\"");
        AddTrack(clip, path, node, NodeValues::X, &Key::x);
        AddTrack(clip, path, node, NodeValues::Y, &Key::y);
        AddTrack(clip, path, node, NodeValues::ALPHA, &Key::alpha);
        AddTrack(clip, path, node, NodeValues::SCALE, &Key::scale);
        AddTrack(clip, path, node, NodeValues::ROTATION, &Key::turn);
        AddTrack(clip, path, node, NodeValues::TINT, &Key::tint);
    }
}

// The way to the first key starts from the value as written.
template <class Value, class Written>
void Animator::AddTrack(Clip& clip, const std::string& path, Ref<Node> node, const NodeValue<Value>& what,
                        std::optional<Written> Key::*field) {
    struct Point {
        float time;
        Value value;
        Curve curve;
    };
    Value written = what.get(*node);
    std::vector<Point> points{{0, written, {}}};
    for (const Key& key : clip.keys) {
        // A key may set only some values; for the others the way runs on to the next key that
        // does.
        if (key.node != path || !(key.*field)) continue;
        if constexpr (std::same_as<Written, Value>) {
            points.push_back({key.at, *(key.*field), key.curve});
        } else {
            points.push_back({key.at, (key.*field)->value, key.curve});
        }
    }
    // No key sets this value, so the clip gets no track for it and leaves it alone.
    if (points.size() == 1) return;

    auto set = [node, what](Value value) {
        if (node) what.set(*node, value);
    };
    auto show = [set, points](float seconds) {
        // The search starts at the second point, so there is always one before the result. With
        // points at 0, 1 and 3, second 2 lies between the last two at a share of 0.5. The next
        // time is always later than `seconds`, so the division is never by zero.
        auto next = std::ranges::upper_bound(points.begin() + 1, points.end(), seconds, {}, &Point::time);
        const Point& last = next[-1];
        if (next == points.end()) return set(last.value);
        set(Between(last.value, next->value, next->curve.At((seconds - last.time) / (next->time - last.time))));
    };
    clip.tracks.push_back({show, [set, written] { set(written); }});
}

void Animator::Show(Clip& clip, float seconds) {
    clip.shown = true;
    for (const Track& track : clip.tracks) track.show(std::max(seconds, 0.f));
}

void Animator::Restore(Clip& clip) {
    // Puts back only what was shown since the last time, so a clip that never played does not
    // overwrite values set elsewhere.
    if (!std::exchange(clip.shown, false)) return;
    for (const Track& track : clip.tracks) track.restore();
}

void Animator::OnEnable() {
    // Starts nothing when `play` names no clip.
    Restart(play);
}

void Animator::OnAnimate() {
    if (!IsPlaying()) return;
    Clip& clip = *current;
    auto goesOn = [this, thisRun = run] { return run == thisRun && IsLive(); };
    auto call = [&](const Call& event) {
        // Brings the nodes to the moment of the call first, so the method finds them as they are
        // then and not as in the last frame.
        Show(clip, event.time);
        Guard(event.method, [&] {
            if (GetNode()->Send(event.method)) return;
            if (Ref<Component> receiver = GetNode()->FindReceiver(event.method)) receiver->CallByName(event.method);
        });
        return goesOn();
    };
    head.Advance(Time::Delta() * speed, clip.length, clip.loop, clip.calls, call, goesOn);
    // After a call that started another clip or hid the animator, showing this one would overwrite
    // the new state.
    if (goesOn()) Show(clip, float(head.InPass(clip.length)));
}

void Animator::OnDisable() {
    Stop();
    // Goes through all clips, since one that ended earlier may have left its nodes moved.
    for (Clip& clip : clips) Restore(clip);
}

void Animator::OnDestroy() {
    // The tracks hold references to nodes, which are let go here.
    for (Clip& clip : clips) clip.tracks.clear();
}
