/*
 * Speaks a stage's scripted lines at their times. StartDialogue sets the list and makes a routine,
 * StepDialogue advances it once a step, and Speak finds who says the line. Setting pDialogueList
 * to null is how a running dialogue is stopped: the routine sees it at its next step and ends.
 */
#include "battle/kinds/Helper.h"
#include "battle/mode/GameMode.h"
#include "model/units/Unit.h"
#include "tables/rows/CDialogue.h"

namespace App::Game {

void GameMode::CheckLoadStage() {
    startTime = 0;
    pDialogueList = nullptr;
}

// At most one line a step. A random dialogue breaks off when the battle is decided.
Routine GameMode::BeginDialogue() {
    while (pDialogueList && std::cmp_less(dialgueIdx, pDialogueList->size())) {
        if (bEnd && isRandomDialogue) co_return;
        // Scaled time: at speed 2, a line set for second 2 comes after about one second of frames.
        startTime += deltaTime * timeScale;
        co_await Wait::Frame();

        // The list may have been dropped during the wait.
        if (!pDialogueList) break;
        const TBL::Data::CDialogue line = pDialogueList->at(dialgueIdx);
        if (startTime >= static_cast<float>(line.Time())) {
            Speak(line);
            ++dialgueIdx;
        }
    }
    isRandomDialogue = false;
}

void GameMode::StartDialogue(const DialogueList& lines, bool isRandom) {
    // Kept by address, so the list must outlive the dialogue.
    pDialogueList = &lines;
    pDialogue = BeginDialogue();
    dialgueIdx = 0;
    isRandomDialogue = isRandom;
}

void GameMode::StepDialogue() {
    // A copy, since a step may start another dialogue.
    if (const Routine running = pDialogue) running.Step();
}

void GameMode::Speak(const TBL::Data::CDialogue& line) {
    if (line.CharacterID() > 0) {
        // The helper is tried only when no character with this number is listed.
        if (const Ref<Unit::GameUnit> speaker = ctrlList.GetPC(line.CharacterID()))
            speaker->ShowDialogue(line.Dialogue());
        else if (helper && helper->Data()->Idx() == line.CharacterID())
            helper->ShowDialogue(line.Dialogue());
    }
    if (line.MonsterID() <= 0) return;

    int count = 0;
    for (const Ref<Unit::GameUnit>& unit : UnitsOf(Enum::UNIT_GROUP::ENEMY)) {
        // Only monsters of this kind are counted, from 1 and in list order: number 2 passes over
        // the first match.
        if (unit->Data()->Idx() != line.MonsterID() || ++count != line.MonsterNumber()) continue;
        // A dead monster still counts while listed, and no other speaks in its place.
        if (unit->State() != Enum::UNIT_STATE::DEAD) unit->ShowDialogue(line.Dialogue());
        return;
    }
}

void GameMode::ResetMonsterDialogue() {
    if (!pDialogueList || std::cmp_greater_equal(dialgueIdx, pDialogueList->size())) return;

    if (const int monster = pDialogueList->at(dialgueIdx).MonsterID(); monster > 0)
        for (const Ref<Unit::GameUnit>& unit : UnitsOf(Enum::UNIT_GROUP::ENEMY))
            if (unit->Data()->Idx() == monster) unit->ResetDialogue();

    const auto isSpeaking = [](const Ref<Unit::BaseCtrl>& ctrl) {
        const bool canSpeak =
            ctrl->GENERIC() == Enum::UNIT_GENERIC::PC_UNIT || ctrl->GENERIC() == Enum::UNIT_GENERIC::HELP_UNIT;
        return canSpeak && ctrl.As<Unit::GameUnit>()->Dialogue();
    };
    // While a character or the helper is still speaking, the list stays and its remaining lines
    // follow.
    if (std::ranges::none_of(ctrlList.All(), isSpeaking)) pDialogueList = nullptr;
}

}  // namespace App::Game
