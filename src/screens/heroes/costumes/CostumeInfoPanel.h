/*
 * Declares the panel for a single costume, which is opened with an Opening that names the costume
 * and an optional action. Init copies both into the panel, and later redraws, Reload among them,
 * work from the stored index.
 */
#pragma once

#include "screens/heroes/StatLine.h"
#include "screens/heroes/costumes/CostumeOffer.h"
#include "ui/panels/base/TSBasePanel.h"

class Grid;
class Sprite;
class TableLayout;
class UIButtonSet;

// Everything about one costume, and the way to get or wear it.
class CostumeInfoPanel : public TSBasePanel {
    COMPONENT(CostumeInfoPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::COSUTME_INFO_PANEL;
        int costume = 0;
        // Runs after a successful purchase with game currency; the real-money path doesn't call
        // it.
        Action onBought;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void OpenAniEndEvent() override;

private:
    TBL::Data::CCostume Row() const;
    void SetData();
    void SetInfo();
    void SetButtons(const CostumeOffer& offer);
    void SetCashBtn();
    void SetUseTimeDesc(const CostumeOffer& offer);
    void LayOut();
    void ClickBuy();
    void ClickBuyCash();
    void ClickEquip();
    void ClickUnEquip();
    void ChangeClothes(bool on);
    // The wardrobe has changed, or the server has refused.
    void OnAnswer(bool done);

    Ref<Node> btnEquip, btnUnEquip, closeBtn, subTitleSlashObj, sealObj, useAlarmObj, saleAlarmObj, equipedObj,
        buttonNoneObj;
    Ref<UIButtonSet> btnBuy, btnBuyCash;
    Ref<TableLayout> tableTag, tableTitle, subTitleTable;
    Ref<Grid> btnTable;
    Ref<Sprite> imageSeal, costumeImage;
    Ref<Label> labelCurrency, labelNone, titleLabel, infoLabel, useTimeLabel, saleTimeLabel;
    // Its size sets how many ability lines are filled, so adding a line needs no change in
    // SetInfo.
    std::vector<Ref<StatLine>> statList;
    // Shared by putting on and taking off, so both requests pass through the same gate.
    App::Net::Gate asking;
    int costumeIdx = 0;
    Action buttonAction;
};
