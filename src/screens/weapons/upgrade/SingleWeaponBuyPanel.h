#pragma once

#include "net/records/StatsList.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "ui/panels/base/TSBasePanel.h"

class AssetLabel;
class Label;
class Sprite;
class Texture;
class ZYUIPartclePlay;

// One weapon on sale: what it gives, how many copies the next level still takes, and its price. It stays open, to buy
// another one.
class SingleWeaponBuyPanel : public TSBasePanel {
    COMPONENT(SingleWeaponBuyPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::SINGLE_WEAPON_BUY_PANEL;
        TBL::Data::CArmsShop offer;
    };

    // One power: its name with its value, or in their place the level that opens it.
    struct StatRow {
        RECORD(StatRow)
        void Show(const std::string& name, const std::string& text) const;
        void Lock(const std::string& why) const;

        Ref<Node> go;
        Ref<Label> title, value, labelLock;
        Ref<Node> lock;
    };
    struct PriceButton {
        RECORD(PriceButton)
        void Show(bool shown, const char* word, const std::string& icon, int price) const;

        Ref<Node> go;
        Ref<Label> labelTitle, labelPrice;
        Ref<Sprite> icon;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void UpdateAsset(App::Enum::ASSET type) override;

private:
    void OnCreate() override;
    void SetData();
    void SetTitle();
    void SetBtn();
    void SetDetailInfo();
    void SetHolyStatsInfo();
    void SetIcon();
    void SetProcess();
    void BuyBtnClick();

    Ref<Sprite> SPWpTitleBg, SPWpTitleIcon, SPWpEffectBack, SPWpEffectFront, SPHolySeason, SPWpIcon, SPProcessFront;
    Ref<Sprite> SPAssetIcon;
    Ref<Label> LBWpTitleName, LBWpTitleGrade, LBProcess, labelLore;
    Ref<AssetLabel> LBAssetCost;
    Ref<Texture> pictureWeapon;
    Ref<Node> GOEffectGrp, GOHolySeasonGrp, DetailInfoGrp, GOHolyDetailInfoGrp, GOUpIcon, CloseBtn;
    PriceButton price, lackingPrice;
    std::vector<StatRow> wornStats, ownedStats, holyStats, holyLevelStats;  // the last ones open by level
    Ref<ZYUIPartclePlay> partyclePlay;

    TBL::Data::CArmsShop item;
    TBL::Data::CArms weapon;
};
