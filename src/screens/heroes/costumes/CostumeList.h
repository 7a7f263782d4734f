#pragma once

#include "screens/heroes/HeroPages.h"

class ZYUIWrapContent;

// The page of a hero's wardrobe: what can be worn or bought, then what is no longer and what is not yet on sale.
class CostumeList : public HeroPage {
    COMPONENT(CostumeList, HeroPage)

    void Init(int charIdx) override;
    void UpdateAsset() override;

    // The costumes of a hero, in the order of the cards.
    static std::vector<int> CostumesOf(int charIdx);

private:
    Ref<ZYUIWrapContent> wrap;
    Ref<Node> CostumeEmptyGroup;
    Template item;
    std::vector<int> ids;
    int nowCharIdx = 0;
};
