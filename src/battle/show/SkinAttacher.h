#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class Figure;

// Dresses the figure on its node in several part skins: hat, head, body, weapon.
class SkinAttacher : public Component {
    COMPONENT(SkinAttacher, Component)

    struct Skin {
        std::string name;
        std::vector<std::string> parts;
    };

    void Init();

    // They throw for a part that the figure lacks.
    void SetSkin(std::vector<std::string> skinPathList, std::string skinName);
    void SetSkin(Skin skin);
    const Skin& CurrentSkin() const { return currentSkin; }

    // The first skin whose name contains the text, or the one at that place; empty when there is none.
    std::string GetSkinName(std::string_view idx);
    std::string GetSkinName(int idx);

private:
    Figure& Wearer();

    Lease<Figure> skeletonAnimation;
    Skin currentSkin;
};
