#pragma once

#include "ui/panels/base/VerticalBasePanel.h"
#include "ui/panels/links/GuildScreens.h"

class GuildChatingPanelMemberGroup;
class MoveTween;

// The guild at the right edge of the stage. It is an open panel as long as the main screen is; IsOpen tells whether it
// is slid open. Who has no guild finds or founds one here.
class GuildChatingPanel : public VerticalBasePanel, public App::UI::IGuildChatingPanel {
    COMPONENT(GuildChatingPanel, VerticalBasePanel)
    enum class GuildUserState { UnderQualified, Qualified, Joined };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void EndScene() override { SetClose(); }

    bool IsOpen() const override { return isOpen; }
    void Open() override;
    void SetClose() override;
    void PressOpenButton() override;
    void Shut() override;

    void OnUpdateDisplayFullScreenWindow(bool is_show) override;
    void ResetChating() override;
    void RefreshChatList() override;
    void SetChatNotify(bool on) override;
    void SetGuildInOutEvt(int grade) override;
    void SetDonationNotified() override;
    void SetData() override;

private:
    void OnCreate() override;
    void OnFocus(bool gained) override;
    void OnDisable() override { CancelCalls(); }

    static GuildUserState UserState();
    void FitWideScreen();
    void SetOpen(bool open);
    void OnSlid();
    void OnClickButtonBackground();
    void FollowCandy(bool on);
    void FollowGuild();
    void UpdateMimicCandy();
    static bool MayEnterAGuild();
    void ClickGuildJoinBtn();
    void ClickGuildCreateBtn();

    Ref<Node> tweenContainer, joinerGroup, buttonOpen, buttonBackground, leftPivotAnchorObject, goGroupWidget;
    Ref<Node> buttonJoin, buttonCreate;  // the pictures above the next ones
    Ref<Node> GOCreateButtonAble, GOJoinButtonAble, GOCreateButtonDisAble, GOJoinButtonDisAble;
    std::vector<Ref<Node>> iconsOnButtonOpen;  // without a guild, in one
    std::vector<Ref<Node>> notiObjs;           // something waits in the guild, somebody has spoken
    Ref<MoveTween> openTween;
    Ref<GuildChatingPanelMemberGroup> memberGroup;

    bool isOpen = false;
    bool isCandyUpdating = false;
};
