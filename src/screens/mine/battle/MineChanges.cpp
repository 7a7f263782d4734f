/*
 * Lets the player swap a fighter with a waiting member, and handles auto mode and the ways out of
 * the battle. OnClickBeginChangeButton opens the selection, Choose records one seat per side, and
 * the second choice goes straight to OnClickChangeConfirm, which passes both seat numbers to
 * mineMgr. The selection lives in chosenFighter, chosenWaiter and bubbleState; SetDisplayBubble
 * redraws hints, marks and seat animations from them, so it has to run after the choices have
 * changed.
 */
#include "engine/draw/Label.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Button.h"
#include "modes/mine/MineDefence.h"
#include "screens/mine/battle/MineDefenseMainPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"

namespace {

using App::Enum::STAGE_STATE;
using enum PCMineItem::ITEM_STATE;

constexpr float HINT_X = 340;  // over the middle of the team that somebody is still needed from

bool Fights(const Ref<App::Game::MineDefence>& mine) {
    return mine && mine->State() == STAGE_STATE::BATTLE;
}

}  // namespace

void MineDefenseMainPanel::SetAutoMode(bool on) {
    // Without a real change the labels and slots are not refreshed.
    if (mineMgr->IsAutoMode() == on) return;
    mineMgr->SetAutoMode(on);
    SetText(false);
}

void MineDefenseMainPanel::OnClickAutoButton() {
    if (IsSelectMode()) return;
    SetAutoMode(!mineMgr->IsAutoMode());
    mineMgr->PlayAutoChange();
}

void MineDefenseMainPanel::OnClickBeginChangeButton() {
    if (!Fights(mineMgr)) return;
    // Auto mode is switched off before the player starts choosing by hand.
    SetAutoMode(false);
    chosenFighter = chosenWaiter = std::nullopt;
    SetConfirmButton(false, true);
    objChangeMode->SetActive(true);
    animatorChange->Restart("UI_minedefense_change_button_1");
    SetDisplayBubble(BUBBLE_STATE::BOTH);
}

// The button is the way out, or the confirmation, which may be grey.
void MineDefenseMainPanel::SetConfirmButton(bool isConfirm, bool isCancel) {
    // Cancel and confirm exclude each other, so isConfirm only has a visible effect when isCancel
    // is false.
    buttonChangeCancel->SetActive(isCancel);
    buttonConfirm->SetActive(!isCancel);
    buttonConfirm->Get<Button>()->SetEnabled(isConfirm);
}

PCMineItem::ITEM_STATE MineDefenseMainPanel::ChosenState(bool isPlay) const {
    const std::optional<int>& chosen = isPlay ? chosenFighter : chosenWaiter;
    // With nobody chosen the result equals none of the states that MayChoose refuses, so the first
    // choice is not limited by the other side.
    return chosen ? Slot(isPlay, *chosen)->CurState() : INVAILD;
}

// Somebody has to go on fighting, and whoever comes in must be able to.
bool MineDefenseMainPanel::MayChoose(bool isPlay, int key) const {
    const PCMineItem::ITEM_STATE state = Slot(isPlay, key)->CurState();
    if (state == COOLTIME) return false;
    if (isPlay) {
        const PCMineItem::ITEM_STATE coming = ChosenState(false);
        // An empty fighting seat may be filled, but swapping it for an empty waiting seat would
        // change nothing.
        return coming != DEAD && coming != COOLTIME && !(state == EMPTY && coming == EMPTY);
    }
    if (state != EMPTY) return state != DEAD;
    // Choosing an empty waiting seat sends a fighter out without a replacement. With two fighters
    // in state LEVELUP one may leave; with a single one the seat is refused. A leaving member who
    // is dead, or an empty fighting seat, is refused too.
    const auto living = std::ranges::count_if(playItems, [](const auto& slot) { return slot->CurState() == LEVELUP; });
    const PCMineItem::ITEM_STATE leaving = ChosenState(true);
    return living > 1 && leaving != DEAD && leaving != EMPTY;
}

void MineDefenseMainPanel::Choose(bool isPlay, int key) {
    if (!IsSelectMode() || !MayChoose(isPlay, key)) return;
    std::optional<int>& chosen = isPlay ? chosenFighter : chosenWaiter;
    // A second tap on the same seat takes the choice back, and a tap on another seat of that side
    // replaces it.
    chosen = chosen == key ? std::nullopt : std::optional(key);
    if (chosenFighter && chosenWaiter) return OnClickChangeConfirm();
    // The bubble state names the side that is still needed: with a fighter chosen it is HOLD, with
    // a waiting member chosen PLAY.
    SetDisplayBubble(chosenFighter ? BUBBLE_STATE::HOLD : chosenWaiter ? BUBBLE_STATE::PLAY : BUBBLE_STATE::BOTH);
}

void MineDefenseMainPanel::OnClickChangeConfirm() {
    if (!Fights(mineMgr) || !chosenFighter || !chosenWaiter) return;
    // The numbers are copied first, because SetChangeModefalse clears both choices.
    const int playKey = *chosenFighter, holdKey = *chosenWaiter;
    SetChangeModefalse();
    mineMgr->ChangePlayers(playKey, holdKey);
}

// Redraws the two seats from the battle's data. OnClickChangeConfirm does not call it; it only
// hands the swap to mineMgr.
void MineDefenseMainPanel::ShowChange(int playKey, int holdKey) {
    for (const Ref<PCMineItem>& slot : {Slot(true, playKey), Slot(false, holdKey)}) {
        slot->SetAnimation("changing");
        slot->SetData();
    }
    SetAdvantage(mineMgr->ChangeWaveAdvantageNum());
}

void MineDefenseMainPanel::SetChangeModefalse() {
    // Outside the selection nothing happens, so the closing animation is not played without cause.
    if (!IsSelectMode()) return;
    chosenFighter = chosenWaiter = std::nullopt;
    objChangeMode->SetActive(false);
    animatorChange->Restart("UI_minedefense_change_button_2");
    SetDisplayBubble(BUBBLE_STATE::NONE);
}

void MineDefenseMainPanel::SetDisplayBubble(BUBBLE_STATE state) {
    // Has to be worked out before bubbleState is overwritten. The slots change their display only
    // when the selection opens or closes, not between its steps.
    const bool isSwitched = bubbleState == BUBBLE_STATE::NONE || state == BUBBLE_STATE::NONE;
    bubbleState = state;
    objNeedToChoose->SetActive(state == BUBBLE_STATE::BOTH);
    const bool needsFighter = state == BUBBLE_STATE::PLAY;
    objNeedOneMore->SetActive(needsFighter || state == BUBBLE_STATE::HOLD);
    objNeedOneMore->SetLocalPosition({needsFighter ? -HINT_X : HINT_X, 0, 0});
    labelNeedOneMore->SetText(
        Util::UIText(needsFighter ? "UI_MINE_INGAME_CHARCNG_SELWAIT" : "UI_MINE_INGAME_CHARCNG_SELBATTLE"));
    ShowChoices();
    if (isSwitched) ForEachSlot([](PCMineItem& slot) { slot.SetDisplay(); });
    MoveSeats();
}

// Seats from which somebody is still to be chosen shake.
void MineDefenseMainPanel::MoveSeats() {
    for (const bool isPlay : {true, false}) {
        // In state BOTH neither side counts as needed, so the seats shake only after the first
        // choice. A chosen seat keeps its own animation in any case.
        const bool isNeeded = bubbleState == (isPlay ? BUBBLE_STATE::PLAY : BUBBLE_STATE::HOLD);
        const std::optional<int>& chosen = isPlay ? chosenFighter : chosenWaiter;
        for (int key = 0; key < std::ssize(isPlay ? playItems : holdItems); ++key)
            Slot(isPlay, key)
                ->SetAnimation(chosen == key                        ? "select"
                               : isNeeded && MayChoose(isPlay, key) ? "vibrating"
                                                                    : "idle");
    }
}

// A member who may be chosen now has a box, one who is chosen a mark in it.
void MineDefenseMainPanel::ShowChoices() {
    const auto show = [this](const std::vector<Ref<Node>>& marks, const Slots& slots, bool isPlay) {
        const std::optional<int>& chosen = isPlay ? chosenFighter : chosenWaiter;
        for (int key = 0; key < std::ssize(marks); ++key) {
            // There may be more marks than slots, for instance after the slots were cleared. The
            // bound is tested before MayChoose, which looks the slot up.
            const bool isOpen = IsSelectMode() && key < std::ssize(slots) && MayChoose(isPlay, key);
            marks[key]->Parent()->SetActive(isOpen);
            // An empty choice compares unequal to every seat number, so no mark is shown then.
            marks[key]->SetActive(chosen == key);
        }
    };
    show(playCheckList, playItems, true);
    show(holdCheckList, holdItems, false);
}

bool MineDefenseMainPanel::ActionAndroidBackButton() {
    // During a selection the back key only leaves the selection; the next press asks about leaving
    // the mine.
    if (IsSelectMode())
        SetChangeModefalse();
    else
        OnClickReturnButton();
    return true;
}

void MineDefenseMainPanel::OnClickReturnButton() {
    if (!Fights(mineMgr) || IsSelectMode()) return;
    // The popup holds the battle, so each of the three answers has to call GoOn, whatever else it
    // does.
    HoldFor(App::UI::QuestionOpening{.title = "UI_MINE_POPUP_RETURN_TITLE",
                                     .text = "UI_MINE_POPUP_RETURN_DESC",
                                     .type = App::UI::CONFIRM_TYPE::MINE_MAIN_TYPE,
                                     .wave = mineMgr->LastWaveNum(),
                                     .yes = On(this, &MineDefenseMainPanel::OnClickRewardButton),
                                     .no = On(this, &MineDefenseMainPanel::OnClickWaveStopButton),
                                     .close = On(this, &MineDefenseMainPanel::GoOn)});
}

void MineDefenseMainPanel::OnClickRewardButton() {
    GoOn();
    mineMgr->ForceResult();
}

// The run stays as it was saved last.
void MineDefenseMainPanel::OnClickWaveStopButton() {
    // The hold is released while mineMgr is still in use here, and the seats are emptied before
    // the scene changes. Unlike the reward button, this way asks for no result.
    GoOn();
    EndPanel();
    ReleasePrefab();
    Global::UI::Panel().LoadStageScene(false);
}
