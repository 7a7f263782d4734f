#pragma once

#include "screens/heroes/HeroPages.h"
#include "ui/views/Skill.h"

class ZYUIWrapContent;

// The page of a hero's skills: what they do, what they are, and what they do from the wings.
class SkillList : public HeroPage {
    COMPONENT(SkillList, HeroPage)

    void Init(int charIdx) override;
    void UpdateAsset() override;

    // Of any hero or the helper, owned or not, in the order of the cards.
    static std::vector<App::UI::Skill> SkillsOf(int charIdx);

private:
    Ref<ZYUIWrapContent> wrap;
    Template card;
};
