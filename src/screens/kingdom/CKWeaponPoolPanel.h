#pragma once

#include "model/rules/CapsulePool.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class WeaponItem;
class ZYUIWrapContent;

// All that the capsules of a floor can hold, and how likely it is.
class CKWeaponPoolPanel : public TSBasePanel {
    COMPONENT(CKWeaponPoolPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::CK_REWARD_INFO_PANEL;
        int floor = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    // The weapons that one entry of the rewards stands for share its chance.
    struct CK_WEAPON_RATE {
        float GetRate() const;  // of each, in percent

        int category = 0, entry = 0;
        int type = 0;  // a weapon or a grade
        int count = 0, allrate = 0;
        int listCount = 0;
    };

    void MakeRates();
    float RateOf(const App::Data::CapsulePrize& prize) const;
    void OnInitializeItem(WeaponItem& item, int index);

    Ref<Node> buttonClose;
    Ref<Label> labelTitle;
    Ref<ZYUIWrapContent> wrapContent;

    int curFloor = 0;
    App::Data::CapsulePrizes boxGoods;
    std::vector<CK_WEAPON_RATE> rateList;
};
