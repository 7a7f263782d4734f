#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

class Effect;
class UVAniScript;

// One effect of the interface, loaded under a parent and played at will: `Make<ZYUIPartclePlay>(parent, path)`.
class ZYUIPartclePlay : public Object {
public:
    ZYUIPartclePlay(const Ref<Node>& parent, std::string path);
    ~ZYUIPartclePlay() override;

    void SetParticle(const std::string& path, bool is_pooled = true);  // it is pooled either way
    // `is_loop` is only noted: the effect loops if it was made so.
    void Play(bool is_loop = false);
    void Stop();
    // For callers that time it themselves; counts while it is shown.
    void UpdatePlayTime(float added_time);
    void SetParticlePosition(Vec3 position);
    void SetSize(float x, float y);

    Lease<Node> Go;
    bool IsLoop = false;
    float LifeTime = 0;  // the sum over its parts
    float PlayTime = 0;
    std::vector<Ref<Effect>> effects;
    std::vector<Ref<UVAniScript>> meshes;

private:
    Ref<Node> parent;
    std::string path;
};
