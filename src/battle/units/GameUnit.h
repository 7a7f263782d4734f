#pragma once

#include <memory>
#include <span>

#include "battle/managers/IntRandom.h"
#include "battle/units/BaseCtrl.h"
#include "battle/units/BuffList.h"
#include "battle/units/UnitLife.h"
#include "core/enums/BUFF_TARGET.h"
#include "core/enums/DISPELL_TARGET.h"
#include "core/enums/SKILL_TYPE.h"
#include "engine/scene/Node.h"
#include "model/units/Unit.h"

class FloatingValueList;
class Picture;
class TrackEntry;

namespace TBL::Data {
struct CDispell;
struct CEffects;
struct CMythArmsSkill;
struct CSkillMove;
}  // namespace TBL::Data

namespace App::Game {
class GameMode;
struct ModeRules;
}  // namespace App::Game

namespace App::Unit {

// Every figure of a battle: it joins a unit's data to its nodes and fights by itself (docs/units.md). Units are pooled:
// `Init` begins a life, `Free` ends it, and whoever points at another unit holds a Lease.
// Each section names the file of its bodies.
class GameUnit : public BaseCtrl, private UnitLife {
public:
    using CActive = App::Data::CActive;
    using TimerState = Core::WaitTimer::eState;
    // The UUIDs of the units that a dash is done with.
    using HitSet = std::vector<int64_t>;

    using UnitLife::UNIT_FORM;

    static constexpr Vec3 LOOK_RIGHT{100, 0, 0}, LOOK_LEFT{-100, 0, 0};
    static constexpr float APPROX_DIST = 0.1f;

    GameUnit();
    ~GameUnit() override;

    // A life and its nodes: GameUnit.cpp.

    // Throws for a body without a figure.
    virtual void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode);
    virtual void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode, float hpPercent);
    void Free() override;
    void CleanUp() override;
    virtual void OnGameEnd();
    void FreeSceneObject();
    void DestorySceneObject();

    virtual void Spawn() {}
    virtual void Spawn(Vec3 pos);
    virtual void Spawn(Ref<Game::GameMode> /*mode*/) {}
    void SetOriginalPos(Vec3 pos) { originalPosition = pos; }

    const Ref<App::Data::Unit>& Data() const { return unit; }
    const Lease<::HpBar>& HpBar() const { return hpBar; }
    const Ref<Node>& Viewer() const { return goViewer; }
    Ref<GameUnit> Target() const { return target; }
    BuffList& Buffs() { return buffs; }
    const BuffList& Buffs() const { return buffs; }
    bool IsSummon() const { return isSummon; }
    bool IsClearStage() const { return isClearStage; }
    bool IgnoreCamFocus() const { return ignoreCamFocus; }
    virtual const Picture* GetWeaponSprite() const { return nullptr; }

    // The last known one when the view is gone.
    Vec3 Position() const;
    int CompareTo(const GameUnit& other) const;

    const BigInteger& NowHP() const { return hp.now; }
    void SetHP(std::string_view text) { hp.now = BigInteger(text); }
    const BigInteger& MaxHP();
    float PercentHP();
    // Works the maximum out anew; what was lost stays lost.
    void ApplyGameStats();
    void ResetStats() { ApplyGameStats(); }

    // States: GameUnitStates.cpp.

    // DEAD as soon as body or view is gone.
    Enum::UNIT_STATE State() const { return goUnit && goViewer ? _state : Enum::UNIT_STATE::DEAD; }
    bool IsDead() const { return State() == Enum::UNIT_STATE::DEAD; }
    // A unit that waits after its attack, or walks home, does not go back to ATTACK_END; the dead stay dead.
    void SetState(Enum::UNIT_STATE value);

    // Targets and walking: GameUnitTargets.cpp, GameUnitWalking.cpp.

    Enum::UNIT_GROUP AttackGroup() const;
    // With bOnly the state stays as it is.
    virtual void FindTarget(bool bOnly);
    // Whether the skill reaches that unit, or else the target.
    bool CheckUseSkill(Ref<GameUnit> other = nullptr) const;
    bool CheckUseSkillMode() const;
    void MoveToTarget();
    void Move(float step);
    void LookAt(Vec3 point);

    // Rage, speech and the scripted motions: GameUnitScripts.cpp.

    // 0 seconds: the usual time.
    bool BeginRageMode(float pTime = 0);
    void FreeRageMode();
    bool RageMode() const { return rage.isOn; }
    float RageTime() const { return rage.time; }
    void BeginMineMode();
    bool MineMode() const { return bMineMode; }
    void OnLevelUp();

    virtual void ShowDialogue(const std::string& text);
    void ResetDialogue();
    Ref<Node> Dialogue() const { return speech.bubble; }

    // For its holder to step; StartRunAway has it stepped each frame for as long as this life lasts.
    virtual Routine RunAway();
    void StartRunAway();

    void InitSummonTimer(float total);
    void ResetSummontimer();
    bool IsSummonEnded() const { return summoned.isOver; }

    void PlayLuckyCoinFx();
    void PlayDashFx();
    void StopDashFx();
    bool IsDashing() const { return caveDash.isOn; }
    void PlayReturnFx(Action callback);

    // Animations and their events: GameUnitAnimation.cpp.

    // Both answer the length in seconds; 0 when there is no such animation, or that kind is shown already.
    virtual float SetAni(Enum::UNIT_ANI ani, int seq = 0);
    float GetAniTime(Enum::UNIT_ANI ani, int seq) const;
    void PlayAnimation(Enum::UNIT_ANI ani, float timeScale);
    void PlayAnimationStone(std::string_view animationName, bool loop, float timeScale);

    // Skills: GameUnitSkills.cpp.

    virtual Ref<CActive> NextSkill();
    // A fight may end over a skill that a rage or a full gauge gave. The next one does not begin with it again.
    void LeaveUsedSkill() {
        if (isSkillUsed && pSkill != iSkill.last) NextSkill();
    }
    const Lease<CActive>& NowSkill() const { return pSkill; }
    int GetSkillLevel(int seqNo) const;
    // The row by which the weapon in hand replaces that skill; else an empty one.
    TBL::Data::CMythArmsSkill GetMythArmsSkill(int seqNo);

    // Effects and costumes: GameUnitEffects.cpp. An effect is none when it is missing, or attached already.

    Lease<Node> ApplyEffect(TBL::Data::CEffects row, Vec3 pos, Action onEnd = {}, Action onCallback = {});
    Lease<Node> ApplyEffect(int idx, Vec3 pos = {});
    // One that is attached already starts its life again, and is the answer.
    Lease<Node> ApplyEffectBuff(TBL::Data::CBuff buff, TBL::Data::CEffects row, Vec3 pos, Action onEnd = {},
                                Action onCallback = {});
    Lease<Node> AniDamageEffect(const ApplySkill& apply, const GameUnit& sender);
    // The effect is the caller's from now on, and stays when the unit goes.
    void GiveAway(const Lease<Node>& effect) { std::erase(effects, effect); }
    void RemoveEffect();

    virtual void ApplyCostume();
    virtual void ResetCostume();
    virtual void SetCostumeFx();
    void ToggleCostumeFx();
    void FreeCostumeFx();
    int CostumeIdx() const { return costume.idx; }

    // Hits and death: GameUnitDamage.cpp.

    // The attacker's side: hits `pTarget`, or else its own target, and those in range. Level 0: the skill's own.
    void ApplySkillDamage(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget = nullptr, int iLevel = 0);
    void ApplySkillDamageBySkillMove(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget, int iLevel,
                                     bool isEndAtk);

    // The side of who is hit.
    void OnDamaged(GameUnit& sender, const ApplySkill& apply, float atkRate, bool bApplyEffect);
    void OnDamagedBySkillMove(GameUnit& sender, const ApplySkill& apply, float atkRate, bool bApplyEffect,
                              bool isEndAtk);
    // Takes damage that is settled, 1 at least. Answers the hit's effect.
    Lease<Node> OnDamaged(const ApplySkill& apply, const BigInteger& damage, bool bCritical, GameUnit& sender,
                          bool bApplyEffect, bool isImmune = false, int immuneType = 0);
    // A tap on the mine's bonus stone.
    void OnDamaged();
    void OnPoisonMistDamaged(float hpPercent);
    void OnHeal(float hpPercent);
    void DoIfDead(bool isDeadBySkill, GameUnit* sender);
    void ForceDie(bool isDeadBySkill);

    BigInteger GetBonusStat(const Ref<App::Data::Unit>& data, const BuffList* buffList, float ratio, Enum::STATS stat);

    // The next critical roll, 1 to 100.
    virtual int CritValue() = 0;
    virtual void AddDamageValue(const BigInteger& /*damage*/) {}
    virtual void AddKillValue(int /*kill*/) {}

    // Buffs and dispels: GameUnitBuffs.cpp. The dead take none.

    // The moments of a skill, as the column `When` has them.
    static constexpr int AT_USE = 1, AT_HIT = 3, AT_EVENT = 4;

    void ApplySkillBuff(const CActive& skill, int when);
    void ApplySkillBuff(GameUnit& sender, const ApplySkill& apply);
    void ApplySkillBuff(Enum::BUFF_TARGET eTarget, TBL::Data::CBuff cbuff, const ApplySkill& applySkill, int skillLv,
                        GameUnit& sender, Lease<Node> effGo = nullptr);
    // These two give a buff of level 1, without a roll.
    void ApplySkillBuff(TBL::Data::CBuff cbuff, GameUnit& sender, Lease<Node> effGo = nullptr);
    void ApplySkillBuff(TBL::Data::CBuff cbuff, Lease<Node> effGo = nullptr);
    void ApplyBuffs(int group);
    void ApplySkillDeBuff(const ApplySkill& applySkill, const BigInteger& value);
    float CalcTriggerBuff(float value, Enum::STATS stats, std::span<const TBL::Data::CBuff> buffList) const;

    void ApplySkillDispel(const CActive& skill, int when);
    void ApplySkillDispel(GameUnit& sender, const ApplySkill& apply, bool Dodgeable);
    void ApplySkillDispel(Enum::DISPELL_TARGET eTarget, TBL::Data::CDispell desc, int skillLv);
    void ApplyRemoveBuffByDispel(Ref<Buff> currentBuff);
    void RemoveBuff();

    // Numbers and words over the unit: GameUnitDisplay.cpp.

    // `value` is the change of HP: 0 is a miss.
    void DisplayDamage(const ApplySkill& apply, const BigInteger& value, bool bCritical, bool isImmune, int immuneType);
    void DisplayDamage(const BigInteger& value);
    void DisplayBuff(std::string_view key);
    void DisplayImage(std::string_view key);

    // Knock-back, dashes and collisions: GameUnitMotions.cpp.

    void StopKnockBackState();
    virtual void StartTumble() {}
    virtual Routine TumbleMotion();
    bool IsCollision(Vec3 pos, bool expand) const;
    bool IsCollision(Vec3 pos, float gap, bool expand) const;
    bool IsEndCollision(Vec3 pos, float frontX, float endX, bool expand) const;
    bool CheckCollision(HitSet& attacked, float atkRate, float gap, bool onlyFirst);
    bool CheckEndCollision(HitSet& attacked, float atkRate, float frontX, float endX, bool onlyFirst);

    using UnitLife::IsCamFocus, UnitLife::originalPosition;
    using UnitLife::minePrimaryKey, UnitLife::waveNum, UnitLife::gainGold;

protected:
    void OnTimeScale() override;
    // For a unit that goes on into the next stage: it stands idle with all its HP and a fresh bar.
    void ResetForStage(Ref<Game::GameMode> mode);
    // Its target, and all that was about to happen.
    void ForgetFight();
    void InitHPBarPos();
    // The plain battle's, without a mode.
    const Game::ModeRules& Rules() const;
    bool IsStandBy() const { return unit->IsStandBy; }
    // Effects and sounds of the Sound table, and what was taken from the resource pools.
    static void PlaySound(int idx, float volume = 1);
    static void PlaySound(const std::string& path, float volume = 1);
    static void Release(Lease<Node>& pooled);

    // The state machine; a step that fails is logged, and the next one runs.
    Routine GetNext() override;
    virtual void OnDeadEvent(float /*duration*/) {}
    virtual void OnAttackEndEvent() {}

    // True when the walk to the goal has begun.
    bool FindTarget2(const CActive& skill, bool isToRunRightAfterMobsDie);
    bool RageModeFindTarget(const CActive& skill);
    void IgnoreTargetOutsideOfScreen();
    bool RunAwayIfTargetingFails(int enableCnt);

    void CheckEndRageMode();
    void CheckEndSummonTimer();
    Routine BeginDialogue();
    void StepSpeech();
    virtual Routine BeginDance();
    virtual Routine PCDance();
    virtual Routine BeginJump();
    void WearCostume(int idx);
    void StepFlash();
    void SetPvPFlash();
    void ClearFill();

    // The length of an animation by name; 0 when the figure lacks it.
    float AniPlayTime(std::string_view name) const;
    // Plays it at the unit's time scale and notes it as that kind. Answers its length.
    float PlayAs(Enum::UNIT_ANI ani, std::string_view name, bool loop);
    // Hears of every completed pass, first of all.
    virtual void onAniEndEvent(const TrackEntry& /*track*/) {}
    virtual void AniKeyEvent(const std::string& name);
    void AniPlaySound(const std::string& name);
    // The shaman's events with "move" in their name.
    virtual void PlaySpecialSkillMoveAnimation(const std::string& /*eventName*/) {}

    // The next of the rotation, or none.
    Ref<CActive> GetNextSkill();
    // The skill that the weapon in hand puts in the place of that one, at the weapon's level; else none.
    Ref<CActive> GetMythSkill(int seqNo);
    virtual void UseSkill();
    virtual void SkillING() {}
    void BeginSkill();
    void BeginSkill(float duration);
    void ApplySkillEvent(int seqNo, TimerState st);
    virtual void AddProjectile(int idx);
    // Drops the attack under way, if any: a skill is over, a plain attack starts anew.
    void AbandonAttack();
    void EndDash();

    void ApplyDelayEvent(TimerState st);
    void ApplyDamagedEvent();
    void ApplyDeadEvent();

    void CheckAppliedBuff();
    void CheckAppliedBuff(BuffList& buffList, bool isBuff);
    void CheckAppliedBuffText();

    Lease<Game::GameMode> manager;
    Ref<App::Data::Unit> unit;
    Enum::UNIT_STATE _state{};
    bool isSummon = false;
    BuffList buffs, debuffs;
    Ref<Manager::IntRandom> critRandom;  // shared by all units of its id

    // What a kind shares of its life.
    using UnitLife::aniMgr, UnitLife::aniNow, UnitLife::aniName, UnitLife::ignoreKeyEvent, UnitLife::unitForm;
    using UnitLife::goViewer, UnitLife::goUnit, UnitLife::goShadow, UnitLife::tpRoot;
    using UnitLife::pDance, UnitLife::pJump;
    using UnitLife::pSkill, UnitLife::target;

private:
    struct AniChoice;
    struct Stretch;
    struct Floating;
    struct Hit;

    void InitSceneObject();
    void InitHpBar();
    void InitAnimation();
    void FreeAnimation();
    void MoveHpBar();

    void Step();
    bool StepStageMotion();
    void Act();
    void EndAttack();
    void LieDead();
    void Flee();
    void ReturnToField();
    bool IsFenced() const;
    bool IsInField(float x) const;
    void LogState();

    void ChooseTarget(const CActive& skill);
    void ChooseAlly(bool firstCounts);
    Ref<GameUnit> FindTaunter(const CActive& skill) const;
    bool CanPartyHitFlyers() const;
    void TurnToGoal();
    void WalkToGoal(float step);
    void WalkToTarget(float step);

    void StartAfresh();

    std::optional<AniChoice> ChooseAni(Enum::UNIT_ANI ani, int seq) const;
    void OnAniEvent(const Ref<TrackEntry>& track, const std::string& name);
    void OnAniComplete(const Ref<TrackEntry>& track);
    void OnCastComplete();
    void LeapAfterCast();
    bool RetargetForHit();

    bool IsSkillOfType(Enum::SKILL_TYPE type) const;
    bool IsUsable(const CActive& skill) const;
    int CountSummons(const CActive& skill) const;
    Lease<Core::WaitTimer> AddTimer(float seconds, std::function<void(const Arg&, TimerState)> call);
    bool CanAct() const { return inBattle && !IsDead(); }
    void ArmSkillEnd(float seconds);
    bool DeliverHit(float entry);
    void CallSummon(int monId);
    void CureStun();

    Lease<Node> ShowEffect(TBL::Data::CEffects row, Vec3 pos, std::optional<float> buffTime, Action onEnd,
                           Action onCallback);

    static void RenewEffect(const Lease<Node>& effect, float seconds);

    template <class Strike>
    void StrikeInRange(const ApplySkill& apply, float atkRate, Ref<GameUnit> pTarget, int iLevel, Strike strike);
    bool Lands(const Hit& hit);
    void Resolve(const Hit& hit, BigInteger damage);
    std::optional<int> ImmuneType(int property) const;
    void Die(bool isDeadBySkill);

    bool IsTriggered(TBL::Data::CBuff cbuff) const;
    void AddBuff(TBL::Data::CBuff cbuff, int skill, int skillLv, GameUnit* sender, Lease<Node> effGo);
    void UndoBuff(const Buff& entry);
    void SetMaxHP(const BigInteger& value, bool keepLoss);
    void ScaleView(float scale);

    void Float(const Floating& floating);

    void KnockBack(const GameUnit& sender, const ApplySkill& apply);
    Routine KnockBackMotion(float dest);
    void EndKnockBack();
    void StartDash();
    void StrikeAtDashEnd();
    Routine RUN(TBL::Data::CSkillMove row);
    void BeginDash(Stretch& way);
    void StepDash(Stretch& way);
    bool IsDashBroken(const Stretch& way);
    bool IsDashRunning() const;
    template <class Touches>
    bool StrikeTouched(HitSet& attacked, float atkRate, bool isEndAtk, bool onlyFirst, Touches touches);
    void EndAttackWithoutDash();
    void StopMotions();

    bool inBattle = false;  // between Init and Free
    mutable Vec3 _position;
    Lease<Node> parkedViewer;  // until another unit takes it
    Manager::IntRandom random{1, 10000, 1};
    HitSet passed, struck;  // by the running dash, and by its closing strike
    std::vector<Lease<Buff>> deletedList;
    std::shared_ptr<FloatingValueList> txtList;
};

}  // namespace App::Unit
