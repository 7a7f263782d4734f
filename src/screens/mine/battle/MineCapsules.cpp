/*
 * Runs the capsule slots of the mine's battle screen: drawing, tooltips, use and purchase. A
 * slot's index in buttonItemList is also the capsule's number in mineMgr, which holds the actual
 * state. A tap on an empty slot leads through OfferCapsule and ReqBuySlot to OpenSlot, a tap on a
 * filled one to UseAdsCapsule, after which PlaceItemSlots closes the gap. The battle is held while
 * the offer or a video is open.
 */
#include "core/enums/ADS_ZONE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Listener.h"
#include "modes/mine/MineDefence.h"
#include "screens/common/WatchVideo.h"
#include "screens/mine/MineDefenseSlotItemBuyPanel.h"
#include "screens/mine/battle/MineDefenseMainPanel.h"
#include "tables/Sounds.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/AnimationComponent.h"

namespace {

using App::Enum::STAGE_STATE;

constexpr auto ZONE = App::Enum::ADS_ZONE::MINEDEFENSE_ITEM;
constexpr char SHUT_CAPSULE[] = "icon_minedefense_0601";
constexpr int USE_SOUND = 10031;
constexpr float SLOT_HEIGHT = 116, SLIDE_SECONDS = 0.5f;

}  // namespace

void MineDefenseMainPanel::OnCreate() {
    // The handlers capture only the index and look up mineMgr when they run, so they can be
    // attached before Init has set it.
    for (int slot = 0; slot < std::ssize(buttonItemList); ++slot) {
        const Ref<Node>& button = buttonItemList[slot].buttonItem;
        Util::Clicks(button).Add(Action(this, [this, slot] { OnClickItemButton(slot); }));
        Listener::Of(button)->onPress = {
            this, [this, slot](const Ref<Node>&, bool isDown) { OnPressItemTootip(slot, isDown); }};
    }
}

void MineDefenseMainPanel::SetItemSlots() {
    for (int i = 0; i < std::ssize(buttonItemList); ++i) {
        ItemSlot& slot = buttonItemList[i];
        // A slot has three states: no capsule shows the shut icon and shakes, an unused capsule
        // shows its own icon at rest, and a used one is hidden.
        const auto* capsule = mineMgr->GetADSCapsule(i);
        slot.tooltipPref->SetActive(false);
        slot.icon->SetSpriteName(capsule ? capsule->info.Icon() : SHUT_CAPSULE);
        slot.pref->SetActive(!capsule || !capsule->isUse);
        capsule ? slot.animation->Stop() : slot.animation->SampleStart("UI_minedefense_itemslot_shaking");
        if (!capsule) slot.animation->Restart("UI_minedefense_itemslot_shaking");
    }
    PlaceItemSlots(false);
}

// A used capsule makes room, and those below move up.
void MineDefenseMainPanel::PlaceItemSlots(bool slides) {
    // The last slot lies at 0 and each visible one before it 116 lower. Of three slots, 2, 1 and 0
    // lie at 0, -116 and -232; once slot 1 is used, slot 0 goes to -116.
    float y = 0;
    for (int i = static_cast<int>(std::ssize(buttonItemList)) - 1; i >= 0; --i) {
        ItemSlot& slot = buttonItemList[i];
        const auto* capsule = mineMgr->GetADSCapsule(i);
        const bool isUsed = capsule && capsule->isUse;
        // A slide still under way would go on moving the slot against its new position.
        slot.slide.Kill();
        if (isUsed)
            slot.pref->SetActive(false);
        else if (slides)
            slot.slide = Tweens::LocalMoveY(slot.pref, y, SLIDE_SECONDS);
        else
            slot.pref->SetLocalPosition({0, y, 0});
        if (!isUsed) y -= SLOT_HEIGHT;
    }
}

void MineDefenseMainPanel::OnClickItemButton(int slot) {
    if (mineMgr->State() != STAGE_STATE::BATTLE || IsSelectMode() || mineMgr->IsBonusMode()) return;
    const auto* capsule = mineMgr->GetADSCapsule(slot);
    if (!capsule) return OfferCapsule(slot);
    // An open tooltip means that this tap ends a long press, which must not use up the capsule.
    if (capsule->isUse || buttonItemList[slot].tooltipPref->IsActive()) return;
    Table::PlaySound(USE_SOUND);
    mineMgr->UseAdsCapsule(slot, Action(this, [this] { PlaceItemSlots(true); }));
    goblin.Play(capsule->info.Icon());
}

// A held finger reads the name, and its release uses nothing.
void MineDefenseMainPanel::OnPressItemTootip(int number, bool isDown) {
    // Closing waits 0.1 seconds so that the click belonging to the release still finds the tooltip
    // open and is ignored by OnClickItemButton.
    constexpr float HOLD_SECONDS = 0.5f, RELEASE_SECONDS = 0.1f;
    ItemSlot& slot = buttonItemList[number];
    // A quick tap ends here before the half second is over, so its tooltip does not open.
    slot.nextTooltip.Kill();
    const bool isOpen = mineMgr->State() == STAGE_STATE::BATTLE && !IsSelectMode() && mineMgr->GetADSCapsule(number);
    // A release is handled even if the battle state has changed since the press; otherwise the
    // tooltip could stay open.
    if (!isDown || isOpen)
        slot.nextTooltip =
            Tweens::Later(this, isDown ? HOLD_SECONDS : RELEASE_SECONDS, Action(this, [this, number, isDown] {
                              ItemSlot& shown = buttonItemList[number];
                              shown.tooltip->SetText(mineMgr->GetAdsCapsuleName(number));
                              shown.tooltipPref->SetActive(isDown);
                          }));
}

void MineDefenseMainPanel::OfferCapsule(int slot) {
    const Action watch(this, [this, slot] {
        // The hold for the video is taken before GoOn releases that of the popup, so the battle
        // does not run in between. Both outcomes of the video release it through Resume, and only
        // the first goes on to the purchase.
        mineMgr->Hold(App::Game::MineDefence::HOLD::VIDEO);
        GoOn();
        WatchVideo(ZONE,
                   Action(this,
                          [this, slot] {
                              Resume();
                              ReqBuySlot(slot, false);
                          }),
                   Action(this, [this] { Resume(); }));
    });
    const Action pay(this, [this, slot] {
        GoOn();
        ReqBuySlot(slot, true);
    });
    HoldFor(MineDefenseSlotItemBuyPanel::Opening{.title = Util::UIText("UI_MINE_POPUP_GETITEM_TITLE"),
                                                 .text = Util::UIText("UI_MINE_POPUP_GETITEM_DESC"),
                                                 .onVideo = watch,
                                                 .onDiamonds = pay,
                                                 .onClosed = On(this, &MineDefenseMainPanel::GoOn)});
}

void MineDefenseMainPanel::ReqBuySlot(int slot, bool useDiamond) {
    mineMgr->ReqBuySlot(slot, useDiamond, Action(this, [this, slot] { OpenSlot(slot); }));
}

// Called back by ReqBuySlot. The capsule must exist by now, as its icon is read without a check.
void MineDefenseMainPanel::OpenSlot(int number) {
    ItemSlot& slot = buttonItemList[number];
    slot.aniMgr->SetIconSprite(slot.icon);
    slot.aniMgr->SetIconName(mineMgr->GetADSCapsule(number)->info.Icon());
    slot.animation->Restart("UI_minedefense_itemslot_open");
}
