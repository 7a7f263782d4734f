#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CMythArmsSkill.h"

class Label;
class Sprite;

// What a mythic weapon makes of a skill: the skill as it is and the one that takes its place, side by side.
struct MythicSkillInfoGroup {
    RECORD(MythicSkillInfoGroup)

    void SetActive(bool shown) const;
    bool IsActive() const;
    void SetData(TBL::Data::CMythArmsSkill data) const;

    // With `is_mythic` at the level of the player's weapon that brings it, else at the level that the skill has reached.
    static std::string GetSkillDescription(int skill_id, bool is_mythic);

    Ref<Node> go;
    Ref<Label> labelNameBefore, labelNameAfter, labelDescBefore, labelDescAfter;
    Ref<Sprite> iconBefore, iconAfter;
};
