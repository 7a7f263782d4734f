/*
 * Shows the account's capsules in the windows and rolls the reels to new ones. BeginRoll hides the
 * numbers and marks the roll, and Roll, called once the account holds the new capsules, sets the
 * reels turning. Each reel reports its end to FinishSlotAni, and the last starts a routine that
 * brings up the numbers and ends the roll. Show cuts all this short and puts up the final state at
 * once. The capsules are read from the account at each use, so they must not change between Roll
 * and the end.
 */
#include "screens/kingdom/CapsuleMachine.h"

#include "core/settings/GameOption.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "screens/kingdom/CKPanelItemSlot.h"

DESCRIBE(CapsuleMachine) {
    FIELD(itemSlots, slotNumbers, buttonItemInfos, buttonBackground);
    CLICK(buttonItemInfos, OnClickButtonItemInfo);
    CLICK(buttonBackground, Skip);
}

namespace {

using App::Net::KingdomReward;

constexpr int LOOPS[] = {5, 7, 9};  // of each reel, so that they stop from left to right

// Returns a reference, so the empty list is static and outlives the call when there is no kingdom
// data.
const std::vector<Ref<KingdomReward>>& Capsules() {
    static const std::vector<Ref<KingdomReward>> none;
    const auto& kingdom = Global::Data::User().KingdomInfo;
    return kingdom ? kingdom->rewards : none;
}

int CopiesOf(const Ref<KingdomReward>& capsule) {
    return static_cast<int>(std::ranges::count(Capsules(), capsule->weaponIdx, &KingdomReward::weaponIdx));
}

}  // namespace

void CapsuleMachine::OnCreate() {
    for (size_t i = 0; i < itemSlots.size(); ++i)
        itemSlots[i]->Init(LOOPS[i % std::size(LOOPS)], On(this, &Self::FinishSlotAni));
}

void CapsuleMachine::Show() {
    // The routine would otherwise wake later and raise onShown again over a state already shown.
    // With isRolling false, late ends of reels are ignored too.
    completing.Stop();
    turning = 0;
    SetRolling(false);
    for (size_t i = 0; i < itemSlots.size(); ++i) {
        itemSlots[i]->StopSlot();
        itemSlots[i]->SetItem(i < Capsules().size() ? Capsules()[i]->weaponIdx : 0);
    }
    ShowNumbers();
}

void CapsuleMachine::SetRolling(bool on) {
    isRolling = on;
    buttonBackground->SetActive(on);
}

// Weapons 7, 7 and 9 get the numbers 2, 2 and 1, and matchCount becomes 2. onShown comes last,
// when Comment and IsJackPot can rely on both counts.
void CapsuleMachine::ShowNumbers() {
    matchCount = 0;
    mainCount = static_cast<int>(std::ranges::count(Capsules(), true, &KingdomReward::main));
    for (size_t i = 0; i < slotNumbers.size(); ++i) {
        const bool isFull = i < Capsules().size();
        slotNumbers[i]->GetNode()->SetActive(isFull);
        buttonItemInfos[i]->SetActive(isFull);
        if (!isFull) continue;
        const int copies = CopiesOf(Capsules()[i]);
        matchCount = std::max(matchCount, copies);
        slotNumbers[i]->SetSpriteName(Text::Format("icon_capsule_txt0{0}", copies));
        slotNumbers[i]->GetNode()->Get<Tween>()->Restart();
    }
    onShown();
}

void CapsuleMachine::HideNumbers() {
    for (const Ref<Sprite>& number : slotNumbers) number->GetNode()->SetActive(false);
    for (const Ref<Node>& button : buttonItemInfos) button->SetActive(false);
}

std::string CapsuleMachine::Comment() const {
    struct Line {
        int main, match;
        const char* text;
    };
    constexpr Line SPECIAL[] = {{0, 3, "54"}, {3, 3, "52"}, {2, 2, "51"}, {1, 2, "53"}};
    constexpr const char* BY_MAIN[] = {"11", "21", "31", "41"};

    const char* text = Capsules().empty() ? "01" : BY_MAIN[std::min(mainCount, WINDOWS)];
    // A special pair replaces the line chosen by main prizes alone: 3 main and 3 alike turn "41"
    // into "52", while 0 main and 2 alike keep "11".
    for (const Line& line : SPECIAL)
        if (line.main == mainCount && line.match == matchCount) text = line.text;
    return Text::Format("UI_Capsule_NPCScript_{0}", text);
}

void CapsuleMachine::BeginRoll() {
    // Zero keeps Skip idle until Roll knows how many reels turn.
    turning = 0;
    HideNumbers();
    SetRolling(true);
}

// Without others to turn past there is nothing to see.
void CapsuleMachine::Roll(const std::vector<int>& others) {
    turning = std::min(itemSlots.size(), Capsules().size());
    stopped = 0;
    if (others.empty() || turning == 0 || !GetNode()->IsActiveInHierarchy()) return Show();
    for (size_t i = 0; i < turning; ++i) {
        itemSlots[i]->SetItem(Capsules()[i]->weaponIdx);
        itemSlots[i]->PlaySlot(others);
    }
}

// The last reel's own sound follows, and is heard alone.
void CapsuleMachine::FinishSlotAni() {
    if (!isRolling || stopped == turning) return;
    // stopped counts the ends and does not know which reel ended, so the reels have to stop from
    // left to right, as LOOPS arranges.
    itemSlots[stopped]->OnCompletePlayAnimation();
    if (++stopped < turning) return;
    if (GameOption::EffectSound())
        for (const auto& slot : itemSlots) slot->StopSound();
    completing = Start(WaitAndCompleteAllAnimation());
}

// The numbers appear 0.9 seconds after the last reel stops, and the roll ends 0.75 seconds later.
// Until then Skip still works and the item buttons do nothing.
Routine CapsuleMachine::WaitAndCompleteAllAnimation() {
    co_await Wait::Seconds(0.5f);
    for (size_t i = 0; i < turning; ++i) itemSlots[i]->OnCompletePlayAllAnimation();
    co_await Wait::Seconds(0.4f);
    ShowNumbers();
    co_await Wait::Seconds(0.75f);
    SetRolling(false);
}

// A roll that the server has not answered goes on.
void CapsuleMachine::Skip() {
    if (isRolling && turning > 0) Show();
}

void CapsuleMachine::OnClickButtonItemInfo(const Ref<Node>& button) {
    const size_t place = std::ranges::find(buttonItemInfos, button) - buttonItemInfos.begin();
    if (!isRolling && place < Capsules().size()) onClickWeapon(Capsules()[place]->weaponIdx);
}
