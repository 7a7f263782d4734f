#pragma once

#include "tables/rows/CArmsBox.h"
#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"

class Effect;
class Label;
class Sprite;
class TableLayout;
class UnitFigure;

// What a box can hold and how likely.
class BuyItemInfoPanel : public TSBasePanel {
    COMPONENT(BuyItemInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::BUY_ITEM_INFO_PNAEL;
        TBL::Data::CArmsShop item;  // for sale
        TBL::Data::CArmsBox box;    // or else one that is only looked at
        Action buy;                 // in place of the usual purchase
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void Reload() override { SetBtnGrp(); }

private:
    struct CharacterItem {
        RECORD(CharacterItem)
        void SetData(int hero);

        Ref<Node> go;
        Ref<TableLayout> tableDesc;
        Ref<Label> labelName, labelDesc;
    };

    void SetTitle();
    bool ShowsOneThing();  // which needs no list
    void ShowHero(const TBL::Data::CArmsBox& row);
    void OpenInnerBoxes();
    void SetBoxItems();
    void SetBtnGrp();
    void ClickBuyItem();

    CharacterItem charItem;
    Ref<Node> buttonClose, buttonBuy, buttonBuyDisabled, buttonBuyAbled;
    Ref<TableLayout> tableContents;
    Ref<Label> labelTitle, labelSubTitle, labelCost, labelExtraInfo;
    Ref<UnitFigure> characterImage;
    Ref<Sprite> characterIcon, characterIconShadow, iconAsset;
    std::vector<Ref<Effect>> effects;

    TBL::Data::CArmsShop item;  // none while it only informs
    int boxIdx = 0;
    std::vector<TBL::Data::CArmsBox> armsBoxes;
    Action buyAction;
};
