#pragma once

#include <deque>
#include <vector>

#include "battle/mode/GameMode.h"
#include "core/enums/CAVE_EVENT_TYPE.h"
#include "core/enums/STATS.h"
#include "core/enums/UNIT_STATE.h"
#include "engine/base/OrderedMap.h"
#include "model/caves/CaveEventManager.h"
#include "model/rules/LuckyCoinBuff.h"
#include "modes/cave/CaveItem.h"
#include "modes/cave/CaveSpeed.h"
#include "net/connection/Ask.h"

namespace App::Unit {
class PC;
}

namespace App::Game {

class CaveScreen;
class DeckParty;

// A run through caves of a hundred metres. The party runs on the spot, each character at its place of the line-up,
// while the ground passes below with all that lies or fights on it. Every ten metres something happens. Mist eats at
// everybody's health, and who has no lamp of health left stays behind; with nobody left the run is over.
// All that a run has reached stands in its record, from which it can be taken up again.
class Cave : public GameMode {
public:
    using Buffs = std::deque<Ref<LuckyCoinBuffData>>;  // the oldest first

    Cave();

    // Start and step: Cave.cpp.

    // Takes up the account's run, and opens its screen on the way.
    void Init();
    void RemoveItems();  // before the scene is left

    bool IsGameStatePlay() const { return isGameStatePlay; }
    bool IsTimePassing() const { return isTimePassing && isGameStatePlay; }
    bool IsPanelCountdown() const { return isPanelCountdown; }
    float TotalTimeTaken() const { return totalTimeTaken; }
    float TotalDistanceTraveled() const { return totalDistanceTraveled; }
    int GetEnemyCount() const { return GetUnitCount(Enum::UNIT_GROUP::ENEMY, true); }

    // The player's own pause. A run that has ended stays as it is.
    void SetGamePause();
    void SetGameResume();

    void PlayTimeUpdate();

    // The party: CaveParty.cpp.

    float CAVEMOVSPD(const Data::Unit& unit, const BuffList* buffs);
    float POISONREDUCE(const Data::Unit& unit, const BuffList* buffs) const;
    float HIT(const Data::Unit& unit, const BuffList* buffs) override;

    float MoveToPosSpdDisplay() const { return mps; }
    bool IsMaxSpd() const { return mps >= speeds.limit; }
    float PoisonNet() const { return poisonNet; }  // the share of health that a second costs
    const OrderedMap<int, float>& GetDistanceMap() const { return charDistance; }

    // Travel and dash: CaveTravel.cpp.

    bool IsTraveling() const { return isTraveling && isGameStatePlay; }
    bool IsDashing() const { return isDashing && isGameStatePlay; }
    // World units a second at which the ground passes now; 0 while the party stands.
    float MOVETOPOSSPD() const;
    void OnUnitStepped(Unit::GameUnit& unit) override;

    void SetModePause();  // everybody stands, and no time passes
    void SetModeRun();    // the party runs on
    void SetModeMove();   // the two sides walk to meet

    float DashGauge() const { return dashGauge; }
    bool CanStartDash() const;
    void TryStartDash();

    // What the party meets: CaveEvents.cpp, CaveCoins.cpp.

    Enum::CAVE_EVENT_TYPE CaveEventType() const { return caveEventType; }
    // `atOnce`: behind a fork, or where a run is taken up beyond the place. `isLoad`: the record names it already.
    void SetCaveEvent(TBL::Data::CCaveEvent event, bool atOnce, bool isLoad);

    void OnForkClicked(int branch);
    void AutoChooseFork();
    void OnShopBuy() { SetModeRun(); }

    const Buffs& BuffDataList() const { return buffDataList; }
    int MostCoinBuffs() const;
    // Draws the offers of a lucky coin, each time anew; none where there is no coin.
    Ref<LuckyCoinBuffHolder> PrepareLuckyCoinBuff();
    // `charIdx` -1: for everybody.
    void OnLuckyCoinClicked(TBL::Data::CCaveBuffInfo offer, int charIdx);
    void LeaveLuckyCoin();  // without a choice

    // The record, and the end: CaveRecord.cpp.

    const Ref<Net::CaveData>& CData() const { return record; }
    bool IsCaveEnded() const { return isCaveEnded; }
    // Ends the run for what it has gathered. Refused, it goes on.
    void TakeRewards();
    void OnCaveComplete() { OnCaveEnd(); }  // the same without a loss

protected:
    void NextTick() override;
    void CheckClear() override {}  // the run itself sees who is left

    void CheckEventChangeDist(float way);
    void StartDash();

    bool isGameStatePlay = false;
    bool isTraveling = false;
    bool isDashing = false;
    float mps = 0;  // at which the party travels, before the game's speed and a dash
    TBL::Data::CCaveEvent currentEvent;
    std::vector<Ref<Unit::CaveItem>> caveItemList;
    Data::CaveEventManager ceManager;

private:
    static CaveScreen* Screen();

    void ReadRecord();
    void SetUpCamera();
    bool LoadCave();
    void StartCaveEntryCountdown();
    void PanelCountdown();
    void BeginFirstEvent();
    void CheckBattle();
    void MainTick();

    UnitList Party() const;  // without what they have summoned
    void InitParty();
    Ref<Unit::PC> PlaceMember(const DeckParty& party, const Net::CaveMember& member, float hpShare);
    void PCEntry();
    void CalculateCaveMovSpd();
    void UpdatePoison();
    void SetWarning(bool on);
    void HealAllPC(float share);
    void ReviveAllPC(float share);
    std::vector<int> ReviveParty(float share);
    void CountEncounter();

    void MoveToOriginalPos(Unit::GameUnit& runner, float way);
    void MoveBg();
    void MoveCaveItems();
    void SetUnitStates(Enum::UNIT_STATE state, Enum::UNIT_GROUP side);
    void UpdateDashGauge();
    void AddDashGauge(float amount);
    void MinusDashGauge(float amount);
    float Buffed(Enum::STATS stat, float amount) const;
    void StopDash();
    void DashKill();

    void StartBattle();
    void InitMonsters();
    void OnCaveBattleWin();
    void GainBox(int boxId);
    void PickedUpBox(float value);
    void PickedUpFillDashGauge(float value);
    void PickedUpHealItem(float value);
    void PickedUpReviveItem(float value);
    void ShowLuckyCoin(float);
    void ShowShopPanel(float event);
    void PlaceForkSign();
    void ShowForkPanel();

    void LoadLuckyCoinBuffs();
    void HoldBuff(TBL::Data::CCaveBuffInfo row, int charIdx);
    void DropOldestBuff();
    UnitList TargetsOf(int charIdx) const;
    std::vector<Ref<Net::CaveMember>> MembersOf(int charIdx) const;

    Ref<Net::CaveData> CacheCaveData();
    void SaveCaveDataAt(bool isEventEnd);
    void OnCaveBattleLose();
    void LetFall();
    void OnCaveEnd();
    void AskForRewards(Net::OnRefused refused);

    const CaveSpeed speeds;
    Ref<Net::CaveData> record;  // the account's own

    bool hasBegun = false;
    bool hasSavedData = false;  // the run is taken up at an event
    bool isTimePassing = false;
    bool isCaveEnded = false;
    bool isWarningRedOn = false;

    bool isPanelCountdown = false;
    float countdown = 0;

    float distanceMultiplier = 0;  // metres to a world unit
    float totalDistanceTraveled = 0;
    float totalTimeTaken = 0;
    OrderedMap<int, float> charDistance;  // metres, by character
    int currentCaveId = 0;
    int currentSlot = 0;

    float poisonDmg = 0, poisonNet = 0, poisonTime = 0;
    int monsterLevel = 0, bossLevel = 0;
    float dashGauge = 0, dashTime = 0;
    int partyAliveCount = 0;

    Enum::CAVE_EVENT_TYPE caveEventType = Enum::CAVE_EVENT_TYPE::NONE;
    bool isBattleWon = false;
    TBL::Data::CCaveForked currentFork;
    Buffs buffDataList;
    Net::Gate claiming;
};

}  // namespace App::Game
