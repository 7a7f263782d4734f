#pragma once

#include <span>

#include "engine/scene/Node.h"
#include "ui/views/DisplayTables.h"

class Label;

// A stat by name and value, in the lists of what a hero, a pet or a costume gives.
class StatLine : public Component {
    COMPONENT(StatLine, Component)
    using STAT_TARGET = App::Enum::STAT_TARGET;
    using STATS = App::Enum::STATS;
    using STATS_UNIT_TYPE = App::UI::STATS_UNIT_TYPE;

    void Set(const std::string& name, const std::string& value);
    void Set(STAT_TARGET target, STATS stat, float value, STATS_UNIT_TYPE unit = STATS_UNIT_TYPE::CHAR);
    // What somebody gives the whole party.
    void SetForParty(STATS stat, float value);

    // All that can be given to it, in the order of the lists.
    static std::span<const STATS> ForParty();

    Ref<Label> LBStatName, LBStatValue;
};
