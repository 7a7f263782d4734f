/*
 * Declares the hero screen, which other screens reach through the interfaces it implements. Its
 * state is small: the open page, the shown unit, and that unit's standing when it was last drawn.
 * The private Show methods draw from this state, and the public calls either change it through
 * Show or renew a single part.
 */
#pragma once

#include "screens/party/CharacterListItem.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/tabs/Tabs.h"

class AssetLabel;
class CharIcon;
class CharInfo;
class HeroPage;
class PetWeaponPage;
class WeaponInfo;
class WeaponList;

// The hero screen, a book with two pages: on the left who is looked at, or one of their weapons; on the right what can
// be done, by tabs.
class GameInfoPanel : public TSBasePanel, public App::UI::IGameInfoPanel, public CharacterStripScreen {
    COMPONENT(GameInfoPanel, TSBasePanel)
    using Page = App::Enum::CHAR_INFO_PANEL_TYPE;
    // The argument for opening this panel. Init takes a default one if none was passed, which
    // leads to the skills page.
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GAME_INFO_PANEL;
        Page page = Page::CHAR;  // PET stands for the first battle pet
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    // Goes through Show, so the page is fitted again in case the unit has changed its standing
    // since.
    void Reload() override { Show(curPanelType, nowIdx); }
    void UpdateAsset(App::Enum::ASSET type) override;
    void UpdateCharInfo(int charIdx, bool resetList) override;

    int NowIdx() const override { return nowIdx; }
    void SelectedCharacter(int idx, bool isForce) override;

    // For other screens: GameInfoPanelEntries.cpp.
    void RefrashIcon() override;
    // Moves the screen to charIdx if another unit is shown; isSkill makes no difference.
    void Refresh(int charIdx, bool isSkill) override;
    void RefreshCostume() override;
    void ShowCostumeInfo(int costume_idx) override;
    void UnselectWeapon(int weaponIdx) override;
    void SelectPetWeapon(int weaponIdx) override;
    void SetWeaponInfo(int weaponIdx, bool isHoly, bool isHelper) override;
    void EquipWeapon(int weaponIdx) override;
    void RefrashWeapon(int weaponIdx, bool isForce) override;
    void RefreshPetWeapon() override;
    void RefreshWeaponInfo() override;
    // Also renews the dots on the costume, skill and weapon tabs, which is why ShowTabs ends with
    // it.
    void RefreshWeaponTransAlarm() override;
    Page CurrentPanelType() const override { return curPanelType; }
    // Gives 0 for a weapon that is not in the table.
    int GetPrevNextWeaponIdx(int weaponIdx, bool isPrev) override;
    void CharInfoUpdateAsset() override;
    void UpdateDustInfo() override;
    void AllPetUnSelectItem() override;

private:
    void OnCreate() override;
    void FollowClock();
    // Every change of unit ends here; it expects a real index, not 0.
    void Show(Page page, int unit);
    void OnTab(App::Enum::UI_TAB_TYPE tab);
    void OnPetTab(App::Enum::UI_TAB_TYPE tab);
    void ShowLeftPage();
    void ShowHero();  // anew, unless a weapon lies over it
    void ShowRightPage();
    Ref<HeroPage> RightPage() const;  // none while weapons are shown
    void ShowPurses();
    void ShowTabs();
    void ShowWeaponButtons();
    void SetSkillTabNotified();
    void SetCostumeTabNotified();
    int WeaponOnCard() const;
    // Leaves out BATTLE_PET_WEAPON, whose list is petWeaponList and not weaponList.
    bool IsWeaponPage() const { return curPanelType == Page::WEAPON || curPanelType == Page::PRECIOUS; }
    bool IsHelper() const;

    void ClickDiaPlus();
    void ClickSaveWP();
    void ClickTrans();
    void ClickCollect();
    void ClickMythic();

    Ref<CharIcon> charIcon;
    Ref<CharInfo> charInfo;
    Ref<WeaponInfo> weaponInfo;
    Ref<HeroPage> skillList, statusInfoList, costumList, petStatsinfoList;
    Ref<PetWeaponPage> petWeaponList;
    Ref<WeaponList> weaponList;

    Ref<Node> TabGrp, petTabGrp;
    std::vector<Ref<TabContainer>> tabButtonList, petPageButtonList;
    std::vector<Ref<TabContainer>> battlepettabButtonList;
    Tabs pages, pets;  // what is told, and of which of the three pets

    Ref<Node> KarmaCostGrp, StoneCostGrp, DiaCostGrp, PvpCoinCostGrp, RaidCoinCostGrp, medalCostGrp, pureKarmaCostGrp;
    Ref<Node> dustCostGrp, redTransGrp, blueTransGrp, holyStoneGrp, cavePieceGrp, caveStoneGrp;
    Ref<AssetLabel> EventCointCostGrp;
    Ref<Sprite> eventIcon, iconDust;
    Ref<Label> labelDust;

    Ref<Node> buttonClose, buttonDiaPlus, weaponButtonGrid, buttonSaveWP, buttonTrans, buttonCollect, buttonMythic;
    Ref<Node> transAlarmGrp;

    // Written only by OnTab, so it is NONE until the first tab opens and never PET.
    Page curPanelType = Page::NONE;
    // 0 before the first opening; Init looks at the old value to reopen on the same unit.
    int nowIdx = 0;
    // Owned and hireable, as Show last found them; FollowClock compares against it.
    std::pair<bool, bool> shownStanding;
};
