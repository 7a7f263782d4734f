#pragma once

#include "battle/mode/BattleScreens.h"
#include "platform/Screens.h"
#include "ui/panels/base/VerticalBasePanel.h"
#include "ui/panels/links/StageScreens.h"

class MoveTween;
class OpenMenuPanelContentsGroup;
class OpenMenuPanelEssentialGroup;
class OpenMenuPanelInventoryGroup;
class OpenMenuPanelReturnPivotGroup;
class OpenMenuPanelSmallButtonGroup;

// The side menu of the stage scenes (docs/menu.md). It is an open panel as long as the main screen is; IsOpen tells
// whether it is slid open.
class OpenMenuPanel : public VerticalBasePanel,
                      public App::UI::IOpenMenuPanel,
                      public App::Game::SideMenuScreen,
                      public Platform::NoticeBadgeScreen {
    COMPONENT(OpenMenuPanel, VerticalBasePanel)

    void OnCreate() override;
    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void EndScene() override { SetClose(); }
    void UpdateAsset(App::Enum::ASSET type) override;
    bool ActionAndroidBackButton() override;

    // Slides it open or shut.
    void Open();
    bool IsOpen() const override { return isOpen; }
    void SetClose() override;
    void OnUpdateDisplayFullScreenWindow(bool is_show) override;

    void InsertReward(int idx, int count) override;
    void UpdateUI() override;
    void ResetReturnButton() override { UpdateUI(); }
    void UpdateWarpState(bool isJumping) override;

    // All dots are lit together, since that of the menu's own button sums them up.
    void UpdateNotifiedInfo() override;
    void UpdateNotifiedReborn() override { UpdateNotifiedInfo(); }
    void UpdateNotifiedWeaponGet() override { UpdateNotifiedInfo(); }
    void UpdateNoticeNotifiedInfo(bool isNew) override;
    const Ref<Node>& getNotiPVP() const;

private:
    void SetOpen(bool open);
    void FitSheet();
    void ClickOpen();
    void OnClickButtonReturn();
    void OnClickButtonMail();

    Ref<Node> background, menuContainer, sheet, buttonOpen, notiOpen, buttonMail, notiMail, buttonOption, buttonCheat;
    Ref<MoveTween> slide;
    Ref<OpenMenuPanelSmallButtonGroup> smallButtonGroup;
    Ref<OpenMenuPanelContentsGroup> contentsGroup;
    Ref<OpenMenuPanelEssentialGroup> essentialGroup;
    Ref<OpenMenuPanelReturnPivotGroup> returnPivotGroup;
    Ref<OpenMenuPanelInventoryGroup> inventoryGroup;
    bool isOpen = false;
};
