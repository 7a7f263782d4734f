#pragma once

#include "model/units/PC.h"
#include "net/records/GameStatsResult.h"

namespace App::Data {

// A character as a special mode takes it along: with the stats and weapons of the moment it was made.
// `PC::Create<Raid>(record, stats, weapon, holyWeapon)`; throws when the stats lack the character.
class ModePC : public PC {
public:
    ModePC(const Ref<Net::Character>& record, const Ref<Game::GameStatsResult>& stats, int weapon, int holyWeapon);

    const Net::Stats& GetStats() const override { return gameStats; }

    // Hidden, not overridden: a call through PC still reaches the character.
    void LevelUp(int) {}
    void GradeUp(int) {}

private:
    Net::Stats gameStats;
};

struct Raid : ModePC {
    using ModePC::ModePC;
};
struct MineDefence : ModePC {
    using ModePC::ModePC;
};
struct CavePC : ModePC {
    using ModePC::ModePC;
};

// A fighter of either side of a match.
class PvP : public ModePC {
public:
    PvP(const Ref<Net::Character>& record, Enum::UNIT_GROUP group, const Ref<Game::GameStatsResult>& stats, int weapon,
        int holyWeapon);

    int getCostume() const override;
    int WeaponLevel(int idx) const override;
};

}  // namespace App::Data
