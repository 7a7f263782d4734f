/*
 * Runs one window of the capsule machine: a weapon reel inside a sliding container, with a grade
 * icon, two glows and two flashes around it. Init comes first, because setting, turning and
 * stopping all go through the reel it creates. A turn starts in PlaySlot with the container low
 * and the light off; once the reel reports its end, the container rises, and only then does the
 * light return. That light belongs to weaponIdx, which SetItem alone changes.
 */
#include "screens/kingdom/CKPanelItemSlot.h"

#include "engine/base/Dice.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/motion/tween/Tweens.h"
#include "screens/kingdom/SlotMachineWeapon.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "ui/views/Data.h"

DESCRIBE_RECORD(CKPanelItemSlot::ImageFxGroup) {
    FIELD(fx1, fx2);
}

DESCRIBE(CKPanelItemSlot) {
    FIELD(imageFxGroup, container, iconGrade, spriteGlowBack, spriteGlowFront);
}

namespace {

constexpr float SHOWN_SECONDS = 0.65f;

// The flash pops up somewhere near, and fades.
void Flash(const Ref<FadeTween>& fx, Vec2 from, Vec2 to, float delay) {
    // Tweens left from an earlier flash are ended first, so they can't scale this one. The node
    // starts at scale zero and jumps to full size after the delay.
    const Ref<Node> node = fx->GetNode();
    Tweens::KillAll(node);
    node->SetLocalPosition({Dice::Looks().Between(from.x, to.x), Dice::Looks().Between(from.y, to.y), 0});
    node->SetLocalScale({});
    node->SetActive(true);
    Tweens::Scale(node, 1, 0).After(delay);
    fx->delay = delay + SHOWN_SECONDS;
    fx->Restart();
}

}  // namespace

void CKPanelItemSlot::ImageFxGroup::Init() const {
    for (const Ref<FadeTween>& fx : {fx1, fx2}) {
        fx->SetEnabled(false);
        fx->GetNode()->SetActive(false);
    }
}

void CKPanelItemSlot::ImageFxGroup::PlayFx1(int playCount) const {
    constexpr int FIRST_REEL = 5;
    // Five turns flash at once and each further turn adds half a second: 7 turns wait (7 - 5) / 2
    // = 1 second, so the fade begins at 1.65.
    Flash(fx1, {-150, -100}, {25, 50}, static_cast<float>(playCount - FIRST_REEL) / 2);
}

void CKPanelItemSlot::ImageFxGroup::PlayFx2() const {
    Flash(fx2, {-50, -50}, {50, 50}, 0);
}

void CKPanelItemSlot::Init(int count, Action onFinishedSlotAnim) {
    item = Instantiate("UI/CapsuleKingdom/CKSlotWeapon", container->GetNode())->Get<SlotMachineWeapon>();
    item->slotPlayCount = count;
    item->AniFinish = std::move(onFinishedSlotAnim);
    ShowItemInfo(false);
}

void CKPanelItemSlot::SetItem(int weapon) {
    weaponIdx = weapon;
    item->SetSlotNum(weapon);
    ShowItemInfo(true);
    // The slide is switched off so that it can't move the container away from the end sampled
    // here: low for 0, raised for a weapon.
    container->SetEnabled(false);
    container->Sample(weapon == 0 ? 0 : 1);
    imageFxGroup.Init();
}

void CKPanelItemSlot::ShowItemInfo(bool on) {
    const auto arms = Table::Reader().Arms.Find(weaponIdx);
    // An index without a row in Arms, such as 0 for an empty window, keeps the light off even when
    // it is asked for.
    for (const Ref<Sprite>& part : {iconGrade, spriteGlowBack, spriteGlowFront}) part->GetNode()->SetActive(on && arms);
    if (!on || !arms) return;
    iconGrade->SetSpriteName(Text::Format("weapon_grade_{0:00}", arms.RealGrade()));
    const Color light = Global::UI::Data().GradeInfo().At(arms.Grade()).icon;
    spriteGlowBack->tint = spriteGlowFront->tint = light;
}

void CKPanelItemSlot::PlaySlot(const std::vector<int>& list) {
    ShowItemInfo(false);
    container->Sample(0);
    item->PlaySlot(list);
    imageFxGroup.PlayFx1(item->slotPlayCount);
}

void CKPanelItemSlot::StopSlot() {
    item->StopSlot();
    // Setting the same weapon again skips the rise: raised, lit and without flashes at once.
    SetItem(weaponIdx);
}

void CKPanelItemSlot::StopSound() {
    item->StopSound();
}

void CKPanelItemSlot::OnCompletePlayAllAnimation() {
    container->onFinished.Set(On(this, &Self::OnCompleteItemMoveUpAnimation));
    container->Restart();
}

void CKPanelItemSlot::OnCompleteItemMoveUpAnimation() {
    ShowItemInfo(true);
    iconGrade->GetNode()->Get<Tween>()->Restart();
}
