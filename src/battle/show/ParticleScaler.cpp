/*
 * Resizes effects and trails by the ratio of particleScale to prevScale. OnStart makes the two
 * equal, so ApplyScale does nothing until one of them changes.
 */
#include "battle/show/ParticleScaler.h"

#include "battle/show/TrainRendererExtensions.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/effect/Trail.h"
#include "engine/scene/Node.h"

DESCRIBE(ParticleScaler) {
    FIELD(particleScale, alsoScaleGameobject);
}

void ParticleScaler::OnStart() {
    prevScale = particleScale;
    for (const Ref<Trail>& trail : OwnNode().GetAllBelow<Trail>()) TrainRendererExtensions::Reset(trail);
}

void ParticleScaler::ApplyScale() {
    if (particleScale == prevScale || particleScale <= 0) return;
    if (alsoScaleGameobject) OwnNode().SetLocalScale(Vec3::All(particleScale));

    // With prevScale at 1 and particleScale at 2, a first speed of 3 becomes 6. A later run from 1
    // to 0.5 gives 1.5, as the stored 3 is multiplied and not the 6.
    const float factor = particleScale / prevScale;
    for (const Ref<Effect>& effect : OwnNode().GetAllBelow<Effect>()) {
        Scale(effect->startSpeed, *effect, "system.startSpeed", factor);
        Scale(effect->startSize.x, *effect, "system.startSize.x", factor);
        Scale(effect->startSize.y, *effect, "system.startSize.y", factor);
        Scale(effect->gravityModifier, *effect, "system.gravityModifier", factor);
    }
    for (const Ref<Trail>& trail : OwnNode().GetAllBelow<Trail>()) {
        Scale(trail->startWidth, *trail, "trail.startWidth", factor);
        Scale(trail->endWidth, *trail, "trail.endWidth", factor);
    }
    prevScale = particleScale;
}

void ParticleScaler::Scale(float& value, const Component& of, const char* property, float factor) {
    // try_emplace stores the value only under a new key, so later calls get the first value back.
    value = pFloat.try_emplace(of.OwnNode().Name() + "_" + property, value).first->second * factor;
}
