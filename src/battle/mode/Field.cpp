/*
 * Plays stages one after another without end. Load sets the stage up and arms a timer that starts
 * the fight; NextTick then steps the battle until its state turns to END or FAIL, and Finish
 * clears the field and loads the next stage. While the state is IDLE, NextTick does nothing, so
 * only the timers can move the mode on.
 */
#include "battle/mode/Field.h"

#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/show/Background.h"
#include "model/units/PC.h"

namespace App::Game {

using Enum::STAGE_STATE;

Field::Field(Enum::GAME_MODE kind) : GameMode(kind) {
    destX = 10;
}

Ref<Data::PC> Field::NewCharacter(int idx, int level, int grade) {
    const auto record = Make<Net::Character>();
    record->idx = idx;
    record->level.SetValue(level);
    record->grade.SetValue(grade);
    const auto character = Make<Data::PC>(record);
    for (const auto& [seqNo, skill] : character->Active) skill->SetLevel(1);
    return character;
}

void Field::Load(int no) {
    stageNo = stageId = no;
    bEnd = isDanceStage = false;
    if (bg && mapID != 0) bg->Load(mapID, Camera());
    RemoveAllProjectiles();
    PlaceMonsters();
    PlaceParty();
    InitHelper();
    InitSummonUnits();
    MoveCamera(MinX, true);

    CheckLoadStage();
    OnLoad(stageNo);
    timers.AddTimer(0.2f, readyEvt);
    ResetGameTTL();
}

void Field::PlaceMonsters() {
    // AddMonster counts this up again.
    npcNum = 0;
    std::map<int, int> placed;
    // Monsters at places 1, 1 and 2 get the numbers 0, 1 and 0, out of sums of 2, 2 and 1.
    for (const Monster& monster : monsters)
        AddMonster(monster, placed[monster.pos]++,
                   static_cast<int>(std::ranges::count(monsters, monster.pos, &Monster::pos)));
}

void Field::PlaceParty() {
    for (const Ref<Data::PC>& data : party) {
        // A character still listed from the stage before is reset, not added a second time.
        if (const auto standing = ctrlList.GetPC(data->Idx()).As<Unit::PC>())
            standing->Reset(this);
        else
            AddCharacter(data);
    }
}

Ref<Unit::NPC> Field::AddMonster(const Monster& monster, int seqNo, int sum) {
    monLv = monster.level;
    ++npcNum;
    return GameMode::AddMonster(monster.id, monster.level, monster.pos, seqNo, sum);
}

void Field::LoadForce(int no, bool) {
    SetState(STAGE_STATE::IDLE);
    // Must come before After, or it would cancel the new timer too.
    timers.CancelAllTimer(true);
    ClearWithoutPC(true);
    After(1, [this, no] { Finish(true, no); });
}

void Field::NextTick() {
    if (IsPause() || State() == STAGE_STATE::IDLE) return;
    // Takes unscaled frame time, so a higher game speed does not shorten the minute. The switch
    // below sees FAIL in this same frame.
    if ((gameTTL -= deltaTime) < 0) SetState(STAGE_STATE::FAIL);

    switch (State()) {
        case STAGE_STATE::DANCE: isDanceStage = true; [[fallthrough]];
        case STAGE_STATE::BATTLE:
        case STAGE_STATE::JUMP: StepDialogue(); return Works();
        case STAGE_STATE::END: return Finish(true, stageNo + 1);
        case STAGE_STATE::FAIL: return Finish(false, std::max(stageNo - 1, 1));
        default: return;
    }
}

void Field::Finish(bool cleared, int next) {
    SetState(STAGE_STATE::IDLE);
    // A timer left from the old stage could otherwise change the state of the next one.
    timers.CancelAllTimer(true);
    OnEnd(stageNo, cleared);
    ClearWithoutPC(!cleared);
    Load(next);
}

}  // namespace App::Game
