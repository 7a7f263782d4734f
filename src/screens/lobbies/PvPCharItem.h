#pragma once

#include "screens/lobbies/FighterCard.h"

// A fighter of a duel, without costume.
class PvPCharItem : public FighterCard {
    COMPONENT(PvPCharItem, FighterCard)

    void DeadPc() { SetDeadState(); }

private:
    std::string IconOf(bool isDead) const override;
};
