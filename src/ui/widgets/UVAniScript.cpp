/*
 * Moves a texture offset on by rate times frame time, even while the renderer is disabled.
 */
#include "ui/widgets/UVAniScript.h"

#include "engine/base/Time.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Node.h"

DESCRIBE(UVAniScript) {
    FIELD(UVaniRate);
}

void UVAniScript::OnLateFrame() {
    texcoord = texcoord + UVaniRate * Time::Delta();
    // Keeps the numbers small over a long run; the sign stays, so -1.25 becomes -0.25.
    texcoord = {std::fmod(texcoord.x, 1.f), std::fmod(texcoord.y, 1.f)};
    if (const auto renderer = OwnNode().Get<Renderer>(); renderer && renderer->IsEnabled())
        renderer->textureOffset = texcoord;
}
