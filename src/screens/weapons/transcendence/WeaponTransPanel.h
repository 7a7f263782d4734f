#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
class TabContainer;
class WeaponTrans;
class WeaponTransEffect;

// How weapons rise beyond their highest level: the daily draw, and what all that have risen give together.
class WeaponTransPanel : public TSBasePanel {
    COMPONENT(WeaponTransPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { DisplayCurrentPanelType(); }

    // A weapon of the draw has risen.
    void RepositWeaponTrans();
    // What the keeper of the draw says to it.
    void DisplaySpeechBubble(bool is_chance_retry, bool is_unqualified);

    // Further words, one after the other.
    void SetInfoContent();

private:
    enum class PANEL_TYPE { TRANS, TRANSEFFECTDESC };

    void OnCreate() override;
    void DisplayCurrentPanelType();
    void OnClickChangeTransPanelBtn();
    void onClickDiaPlusBtn();
    void SetTransDesc();
    void NextDesc();

    Ref<WeaponTrans> contentMainGrp;
    Ref<WeaponTransEffect> transEffectGroup;
    Ref<Node> unqualifiedGroup, TransBottomDescGrp, buttonClose, buttonDiaPlus, buttonNextDesc;
    Ref<TabContainer> GOTabWeaponTrans, GOTabTransTotal;
    Ref<Label> labelSpeechBubble, labelWarning, LBTransDesc;

    PANEL_TYPE currentPanel = PANEL_TYPE::TRANS;  // also at the next opening
    size_t transInfoDesc = 0;
};
