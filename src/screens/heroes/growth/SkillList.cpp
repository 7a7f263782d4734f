/*
 * Fills a wrapping list with the skill cards of one hero, and redraws just the level buttons when
 * the user's assets change.
 */
#include "screens/heroes/growth/SkillList.h"

#include "screens/heroes/growth/SkillItem.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(SkillList) {
    FIELD(wrap, card);
}

void SkillList::Init(int charIdx) {
    constexpr int CARDS = 6;
    const std::vector<App::UI::Skill> skills = App::UI::Skill::Of(charIdx);
    // The callback has its own copy of the skills, so it can still fill a card after Init has
    // returned.
    wrap->Show<SkillItem>(card, CARDS, static_cast<int>(skills.size()),
                          [skills](SkillItem& item, int index) { item.Init(skills[index]); });
}

void SkillList::UpdateAsset() {
    // Cards that are not shown are passed over.
    for (const auto& item : wrap->GetNode()->GetAllBelow<SkillItem>(Node::SHOWN_ONLY)) item->SetLevelBtn();
}
