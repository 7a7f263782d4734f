#pragma once

#include <algorithm>
#include <optional>
#include <set>
#include <vector>

#include "battle/mode/CtrlList.h"
#include "battle/mode/StatFormulas.h"
#include "core/enums/MAIN_CAMERA_STATE.h"
#include "core/enums/PC_TYPE.h"
#include "core/enums/STAGE_STATE.h"
#include "core/enums/SYSTEMPOPUP_TYPE.h"
#include "core/enums/UNIT_TYPE_AIRGROUND.h"
#include "core/links/RunningBattle.h"
#include "core/pools/TimerList.h"
#include "engine/base/Geometry.h"
#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Routine.h"
#include "net/operations/AssetApplyGold.h"

class Background;
class Camera;
class Node;
class Sound;

namespace TBL::Data {
struct CDialogue;
struct CLevelDesign;
struct CMapReward;
struct CSkillMove;
}  // namespace TBL::Data

namespace App::Net {
struct Rage;
}

namespace App::Unit {
class Helper;
class NPC;
class PC;
class Pet;
class Summon;
}  // namespace App::Unit

namespace App::Game {

// What every battle shares: the stage's state, the controls and their step, speed and pause, the camera, the jump and
// the return, and the events by which screens follow it. A scene makes its mode, hands it to Battle::SetMode, gives it
// Audio and SetCamera, calls Next once a frame, and RemoveAll when it is left. Units hold their mode by Lease.
// The bodies stand in one file for each heading below.
class GameMode : public StatFormulas {
public:
    using DialogueList = std::vector<TBL::Data::CDialogue>;

    ~GameMode() override;

    // Life and states

    // One frame: NextTick, then the timers, which run while paused too.
    void Next(float frameTime);

    Enum::STAGE_STATE State() const { return state; }
    void SetState(Enum::STAGE_STATE value);
    bool IsEnd() const { return bEnd; }
    bool DoVictorsStay() const { return victorsStay; }
    float DeltaTime() const { return deltaTime; }
    int MonLv() const { return monLv; }
    int StageNo() const { return stageNo; }
    int StageId() const { return stageId; }
    int NpcNum() const { return npcNum; }
    const Ref<::Background>& Bg() const { return bg; }  // none without a node named "GameManager"

    float TimeScale() const { return timeScale; }
    void SetTimeScale(float value);
    bool IgnoreTimeBuff() const { return ignoreTimeBuff; }
    void SetIgnoreTimeBuff(bool ignore);
    bool IsPause() const { return !pausers.empty(); }
    bool IsPausedBy(Core::Pauser by) const { return pausers.contains(by); }
    void Pause(Core::Pauser by = Core::Pauser::GAME);
    void Resume(Core::Pauser by);
    void Resume();  // whoever holds it
    // A pause that holds the mode's clocks and timers too: the speed is 0 meanwhile.
    void Freeze();
    void Thaw();

    // A unit has reached the goal of a won stage: WAIT, and END half a second later.
    void StageEnd(bool bForce);
    // A stage is lost after a minute, which begins anew with each load and once the fight is decided.
    void ResetGameTTL() {
        gameTTL = 60;
        patience = 240;
    }
    // The minute also begins anew at every blow at the party, and whenever somebody has lost another quarter of their
    // HP. That adds four minutes at most: two sides that heal as fast as they are hurt would fight for hours.
    void HoldOut() {
        const float passed = std::min(60 - gameTTL, patience);
        gameTTL += passed;
        patience -= passed;
    }

    void OnLoad(int no);
    void OnEnd(int no, bool bClear, const Arg& argv = {});
    void OnClear(int no);
    void OnOffReward();
    void OnPcDead(int idx) { PcDeadEvent(idx); }
    void OnSystemPopup(Enum::SYSTEMPOPUP_TYPE type, int param) { SystemPopup(type, param); }
    void OnPcBattleEnter(int charIdx) { PcBattleEnter(charIdx); }
    virtual void OnPcSkill(const Ref<Unit::GameUnit>& sender, const Arg& argv) { PcSkill(sender, argv); }

    virtual void LoadForce(int /*stageNo*/, bool /*bOffMove*/) {}

    // Moments: what a unit lets its mode decide or act on. Bodies for one mode stand in src/modes/<mode>/.

    virtual void OnUnitStepped(Unit::GameUnit&) {}  // it has acted
    virtual void RunAway() {}                       // a unit in flight has left the field
    // What a blow does before defence; `atkRate` is its share of the attacker's strength.
    virtual BigInteger BlowDamage(const Unit::GameUnit& attacker, float atkRate);
    virtual void OnDamageDealt(Unit::PC& /*attacker*/) {}
    virtual void OnDying(Unit::GameUnit&) {}                                        // however it dies
    virtual void OnKill(Unit::GameUnit& /*fallen*/, Unit::GameUnit* /*killer*/) {}  // by a hit or poison, then this
    virtual void OnBossDead(int /*idx*/) {}  // in a boss fight, as its fall begins
    virtual void OnPcDead(Unit::PC&) {}      // in a boss fight, too
    virtual bool BreaksDash(const Unit::GameUnit& /*runner*/, const TBL::Data::CSkillMove&) const { return false; }
    // The seconds left of a rage of the whole party; none where each character rages by itself.
    virtual std::optional<float> PartyRage() const { return std::nullopt; }

    // Dialogue

    // Tests true while the stage's dialogue runs.
    const Routine& Dialogue() const { return pDialogue; }
    void ResetMonsterDialogue();

    // Units

    const CtrlList& Ctrls() const { return ctrlList; }
    const Ref<Unit::Helper>& Helper() const { return helper; }
    const Ref<Unit::Pet>& Pet() const { return pet; }
    bool IsBonusStage() const;

    // Onto the field at once. Of `sum` monsters that share a place of the line-up this is number `seqNo`, from 0.
    Ref<Unit::PC> AddCharacter(const Ref<Data::Unit>& data);
    Ref<Unit::NPC> AddMonster(int id, int level, int pos, int seqNo = 0, int sum = 1);

    // Both join at the end of the step.
    Ref<Unit::Summon> AddSummon(Unit::GameUnit& parent, int monId, int spawnIdx, int arround_pos_idx);
    void AddProjectile(Unit::GameUnit& sender, int idx, int count);

    virtual void InitHelper();
    virtual void InitSummonUnits();
    virtual void RemoveAllProjectiles();
    void ClearWithoutPC(bool bGameEnd);
    void RemoveAll();

    // The live list: walk a copy where a unit may come or go meanwhile. Null for a side that never had a unit.
    const UnitList* GetUnitList(Enum::UNIT_GROUP eGrp) const;
    // The same, but empty for such a side.
    const UnitList& UnitsOf(Enum::UNIT_GROUP eGrp) const;
    int GetUnitCount(Enum::UNIT_GROUP eGrp, bool is_alive) const;
    int GetNumUnit(int idx, bool is_summoned, Enum::UNIT_GROUP target_group) const;

    // Of the player's side; none when absent.
    Ref<Unit::GameUnit> GetUnit(int idx) const;
    Ref<Unit::GameUnit> GetUnit(Enum::PC_TYPE pc_type) const;

    // Targets: for the unit's current skill. None when nobody is in reach; they throw for a unit that is not listed.

    Ref<Unit::GameUnit> FindUnit(Unit::GameUnit& self) const;
    Ref<Unit::GameUnit> FindFarUnit(Unit::GameUnit& self) const;
    // At the n-th distance, counted from 1; the farthest when there are fewer.
    Ref<Unit::GameUnit> FindUnit(Unit::GameUnit& self, int orderCount) const;
    int GetUnitPos(const Unit::GameUnit& unit) const;

    // Camera and places

    void SetCamera(const Ref<Node>& node);
    void MoveCamera(float posX, bool bInstance);
    void DragMoveCamera(float moveSpeed);
    void UnDragMoveCamera();
    void SetEnabledMainCamera(bool on);
    float CameraTarget() const { return cameraTarget; }
    Vec3 CameraPos() const;
    const Ref<::Camera>& Camera() const { return mainCam; }

    Vec3 Goal() const { return goalX; }
    float GoalX() const { return goalX.x; }
    float FenceX() const { return fenceX; }
    void SetGoalX(float x) { goalX = {x, 0, 0}; }

    // How far from the helper the next dancer stands.
    float GetNextDancePos(Enum::UNIT_TYPE_AIRGROUND airground);

    // Rage. Both read 0 until the account is loaded.

    int RageCount();
    float RageGuage();  // toward the next charge, in per cent
    virtual bool BeginRageMode() { return true; }
    // Spends a charge on one character, where each rages by itself.
    virtual bool BeginRageMode(Unit::GameUnit& unit);
    virtual void SetRageCount(int) {}

    // Jump and souls

    void JumpOffReward();
    // The effect that carries the party; none when it cannot be shown, and the party has then arrived already.
    Ref<Node> StageJump(Unit::GameUnit& sender);
    bool IsJumping() const { return static_cast<bool>(jumpEffect); }
    bool IsJumperDie() const;
    virtual void OnJumpKeyEvent();
    virtual void OnJumpEnd();

    void InitSoulAnimation(Vec3 pos);
    void ReleaseSoulAnimation(Ref<Node> orb);
    void ReleaseAllSoulAnimations();

    // Rewards

    // An empty row when the stage has none.
    TBL::Data::CMapReward GetReward(int no) const;
    TBL::Data::CMapReward GetPlanetReward(int no) const;

    virtual BigInteger RebornReward(bool isDoubleReward);
    virtual BigInteger RebornReward(int /*stage*/, bool /*isDoubleReward*/) { return 0; }
    virtual BigInteger RebornBaseReward(int /*stage*/) { return 0; }
    BigInteger QuestReward();
    float QuestCoolTime() const;
    BigInteger StageGainGolds();
    BigInteger GetOffDoubleCost() const;
    // Takes out the gold changes gathered so far, at most once in five seconds. Forced, it sends them itself.
    virtual Ref<Net::AssetApplyGold::Req> SyncForGolds(bool /*bForce*/) { return nullptr; }
    // Sends them at once, since the game is put away or closing.
    virtual void ReportGold() {}

    // What the player changes on other screens, bound by Battle::SetMode.
    virtual void PCLevelUpEvent(int charIdx, int level, int type);
    void PCGradeUpEvent(int charIdx, int param);
    void PCSkillUpEvent(int charIdx, int param);
    void PCWeaponSwapEvent(int charIdx, int param);
    void UserAssetEvnet() {}

    // The return and the start house

    void OnRecvMapGameReturn();
    void PlayStartHouseAnimation();
    void DestroyStartHouse();
    void AddEffect(const Ref<Node>& effect);
    void ClearEffect() {}

    Event<int> LoadEvent;                   // the stage
    Event<int, bool, const Arg&> EndEvent;  // the stage, whether it was cleared, the mode's own result
    Event<int> ClearEvent;                  // the stage
    Event<> OffRewardEvent;
    Event<int> PcDeadEvent;  // the character
    Event<const Ref<Unit::GameUnit>&, const Arg&> PcSkill;
    Event<Enum::SYSTEMPOPUP_TYPE, int> SystemPopup;
    Event<int> PcBattleEnter;  // the character

    Ref<Sound> Audio;     // the scene's music
    int LastStageNo = 0;  // the player's stage when the last jump arrived or the last begin was answered
    bool IsShowStill = false;
    float MinX = 0;  // the camera's range
    float MaxX = 0;

protected:
    explicit GameMode(Enum::GAME_MODE eMode);

    // The mode's own work of one frame. While units fight it calls StepDialogue and Works; at END and FAIL it calls
    // OnEnd and loads a stage. An exception goes to the scene, and the next frame starts afresh.
    virtual void NextTick() = 0;

    virtual void OnChangeState(Enum::STAGE_STATE prevState, Enum::STAGE_STATE nextState);
    virtual void OnReady();
    virtual void OnUnitDead(Unit::GameUnit&) {}
    virtual void OnBattleEnd(bool pcWin);
    virtual void CheckLoadStage();

    // Charges come back in fight time. A reading after a longer gap books nothing for it.
    virtual int GetRageCount();
    virtual float GetRageGuage();
    virtual void OnRageGained() {}
    // For a load: the fight's own charges, by the constants of the mode's row.
    void InitRage();

    // A timer in scaled seconds that calls only when it runs out, not when it is cancelled.
    void After(float seconds, std::function<void()> work);

    Routine BeginDialogue();
    void StartDialogue(const DialogueList& lines, bool isRandom = false);
    void StepDialogue();

    // Places the monsters of a row at the level `monLv`, and counts them as npcNum.
    void PlaceLineUp(const TBL::Data::CLevelDesign& design);

    // The party steps out of a warp: a jump has brought it here, or a run is taken up again.
    void ShowWarpArrival();
    void OnEndWarpArrival();

    // One step of the battle: every control, those that left, those that came, the camera, the clear check.
    void Works();
    void RemoveUnit(Ref<Unit::BaseCtrl> ctrl);
    void CheckEnablePC();
    // Ends each step: decides the battle when a side is cleared.
    virtual void CheckClear();
    void Decide(bool pcWin);
    bool CheckClearGroup(Enum::UNIT_GROUP eGrp, Enum::UNIT_GENERIC eGeneric) const;
    bool CheckInPoolUnit(Unit::GameUnit& self, Unit::GameUnit& unit) const;
    int CheckInFavoriteUnit(Unit::GameUnit& self, Unit::GameUnit& unit) const;
    static void ArrageSceneObject(const Ref<Node>& parent);
    // MinX and MaxX a little beyond what a camera that stands still shows.
    void BoundByCamera();

    int HelperLevel(int fallback) const override;

    CtrlList ctrlList;
    Core::TimerList timers;
    Core::WaitTimer::TimeOutDelegate readyEvt;  // for a load to arm: calls OnReady when it runs out
    Ref<Unit::Helper> helper;                   // these two stay from stage to stage
    Ref<Unit::Pet> pet;
    Ref<::Background> bg;

    Ref<Net::Rage> rage;  // in milliseconds; of the fight, or of the run that it belongs to

    int monLv = 0;
    int stageNo = 0;
    int stageId = 0;
    int npcNum = 0;
    bool bEnd = false;           // the battle of this stage is decided
    bool isWon = false;          // by the party
    bool victorsStay = false;    // the monsters, for a moment after a lost battle
    bool isDanceStage = false;   // this stage has had its dance
    bool isWarpArrival = false;  // the next load shows it
    float deltaTime = 0;
    float gameTTL = 0;   // seconds until the stage fails
    float patience = 0;  // so many more it may hold out
    float destX = 0;     // how far beyond the camera's target the goal of a won stage lies
    float fenceX = 0;    // units come back when they are further from the middle, and aim at nobody there; 0: no fence

    const DialogueList* pDialogueList = nullptr;  // of Table::GenData()
    Routine pDialogue;
    int dialgueIdx = 0;
    float startTime = 0;  // scaled seconds since the dialogue began
    bool isRandomDialogue = false;

private:
    struct Front;

    void ApplyTimeBuff();
    void ScaleControls(float scale);
    void Speak(const TBL::Data::CDialogue& line);
    Front StepControls();
    void RemoveEnded();
    void AddWaiting();
    void ReturnToPool(const Ref<Unit::BaseCtrl>& ctrl);
    void InitLeaderPet();
    template <class Init>
    void InitOrRemove(Ref<Unit::BaseCtrl> ctrl, Init init);
    int PlaceOf(const Unit::GameUnit& unit) const;
    void ShiftCamera(float move);
    void SetMusicVolume(float volume);
    void BoardJumpEffect();
    void LeaveJumpEffect();
    UnitList Party() const;
    CtrlList::Ctrls ListedAndWaiting() const;
    void ReleaseJumpEffect();
    void RefreshStats(int charIdx, bool isLevelUp);
    void OnCompleteReturnFx();
    void OnCompleteStartHouseAnimation();
    void RemoveStartHouse();

    Enum::STAGE_STATE state = Enum::STAGE_STATE::IDLE;
    float timeScale = 1;
    std::set<Core::Pauser> pausers;
    std::optional<float> thawedScale;  // while frozen
    bool ignoreTimeBuff = false;
    int64_t leaderPetId = -1;
    CtrlList::Ctrls addList;
    CtrlList::Ctrls delList;

    Ref<Node> camera;
    Ref<::Camera> mainCam;
    float cameraTarget = 0;
    float cameraWidth = 0;
    bool userSelfMove = false;
    Enum::MAIN_CAMERA_STATE cameraState = Enum::MAIN_CAMERA_STATE::MOVE;
    Vec3 goalX;
    size_t dancePos = 0;
    size_t danceAirPos = 0;

    Lease<Node> fxWarpArrival;
    Lease<Node> jumpEffect;
    bool isRiding = false;  // the party hangs on the jump effect
    Lease<Node> startHouse;
    std::vector<Lease<Node>> soulAnimations;
    std::vector<Lease<Node>> gameEffects;
    int returnFxCount = 0;
    TweenHandle returnFallback;
};

}  // namespace App::Game
