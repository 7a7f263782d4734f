#pragma once

#include "screens/lobbies/FighterCard.h"

// A fighter in the capsule tower.
class CKCharItem : public FighterCard {
    COMPONENT(CKCharItem, FighterCard)

private:
    Color ActiveLook() const override { return ActiveColor; }

    Color ActiveColor{4 / 255.f, 153 / 255.f, 191 / 255.f, 1};
};
