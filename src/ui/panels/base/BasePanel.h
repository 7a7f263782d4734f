#pragma once

#include "core/enums/ASSET.h"
#include "core/enums/PANEL_STATE.h"
#include "core/enums/PANEL_TYPE.h"
#include "core/enums/UI_PANEL.h"
#include "engine/scene/Node.h"

class IPhoneXAnchorWidget;

// The root of every screen and popup. It is loaded once in a scene and opened many times; each opening is a life, so
// whatever answers later holds it as a Lease.
class BasePanel : public Component {
    COMPONENT(BasePanel, Component)
    using UI_PANEL = App::Enum::UI_PANEL;

    BasePanel();
    ~BasePanel() override;

    // Runs at each opening. An override calls this first, and resets whatever the last opening left.
    virtual void Init(UI_PANEL id, const Args& arguments);
    // A day has begun while this is open, or the stage scene is loaded again: it shows what is true now.
    virtual void Reload() {}
    // Closes the id and raises onFinshed; the node stays shown.
    virtual void EndPanel();
    // Closes the id without onFinshed, and hides the node when asked to.
    virtual void EndPanel(bool isActive);
    // The scene is being left; open or not.
    virtual void EndScene() {}
    // The close button, and the back key (without a node).
    virtual void ClickCloseBtn(const Ref<Node>& /*go*/) {}
    virtual void UpdateAsset(App::Enum::ASSET /*type*/) {}
    virtual void UpdateCharInfo(int /*charIdx*/, bool /*resetList*/) {}
    // The back key, for the main and result screens of a scene. True when it closed something of its own.
    virtual bool ActionAndroidBackButton() { return false; }

    bool IsShown() const { return panelState == App::Enum::PANEL_STATE::SHOW; }
    void UpdateMainWidgetAnchors();
    // This opening is over, whether by EndPanel or with the scene.
    void EndOpening();

    Ref<IPhoneXAnchorWidget> mainWidget;
    UI_PANEL panel = UI_PANEL::NONE;
    Args data;  // of the last opening
    Event<> onFinshed;
    App::Enum::PANEL_STATE panelState = App::Enum::PANEL_STATE::HIDE;
    App::Enum::PANEL_TYPE panelType = App::Enum::PANEL_TYPE::NONE;

protected:
    virtual void SetBasePrefab() {}
};
