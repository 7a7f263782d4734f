#pragma once

#include <array>
#include <functional>
#include <map>
#include <set>

#include "battle/managers/IntRandom.h"
#include "battle/mode/GameMode.h"
#include "core/enums/ADSCAPSULE_TYPE.h"
#include "engine/base/OrderedMap.h"
#include "modes/mine/MineTeams.h"
#include "modes/mine/WaveList.h"
#include "modes/mine/WaveSpawns.h"
#include "net/connection/Ask.h"
#include "net/records/RewardList.h"
#include "tables/rows/CMine.h"
#include "tables/rows/CMineADCapsule.h"

namespace App::Net {
struct MineData;
}

namespace App::Game {

// Waves of monsters against a team of three, with three more who wait (docs/mine.md). Each wave that is held is saved;
// monsters that outlast their wave cost a life. Now and then a wave is a stone, which pays for every touch.
// Each section names the file of its bodies.
class MineDefence : public GameMode {
public:
    // One of the three item slots.
    struct ItemInfo {
        TBL::Data::CMineADCapsule info;
        bool isUse = false;
    };
    static constexpr int SLOTS = 3;
    static constexpr int THE_SAME_WAVE = -100;

    MineDefence();

    // The run, from its start to its result: MineDefence.cpp.

    // A run that is taken up again, or begins at a later wave.
    static bool IsUnderWay();
    // Begins the run that stands in User().MineDefenceInfo, or takes it up again.
    void Init();
    // The player has had enough and takes the reward.
    void ForceResult();

    // What the battle stands still for: it goes on, as fast as before, when none of them is left.
    enum class HOLD { POPUP, VIDEO, PURCHASE };
    void Hold(HOLD why);
    void Release(HOLD why);

    int Life() const { return life; }
    int Revival() const { return revival; }
    const BigInteger& Gold() const { return remainGoldCount; }
    float BattleTimer() const { return battleTimer; }
    float RecordTimer() const { return clearTimer; }  // seconds of play up to the last wave that was held
    int LastWaveNum() const { return lastWaveNum; }   // the last one that the server has
    bool IsPCwin() const { return isPCwin; }
    bool IsSkip() const { return isSkip; }  // the wave was held early, and the next one comes
    bool IsBattleEnd() const { return isBattleEnd; }
    // The monsters that each character has sent home.
    OrderedMap<int, BigInteger> GetKill() const;

    // Waves and their monsters: MineWaves.cpp.

    // None for a wave that does not exist.
    const WaveInfo* GetLevelInfobyWaveNum(int wave) const;
    int ChangeWaveAdvantageNum() const { return changeWaveAdvantageNum; }

    // The two teams: MineLineUp.cpp. A place is named by its team and its number there.

    Teams& BattleUnitList() { return battleUnitList; }
    BattleUnit* GetBattleUnit(bool isPlay, int primaryKey);
    RECOMMEND_TYPE CharacterRecommended(int wave, int charIdx) const;
    bool IsAutoMode() const { return isAutoMode; }
    void SetAutoMode(bool on) { isAutoMode = on; }
    // Brings in whoever is better for that wave, in automatic mode.
    void PlayAutoChange(int wave = THE_SAME_WAVE);
    // A character who leaves the field cools down before the next change.
    void ChangePlayers(int playKey, int holdKey);
    void ReduceCoolTime(float seconds);

    // Price of the next level; 0 when there is none.
    static BigInteger CalculationGold(int level);
    BigInteger GetNeedGold(bool isPlay, int primaryKey);
    // One level, or with `isPress` ten when the gold allows.
    void LevelUpCharacter(bool isPlay, int primaryKey, bool isPress);

    // Capsules, the stone and revivals: MineHelp.cpp.

    const ItemInfo* GetADSCapsule(int slot) const;  // none while the slot is shut
    std::string GetAdsCapsuleName(int slot) const;
    // Fills a shut slot, for diamonds or a watched video.
    void ReqBuySlot(int slot, bool useDiamond, Action onOpened);
    void UseAdsCapsule(int slot, Action onUsed);

    bool IsBonusMode() const { return isBonusMode; }
    bool IsBeginTouchBonusMode() const { return isBeginTouchBonusMode; }  // the stone has landed
    // One touch of the stone, by the player or by a character's blow.
    void StoneTouch();

    BigInteger RevivalGold() const;
    void ReviveCharacter(bool isPlay, int primaryKey);

    // Moments of the battle: MineDefence.cpp, and formulas: MineFormulas.cpp.

    BigInteger BlowDamage(const Unit::GameUnit& attacker, float atkRate) override;
    void OnDamageDealt(Unit::PC& attacker) override;
    void OnDying(Unit::GameUnit& unit) override;
    void OnKill(Unit::GameUnit& fallen, Unit::GameUnit* killer) override;
    bool BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const override;

    using GameMode::MDEF;
    BigInteger maxHp(const Data::Unit& unit, int level, int grade) override;
    BigInteger atk(const Data::Unit& unit, int level, int grade) override;
    BigInteger Def(const Data::Unit& unit, int level, int grade) override;
    BigInteger MDEF(const Data::Unit& unit, int level, int grade) override;
    float DOD(const Data::Unit& unit, const BuffList* buffs) override;
    float MOVSPD(const Data::Unit& unit, const BuffList* buffs, int option) override;

protected:
    void NextTick() override;
    // Asked again in each step until the mode leaves BATTLE.
    void CheckClear() override;
    void OnBattleEnd(bool pcWin) override;
    void OnUnitDead(Unit::GameUnit& unit) override;

    // The seconds of this frame; none while the battle is held.
    float BattleSeconds() const { return IsPause() ? 0 : DeltaTime() * TimeScale(); }
    // Just beyond the right edge of the screen, and as far to the left.
    float HiddenX() const { return MaxX - 2; }
    void StepReady();
    void EnterTeam();
    void StepWave();
    void Warn();
    void CalmDown();
    void ClearWave();
    bool ClearEarly();
    void ChangeWave();
    void EndRun(bool pcWin);
    float RunOff();  // the seconds until the last one is gone
    void ShowResult();
    void OpenResult(const Net::RewardList& rewards);

    void Load();
    void StepSpawns();
    void InitMonsters(const WaveSpawns::Monster& monster);
    void DropStone(const Ref<Unit::NPC>& stone);
    void LeaveStone();
    void StepAutoTouch();
    void RemoveTouchEffects();
    void RateNextWave();
    // The factor that held waves have earned; none after a lost life.
    float Bonus() const { return goldBonus > 0 ? goldBonus : 1; }
    BigInteger MonsterGold(float share) const;
    BigInteger TouchGold(const BigInteger& stoneHP) const;
    void ShowGoldBonus();

    void InitPlayers(const Net::MineData& run);
    static Vec3 GetSpawnPos(int key);
    static void Place(Unit::PC& unit, Vec3 point);
    static void Rest(Unit::PC& unit);
    void StepCoolTimes();
    void StepAutoLevelUp();
    void PlayAutoLevelUp();
    bool LevelUp(BattleUnit& member, int levels);

    TBL::Data::CMineADCapsule GetRanDomADSCapsule();
    void ApplyCapsule(TBL::Data::CMineADCapsule capsule);
    void ApplyHelp(Enum::ADSCAPSULE_ETC_TYPE help);
    void ApplyBuffs(Enum::UNIT_GROUP side, int buff);
    BigInteger CapsuleGold(float value) const;
    void FinishRevival(BattleUnit& member);

    int RunLevel(const Data::Unit& unit) const;
    BigInteger Grown(const Data::Unit& unit, float flat, float share, int grade) const;

    // The server: MineRequests.cpp.
    Ref<Net::MineData> LiveRun() const;
    Ref<Net::MineData> SavedRun(const std::map<int, ItemInfo>& slots) const;
    static int PlausibleWave(int wave);
    void ReqWaveSave(std::function<void()> then = nullptr, std::function<void(const std::string&)> refused = nullptr);
    void ReqWaveReward();
    void OfferRetry(const std::string& result);
    void ReqWaveLife();

    Ref<Net::MineData> saved;  // the run as the server has it
    std::set<HOLD> holds;
    int life = 0;
    int revival = 0;
    bool isPCwin = false;
    bool isBattleEnd = false;
    float startDelay = 0.2f;
    float readyTimer = 0;
    bool isReadyEffect = false;
    float battleTimer = 0;
    float playTimer = 0;
    float clearTimer = 0;
    float runOffTimer = 0;

    std::map<int, WaveInfo> waveDataList;
    int waveNum = 1;
    int startWaveNum = 1;            // of this visit
    int clearedWave = 0;             // the last one that was held
    int savedWave = 0;               // the last one that was held when the server last stored the run
    int lastWaveNum = 0;             // what the server was told then: 1 instead of a wave that nobody can reach
    int changeWaveAdvantageNum = 0;  // the wave whose favourites are marked
    bool waveEnd = false;            // the last wave has begun
    bool isSkip = false;
    bool isEmergency = false, isEmergencySound = false, isBlood = false;

    TBL::Data::CMineLevelInfo mineLevelInfo;
    BigInteger bGold;  // what the wave is worth
    WaveSpawns spawns;
    int remainMonsterCount = 0;  // of all waves so far
    int leftOver = 0;            // of them, those of earlier waves

    BigInteger remainGoldCount;  // the run's gold
    float goldBonus = 1;
    float gainGoldBonus = 1;

    Teams battleUnitList;
    int changeCharacterWaveNum = 0;  // the wave for which the teams are chosen
    bool isAutoMode = false;
    float waitForTime = 0;

    std::map<int, ItemInfo> adCapsuleList;
    Manager::IntRandom randomAds{1, 10000, 1};

    bool isBonusMode = false;  // this wave is a stone
    bool isBeginTouchBonusMode = false;
    bool isIAP = false;  // mine fever touches the stone by itself
    float waitAutoTouchTime = 0;
    Lease<Unit::NPC> bonusTarget;
    Vec3 originPos;
    BigInteger stoneGPS;  // gold for each touch
    TweenHandle tweenerBonus;
    std::array<Lease<Node>, 2> touchEffects;
};

}  // namespace App::Game
