#pragma once

#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Label;
class Slider;
class Sprite;
class UIButtonSet;
class WeaponCraftSalvagePanelSalvageByGradeGroup;
class WeaponItem;
class ZYUIPartclePlay;

// Turns spare weapons into the magic dust of their hero: some copies of one weapon, or whole grades.
class WeaponMythicGetDustsPanel : public TSBasePanel {
    COMPONENT(WeaponMythicGetDustsPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::WEAPON_MYTHIC_GET_DUSTS_PANEL;
        int weapon = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { OnTab(pages.Now()); }
    // Chooses so many copies; without effect beyond those that there are.
    void SetSliderValue(int value);

private:
    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void SetInven();
    void SetWeapon();
    void SetSalvageButton();
    void OnChangeSlider();
    void OnClickButtonIncrease() { SetSliderValue(curWeaponAmount + 1); }
    void OnClickButtonDecrease() { SetSliderValue(curWeaponAmount - 1); }

    void OnClickButtonGetDusts();
    void ObtainDust();
    void ObtainDustOfGrades(std::vector<int> grades);
    void ShowSalvaged();
    static void RefreshScreens(const std::vector<int>& weapons);

    Ref<Node> salvageNormalGroup;
    Ref<WeaponCraftSalvagePanelSalvageByGradeGroup> salvageByGradeGroup;
    Ref<TabContainer> tabNormal, tabByGrade;
    Ref<Node> buttonClose, buttonIncrease, buttonDecrease, weaponItemContainer;
    Ref<Sprite> signPlus, signMinus;
    Ref<UIButtonSet> buttonGetDusts;
    Ref<Slider> slider;
    Ref<WeaponItem> weaponItem;
    Ref<Label> labelSource, labelMin, labelMax, labelDustsExpected, labelInven;
    Ref<Sprite> characterBackground, iconMainDust, iconPage1DustIcon;

    Tabs pages;
    Ref<ZYUIPartclePlay> fx;
    int weaponIndex = 0, characterIndex = 0;
    int maxWeaponAmount = 0, curWeaponAmount = 0;
    bool isSliderSet = false;  // by the code, so that it is no choice
};
