#pragma once

#include "net/records/SoloMission.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/tabs/Tabs.h"

class Label;
class MissionMap;
class MissionPanelGuildMissionGroup;
class MissionPanelPartyEditGroup;
class RuleBookGroupPanel;

// The missions of the player and of the guild, and their rules. A mission on offer first asks who goes: then the
// party's page takes the place of the map.
class MissionPanel : public TSBasePanel, public App::UI::IMissionPanel {
    COMPONENT(MissionPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    void Reload() override;
    void ClickCloseBtn(const Ref<Node>& button) override;
    bool ActionAndroidBackButton() override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void RefreshGuildMissionInfo() override;

    // The missions, tickets and free heroes of the account may have changed.
    void SetData();
    void ShowTickets();
    void EnterMissionCharacterList(int64_t idx);
    void StartMission(int64_t idx, std::vector<int> charList, float power);
    // The map on whose part of the world the mission lies; 0 for an unknown one.
    int GetMapIdInWorldMapPointByMissionIdx(int64_t missionIndex) const;

private:
    void OnCreate() override;
    void SetPartyEditMode(bool on);
    void OnTouchMission(const App::Net::SoloMission& mission);
    void OnConfirmStartMission(int64_t idx, const std::vector<int>& charList, float power);
    void OnTab(App::Enum::UI_TAB_TYPE tab);
    void OnClickTabGuildMission();
    void OnClickButtonBackToNormalState() { SetPartyEditMode(false); }
    void OnClickButtonBuyMissionResetTicket();
    void OnClickButtonBuyGem();
    void OnClickButtonResetMissions();

    Ref<MissionMap> worldMapGroup;
    Ref<MissionPanelGuildMissionGroup> guildMissionGroup;
    Ref<MissionPanelPartyEditGroup> partyEditGroup;
    Ref<Node> worldMapPointGroup, worldMapButtonGroup, ruleBookGroup, contentsAreaWidget, tabGroup;
    Ref<TabContainer> tabGuildMission, tabSoloMission, tabHelp;
    Ref<Node> buttonClose, buttonBackToNormalState, btnResetMissions, btnBuyMissionRestTicket, btnBuyGem;
    Ref<Label> labelAssetMissionResetTicket;
    Ref<Node> remainingCharacterGroup, remainingCharacterItemGrid;

    Tabs pages;
    Ref<RuleBookGroupPanel> ruleBook;
};
