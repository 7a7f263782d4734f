#pragma once

#include "core/json/CText.h"
#include "core/json/Record.h"
#include "net/records/Skill.h"

namespace App::Net {

// What the server stores of every unit the player owns.
struct Unit : Core::Record {
    int idx = 0;  // the row of the Character, Helper or Pets table
    CText grade;
    CText level;
    int costume = 0;  // counts only while CostumeMap::IsValiate holds
    SkillMap active;
    HAS_FIELDS;
    HAS_HEIRS(Unit);

    // The model object that stands for this record; the model knows its type: `Tag().As<Data::PC>()`.
    const Ref<Object>& Tag() const { return _tag; }
    void SetTag(Ref<Object> tag) { _tag = std::move(tag); }

private:
    Ref<Object> _tag;
};

}  // namespace App::Net
