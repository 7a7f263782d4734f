#pragma once

#include "core/enums/BUY_SLOT_TYPE.h"
#include "screens/common/AnswerPopup.h"

class Label;
class Sprite;

// Offers one thing for a video or for diamonds; the opener sells it. Arguments: BUY_SLOT_TYPE, title, description in
// which {0} is the booster's strength, what to do for a video, for diamonds and when it is closed without either,
// [icon, row of CaveBuffInfo].
class MineDefenseSlotItemBuyPanel : public AnswerPopup {
    COMPONENT(MineDefenseSlotItemBuyPanel, AnswerPopup)

    void Init(UI_PANEL id, const Args& arguments) override;
    void ClickCloseBtn(const Ref<Node>&) override { Answer(closeAct); }

private:
    void ClickAds() { Answer(adsAct); }
    void ClickDia();
    int Price() const;
    bool IsAffordable() const;

    Ref<Node> buttonAds, buttonDia, buttonClose, objDisable;
    Ref<Label> labelTitle, labelDesc, labelBuyDia;
    Ref<Sprite> sprIcon;
    App::Enum::BUY_SLOT_TYPE type = App::Enum::BUY_SLOT_TYPE::MINE_ITEM;
    int idx = 0;
    Action adsAct, diaAct, closeAct;
};
