#pragma once

#include "modes/common/BossFight.h"
#include "net/operations/Raids.h"
#include "tables/rows/CGuild_Raid.h"

namespace App::Game {

// The guild's boss against a party and its bench: one after the other runs in, with the time or when somebody falls.
// What is taken off the boss stays off, and the guild hears of every fight, but for practice.
class Raid : public BossFight {
public:
    Raid() : BossFight(Enum::GAME_MODE::RAID, {.reportDelay = 3, .walkSeconds = 5}) { destX = 3; }

    // The fight of User().RaidBegin against the boss of User().RaidIndex. Throws when there is none.
    void Load();

    BigInteger GetBossHp() override;
    using BossFight::OnPcDead;
    void OnPcDead(Unit::PC& pc) override;
    bool BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const override;

    // Nobody's level counts. The boss is as strong as his raid makes him.
    BigInteger maxHp(const Data::Unit& unit, int level, int grade) override;
    BigInteger atk(const Data::Unit& unit, int level, int grade) override;
    BigInteger Def(const Data::Unit& unit, int level, int grade) override;
    BigInteger Mdef(const Data::Unit& unit, int level, int grade) override;
    float HIT(const Data::Unit& unit, const BuffList* buffs) override;

protected:
    void StepFight() override;
    void OnBattleEnd(bool pcWin) override;
    void Report() override;

private:
    struct Stat;

    void PlaceParty();
    void PlaceBoss();
    void StandByToActive();
    void ShowResultPanel(bool isKilled);
    static BigInteger Grown(const Data::Unit& unit, int grade, const Stat& stat);

    TBL::Data::CGuild_Raid raidDesc;
    std::vector<Lease<Unit::PC>> standBy;  // in the order in which they run in
    float lastJoinStandy = 0;              // the seconds until the next one does
    Lease<Unit::PC> raidBoss;
};

}  // namespace App::Game
