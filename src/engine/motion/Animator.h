#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/NodeValues.h"
#include "engine/motion/Playhead.h"
#include "engine/scene/Component.h"

// Plays the clips of a template, one at a time: timelines that move nodes below it and call methods by name.
// Hiding it forgets the clip and puts the nodes back as they were written; showing it starts the clip `play`.
class Animator : public Component {
    COMPONENT(Animator, Component)

    // A clip that runs or loops goes on, one that has ended starts anew. False, and nothing happens, when there is no
    // such clip or the animator is hidden.
    bool Play(std::string_view clip);
    // Plays a clip from its start, also when it is the present one.
    bool Restart(std::string_view clip);
    // The nodes stay where they are.
    void Stop();
    // Stops, and shows that clip's first moment now, also while hidden.
    void SampleStart(std::string_view clip);

    bool IsPlaying() const { return current && !head.ended; }
    // Also after its end; empty when none was started or it was stopped.
    std::string_view CurrentClip() const;
    bool HasClip(std::string_view clip) const;
    // 0 for an unknown clip.
    float Length(std::string_view clip) const;

    void OnCreate() override;
    void OnEnable() override;
    void OnAnimate() override;
    void OnDisable() override;
    void OnDestroy() override;

    std::string name;  // tells animators apart: "button"
    std::string play;
    float speed = 1;  // 0 holds nodes and events

private:
    // By that time the node has these values.
    struct Key {
        RECORD(Key)
        std::string node;
        float at = 0;
        std::optional<float> x, y, alpha;
        std::optional<WrittenScale> scale;
        std::optional<WrittenTurn> turn;
        std::optional<Color> tint;
        Curve curve;
    };

    struct Call {
        RECORD(Call)
        float time = 0;
        std::string method;
    };

    // One value of one node.
    struct Track {
        std::function<void(float seconds)> show;
        std::function<void()> restore;
    };

    struct Clip {
        RECORD(Clip)
        std::string name;
        float length = 0;
        bool loop = false;
        std::vector<Key> keys;
        std::vector<Call> calls;
        std::vector<Track> tracks;
        bool shown = false;  // its nodes may not be as written
    };

    template <class Value, class Written>
    static void AddTrack(Clip& clip, const std::string& path, Ref<Node> node, const NodeValue<Value>& what,
                         std::optional<Written> Key::*field);
    void BuildTracks(Clip& clip);
    int IndexOf(std::string_view clip) const;
    static void Show(Clip& clip, float seconds);
    static void Restore(Clip& clip);

    std::vector<Clip> clips;
    Clip* current = nullptr;
    Playhead head;
    int run = 0;  // counts starts and stops, for a step to see that an event has made one
};
