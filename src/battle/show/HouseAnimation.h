#pragma once

#include <string>
#include <vector>

#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Component.h"

class Figure;
class TrackEntry;

namespace App::Unit {
class GameUnit;
}

// The house that falls from the sky with the party in it: the door opens, and they run out one after another.
class HouseAnimation : public Component {
    COMPONENT(HouseAnimation, Component)

    // The helper may be none. `done` is called when the last one has arrived.
    void Init(const std::vector<Ref<App::Unit::GameUnit>>& units, const Ref<App::Unit::GameUnit>& helper, Action done);

    // Call it before the house goes: while it runs, all go back to where they stood, and `done` is forgotten.
    void Abort();

    void OnCreate() override;

    Ref<Node> charactersContainer;
    Ref<Figure> animFront, animBack;

private:
    struct AnimationInfo {
        Lease<App::Unit::GameUnit> u;
        Lease<Node> view;
        Lease<Node> originParent;
        Vec3 originPosition;
        TweenHandle tween;
    };

    void TakeIn(const Ref<App::Unit::GameUnit>& unit);
    Routine Play();
    void RunToDoor(size_t index);
    void RunOut(size_t index);
    void OnCompleteCharacterMoveAnimation();
    void OnAnimEvent(const Ref<TrackEntry>& track, const std::string& name);
    void PlayFx();

    std::vector<AnimationInfo> infos;
    int animCount = 0;
    Action onComplete;
    Lease<Node> fx;
};
