/*
 * Runs a wave battle from the restoring of a saved run to its reward. Init fills the counters and
 * enters READY, after which NextTick drives everything by state: READY brings the team in, BATTLE
 * steps the wave, WAIT lets the losers run off, and END clears up. Within a wave, OnKill lowers
 * remainMonsterCount, StepWave reads it to declare the wave held, and battleTimer running out
 * moves on to the next one. The ways to finish go through EndRun and then ShowResult.
 */
#include "modes/mine/MineDefence.h"

#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/show/Background.h"
#include "core/settings/CInfo.h"
#include "engine/draw/Camera.h"
#include "engine/motion/tween/Tweens.h"
#include "model/rules/Fevers.h"
#include "model/user/User.h"
#include "modes/common/Countdown.h"
#include "modes/mine/MineScreen.h"
#include "net/records/Mine.h"
#include "net/records/Rage.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "ui/panels/links/FightResults.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::UI_PANEL;
using Enum::UNIT_ANI;
using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Unit::GameUnit;

namespace {

constexpr int PLACE = 24;     // of the StageBG table
constexpr float ZOOM = 7.5f;  // both ends of the gallery are in sight
constexpr float STONE_DAMAGE = 0.0001f;
constexpr int STONE_BREAK_EFFECT = 500006;
constexpr int RUNNING_OUT_SOUND = 10029, CLEAR_SOUND = 10030;

constexpr float ENTRY_SECONDS = 4, ENTRY_SPEED = 5, ENTRY_GAP = 0.7f;
constexpr float WARP_ENTRY = 8;  // to the left of the team's places
constexpr float EXIT_X = -20, EXIT_SPEED = 8;
constexpr float DANGER_SECONDS = 10, EMERGENCY_SECONDS = 5, LAST_SECONDS = 3;

}  // namespace

bool MineDefence::IsUnderWay() {
    return Global::Data::User().isMineReplay || Global::Data::User().isMineWarp;
}

MineDefence::MineDefence() : GameMode(Enum::GAME_MODE::MINE_DEFENCE) {
    destX = 3;
    fenceX = std::abs(Table::Const("Mine_CharMovableArea"));
}

void MineDefence::Init() {
    const Data::User& user = Global::Data::User();
    saved = user.MineDefenceInfo;
    if (!saved) throw GameError("__not_existed_mine_run");

    readyTimer = Table::Const("Mine_ReadyToStart");
    battleTimer = Table::Const("Mine_WaveLimitTime");
    isIAP = Data::IsRunning(Data::Fever::MINE);
    if (bg) bg->Load(PLACE, Camera());
    OnLoad(0);
    InitRage();
    // Set after InitRage, so that the saved count and time are the ones that stand.
    rage->count = saved->rageCount;
    rage->time = saved->rageTime;

    // The saved index is the last wave held, and play resumes one later: a run saved at 12 starts
    // with wave 13.
    lastWaveNum = savedWave = clearedWave = saved->idx;
    startWaveNum = waveNum = changeCharacterWaveNum = changeWaveAdvantageNum = saved->idx + 1;
    playTimer = clearTimer = static_cast<float>(saved->playTime);
    // A stored bonus of 0 or less becomes 1, the factor that changes nothing.
    goldBonus = saved->goldBonusCount > 0 ? saved->goldBonusCount : 1;
    remainGoldCount = saved->gold.empty() ? BigInteger() : BigInteger(saved->gold);
    waveDataList = DrawWaves(*saved);
    life = user.MineDefenceLifeCount;
    revival = user.MineRevivalTicket()->Count();
    // Entries beyond SLOTS are ignored, and a capsule that the table lacks leaves its slot out of
    // the list, which makes it shut.
    for (int slot = 0; slot < std::min<int>(SLOTS, std::ssize(saved->slotList)); ++slot)
        if (const auto row = Table::Reader().MineADCapsule.Find(saved->slotList[slot]->idx))
            adCapsuleList[slot] = {row, saved->slotList[slot]->isUse == 1};
    InitPlayers(*saved);

    Global::Info().Zoom = ZOOM;
    if (Camera()) Camera()->SetOrthographicSize(ZOOM);
    BoundByCamera();
    // Shown before the TellScreen calls below, which give the screen its first values.
    Core::Panels::Inst().Show(UI_PANEL::MINE_DEFENCE_MAIN_PANEL);
    SetState(STAGE_STATE::READY);

    TellScreen(&MineScreen::SetWaveInfo, waveNum, false);
    if (user.isMineWarp) TellScreen(&MineScreen::SetWaveInfoAlone, 1.0f);
    TellScreen(&MineScreen::SetRemainMonster, 0);
    TellScreen(&MineScreen::SetAdvantage, changeWaveAdvantageNum);
    TellScreen(&MineScreen::SetTimeState, false);
    ShowGoldBonus();
}

void MineDefence::NextTick() {
    // No state is stepped until this delay has run out, not even in the tick that uses up the last
    // of it.
    if (startDelay > 0) {
        startDelay -= DeltaTime() * TimeScale();
        return;
    }
    switch (State()) {
        case STAGE_STATE::READY: return StepReady();
        case STAGE_STATE::BATTLE: return StepWave();
        case STAGE_STATE::WAIT:
            if ((runOffTimer -= DeltaTime()) <= 0) ShowResult();
            return;
        case STAGE_STATE::END:
            // END lasts a single tick: whatever fights for the player without being a character is
            // removed, and RESULT then has no step of its own.
            for (const Ref<GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::PLAYER)))
                if (unit->GENERIC() != UNIT_GENERIC::PC_UNIT && !unit->Data()->IsStandBy) unit->ForceDie(false);
            return SetState(STAGE_STATE::RESULT);
        default: return;
    }
}

void MineDefence::StepReady() {
    StepAutoLevelUp();
    readyTimer -= DeltaTime();
    // The flag is set only once the time is short enough, because && stops before the exchange
    // otherwise. The entry therefore starts exactly once.
    if (readyTimer <= ENTRY_SECONDS && !std::exchange(isReadyEffect, true)) {
        EnterTeam();
        PlayCountdown(Camera());
        TellScreen(&MineScreen::BeginReadyEffect);
    }
    if (readyTimer > 0) return;
    if (GetLevelInfobyWaveNum(waveNum)) return Load();
    EndRun(true);  // whoever left after the last wave has only the reward to fetch
    ShowResult();
}

void MineDefence::EnterTeam() {
    const float way = IsUnderWay() ? WARP_ENTRY : HiddenX();
    if (IsUnderWay()) ShowWarpArrival();
    // The number on the screen counts up from 1 to the wave of arrival in a second and a half.
    if (Global::Data::User().isMineWarp)
        Tweens::Value(this, 1, static_cast<float>(waveNum), 1.5f, [](float wave) {
            TellScreen(&MineScreen::SetWaveInfoAlone, wave);
        }).With(Ease::LINEAR);

    int place = 0;
    const auto team = std::ranges::count(battleUnitList, false, &BattleUnit::isStandBy);
    for (BattleUnit& member : battleUnitList) {
        if (member.isStandBy) continue;
        // The first in line starts furthest back: a team of three gets gaps of 1.4, 0.7 and 0. A
        // member without a unit still uses up a place, so the others keep their distance.
        const float gap = IsUnderWay() ? 0 : ENTRY_GAP * static_cast<float>(team - 1 - place++);
        if (!member.unit) continue;
        const Vec3 goal = GetSpawnPos(member.primaryKey);
        Place(*member.unit, goal.WithX(-gap - way));
        member.unit->LookAt(GameUnit::LOOK_RIGHT);
        member.unit->SetAni(UNIT_ANI::RUN);
        // The time is the whole distance over the speed, so everyone runs equally fast. From -8 to
        // a goal at 2 takes 10 / 5 = 2 seconds.
        Tweens::MoveX(member.unit->Viewer(), goal.x, (way + goal.x + gap) / ENTRY_SPEED)
            .With(Ease::LINEAR)
            .OwnedBy(member.unit)
            .OnComplete([unit = member.unit] { unit->SetAni(UNIT_ANI::IDLE); });
    }
}

void MineDefence::StepWave() {
    playTimer += DeltaTime();
    StepAutoLevelUp();
    StepCoolTimes();
    StepSpawns();

    // A stone waits for nobody: the speed that the player has bought does not shorten it.
    battleTimer -= !isBonusMode ? BattleSeconds() : IsPause() ? 0 : DeltaTime();
    if (isIAP && isBeginTouchBonusMode) StepAutoTouch();
    // A wave held early has its timer cut down by ClearEarly, which would set off the warnings for
    // no danger at all.
    if (!isSkip) Warn();
    // Monsters still waiting to appear are part of this count, so it reaches zero only when nobody
    // is left to come. The check repeats in each tick until the wave changes; clearedWave lets
    // ClearWave through once.
    if (remainMonsterCount < 1) {
        ClearEarly();
        if (clearedWave < waveNum) ClearWave();
    }
    if (battleTimer <= LAST_SECONDS && !std::exchange(isEmergencySound, true)) Table::PlaySound(RUNNING_OUT_SOUND);
    if (battleTimer <= 0) ChangeWave();
    Works();
}

void MineDefence::Warn() {
    // The red screen is for the last life only. Both flags stay set until CalmDown clears them, so
    // each warning is given once.
    if (battleTimer <= DANGER_SECONDS && life <= 1 && !std::exchange(isBlood, true))
        TellScreen(&MineScreen::SetBloodScreen, true);
    if (battleTimer <= EMERGENCY_SECONDS && !std::exchange(isEmergency, true))
        TellScreen(&MineScreen::SetTimeState, true);
}

void MineDefence::CalmDown() {
    isEmergency = isEmergencySound = isBlood = isSkip = false;
    TellScreen(&MineScreen::SetTimeState, false);
    TellScreen(&MineScreen::SetBloodScreen, false);
}

// Every whole second that is left raises what all later monsters pay.
bool MineDefence::ClearEarly() {
    const float rest = Table::Const("Mine_WaveClearInitTime");
    // Seconds beyond the rest are cut off and paid for. If the rest were 3 and the ratio 0.01,
    // holding the wave with 20.6 left would skip 17.6, count 17 and give a gain of 1.17, which
    // multiplies the bonus so far up to the maximum.
    const float skipped = battleTimer - rest;
    if (skipped <= 0) return false;
    isSkip = true;
    TellScreen(&MineScreen::SetTimeState, false);
    gainGoldBonus = std::trunc(skipped) * Table::Const("Mine_GoldBonus_RatioPerSec") + 1;
    goldBonus = std::min(Bonus() * gainGoldBonus, Table::Const("Mine_GoldBonus_Max"));
    // The new factor is itself added to the run's gold, apart from raising later pay.
    remainGoldCount += BigInteger(goldBonus);
    ShowGoldBonus();
    TellScreen(&MineScreen::SetText, true);
    // Those who cool down are credited with the skipped seconds, as if the wave had run its
    // length.
    ReduceCoolTime(skipped);
    // From here on nothing is left to skip, so further calls in this wave return false and pay
    // nothing.
    battleTimer = rest;
    return true;
}

void MineDefence::ClearWave() {
    Table::PlaySound(CLEAR_SOUND);
    clearedWave = waveNum;
    clearTimer = playTimer;
    TellScreen(&MineScreen::BeginClearEffect, (BigInteger(gainGoldBonus) * 100).ToDisplay());
    ReqWaveSave();
}

void MineDefence::ChangeWave() {
    if (isBonusMode && remainMonsterCount > 0) LeaveStone();
    // Kept because Load may change isBonusMode: the life below depends on the wave that ended, the
    // new timer on the one that begins.
    const bool wasStone = isBonusMode;
    remainMonsterCount -= spawns.Waiting();  // whoever has not come by now never does

    // The last wave has no end but its own.
    if (waveNum < Table::ConstInt("Mine_MaxWave")) {
        ++waveNum;
        Load();
    } else {
        spawns = {};
        // On the last wave everyone still standing counts as left over. The timer starts again,
        // and each time it runs out with monsters alive another life is asked for.
        leftOver = remainMonsterCount;
        CalmDown();
    }
    // A stone that outlasts its time costs no life.
    if (!wasStone && leftOver > 0) ReqWaveLife();
    battleTimer = Table::Const(isBonusMode ? "Mine_BonusWave_Time" : "Mine_WaveLimitTime");
}

// However strong, a character only knocks at the stone.
BigInteger MineDefence::BlowDamage(const GameUnit& attacker, float atkRate) {
    const bool knocks = isBonusMode && attacker.Data()->Group == UNIT_GROUP::PLAYER;
    return knocks ? BigInteger(STONE_DAMAGE) : GameMode::BlowDamage(attacker, atkRate);
}

void MineDefence::OnDamageDealt(Unit::PC&) {
    if (isBonusMode) StoneTouch();
}

void MineDefence::OnDying(GameUnit& unit) {
    if (!isBonusMode) return;
    unit.ApplyEffect(STONE_BREAK_EFFECT);
    RemoveTouchEffects();
}

void MineDefence::OnKill(GameUnit& fallen, GameUnit* killer) {
    const bool isCounted = fallen.Data()->Group == UNIT_GROUP::ENEMY && fallen.waveNum > 0;  // else it was summoned
    // Those who never appeared were already taken off, and this guard keeps the count from falling
    // below zero.
    if (!isCounted || remainMonsterCount == 0) return;
    --remainMonsterCount;
    // During wave 8, a fallen monster of wave 7 lowers both counts, one of wave 8 only the total.
    if (fallen.waveNum < waveNum && leftOver > 0) --leftOver;
    // A death without a killer still counts and pays; only the personal tally is skipped.
    if (killer) killer->AddKillValue(1);
    remainGoldCount += fallen.gainGold;
    TellScreen(&MineScreen::SetText, false);
    TellScreen(&MineScreen::SetRemainMonster, remainMonsterCount);
    RateNextWave();
}

void MineDefence::OnUnitDead(GameUnit& unit) {
    for (BattleUnit& member : battleUnitList)
        if (member.unit == &unit) member.earlierKills = member.Kills();
    // The tally above is taken first, since this may put someone else in the place.
    if (unit.GENERIC() == UNIT_GENERIC::PC_UNIT) PlayAutoChange();
}

bool MineDefence::BreaksDash(const GameUnit&, const TBL::Data::CSkillMove&) const {
    return isBattleEnd || State() != STAGE_STATE::BATTLE;
}

void MineDefence::CheckClear() {
    // A loss is decided as soon as the lives or the characters are gone. A win also needs the last
    // wave to have begun and no monster to remain, so an empty field between waves decides
    // nothing.
    const bool holdsOut = life != 0 && !CheckClearGroup(UNIT_GROUP::PLAYER, UNIT_GENERIC::PC_UNIT);
    if (!holdsOut || (waveEnd && remainMonsterCount == 0)) Decide(holdsOut);
}

void MineDefence::OnBattleEnd(bool pcWin) {
    // The final wave is marked as held here too, so ShowResult has a wave to claim the reward for.
    if (pcWin) {
        clearedWave = waveNum;
        clearTimer = playTimer;
    }
    EndRun(pcWin);
    // Only losers run off. With nobody alive the time is 0 as well, and the result comes without a
    // WAIT.
    runOffTimer = pcWin ? 0 : RunOff();
    if (runOffTimer > 0)
        SetState(STAGE_STATE::WAIT);
    else
        ShowResult();
}

void MineDefence::ForceResult() {
    // Giving up works only in battle. It counts as not won, yet ShowResult still claims the reward
    // for waves already held.
    if (State() != STAGE_STATE::BATTLE) return;
    EndRun(false);
    ShowResult();
}

void MineDefence::Hold(HOLD why) {
    holds.insert(why);
    Freeze();
    EndCountdown(Camera());
}

void MineDefence::Release(HOLD why) {
    // Releasing a reason that was not held does nothing. With POPUP and VIDEO both held, releasing
    // POPUP leaves the battle frozen until VIDEO goes too.
    if (holds.erase(why) && holds.empty()) Thaw();
}

void MineDefence::EndRun(bool pcWin) {
    isPCwin = pcWin;
    isBattleEnd = true;
    // Emptied so that no further monster is due once the outcome is fixed.
    spawns = {};
    TellScreen(&MineScreen::SetChangeModefalse);
}

float MineDefence::RunOff() {
    float longest = 0;
    for (const BattleUnit& member : battleUnitList) {
        if (member.isStandBy || !member.IsAlive()) continue;
        member.unit->LookAt(GameUnit::LOOK_LEFT);
        member.unit->SetAni(UNIT_ANI::RUN);
        // Everyone leaves at the same speed, so the furthest right takes longest: from 4 to -20 is
        // 24 / 8 = 3 seconds. That longest time is how long WAIT lasts.
        const float seconds = (member.unit->Position().x - EXIT_X) / EXIT_SPEED;
        Tweens::MoveX(member.unit->Viewer(), EXIT_X, seconds).With(Ease::LINEAR).OwnedBy(member.unit);
        longest = std::max(longest, seconds);
    }
    return longest;
}

void MineDefence::ShowResult() {
    // Set before the request, so the clearing up in END does not wait for the server.
    SetState(STAGE_STATE::END);
    if (clearedWave > 0)
        ReqWaveReward();
    else
        OpenResult({});
}

void MineDefence::OpenResult(const Net::RewardList& rewards) {
    Core::Panels& panels = Core::Panels::Inst();
    // An answer may come when the player has been taken elsewhere.
    if (!panels.IsOpen(UI_PANEL::MINE_DEFENCE_MAIN_PANEL)) return;
    TellScreen(&MineScreen::ReleasePrefab);
    const UI::MineResultOpening result{lastWaveNum, rewards};
    Guard("MineDefence.OpenResult", [&] { panels.Show(result); });
    // The result screen is the way home.
    if (!panels.IsOpen(UI_PANEL::MINE_DEFENCE_RESULT_PANEL)) panels.LoadStageScene(false);
}

OrderedMap<int, BigInteger> MineDefence::GetKill() const {
    OrderedMap<int, BigInteger> kills;
    // Characters who stand by are included; only vacant places are passed over.
    for (const BattleUnit& member : battleUnitList)
        if (!member.IsVacant()) kills[member.charIdx] = member.Kills();
    return kills;
}

}  // namespace App::Game
