/*
 * Plays one stage of a dungeon run, or shows the party at the door. Load fills the field from the
 * record, OnReady sends the begin request and starts the clock, and NextTick then acts by state:
 * BATTLE fights, END settles a win, FAIL ends a loss. A win moves the record on to its next stage
 * before the clear is sent, and a refusal moves it back. The answer to the begin request leaves
 * its key in dungeonClear, which SendClear fills and sends.
 */
#include "modes/dungeon/Dungeon.h"

#include "battle/kinds/Helper.h"
#include "battle/kinds/PC.h"
#include "battle/kinds/Pet.h"
#include "battle/managers/Battle.h"
#include "battle/mode/Accuracy.h"
#include "battle/show/Background.h"
#include "battle/units/BuffList.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Time.h"
#include "engine/draw/Camera.h"
#include "model/rules/Dungeons.h"
#include "model/rules/UntoldFights.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "modes/common/TimedBuffs.h"
#include "modes/common/WayHome.h"
#include "net/connection/Ask.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CLevelDesign.h"
#include "ui/views/Data.h"

namespace App::Game {

using Enum::STAGE_STATE;
using Enum::STATS;
using Enum::UNIT_ANI;
using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Global::Data::User;

namespace {

constexpr float READY_DELAY = 0.2f, FLIGHT_DELAY = 1;
constexpr int NO_BACKUP = -1;
constexpr int LOST_SOUND = 10064;

constexpr float FAR_LEFT = -10;         // where the camera begins without a party
constexpr float BETWEEN_HEROES = 2.5f;  // at the door
constexpr float FLOOR_Y = -1.5f, FLYING_HEIGHT = 3;

}  // namespace

// Load and ShowParty both come through here, so desc fits the record's present level. A level
// without a row throws, when the record has already been taken.
void Dungeon::Enter(const Ref<Net::Dungeon>& record) {
    dungeon = record;
    desc = Table::GenData().Dungeon.Get(record->Index(), record->NowLevel());
    if (!desc)
        throw GameError(Text::Format("Invalid Dungeon. Idx:{0}, Level:{1}", record->Index(), record->NowLevel()));
}

void Dungeon::Load(const Ref<Net::Dungeon>& record) {
    const double begun = Time::Machine();
    // Each figure counts from the start of the load, so the three lines it writes are running
    // totals and not the cost of single steps.
    const auto logTime = [begun] { AppLogger::Debug("Dungeon.Load. ts:{0:F}", Time::Machine() - begun); };
    User().ResetShopBuff();
    User().ModifyStats();
    Enter(record);
    pLevel = Table::Reader().DungeonLevelData[record->LastStage()];
    stageNo = stageId = pLevel.ID();
    if (bg) bg->Load(pLevel.MapID(), Camera());

    TakeUpRage();
    PlaceParty();
    InitHelper();
    logTime();
    // A stage that is already among the clears gets no monsters; OnReady then goes straight to
    // END.
    bEnd = std::ranges::count(record->Clears(), record->LastStage()) > 0;
    if (!bEnd) PlaceMonsters();
    logTime();
    timers.AddTimer(READY_DELAY, readyEvt);
    for (const Ref<Unit::GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER)) unit->ApplyGameStats();
    if (helper) helper->ApplyGameStats();
    CheckLoadStage();
    OnLoad(stageId);
    logTime();
}

// A backup is left only by a stage that was not cleared.
void Dungeon::TakeUpRage() {
    Net::DungeonRage& gauge = *dungeon->rage;
    // A new try starts with the gauge of the first one. Entered with a count of 3 and lost at 1,
    // the stage finds 3 in the backup and restores it; after a clear the backup holds NO_BACKUP
    // and the gauge stays as the fight left it.
    if (gauge.backup->count != NO_BACKUP) gauge.Set(*gauge.backup);
    gauge.last = static_cast<double>(Global::Utils().GameMSecs());
    gauge.time = std::max(gauge.time, 0.0);
    gauge.backup->Set(gauge);
    rage = dungeon->rage;
}

void Dungeon::PlaceParty() {
    float front = FAR_LEFT;
    for (const int idx : dungeon->Joins()) {
        const Ref<Data::PC> data = User().FindPC(idx);
        // A member that the account lacks is passed over.
        if (!data) continue;
        data->IsStandBy = false;
        front = std::max(front, AddCharacter(data)->Position().x);
    }
    MoveCamera(front, true);
}

void Dungeon::PlaceMonsters() {
    monLv = Data::DungeonMonsterLevel(desc, dungeon->NowLevel());
    if (const auto design = Table::Reader().LevelDesign_1.Find(pLevel.LevelData())) PlaceLineUp(design);
}

// The front-most on the right, and the helper last.
void Dungeon::ShowParty(const Ref<Net::Dungeon>& record) {
    Enter(record);
    RemoveAll();
    if (bg && !bg->Current()) bg->Load(Table::ConstInt("Dungeon_Lobby_MapID"), Camera());
    Camera()->shift.x = 0;  // nobody runs ahead

    // Centres the row with the helper in it: four members start at 1.25 * 4 = 5 and stand at 5,
    // 2.5, 0 and -2.5, which leaves -5 for the helper.
    float x = BETWEEN_HEROES / 2 * static_cast<float>(record->Joins().size());
    const auto stand = [&x](Unit::GameUnit& unit) {
        const bool flies = unit.Data()->Desc->AirGround > Enum::UNIT_TYPE_AIRGROUND::GROUD;
        unit.GameUnit::Spawn({x, FLOOR_Y + (flies ? FLYING_HEIGHT : 0)});
        unit.SetAni(UNIT_ANI::IDLE);
        x -= BETWEEN_HEROES;
    };
    // The order comes from the sorted inventory and not from the joins, which only decide who is
    // shown.
    for (const int idx : Global::UI::Data().SortedCharInven())
        if (std::ranges::count(record->Joins(), idx)) stand(*AddCharacter(User().FindPC(idx)));
    InitHelper();
    if (pet) RemoveUnit(pet);
    if (helper) stand(*helper);
}

void Dungeon::CheckLoadStage() {
    GameMode::CheckLoadStage();
    const auto* lines = Table::GenData().Dialogue.Find(pLevel.DialogueID());
    // The lines play only at the one dungeon level that the stage's row names.
    if (lines && pLevel.DialogueDungeonLevel() == dungeon->NowLevel()) StartDialogue(*lines);
}

void Dungeon::OnReady() {
    // Kept apart because bEnd also turns true when a fight is decided, and EndProcess must tell a
    // fresh win from an old one.
    bAlreadyEnd = bEnd;
    if (bAlreadyEnd) {
        SetState(STAGE_STATE::END);
        return OnClear(stageNo);
    }
    SendBegin();
    remainTime = Table::Const("Dungeon_TimeLimit");
    SetState(STAGE_STATE::BATTLE);
}

// The fight does not wait for the answer. A win that comes first is reported after it, and so has its key.
void Dungeon::SendBegin() {
    dungeonBegin->idx = dungeon->Index();
    dungeonBegin->stageNo = dungeon->LastStage();
    dungeonBegin->level = dungeon->NowLevel();
    dungeonBegin->joins = dungeon->Joins();
    dungeonBegin->buffs = TimedBuffs<Net::DungeonBegin::Req::BuffTime>();

    // Holds the clear request itself and not the mode, so the key finds its place even when the
    // mode is gone.
    const auto take = [clear = dungeonClear](const Net::DungeonBegin::Ack& ack) { clear->gameKey = ack.gameKey; };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (!self || !self->IsRunning()) return;
        // Fight returns early in a pause, so nothing is decided behind the message.
        self->Pause();
        GoHomeBecause(result);
    };
    Ask<Net::DungeonBegin>(dungeonBegin, take, refused);
}

bool Dungeon::IsRunning() const {
    return Global::Manager::Battle().Now() == this;
}

void Dungeon::NextTick() {
    switch (State()) {
        case STAGE_STATE::BATTLE: return Fight();
        case STAGE_STATE::END: return EndProcess();
        // IDLE comes first, so that the next tick does not end the stage again. No request is sent
        // for a loss.
        case STAGE_STATE::FAIL: SetState(STAGE_STATE::IDLE); return OnEnd(stageId, false);
        default: return;
    }
}

// Once the battle is decided, the clock stands.
void Dungeon::Fight() {
    if (IsPause()) return;
    StepDialogue();
    // The time is scaled with the fight, so at double speed the limit passes twice as fast. Works
    // goes on after the decision, for what is still on the field.
    if (!bEnd && (remainTime -= deltaTime * TimeScale()) <= 0) GameTimeOut();
    Works();
}

void Dungeon::GameTimeOut() {
    bEnd = true;
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(UNIT_GROUP::PLAYER)))
        Guard("Dungeon.GameTimeOut", [&] { unit->ForceDie(false); });
    Decide(false);
}

void Dungeon::OnBattleEnd(bool pcWin) {
    if (!pcWin) Table::PlaySound(LOST_SOUND);
    GameMode::OnBattleEnd(pcWin);
}

void Dungeon::RunAway() {
    // Leads to FAIL without Decide, and does nothing once the battle is decided.
    if (!std::exchange(bEnd, true)) After(FLIGHT_DELAY, [this] { SetState(STAGE_STATE::FAIL); });
}

void Dungeon::EndProcess() {
    SetState(STAGE_STATE::IDLE);
    // Read before MoveOn, which sets the record's last stage to the next one.
    const int cleared = dungeon->LastStage();
    // The stage is won, wherever the way leads from here.
    Guard("Dungeon.MoveOn", [this] { MoveOn(); });
    if (bAlreadyEnd) return OnEnd(stageId, true);

    for (const Ref<Unit::GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER))
        Guard("Dungeon.EndProcess", [&] { unit->SetAni(UNIT_ANI::IDLE); });
    SendClear(cleared);
}

// At a fork the player chooses the way, and at the end of one the run is over.
void Dungeon::MoveOn() {
    if (pLevel.Fork() != 0 || pLevel.RewardArm() != 0) return;
    const auto& stages = Table::GenData().Dungeon.Levels[desc.DungeonID()];
    // The record's route goes first, then the stage's own. After stage 4 of route 0 with route 2
    // chosen, this looks for stage 5 on route 2 and then on route 0. If neither exists, the record
    // stays where it is.
    auto next = stages.Find(dungeon->Route(), pLevel.Stage() + 1);
    if (!next) next = stages.Find(pLevel.Route(), pLevel.Stage() + 1);
    if (next) dungeon->SetNext(next.ID());
}

void Dungeon::SendClear(int cleared) {
    dungeonClear->idx = dungeon->Index();
    dungeonClear->clear = cleared;
    dungeonClear->next = dungeon->LastStage();
    dungeonClear->SetNowLv(dungeon->NowLevel());
    // Perfect means that GetUnit still finds a unit for each member who joined.
    dungeonClear->bPerfect =
        std::ranges::all_of(dungeon->Joins(), [this](int idx) { return static_cast<bool>(GetUnit(idx)); });
    // Tells TakeUpRage that there is nothing to restore, so the next stage goes on with the
    // present gauge.
    dungeon->rage->backup->count = NO_BACKUP;
    dungeonClear->rage->Set(*dungeon->rage);

    // The rewards are taken in even if the player has left the mode; only OnEnd needs it to be
    // running.
    const auto take = [self = Lease(this)](const Net::DungeonClear::Ack& ack) {
        Data::Take(ack);
        if (self && self->IsRunning()) self->OnEnd(self->stageId, true, Ref(&ack));
    };
    // The record is held on its own, so it goes back to the cleared stage whether or not the mode
    // is still there.
    const auto refused = [self = Lease(this), cleared, record = dungeon](const std::string& result) {
        record->SetNext(cleared);  // it is fought for again
        self && self->IsRunning() ? GoHomeBecause(result) : Net::ShowRefusal(result);
    };
    Data::UntoldFights::Inst().Tell<Net::DungeonClear>(dungeonClear, take, refused);
}

int Dungeon::GetRageCount() {
    return Global::Info().FullRageMode ? Table::ConstInt(Rules().charges.most) : GameMode::GetRageCount();
}

// The middle argument of the caller is ignored: the base gets 1 for a character and 0 for others.
// The level's HP ratio applies to NPC units alone.
BigInteger Dungeon::MaxHP(const Data::Unit& unit, int, int grade) {
    const BigInteger value = GameMode::MaxHP(unit, unit.GENERIC == UNIT_GENERIC::PC_UNIT ? 1 : 0, grade);
    return unit.GENERIC == UNIT_GENERIC::NPC_UNIT ? value * BigInteger(desc.MonsterHPRatio()) : value;
}

// Players add their own stat, and others grow with the dungeon level. With a start level of 10 and
// a growth of 2, level 13 adds 6, and level 10 or lower adds nothing.
float Dungeon::Grown(const Data::Unit& unit, float base, STATS stat, float growth) const {
    if (unit.Group == UNIT_GROUP::PLAYER) return base + unit.GameStats().Get(stat);
    return base + static_cast<float>(std::max(dungeon->NowLevel() - desc.HITincstartLv(), 0)) * growth;
}

float Dungeon::HIT(const Data::Unit& unit, const BuffList* buffs) {
    return Accuracy::Hit(Grown(unit, unit.Desc->HIT, STATS::HIT, desc.HITinc()), buffs);
}

float Dungeon::DOD(const Data::Unit& unit, const BuffList* buffs) {
    const float rate = Grown(unit, unit.Desc->DOD, STATS::DOD, desc.DODinc());
    return buffs && !buffs->IsEmpty() ? buffs->ApplyBuff(BigInteger(rate), STATS::DOD, false).ToFloat() : rate;
}

}  // namespace App::Game
