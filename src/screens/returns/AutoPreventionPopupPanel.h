#pragma once

#include "core/numbers/BigInteger.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/CommonScreens.h"

class Label;

// Confirms a return with a window that stands somewhere else each time. Touches beside it are counted, and too many
// turn it into a warning that reports the account and can only be left by quitting.
class AutoPreventionPopupPanel : public TSBasePanel, public App::UI::IAutoPreventionPopupPanel {
    COMPONENT(AutoPreventionPopupPanel, TSBasePanel)
    enum class AutoPreventionPopupType { ReturnConfirm, Wraning };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::AUTO_PREVENTION_POPUP_PANEL;
        bool isWarning = false;
        bool isDoubled = false;  // the return, with diamonds
        BigInteger price = 0;    // that the player has seen for that
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    bool IsWarningPopup() const override { return popupType == AutoPreventionPopupType::Wraning; }
    void OnFrame() override;

private:
    void ShowConfirmForm();
    void ShowWarningForm();
    void OnClickButton();
    void ReturnBtnClick() { GameRebornReq(false); }
    void BounsReturnBtnClick() { GameRebornReq(true); }
    void OnClickWrongTouchArea();
    void GameRebornReq(bool isDouble);
    void SendReturn(bool isDouble);

    Vec2 minVector, maxVector;  // between which the window stands
    Ref<Label> LBTitle, LBMsg;
    Ref<Node> GOAlertBtn, GOPopupBackground;
    AutoPreventionPopupType popupType = AutoPreventionPopupType::ReturnConfirm;
    Action reservedMethod;  // for the next frame
    bool isAction = false;  // a return is on its way
    bool isBonusReturn = false;
    bool isBtnTouch = false;  // this opening has had its wrong touch
};
