/*
 * Picks and plays a unit's animations, and turns the events and completions that the player
 * reports into sounds, blows and the next stage of a skill. ChooseAni maps a request to a name
 * without changing the unit, and both SetAni and GetAniTime rest on it. PlayAs records the request
 * in aniNow and the name really playing in aniName. OnAniComplete checks a finished track against
 * these two: a finished cast leads to a loop or to BeginSkill, and a loop whose count has run out
 * leads to BeginSkill.
 */
#include "battle/mode/GameMode.h"
#include "battle/mode/Spread.h"
#include "battle/units/GameUnit.h"
#include "core/pools/GlobalPool.h"
#include "core/scene/Resource.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/draw/Camera.h"
#include "engine/motion/figure/Figure.h"
#include "tables/Tables.h"
#include "tables/rows/CEffects.h"
#include "tables/rows/CSound.h"

namespace App::Unit {

using Enum::SKILL_TYPE;
using Enum::UNIT_ANI;
using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

// An animation to play. Without a name, the present one goes on.
struct GameUnit::AniChoice {
    std::string name;
    bool loop = false;
};

namespace {

constexpr float SKILL_SOUND_VOLUME = 0.5f;
constexpr int SHOWN_BY_TARGET = 2;  // of an effect's `IsChild`

bool Has(std::string_view name, std::string_view word) {
    return name.find(word) != std::string_view::npos;
}

const TBL::Data::CEffects* EffectOfEvent(int owner, std::string_view name) {
    return Table::GenData().Effect.Find(Table::Ganerate::SkillEventKey(owner, name));
}

// Teams that wait their turn run about far beside it.
bool IsInPicture(const GameUnit& unit) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return true;
    // The spread offset is added before measuring. With the view centred on 10 and a half width of
    // 5, a unit at 14 with an offset of 0.5 is 4.5 away and counts, while one at 15 does not.
    return std::abs(unit.Position().x + Game::Spread::Of(unit).x - camera->ViewCentre().x) < camera->HalfWidth();
}

}  // namespace

// The animation for a request; none when it makes no sense for this unit.
std::optional<GameUnit::AniChoice> GameUnit::ChooseAni(UNIT_ANI ani, int seq) const {
    const TBL::Data::CAni& row = unit->Ani;
    const auto byForm = [&](const char* near, const char* far, std::string plain) -> AniChoice {
        return {unitForm == UNIT_FORM::SKIN_NEAR ? near : unitForm == UNIT_FORM::SKIN_FAR ? far : plain, true};
    };
    // Requests count from 1 and the row's lists from 0: with a length of 2, seq 2 reads place 1,
    // while 0 and 3 are refused.
    const auto lacks = [&](int length) { return seq < 1 || seq > length; };

    switch (ani) {
        case UNIT_ANI::IDLE: return byForm("idle_1", "idle_2", row.Idle());
        case UNIT_ANI::RUNAWAY:
            // These two kinds do not run off but loop their death animation; the others fall
            // through to the run.
            if (eGENERIC == UNIT_GENERIC::HELP_UNIT || eGENERIC == UNIT_GENERIC::NPC_UNIT)
                return AniChoice{row.Die(), true};
            [[fallthrough]];
        case UNIT_ANI::RUN: return byForm("run_1", "run_2", row.Run());
        case UNIT_ANI::DAMAGED: return AniChoice{row.Damaged()};
        case UNIT_ANI::DIE: return AniChoice{deadBySkill ? row.Die2() : row.Die()};
        case UNIT_ANI::SKILL:
            if (!pSkill) return std::nullopt;
            // A plain attack on a target more than 1 higher or lower uses the row's own animation
            // for that, if it has one. This comes before the check of seq, which that animation
            // does not need.
            if (pSkill->Desc.IsSkill() != 1 && target && std::abs(target->Position().y - Position().y) > 1)
                if (std::string upwards = row.Yattack(); !upwards.empty()) return AniChoice{std::move(upwards)};
            if (lacks(row.SkillsLength())) return std::nullopt;
            return AniChoice{row.Skills(seq - 1)};
        case UNIT_ANI::DANCE: {
            const UNIT_GROUP group = unit->Group;
            const bool dances = group == UNIT_GROUP::PLAYER || group == UNIT_GROUP::HELPER ||
                                group == UNIT_GROUP::BATTLE_PET || (group == UNIT_GROUP::ENEMY && Rules().isBossFight);
            // A unit that does not dance still gets a choice, though a nameless one: SetAni then
            // sets aniNow to DANCE while the present animation goes on.
            return dances ? AniChoice{row.Dance(), true} : AniChoice{};
        }
        case UNIT_ANI::SKILL_CAST:
            if (lacks(row.CastsLength())) return std::nullopt;
            return AniChoice{row.Casts(seq - 1)};
        case UNIT_ANI::SKILL_LOOP:
            if (!pSkill || lacks(row.LoopsLength())) return std::nullopt;
            return AniChoice{row.Loops(seq - 1), true};
        case UNIT_ANI::KNOCK_BACK: return AniChoice{row.Back(), true};
        case UNIT_ANI::CORVAYNE_JUMP:
            return AniChoice{Global::Pool::IsTavikoo(unit->Idx()) ? "skill02_run" : "warp", true};
        case UNIT_ANI::STUN: return AniChoice{row.Stun(), true};
        default: return AniChoice{};
    }
}

// Returns the length of the animation, or 0 when nothing was started. Asking again for the request
// in aniNow does not restart it.
float GameUnit::SetAni(UNIT_ANI ani, int seq) {
    if (ani == aniNow || !aniMgr) return 0;
    if (goShadow) goShadow->SetActive(ani != UNIT_ANI::CORVAYNE_JUMP);
    aniMgr->timeScale = _timeScale;

    const std::optional<AniChoice> choice = ChooseAni(ani, seq);
    // A refused request leaves aniNow and aniName alone, but the shadow and the time scale have
    // already been set.
    if (!choice) return 0;
    // ChooseAni has refused a loop without a skill or with seq out of range, so both are usable
    // here.
    if (ani == UNIT_ANI::SKILL_LOOP) pSkill->LoopCnt = unit->Ani.LoopCount(seq - 1);
    return PlayAs(ani, choice->name, choice->loop);
}

float GameUnit::PlayAs(UNIT_ANI ani, std::string_view name, bool loop) {
    if (!aniMgr) return 0;
    aniMgr->timeScale = _timeScale;
    // If the figure lacks the animation, the old one plays on. aniNow still takes the request, and
    // aniName takes what is really playing.
    if (aniMgr->HasAnimation(name)) aniMgr->SetAnimation(name, loop);
    aniNow = ani;
    aniName = aniMgr->AnimationName();
    return AniPlayTime(name.empty() ? aniName : name);
}

float GameUnit::GetAniTime(UNIT_ANI ani, int seq) const {
    const std::optional<AniChoice> choice = ChooseAni(ani, seq);
    return choice ? AniPlayTime(choice->name) : 0;
}

float GameUnit::AniPlayTime(std::string_view name) const {
    return aniMgr ? aniMgr->Length(name) : 0;
}

void GameUnit::PlayAnimation(UNIT_ANI ani, float timeScale) {
    if (!aniMgr) return;
    aniMgr->timeScale = timeScale;
    // The speed applies to whatever is playing, but only RUN and IDLE switch the animation. aniNow
    // and aniName stay as they were, and the special names for unitForm are not used.
    if (ani != UNIT_ANI::RUN && ani != UNIT_ANI::IDLE) return;
    aniMgr->SetAnimation(ani == UNIT_ANI::RUN ? unit->Ani.Run() : unit->Ani.Idle(), true);
}

void GameUnit::PlayAnimationStone(std::string_view animationName, bool loop, float timeScale) {
    if (!aniMgr) return;
    aniMgr->timeScale = timeScale;
    aniMgr->SetAnimation(animationName, loop);
}

void GameUnit::OnAniEvent(const Ref<TrackEntry>& track, const std::string& name) {
    if (ignoreKeyEvent || !manager || track->Name() != aniMgr->AnimationName()) return;

    // The words are sought anywhere in the name and in this order, so an event holding both "run"
    // and "sound" counts as a step.
    if (Has(name, "run")) {
        if (!IsInPicture(*this)) return;
        GameOption::PlayEffect(Global::Manager::Resource().LoadAudioClip(unit->Desc->RunSound));  // no part of the din
    } else if (Has(name, "sound")) {
        AniPlaySound(name);
    } else if (Has(name, "move") && Global::Pool::IsOrvelin(unit->Desc->ID)) {
        if (const Ref<GameUnit> shaman = manager->GetUnit(Enum::PC_TYPE::ORVELIN))
            shaman->PlaySpecialSkillMoveAnimation(name);
    } else if (Has(name, "move") && IsSkillOfType(SKILL_TYPE::RUN_ATTACK)) {
        // In a dash, other events with "move" in their name end here and do not reach AniKeyEvent.
        if (name == "move_start") StartDash();
        if (name == "move_end") StrikeAtDashEnd();
    } else {
        AniKeyEvent(name);
    }
}

void GameUnit::AniKeyEvent(const std::string& name) {
    // A dead unit's events are looked up by the unit's own index instead of a skill's, and they
    // show an effect but strike no blow.
    if (IsDead()) {
        if (const TBL::Data::CEffects* row = EffectOfEvent(unit->Idx(), name); row && goUnit) {
            const Ref<Node> burst = Global::Manager::Resource().LoadResource(row->PrefabView(), true);
            burst->SetWorldPosition(goUnit->WorldPosition() + Game::Spread::Of(*this));
            if (const Ref<Node> gold = burst->FindChild("Gold")) gold->SetActive(!Rules().isBossFight);
            if (const auto sound = burst->Get<Sound>(); sound && sound->Clip()) PlaySound(sound->Clip()->name);
        }
        return;
    }
    if (!pSkill) return;
    if ((!target || target->IsDead()) && !RetargetForHit()) return;

    // RetargetForHit may return true and leave the fallen target in place, so it is tested again.
    // Only the effect depends on that; the skill event below is applied either way.
    if (const TBL::Data::CEffects* row = EffectOfEvent(pSkill->Desc.ID(), name); row && target && !target->IsDead())
        (row->IsChild() == SHOWN_BY_TARGET ? *target : *this).ApplyEffect(*row, target->Position());
    ApplySkillEvent(pSkill->Idx(), TimerState::WORK);
}

// The target fell before the blow. False when the skill is given up.
bool GameUnit::RetargetForHit() {
    if (IsSkillOfType(SKILL_TYPE::BUFF) && !IsStandBy()) {
        NextSkill();
        SetAni(UNIT_ANI::IDLE);
        _state = UNIT_STATE::IDLE;
        return false;
    }

    const Ref<GameUnit> found = manager->FindUnit(*this);
    const float reach = pSkill->Desc.Distance2();
    // A unit on standby takes whatever was found, even nothing. Others take only a unit within
    // reach: from 10 with a reach of 3, one at 13 is taken and one at 14 is not, and the old
    // target then stays.
    if (IsStandBy() || (found && std::abs(found->Position().x - Position().x) <= reach)) {
        target = found;
        pSkill->Distance = reach;
    }
    return true;
}

void GameUnit::AniPlaySound(const std::string& name) {
    if (!pSkill) return;
    if (const auto* row = Table::GenData().Sound.Find(Table::Ganerate::SkillEventKey(pSkill->Desc.ID(), name)))
        PlaySound(row->Idx(), SKILL_SOUND_VOLUME);
}

void GameUnit::OnAniComplete(const Ref<TrackEntry>& track) {
    // Listeners hear of every finished track, before the tests that may end this method, so also
    // for a dead unit or one without a skill.
    onAniEndEvent(*track);
    if (ignoreKeyEvent || !pSkill || !manager || IsDead()) return;

    const bool isDash = IsSkillOfType(SKILL_TYPE::RUN_ATTACK);
    if (isDash && aniNow == UNIT_ANI::SKILL && dash.aniStart > 0 && dash.aniRest > 0) dash.aniRest = 0;

    if (track->Name() != aniName) return;
    // Each finished round takes one off LoopCnt: from 3, the third completion brings it to 0 and
    // begins the skill. A dash counts down too but is not begun from here.
    if (aniNow == UNIT_ANI::SKILL_CAST)
        OnCastComplete();
    else if (aniNow == UNIT_ANI::SKILL_LOOP && --pSkill->LoopCnt <= 0 && !isDash)
        BeginSkill();
}

void GameUnit::OnCastComplete() {
    // The leap comes first, so that the loop or the blow starts from the new place.
    Guard("GameUnit.OnAniComplete", [&] { LeapAfterCast(); });

    const int seq = pSkill->Desc.SeqNo();
    if (IsSkillOfType(SKILL_TYPE::RUN_ATTACK))
        EndAttackWithoutDash();
    else if (aniMgr->HasAnimation(unit->Ani.Loops(seq - 1)))
        SetAni(UNIT_ANI::SKILL_LOOP, seq);
    else
        BeginSkill();
}

void GameUnit::LeapAfterCast() {
    const float back = unit->Group == UNIT_GROUP::ENEMY ? 1 : -1;

    if (IsSkillOfType(SKILL_TYPE::MOVE_ATTACK) && target) {
        // The unit lands 1 short of the target on its own side: for a target at 10, an enemy lands
        // at 11 and the others at 9.
        goViewer->SetWorldPosition(Position().WithX(target->Position().x + back));
        LookAt(target->Position());
        ignoreCamFocus = true;
    } else if (IsSkillOfType(SKILL_TYPE::MOVE_BACK_AND_BUFF)) {
        // Multiplying by back makes retreat a rising number on both sides, so one limit serves
        // both. A player at -2 with a parameter of 3 gets 2 + 3 = 5; under a limit of 4 that
        // becomes 4, and the unit lands at -4.
        const float behind = std::min(Position().x * back + pSkill->Desc.Parameter(0), Rules().leapLimit);
        goViewer->SetWorldPosition(Position().WithX(behind * back));
        ignoreCamFocus = true;
        if (!target) return;
        ApplySkillBuff(*pSkill, AT_EVENT);
        ApplySkillDispel(*pSkill, AT_EVENT);
    }
}

}  // namespace App::Unit
