/*
 * Charges a gauge through the fourth skill and, when it is full, sends the party over several
 * stages. FindTarget leads to Charge, which either reports the new gauge or calls Jump. A jump
 * then has two strands: the animation, whose end lets the mode move the stages, and the server
 * request, whose answer brings the reward. They may finish in either order, so each keeps its own
 * flag.
 */
#include "battle/kinds/Corvane.h"

#include "battle/kinds/KindLinks.h"
#include "battle/kinds/Mimic.h"
#include "battle/managers/Battle.h"
#include "battle/tools/BattleLog.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "engine/motion/figure/TrackEntry.h"
#include "model/rules/Runs.h"
#include "model/social/Guild.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Characters.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr std::string_view JUMP_ANIMATION = "skill02_mana";
constexpr int JUMP_EFFECT = 9109;
constexpr int UNCAPPED_MAP_TYPE = 2;
constexpr float CORVANE_WAIT = 1;

// Elements of the skill's Parameter.
constexpr int CAPACITY = 2, SHORTEST_JUMP = 3, LONGEST_JUMP = 4;

}  // namespace

void Corvane::Reset(Ref<Game::GameMode> mode) {
    PC::Reset(std::move(mode));
    ForgetJump();
}

void Corvane::Free() {
    GameUnit::Free();
    ForgetJump();
}

// isAsking is left alone: an answer may still be on its way after a reset, and until it comes
// CanCharge refuses another charge.
void Corvane::ForgetJump() {
    jumpReward = nullptr;
    isJump = false;
    nowIdx = 0;
    effect = nullptr;
}

Routine Corvane::GetNext() {
    // The field is emptied before the call, so the method runs once and may itself reserve
    // another.
    std::exchange(reservedMethod, nullptr)();
    return GameUnit::GetNext();
}

float Corvane::UseStandBySkill() {
    if (const Ref<CActive> skill = GetStandBySkill()) {
        LookAt(LOOK_RIGHT);
        pSkill = skill;
        FindTarget(false);
    }
    return CORVANE_WAIT;
}

float Corvane::SetAni(UNIT_ANI ani, int seq) {
    if (ani == aniNow) return 0;
    if (ani != UNIT_ANI::SKILL || seq != teleport_sequence_number) return GameUnit::SetAni(ani, seq);
    return aniMgr ? PlayAs(ani, JUMP_ANIMATION, false) : 0;
}

void Corvane::onAniEndEvent(const TrackEntry& track) {
    // Other tracks ending during the jump are ignored, and the effect check keeps the mode from
    // being started twice.
    if (!isJump || effect || track.Name() != JUMP_ANIMATION) return;
    isJump = false;
    Guard("Corvane.onAniEndEvent", [this] { effect = manager->StageJump(*this); });
}

void Corvane::FindTarget(bool bOnly) {
    if (isJump) return;
    if (!pSkill) return GameUnit::FindTarget(bOnly);
    Guard("Corvane.FindTarget", [&] {
        const bool isJumpSkill = pSkill->Idx() == teleport_sequence_number;
        if (isJumpSkill && !CanCharge()) return SkipSkill();
        // Set only after CanCharge, which needs the skill of the search before this one to refuse
        // two charges in a row.
        nowIdx = pSkill->Idx();
        if (isJumpSkill)
            Charge();
        else
            GameUnit::FindTarget(bOnly);
    });
}

// Not twice in a row, once in a stage, and only on stages that the player has been beyond.
bool Corvane::CanCharge() {
    if (isAsking || nowIdx == teleport_sequence_number || !Rules().fillsGauges || manager->IsBonusStage()) return false;
    const App::Data::User& user = Global::Data::User();
    // _s holds the stage of the last charge, so the same stage is refused until the player has
    // moved to another.
    return user.IsLoaded() && manager->FindUnit(*this) && Param()._s != user.Stage() && user.Stage() < user.BestMaxLv();
}

void Corvane::Charge() {
    const float rate = manager->CorvayneRate(*unit, true);
    const int roll = gaugeRandom.Next();
    // The rate is measured in ten-thousandths: at 0.25 a roll up to 2500 charges and 2501 fails.
    // The same roll later sets the length of the jump.
    if (rate * 10000 < roll) {
        if (IsStandBy())
            NextSkill();
        else
            SkipSkill();
        return;
    }

    const float capacity = Capacity();
    CharacterParam& param = Param();
    param._g += manager->CorvayneGauage(*unit, rate, true);
    if (param._g > capacity) param._g = ToInt(capacity);
    param._s = Global::Data::User().Stage();
    target = this;
    // A full gauge leaves here without the PcSkill event; for a jump, that event is raised when
    // the server's answer has been taken.
    if (param._g >= capacity) return Jump(JumpLength(roll));

    manager->OnPcSkill(this, nullptr);
    UpdateCharacterParmameters();
    _state = UNIT_STATE::ATTACK_BEGIN;
}

// Except on maps of the uncapped type, the gauge needs at most twice the player's MaxLv: a
// parameter of 100 at MaxLv 30 gives 60.
float Corvane::Capacity() const {
    const App::Data::User& user = Global::Data::User();
    const float capacity = pSkill->Desc.Parameter(CAPACITY);
    const auto map = Table::Reader().MapData.Find(user.CurrentPlayingMapId());
    return map && map.ContentsType() == UNCAPPED_MAP_TYPE ? capacity : std::min(capacity, user.MaxLv() * 2.0f);
}

// The upper bound is not reached: with bounds 3 and 8, a roll of 12 gives 3 + 12 mod 5 = 5, and
// the longest jump is 7. If the upper bound is not above the lower, the lower one is used.
int Corvane::JumpLength(int roll) const {
    const Net::Stats& stats = unit->GameStats();
    const float low = pSkill->Desc.Parameter(SHORTEST_JUMP) + std::floor(stats.Get(STATS::CORVANE_MOVE_MIN));
    const float high = pSkill->Desc.Parameter(LONGEST_JUMP) + std::floor(stats.Get(STATS::CORVANE_MOVE_MAX));
    return ToInt(low) + (high > low ? ToInt(std::fmod(roll, high - low)) : 0);
}

// The mode takes over when the animation has played: see onAniEndEvent.
void Corvane::Jump(int stages) {
    BattleLog::Write("jump", *this, stages);
    stageNoBeforeWarp = manager->StageNo();
    // These two must be set before the animation starts, since onAniEndEvent acts only on a
    // running jump without an effect.
    isJump = true;
    effect = nullptr;
    SetAni(UNIT_ANI::SKILL, teleport_sequence_number);
    manager->SetState(STAGE_STATE::JUMP);
    manager->DestroyStartHouse();
    LookAt(Position());

    if (GameOption::Bgm() && manager->Audio) manager->Audio->SetVolume(0);
    ApplyEffect(JUMP_EFFECT);
    if (Global::Data::Guild().IsEnableMimic(manager->StageNo())) Mimic::Inst().Close(false);
    AskForJump(stages);
}

// The character's own text keeps the old gauge until the server has answered.
void Corvane::AskForJump(int stages) {
    jumpReward = nullptr;
    isAsking = true;
    const auto useReq = Make<Net::PcSkillUse::Req>();
    useReq->idx = unit->Idx();
    useReq->skill = teleport_sequence_number;
    useReq->jump = stages;
    // Sends the gauge as just charged. If the request is refused, the character's own text is
    // decoded again, which takes the charge back.
    useReq->param = NJson::Encode(Param());

    // The reply is for the account, whatever has become of the unit by then.
    const auto character = unit.As<App::Data::PC>();
    // The captured references keep the unit and its character alive until the answer comes.
    const auto take = [self = Ref(this), character](const Net::PcSkillUse::Ack& ack) {
        self->isAsking = false;
        App::Data::Take(ack, *character);
        self->OnJumpTaken(*character, ack.rewards);
    };
    const auto refused = [self = Ref(this), character](const std::string&) {
        self->isAsking = false;
        self->myParam = Decode(character->Param());
    };
    // The skill request goes out only after the stage's begin has been accepted; a refusal of
    // either one ends in the same handler.
    manager.As<StageBeginSender>()->SendBegin(
        1, [=] { Ask<Net::PcSkillUse>(useReq, take, refused); }, refused);
}

void Corvane::OnJumpTaken(App::Data::PC& character, const Ref<Net::JumpReward>& rewards) {
    myParam = Decode(character.Param());
    jumpReward = rewards;
    // The gauge and reward are taken before this check, so a unit that has no mode any more still
    // has them right.
    if (!manager) return;
    Guard("Corvane.OnPcSkill", [&] { manager->OnPcSkill(this, rewards ? Arg(rewards) : Arg()); });
    // Before such a late answer the party has landed where it set out.
    if (rewards && manager->State() != STAGE_STATE::JUMP) manager->OnJumpKeyEvent();
}

}  // namespace App::Unit
