#include "screens/mine/MineDefenseSlotItemBuyPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveBuffInfo.h"
#include "ui/helpers/CaveBuffs.h"

DESCRIBE(MineDefenseSlotItemBuyPanel) {
    FIELD(buttonAds, buttonDia, buttonClose, objDisable, labelTitle, labelDesc, labelBuyDia, sprIcon);
    CLICK(buttonAds, ClickAds);
    CLICK(buttonDia, ClickDia);
    CLICK(buttonClose, ClickCloseBtn);
}

void MineDefenseSlotItemBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    AnswerPopup::Init(id, arguments);
    type = data.Get<App::Enum::BUY_SLOT_TYPE>(0);
    adsAct = data.Get<Action>(3, nullptr);
    diaAct = data.Get<Action>(4, nullptr);
    closeAct = data.Get<Action>(5, nullptr);
    idx = data.Get<int>(7, 0);

    labelTitle->SetText(data.Get<std::string>(1));
    labelDesc->SetText(Text::Format(data.Get<std::string>(2), Util::GetCaveBoosterStrength(idx)));
    sprIcon->SetSpriteName(data.Get<std::string>(6, "icon_minedefense_0601"));
    labelBuyDia->SetText(Text::Of(Price(), "n0"));
    objDisable->SetActive(!IsAffordable());
}

int MineDefenseSlotItemBuyPanel::Price() const {
    if (type == App::Enum::BUY_SLOT_TYPE::CAVE_BOOSTER) return Table::Reader().CaveBuffInfo[idx].Cost();
    return Table::ConstInt("Mine_GetItem_DiaCost");
}

bool MineDefenseSlotItemBuyPanel::IsAffordable() const {
    return Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(Price());
}

void MineDefenseSlotItemBuyPanel::ClickDia() {
    if (IsAffordable()) Answer(diaAct);
}
