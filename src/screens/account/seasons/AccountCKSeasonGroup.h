#pragma once

#include "engine/content/Template.h"

class Label;

// The latest season of the capsule tower, on the party's sheet.
class AccountCKSeasonGroup : public Component {
    COMPONENT(AccountCKSeasonGroup, Component)

    void CheckData();

private:
    void OnClickDetailBtn();

    Template Pref;
    Ref<Node> kingdomTitle, grid, buttonDetail;
    Ref<Label> labelKingdomTitle;
};
