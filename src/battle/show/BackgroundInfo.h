#pragma once

#include <vector>

#include "engine/scene/Component.h"

// The moving parts of the cave's scenery: layers whose pictures run by, and a strip that follows its own copy for ever.
class BackgroundInfo : public Component {
    COMPONENT(BackgroundInfo, Component)

    struct BackGroundLayer {
        RECORD(BackGroundLayer)

        void Loop(float moveSpd, float deltaTime);
        void ChangeColorTintFade(float fadeAmt) const;

        bool isChangeColorTint = false;
        bool isDefaultSpeed = false;  // it moves at `speed` by itself, and by `frontSpeed` with the run
        float frontSpeed = 0, speed = 0;
        Ref<Node> go;
        float xOffset = 0;
    };

    void Init();
    void Loop(float moveSpd, float deltaTime);
    void SetColorTintFade(float fadeAmt);
    void SetAniMove(float step);

    float SHINK_SPEED = 1.4f;
    std::vector<BackGroundLayer> layers;
    float aniSize = 0;  // the strip's width

private:
    Ref<Node> ani, aniCopy;       // the strip
    float currentShinkSpeed = 0;  // fixed at Init
};
