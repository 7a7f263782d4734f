/*
 * Declares the forge screen and the state it keeps between calls, above all the chosen hero and
 * the number of weapons that the stock allows. The opening and the thumbnails set the hero, and
 * SetData then draws the page from one ForgeStock. The two get buttons differ only in the count
 * that they pass to Obtain.
 */
#pragma once

#include "net/operations/Weapons.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/tabs/Tabs.h"

class Arranger;
class CharacterThumbnailItem;
class Figure;
class Label;
class RuleBookGroupPanel;
class Sprite;
class UIButtonSet;

namespace App::Data {
// The methods below take it by reference only, so the declaration is enough here.
struct ForgeStock;
}

// The forge: a hero's magic dust and karma become mythic weapons of that hero. A second tab tells the rules.
class WeaponMythicPanel : public TSBasePanel {
    COMPONENT(WeaponMythicPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::WEAPON_MYTHIC_PANEL;
        int hero = 0;  // one without mythic weapons stands for the first
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    // Goes through the stored hero, so a reload keeps the choice.
    void Reload() override { Refresh(characterIdx); }
    void Refresh(int hero);
    void OpenAniEndEvent() override;

private:
    void OnCreate() override;
    void OnTab(Tabs::Type tab);
    void SetThumbnails();
    void SetSelectedThumbnail();

    void SetData();
    void SetSources(const App::Data::ForgeStock& stock);
    void SetButtons(const App::Data::ForgeStock& stock);
    Routine SetStockEffects(bool isInStock);

    void OnClickButtonGetOne() { Obtain(1); }
    void OnClickButtonGetAll() { Obtain(maxWeaponCount); }
    void OnClickButtonHelp() { pages.Turn(Tabs::Type::TAB_CRAFT_RULE); }
    void Obtain(int count);
    // Static, as it draws on the answer alone and not on the state of the panel.
    static void ShowObtained(const App::Net::ObtainMythWeapon::Ack& ack);

    Ref<Node> bottomButtonGroup, bottomGuideGroup, sourceStockOnDust, sourceStockOnKarma;
    Ref<Node> resultEnabled, resultDisabled, resultStockOn, notEnoughSourcesObj;
    Ref<Node> mainGroup, ruleBookGroup, ruleBookPanel, contentsAreaWidget, thumbGrid;
    Ref<TabContainer> tabCraftMain, tabRuleBook;
    Ref<Node> buttonClose, buttonHelp;
    Ref<UIButtonSet> buttonGetOne, buttonGetAll;
    Ref<Label> labelDustInfo, labelDustAmount, labelKarmaInfo;
    Ref<Label> labelKarmaAmount, labelResultInfo, labelResultAmount, labelBottomGuide;
    Ref<Sprite> iconDust, iconKarma, characterBackground;
    std::vector<Ref<Sprite>> animSprites;
    Ref<Figure> jarAnimation;

    Tabs pages;
    std::vector<Ref<CharacterThumbnailItem>> thumbnails;
    Ref<RuleBookGroupPanel> ruleBook;
    // Kept so that SetData can stop it before it starts the next one.
    Routine stockEffects;
    int characterIdx = 0;
    // As of the last SetButtons; it is 0 before that, and Obtain then sends nothing.
    int maxWeaponCount = 0;
};
