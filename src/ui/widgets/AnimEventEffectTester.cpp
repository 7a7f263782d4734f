/*
 * Listens to its figure from the start on and hands each event's name to PlayEffects, which
 * compares it with the names of the effect groups.
 */
#include "ui/widgets/AnimEventEffectTester.h"

#include "engine/motion/effect/Effect.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Node.h"

DESCRIBE(AnimEventEffectTester) {
    OPTIONAL_FIELD(anim);
}

void AnimEventEffectTester::OnStart() {
    if (!anim) anim = OwnNode().GetBelow<Figure>();
    anim->onEvent.Add(this, [this](const Ref<TrackEntry>&, const std::string& event) { PlayEffects(event); });
}

void AnimEventEffectTester::PlayEffects(const std::string& event) {
    // Groups that share a name all play; an event without a group plays nothing.
    for (const Ref<Node>& group : OwnNode().FindChild("FxList")->Children())
        if (group->Name() == event) Effect::PlayAll(group);
}
