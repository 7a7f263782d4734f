#pragma once

#include "ui/panels/base/TSBasePanel.h"
#include "ui/views/BuffShop.h"

class AssetLabel;
class Label;
class TableLayout;

// Sells a buff, or its next level, for diamonds. It stays open for the next one, and ends by itself when that cannot be
// bought.
class BuffShopBuyPanel : public TSBasePanel {
    COMPONENT(BuffShopBuyPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::BUFF_SHOP_BUY_PANEL;
        TBL::Data::CShop buff;
    };

    // How many of something the player has.
    struct MyTicketGroup {
        RECORD(MyTicketGroup)
        void SetActive(bool shown) const { go->SetActive(shown); }
        bool IsActive() const { return go->IsActive(); }
        // Only return tickets are shown.
        void SetData(App::Enum::ASSET kind) const;

        Ref<Node> go;
        Ref<AssetLabel> labelAmount;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }

private:
    void OnFrame() override;
    void SetData();
    void CheckEndPanel();
    void SetTitle();
    void SetLevel();
    std::string GetInfoLevelStr(int level) const;
    void SetDesc();
    void SetCost();
    void SetEventIcon();
    void SetTicketInfo();
    void ClickBuyItem();
    void Next(bool isSuccess);
    bool AddsUp() const;  // it can be bought again while it runs, for longer
    const App::UI::BuffShop& Item() const;

    MyTicketGroup ticketGroup;
    Ref<TableLayout> tableContents, tableLevelGroup;
    Ref<Node> levelUpArrowObj, saleLabelGroup, GOCloseBtn, GOBuyBtn, SPSale;
    Ref<Label> labelLevelNow, labelLevelUpgrade, labelBuyButton, labelOriginPrice, labelSalePrice, labelNormalCost;
    Ref<Label> LBTitle, LBDesc;
    TBL::Data::CShop info;
    int64_t eventEndTime = 0;  // of the sale shown, in server seconds
};
