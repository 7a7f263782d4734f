/*
 * Declares an item that keeps its seal's index and open state, so that its group can count and
 * mark items without going back to the table.
 */
#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CCharSeal.h"

class Sprite;

// One profile picture to choose from.
class AccountUserProfileItem : public Component {
    COMPONENT(AccountUserProfileItem, Component)

    void Set(TBL::Data::CCharSeal seal);
    int ID() const { return id; }
    bool OpenFlag() const { return openFlag; }

    void Mark(bool isWorn, bool isLookedAt);

private:
    void OnClickedSeal();

    Ref<Node> GOCheckIcon, GOSelectIcon;
    Ref<Sprite> SPIcon;

    // This and openFlag mean nothing until Set has run.
    int id = 0;
    bool openFlag = false;
};
