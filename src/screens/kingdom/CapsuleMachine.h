#pragma once

#include "engine/scene/Node.h"

class CKPanelItemSlot;
class Sprite;

// The machine in the lobby of the tower: three windows with what the capsules hold, and how often each of it. It stands
// beside the lobby's panel.
class CapsuleMachine : public Component {
    COMPONENT(CapsuleMachine, Component)

    // The capsules of the account as they are; at once, whatever turned.
    void Show();

    // Until the answer comes nothing else can be touched.
    void BeginRoll();
    // The account has new capsules: the reels turn past other weapons and stop at these.
    void Roll(const std::vector<int>& others);
    void Skip();  // only while it rolls

    bool IsRolling() const { return isRolling; }
    // The same main prize in all windows.
    bool IsJackPot() const { return mainCount == WINDOWS && matchCount == WINDOWS; }
    // What there is to say: a text key.
    std::string Comment() const;

    Event<> onShown;             // the numbers have come up
    Handler<int> onClickWeapon;  // a window with something in it

private:
    static constexpr int WINDOWS = 3;

    void OnCreate() override;
    void OnClickButtonItemInfo(const Ref<Node>& button);
    void SetRolling(bool on);
    void ShowNumbers();
    void HideNumbers();
    void FinishSlotAni();
    Routine WaitAndCompleteAllAnimation();

    std::vector<Ref<CKPanelItemSlot>> itemSlots;
    std::vector<Ref<Sprite>> slotNumbers;
    std::vector<Ref<Node>> buttonItemInfos;
    Ref<Node> buttonBackground;

    bool isRolling = false;
    size_t turning = 0, stopped = 0;  // reels
    Routine completing;
    int mainCount = 0, matchCount = 0;
};
