/*
 * Puts skins on the Figure of its own node and looks up skin names in its data. Wearer finds the
 * figure at first use, so Init need not be called before, but the node must have one.
 */
#include "battle/show/SkinAttacher.h"

#include "engine/base/Text.h"
#include "engine/motion/figure/Figure.h"
#include "engine/scene/Node.h"

DESCRIBE(SkinAttacher) {}

void SkinAttacher::Init() {
    skeletonAnimation = OwnNode().Get<Figure>();
}

Figure& SkinAttacher::Wearer() {
    if (!skeletonAnimation) Init();
    return *skeletonAnimation;
}

void SkinAttacher::SetSkin(std::vector<std::string> skinPathList, std::string skinName) {
    SetSkin({std::move(skinName), std::move(skinPathList)});
}

void SkinAttacher::SetSkin(Skin skin) {
    // currentSkin changes only after SetSkins has returned, so a throw leaves the old one
    // recorded.
    Wearer().SetSkins(skin.parts);
    currentSkin = std::move(skin);
}

std::string SkinAttacher::GetSkinName(std::string_view idx) {
    for (const FigureData::Skin& skin : Wearer().Data()->skins)
        if (Text::Contains(skin.name, idx)) return skin.name;
    return {};
}

std::string SkinAttacher::GetSkinName(int idx) {
    const auto& skins = Wearer().Data()->skins;
    return idx >= 0 && idx < std::ssize(skins) ? skins[idx].name : std::string();
}
