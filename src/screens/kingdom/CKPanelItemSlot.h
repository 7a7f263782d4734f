#pragma once

#include "engine/scene/Node.h"

class FadeTween;
class MoveTween;
class SlotMachineWeapon;
class Sprite;

// A window of the capsule machine. Its reel stands low while it turns, and rises into its light.
class CKPanelItemSlot : public Component {
    COMPONENT(CKPanelItemSlot, Component)

    struct ImageFxGroup {
        RECORD(ImageFxGroup)
        void Init() const;
        void PlayFx1(int playCount) const;
        void PlayFx2() const;

        Ref<FadeTween> fx1, fx2;  // as the reel begins to turn, and as it stops
    };

    // Once: how often the reel turns, and who hears that it stands.
    void Init(int count, Action onFinishedSlotAnim);
    void SetItem(int weapon);  // 0 for none yet
    void PlaySlot(const std::vector<int>& list);
    void StopSlot();
    void StopSound();
    void OnCompletePlayAnimation() { imageFxGroup.PlayFx2(); }
    void OnCompletePlayAllAnimation();

private:
    void ShowItemInfo(bool on);
    void OnCompleteItemMoveUpAnimation();

    ImageFxGroup imageFxGroup;
    Ref<MoveTween> container;
    Ref<Sprite> iconGrade, spriteGlowBack, spriteGlowFront;
    Ref<SlotMachineWeapon> item;
    int weaponIdx = 0;
};
