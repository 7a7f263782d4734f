#pragma once

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// The level a unit has reached in one skill.
struct Skill : Core::Record {
    int idx = 0;
    int level = 0;
    HAS_FIELDS;

    Skill() = default;
    Skill(int idx, int level) : idx(idx), level(level) {}
};

using SkillMap = StringMap<Ref<Skill>>;
using ActiveSkillMap = SkillMap;
using PassiveSkillMap = SkillMap;
using StandBySkillMap = SkillMap;

}  // namespace App::Net
