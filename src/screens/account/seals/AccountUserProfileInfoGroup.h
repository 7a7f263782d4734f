#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "tables/rows/CCharSeal.h"

class AccountUserProfileItem;
class Label;

// Profile pictures that belong together, and how many of them are earned.
class AccountUserProfileInfoGroup : public Component {
    COMPONENT(AccountUserProfileInfoGroup, Component)

    void Set(const std::vector<TBL::Data::CCharSeal>& seals);
    void Mark(int worn, int lookedAt);

private:
    Template profileSource;
    Ref<Node> grid;
    Ref<Label> LBGroupName, LBGroupCount;

    std::vector<Ref<AccountUserProfileItem>> items;
};
