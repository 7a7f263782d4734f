#pragma once

#include "battle/kinds/NPC.h"

namespace App::Unit {

// What a skill calls onto the field for a while. That of a character fights with its owner's level, grade and stats,
// credits its damage to the owner and follows into the next stage.
class Summon : public NPC {
public:
    using NPC::Init;

    Summon();

    // A `spawnIdx` other than 0 names a Spwan row; else `arround_pos_idx` is its place in the formation, or -1.
    void Init(GameUnit& parent, int monId, Ref<Game::GameMode> mode, int spawnIdx, int arround_pos_idx);
    // For the next stage; it ends when its owner is not there.
    void Reset(Ref<Game::GameMode> mgr, int arround_pos_idx);
    void SetTerminated();

    void AddDamageValue(const BigInteger& damage) override;
    void ApplyCostume() override;

protected:
    virtual void InitSummon() {}
    Routine GetNext() override;
    void OnDeadEvent(float /*duration*/) override {}
    Routine BeginDance() override;

private:
    // None for a monster's summon, and once the summoner has left the field.
    Ref<GameUnit> Parent() const;
    Ref<GameUnit> FindOwner(const Game::GameMode& mode) const;
    void InitSummonPositions(int monId);
    std::optional<Vec3> FormationPoint(int arround_pos_idx);
    void PlaceAround(const GameUnit& parent, int arround_pos_idx);
    Vec3 PlaceForStage(const GameUnit& owner, int arround_pos_idx);
    bool IsAir() const;

    std::vector<Vec3> posList;
    bool isParked = false;  // beyond the screen, until its owner joins the fight
};

}  // namespace App::Unit
