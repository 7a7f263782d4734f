#pragma once

#include "screens/heroes/HeroPages.h"

class ZYUIWrapContent;

// The page of a hero's skills: what they do, what they are, and what they do from the wings.
class SkillList : public HeroPage {
    COMPONENT(SkillList, HeroPage)

    void Init(int charIdx) override;
    void UpdateAsset() override;

private:
    Ref<ZYUIWrapContent> wrap;
    Template card;
};
