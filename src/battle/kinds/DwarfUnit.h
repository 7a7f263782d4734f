#pragma once

#include "battle/kinds/PC.h"

namespace App::Unit {

class Summon;

// A character that enters each fight with a summon, and gives its fourth skill to the weakest ally who lacks that buff.
// No character of the present tables is one.
class DwarfUnit : public PC {
public:
    void Reset(Ref<Game::GameMode> mode) override;
    void FindTarget(bool bOnly) override;

    // Whether x comes before y: the weaker first; and before that, those who attack from afar.
    static bool CompareHP(const Ref<GameUnit>& x, const Ref<GameUnit>& y);
    static bool CompareAtkType(const Ref<GameUnit>& x, const Ref<GameUnit>& y);

protected:
    Routine GetNext() override;
    float UseStandBySkill() override;

private:
    void CallOpeningSummon();
    void FindAllyToBuff();

    Lease<Summon> summon;
};

}  // namespace App::Unit
