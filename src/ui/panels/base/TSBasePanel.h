#pragma once

#include "ui/panels/base/BasePanel.h"

class FadeTween;
class Sprite;
class Tween;

// The base of nearly all screens and popups: a dimmed ground that ends touches, an opening and a closing animation,
// and, for all but PopupNormal, a blurred battle without its main screen behind it.
class TSBasePanel : public BasePanel {
    COMPONENT(TSBasePanel, BasePanel)
    NESTED_NAMED_ENUM(OpenType, None, FullScreen, PopupNormal, BigPopupNormal);

    TSBasePanel();
    ~TSBasePanel() override;

    void Init(UI_PANEL id, const Args& arguments) override;
    using BasePanel::EndPanel;
    // Starts the closing animation; the id stays open until that ends.
    void EndPanel() override;
    void EndPanelImmediately();
    void ClickCloseBtn(const Ref<Node>&) override { EndPanel(); }
    // The opening animation is over; never for OpenType None. An override calls this first.
    virtual void OpenAniEndEvent();

    // What to do when the coming closing animation ends.
    void AddAniTweenFinishEvent(Action endEvt) { closeAction = std::move(endEvt); }
    bool IsClosing() const { return closing && IsShown(); }
    // Fits ground and barrier to the screen.
    void ConvertBackground();

    OpenType openType = OpenType::None;
    Ref<Node> frames;  // of a full screen; else its child "Frames"
    bool isNeedBG = true;
    Ref<Node> mainPanel;
    Ref<Sprite> bg;
    Ref<Node> barrier;
    float popupOpenTweenDuration = 0;  // 0: that of the leading tween

private:
    bool IsPopup() const { return openType == OpenType::PopupNormal || openType == OpenType::BigPopupNormal; }
    void SetUIBackground();
    void SetUpFrames();
    void PlayOpeningTweens();
    void OpenFullScreen();
    void CloseFullScreen();
    void PlayPopupTweens(bool forward, Action finished);
    void FinishFullScreen();
    void UpdateFrameAnchors();

    Action closeAction;
    Ref<FadeTween> framesOpenTween, bgOpenTween;
    float bgOpenTweenDuration = 0;
    std::vector<Ref<Tween>> openingTweens;
    bool closing = false;
};
