#pragma once

#include "modes/common/BossFight.h"
#include "net/operations/Kingdoms.h"
#include "tables/rows/CCapsuleKingdom.h"

namespace App::UI {
struct TowerResultOpening;
}

namespace App::Game {

// A floor of the capsule tower. The server hears only of a win; a lost fight can be fought on, with the damage done.
class CapsuleKingdom : public BossFight {
public:
    CapsuleKingdom() : BossFight(Enum::GAME_MODE::CAPSULEKINGDOM, {.reportDelay = 1, .walkSeconds = 20}) {}

    // The floor and the party of User().KingdomInfo. Throws when there is no such floor.
    void Load();

    bool IsBossPC() const { return pDesc && pDesc.BossIsPC() == 1; }
    // Also noted in User().kingdomHp, with which a continued fight begins.
    BigInteger GetBossHp() override;

    // All but the party take these from the floor.
    float crit(const Data::Unit& unit, int option) override;
    using GameMode::CPOW;
    float CPOW(const Data::Unit& unit, int option, const BuffList* buffs) override;
    float HIT(const Data::Unit& unit, const BuffList* buffs) override;
    float DOD(const Data::Unit& unit, const BuffList* buffs) override;

protected:
    void OnChangeState(Enum::STAGE_STATE prevState, Enum::STAGE_STATE nextState) override;
    bool BossDances() const override { return IsBossPC(); }
    void Report() override;

private:
    void PlaceParty();
    void PlaceBoss(bool isContinued);
    void ShowResultPanel(UI::TowerResultOpening result);

    TBL::Data::CCapsuleKingdom pDesc;
};

}  // namespace App::Game
