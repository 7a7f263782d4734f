/*
 * Keeps the row of character cards and runs the level-ups made through them. Cards are created
 * once per character, cached in unitBtns, and afterwards only refreshed, hidden or reordered. Each
 * card has a LevelUpJob that shares the queue jobs, from which ActionJob starts one at a time
 * under the flag isJobing. While the bought automatic level-up runs, AutoLevelUp picks one card a
 * second and holds its button, the helper before the heroes.
 */
#include "core/enums/HELPER.h"
#include "engine/widgets/Grid.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "screens/main/MainPanel.h"
#include "screens/main/cards/CardRows.h"
#include "screens/main/cards/HelperItem.h"
#include "screens/main/cards/PCItem.h"
#include "tables/Tables.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

using App::Enum::HELPER;

void MainPanel::SetCharInfoBtnGrp() {
    std::vector<Ref<Node>> party;
    for (const int charIdx : Global::UI::Data().SortedPC())
        party.push_back(AllocateCharInfoBtn("UI/Character/PCItem", charIdx));
    if (const auto& helper = Global::Data::User().Helper())
        party.push_back(AllocateCharInfoBtn("UI/Character/HelperItem", helper->Idx()));

    // Cards that stay are never hidden, so that a finger keeps its hold on them.
    for (const Ref<Node>& button : charInfoBtnGrp->GetNode()->Children())
        button->SetActive(std::ranges::count(party, button) > 0);
    // Moving each card to the end in turn leaves the party in list order, with the helper last:
    // from A, B, C and a party of C, A, the children become B, C, A, with B hidden.
    // ChooseForLevelUp depends on this order.
    for (const Ref<Node>& button : party) button->SetAsLastSibling();
    GetNode()->Get<CardRows>()->Fit();
}

// The path matters only when the card is first made; a later call finds it by charIdx and just
// refreshes it.
Ref<Node> MainPanel::AllocateCharInfoBtn(std::string_view path, int charIdx) {
    if (!unitBtns.Contains(charIdx)) {
        const Ref<Node> button = Instantiate(path, charInfoBtnGrp->GetNode());
        button->SetName(std::to_string(charIdx));
        const Ref<LevelUpJob> job = button->GetOrAdd<LevelUpJob>();
        job->Init(charIdx, jobs);
        unitBtns.Add(charIdx, {button, button->Get<BaseCharItem>(), job});
    }
    const CharLvUpObjectData& entry = unitBtns.At(charIdx);
    entry.charItemScript->Init(charIdx);
    return entry.unitBtnObject;
}

Ref<BaseCharItem> MainPanel::Card(int charIdx) const {
    if (!unitBtns.Contains(charIdx)) return nullptr;
    return unitBtns.At(charIdx).charItemScript;
}

void MainPanel::SetRefrashCharBtn(int charIdx) {
    if (const auto card = Card(charIdx)) card->Init(charIdx);
}

void MainPanel::SetBtnLevelUp(int charIdx) {
    const auto card = Card(charIdx);
    if (!card) return;
    // The helper's card is redrawn as a whole, a hero's only where a level changes it.
    if (card.As<HelperItem>()) return card->Init(charIdx);
    card->SetLevelText();
    card->IsAbleLevelUp();
}

void MainPanel::SetBtnGradeUp(int charIdx) {
    const auto card = Card(charIdx);
    if (!card) return;
    if (card.As<HelperItem>()) return card->Init(charIdx);
    card->SetGradeText();
}

void MainPanel::IsAbleCharacterLevelUp() {
    // Hidden cards are left out, as Init brings them up to date when they rejoin the party.
    for (const auto& [charIdx, entry] : unitBtns)
        if (entry.unitBtnObject->IsActive()) entry.charItemScript->IsAbleLevelUp();
}

void MainPanel::HelperProcess(float process, float CoolTime, bool isReward) {
    if (const auto card = Card(+HELPER::CHAR_INDEX).As<HelperItem>()) card->ProcessBar(process, CoolTime, isReward);
}

void MainPanel::SetSkillGauge(int charIdx, int gauge) {
    if (const auto card = Card(charIdx).As<PCItem>()) card->SetSkillGauge(gauge);
}

// The warp's gauge grows with the record, and a return empties both.
void MainPanel::RefreshSkillGauges() {
    for (const auto& [charIdx, entry] : unitBtns)
        if (const auto card = Card(charIdx).As<PCItem>()) card->SetSkillGauge();
}

void MainPanel::ResetJobs() {
    jobs->clear();
    // Without this, a job that was cut off would keep ActionJob from starting another one.
    isJobing = false;
    App::UI::Unit::DropPendingLevelUp();
}

void MainPanel::ActionJob() {
    if (isJobing || jobs->empty()) return;
    const Lease<LevelUpJob> job = jobs->front();
    jobs->pop_front();
    // The card may have gone while its job waited. The empty entry is already taken out, so the
    // next call goes on with the one behind it.
    if (!job) return;
    // Set before Start, since a job that ends at once would otherwise leave the flag standing.
    isJobing = true;
    // The job runs on the screen, and so also ends when its card is hidden meanwhile.
    Start(job->LevelUp({this, [this](bool) { isJobing = false; }}));
}

void MainPanel::PressAll(bool pressed) {
    for (const auto& [charIdx, entry] : unitBtns)
        if (entry.charLevelUpJobScript) entry.charLevelUpJobScript->SetPressed(pressed);
}

bool MainPanel::IsEnabledLevelUp(int charIdx) const {
    const auto card = Card(charIdx);
    return card && card->CanLevelUp();
}

// For a day that the player has bought, Gribble presses the buttons: first his own, then the others'.
Routine MainPanel::AutoLevelUp() {
    autoLevelUpTimer = 0;
    while (true) {
        Guard("the automatic level-up", [&] { StepAutoLevelUp(); });
        co_await Wait::Seconds(1);
    }
}

void MainPanel::StepAutoLevelUp() {
    for (const auto& [charIdx, entry] : unitBtns) entry.charItemScript->SetAutoLevelUpObj(true);
    if (!BaseCharItem::IsAutoLevelUpRunning()) {
        // The exchange makes the release happen once, on the first step after the bought time
        // ends, so that later presses by hand are not undone each second.
        if (!std::exchange(isAutoLevelUp, false)) return;
        PressAll(false);
        return IsAbleCharacterLevelUp();
    }
    const int chosen = ChooseForLevelUp();
    ++autoLevelUpTimer;
    if (chosen == 0) return;
    // Heroes wait anew after each step that picks the helper. With a latency of 3, the next three
    // steps see 0, 1 and 2 and choose nobody; the fourth sees 3 and may take a hero.
    if (chosen == HELPER::CHAR_INDEX) autoLevelUpTimer = 0;

    // No hero overtakes the helper.
    const auto levelOf = [](int charIdx) { return Global::UI::Data().Unit()[charIdx]->Base()->Level(); };
    // With the helper at level 50, a hero at 49 may rise, while one at 50 is chosen but not held.
    const bool mayRise = chosen == HELPER::CHAR_INDEX || levelOf(chosen) < levelOf(+HELPER::CHAR_INDEX);
    for (const auto& [charIdx, entry] : unitBtns)
        entry.charLevelUpJobScript->SetHeldByItself(charIdx == chosen && mayRise);
    isAutoLevelUp = true;
}

int MainPanel::ChooseForLevelUp() const {
    // The helper skips the latency, which applies to heroes alone.
    if (IsEnabledLevelUp(+HELPER::CHAR_INDEX)) return +HELPER::CHAR_INDEX;
    if (static_cast<float>(autoLevelUpTimer) < Table::Const("CharAutoEnh_Latency")) return 0;
    for (const Ref<Node>& button : charInfoBtnGrp->GetNode()->Children()) {
        const int charIdx = button->Get<BaseCharItem>()->Idx();
        if (button->IsActive() && charIdx != HELPER::CHAR_INDEX && IsEnabledLevelUp(charIdx)) return charIdx;
    }
    return 0;
}
