#pragma once

#include "tables/rows/CCharSeal.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class AccountAchievementGroup;
class AccountDescriptionGroup;
class AccountIconItem;
class AccountUserProfileGroup;
class Label;
class Sprite;

// The party's own page: on the left who we are, on the right our record, pictures, honours or lessons. It opens where
// something can be claimed.
class AccountInfoPanel : public TSBasePanel {
    COMPONENT(AccountInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void ClickCloseBtn(const Ref<Node>& button) override;

    // What can be claimed has changed. When the screen opens, that also chooses the tab.
    void CheckNotify(bool isOpen);
    void SetNickName();
    void RefreshIcon();
    void SetUserProfileData(TBL::Data::CCharSeal seal);
    void SetUserProfile();
    // The badges of all party levels.
    void SetAccountIconList();
    void ClickAccountIcon(const Ref<AccountIconItem>& item);

private:
    void OnCreate() override;
    void SetData();
    void Follow();
    void OnTab(App::Enum::UI_TAB_TYPE tab);
    void CheckNotifyProfile();
    void AskContribution();
    void HideBubble();
    void ClickNickUpdateBtn();

    Ref<AccountDescriptionGroup> accountDescriptionGroup;
    Ref<AccountUserProfileGroup> accountUserProfileGroup;
    Ref<AccountAchievementGroup> accountAchievementGroup;
    std::vector<Ref<TabContainer>> tabs;
    Ref<Sprite> SPAccountIcon;
    Ref<Label> LBUserLevel, LBNickName, LBPartyInfoTitle;
    Ref<Node> GOCloseBtn, GONickUpdateBtn, GOImpartGrp, GOIconListGrp;

    Tabs pages;
    Lease<AccountIconItem> nowBubble;
};
