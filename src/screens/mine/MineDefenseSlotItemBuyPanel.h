#pragma once

#include "core/enums/BUY_SLOT_TYPE.h"
#include "screens/common/AnswerPopup.h"

class Label;
class Sprite;

// Offers one thing for a video or for diamonds; the opener sells it.
class MineDefenseSlotItemBuyPanel : public AnswerPopup {
    COMPONENT(MineDefenseSlotItemBuyPanel, AnswerPopup)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MINE_DEFENCE_BUY_SLOT_ITEM_PANEL;
        App::Enum::BUY_SLOT_TYPE type = App::Enum::BUY_SLOT_TYPE::MINE_ITEM;
        int booster = 0;          // its row of CaveBuffInfo
        std::string title, text;  // in which {0} is the booster's strength
        std::string icon = "icon_minedefense_0601";
        Action onVideo, onDiamonds, onClosed;  // the last without either
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClickCloseBtn(const Ref<Node>&) override { Answer(offer.onClosed); }

private:
    void ClickAds() { Answer(offer.onVideo); }
    void ClickDia();
    int Price() const;
    bool IsAffordable() const;

    Ref<Node> buttonAds, buttonDia, buttonClose, objDisable;
    Ref<Label> labelTitle, labelDesc, labelBuyDia;
    Ref<Sprite> sprIcon;
    Opening offer;
};
