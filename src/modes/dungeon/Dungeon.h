#pragma once

#include "battle/mode/GameMode.h"
#include "core/enums/STATS.h"
#include "net/operations/Dungeons.h"
#include "tables/rows/CDungeonData.h"
#include "tables/rows/CDungeonLevelData.h"

namespace App::Game {

// A stage of a dungeon, against the clock. The server hears when it begins and when it is won; after a loss it begins
// again with the rage that the party had at its start. One that was cleared earlier is passed without a fight.
class Dungeon : public GameMode {
public:
    Dungeon() : GameMode(Enum::GAME_MODE::DUNGEON) { destX = 0.1f; }

    // The stage at which the record stands. Throws for a dungeon that the tables lack, as the next one does.
    void Load(const Ref<Net::Dungeon>& record);
    // At its door, before the first stage: the party stands about in place of the one before.
    void ShowParty(const Ref<Net::Dungeon>& record);

    float RemainTime() const { return std::max(remainTime, 0.0f); }
    const Net::DungeonClear::Req& ClearReq() const { return *dungeonClear; }

    void RunAway() override;

    using GameMode::MaxHP;
    BigInteger MaxHP(const Data::Unit& unit, int level, int grade) override;
    // Monsters hit and dodge better from a certain depth on.
    float HIT(const Data::Unit& unit, const BuffList* buffs) override;
    float DOD(const Data::Unit& unit, const BuffList* buffs) override;

protected:
    void NextTick() override;
    void OnReady() override;
    void OnBattleEnd(bool pcWin) override;
    void CheckLoadStage() override;
    int GetRageCount() override;

private:
    void Enter(const Ref<Net::Dungeon>& record);
    void TakeUpRage();
    void PlaceParty();
    void PlaceMonsters();
    void SendBegin();
    void Fight();
    void GameTimeOut();
    void EndProcess();
    void MoveOn();
    void SendClear(int cleared);
    bool IsRunning() const;
    float Grown(const Data::Unit& unit, float base, Enum::STATS stat, float growth) const;

    TBL::Data::CDungeonData desc;
    TBL::Data::CDungeonLevelData pLevel;
    Ref<Net::Dungeon> dungeon;
    Ref<Net::DungeonBegin::Req> dungeonBegin = Make<Net::DungeonBegin::Req>();
    Ref<Net::DungeonClear::Req> dungeonClear = Make<Net::DungeonClear::Req>();
    bool bAlreadyEnd = false;  // the stage was cleared earlier
    float remainTime = 0;
};

}  // namespace App::Game
