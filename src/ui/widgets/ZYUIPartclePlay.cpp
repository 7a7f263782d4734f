/*
 * Holds one effect resource under a parent node and starts, stops, places and sizes it.
 * SetParticle swaps the resource and sorts its direct children into effects and scrolling meshes.
 * Play loads the resource again by its path if the node is gone.
 */
#include "ui/widgets/ZYUIPartclePlay.h"

#include "core/scene/Resource.h"
#include "engine/motion/effect/Effect.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/widgets/UVAniScript.h"

ZYUIPartclePlay::ZYUIPartclePlay(const Ref<Node>& parent, std::string path) : parent(parent) {
    SetParticle(path);
}

ZYUIPartclePlay::~ZYUIPartclePlay() = default;

void ZYUIPartclePlay::SetParticle(const std::string& effectPath, bool /*is_pooled*/) {
    Global::Manager::Resource().ReleaseOrDestroy(Go);
    // Both lists refer to children of the node just given up, so they are emptied before the new
    // one fills them.
    effects.clear();
    meshes.clear();
    LifeTime = 0;
    path = effectPath;
    Go = Util::SetChild(parent, Global::Manager::Resource().LoadUiResource(path, true));

    for (const Ref<Node>& child : Go->ChildrenView()) {
        // The name decides first: a child with "mesh" in it never counts as an effect, even if it
        // has one.
        if (child->Name().find("mesh") != std::string::npos) {
            if (const auto mesh = child->Get<UVAniScript>()) meshes.push_back(mesh);
        } else if (const auto effect = child->Get<Effect>()) {
            effects.push_back(effect);
            // Durations are added up, so effects of 1.5 and 2 give 3.5.
            LifeTime += effect->Duration();
        }
    }
}

void ZYUIPartclePlay::Play(bool is_loop) {
    if (!Go && parent) SetParticle(path);  // its pool has taken it back
    IsLoop = is_loop;
    PlayTime = 0;
    if (!Go) return;
    Go->SetActive(true);
    Effect::PlayAll(Go);
}

void ZYUIPartclePlay::Stop() {
    if (!Go) return;
    Effect::ClearAll(Go);
    Go->SetActive(false);
}

void ZYUIPartclePlay::UpdatePlayTime(float added_time) {
    // Time stands still while the node is hidden, as after Stop.
    if (Go && Go->IsActive()) PlayTime += added_time;
}

void ZYUIPartclePlay::SetParticlePosition(Vec3 position) {
    if (Go) Go->SetLocalPosition(position);
}

void ZYUIPartclePlay::SetSize(float x, float y) {
    if (!Go) return;
    // Reaches the collected effects only, not the meshes.
    for (const Ref<Effect>& effect : effects) effect->startSize = {x, y};
}
