/*
 * Keeps titles and figures in two parallel lists, where one index means one line.
 */
#pragma once

#include <vector>

#include "engine/scene/Node.h"

class Label;

// What makes everybody fight better.
class AccountCombatInfoGroup : public Component {
    COMPONENT(AccountCombatInfoGroup, Component)

    void SetBattleInfo();

private:
    std::vector<Ref<Label>> labelTitle, labelStats;
};
