#pragma once

#include <map>
#include <string>

#include "engine/scene/Component.h"

// Scales the effects and trails of a pooled thing, always from the values that it first saw. Set prevScale to 1 and
// particleScale to the wanted size, then call ApplyScale.
class ParticleScaler : public Component {
    COMPONENT(ParticleScaler, Component)

    void ApplyScale();

    void OnStart() override;

    float particleScale = 1;
    bool alsoScaleGameobject = true;
    float prevScale = 1;

private:
    void Scale(float& value, const Component& of, const char* property, float factor);

    std::map<std::string, float> pFloat;  // the first values, by node name and property
};
