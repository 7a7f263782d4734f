#include "screens/weapons/MythicSkillInfoGroup.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/helpers/SkillText.h"
#include "ui/views/Skill.h"

DESCRIBE_RECORD(MythicSkillInfoGroup) {
    FIELD(go, labelNameBefore, labelNameAfter, labelDescBefore, labelDescAfter, iconBefore, iconAfter);
}

void MythicSkillInfoGroup::SetActive(bool shown) const {
    go->SetActive(shown);
}

bool MythicSkillInfoGroup::IsActive() const {
    return go->IsActive();
}

void MythicSkillInfoGroup::SetData(TBL::Data::CMythArmsSkill data) const {
    const auto show = [](int skill, bool isMythic, Label& name, Sprite& icon, Label& desc) {
        const auto row = Table::Reader().Active[skill];
        name.SetText(row.Name());
        icon.SetSpriteName(row.SkillIcon());
        desc.SetText(GetSkillDescription(skill, isMythic));
    };
    show(data.ActiveIDBefore(), false, *labelNameBefore, *iconBefore, *labelDescBefore);
    show(data.ActiveIDAfter(), true, *labelNameAfter, *iconAfter, *labelDescAfter);
}

std::string MythicSkillInfoGroup::GetSkillDescription(int skill_id, bool is_mythic) {
    const auto row = Table::Reader().Active[skill_id];
    const int level =
        is_mythic ? MythicWeaponUtil::WeaponLevelOf(row.CharIdx(), skill_id) : App::UI::Skill(row, 0).level();
    return SkillText::OfActive(row, level);
}
