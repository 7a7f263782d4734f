#include "screens/heroes/growth/SkillList.h"

#include "screens/heroes/growth/SkillItem.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CPassive.h"
#include "tables/rows/CStandby.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/views/Data.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(SkillList) {
    FIELD(wrap, card);
}

using App::Enum::SKILL_KIND;
using App::UI::Skill;

namespace {

// What a hero does comes first, and of that what a mythic weapon has changed.
auto PlaceOf(const Skill& skill) {
    const bool isActive = skill.skillType == SKILL_KIND::ACTIVE;
    return std::tuple(!isActive, isActive ? -skill.mythicIdx : 0, skill.TableOpenGrade(), skill.idx);
}

}  // namespace

std::vector<Skill> SkillList::SkillsOf(int charIdx) {
    const Ref<App::Data::PC> owner = Global::UI::Data().Unit()[charIdx]->Base();
    const auto replacementOf = [&](int skill) {
        const auto row = MythicWeaponUtil::GetMythicSkill(charIdx, skill, owner ? owner->Weapon() : 0);
        return row ? row.ActiveIDAfter() : 0;
    };
    std::vector<Skill> skills;
    for (const auto row : Table::GenData().Active.GetOr(charIdx)) {
        if (MythicWeaponUtil::IsMythicSkill(row.ID())) continue;
        const int mythic = replacementOf(row.ID());
        if (mythic != 0 || row.IsSkill() != 0) skills.emplace_back(row, mythic);
    }
    for (const auto row : Table::GenData().Passive.GetOr(charIdx))
        if (row.OpenGrade() <= Table::ConstInt("CHAR_MAX_GRADE")) skills.emplace_back(row);
    if (const auto* row = Table::GenData().Standby.Find(charIdx))
        skills.emplace_back(*row, replacementOf(row->SkillID()));
    std::ranges::sort(skills, {}, PlaceOf);
    return skills;
}

void SkillList::Init(int charIdx) {
    constexpr int CARDS = 6;
    const std::vector<Skill> skills = SkillsOf(charIdx);
    wrap->Show<SkillItem>(card, CARDS, static_cast<int>(skills.size()),
                          [skills](SkillItem& item, int index) { item.Init(skills[index]); });
}

void SkillList::UpdateAsset() {
    for (const auto& item : wrap->GetNode()->GetAllBelow<SkillItem>(Node::SHOWN_ONLY)) item->SetLevelBtn();
}
