/*
 * Presents an offer with two ways to pay and passes the choice back through the actions in its
 * opening data. It takes no payment itself: Price supplies the amount both for the label and for
 * the check of the user's diamonds.
 */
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
    offer = data.Get<Opening>(0);
    labelTitle->SetText(offer.title);
    labelDesc->SetText(Text::Format(offer.text, Util::GetCaveBoosterStrength(offer.booster)));
    sprIcon->SetSpriteName(offer.icon);
    labelBuyDia->SetText(Text::Of(Price(), "n0"));
    objDisable->SetActive(!IsAffordable());
}

int MineDefenseSlotItemBuyPanel::Price() const {
    // For a cave booster the number in the offer must be a row of the table; other offers share
    // one constant price.
    if (offer.type == App::Enum::BUY_SLOT_TYPE::CAVE_BOOSTER) return Table::Reader().CaveBuffInfo[offer.booster].Cost();
    return Table::ConstInt("Mine_GetItem_DiaCost");
}

bool MineDefenseSlotItemBuyPanel::IsAffordable() const {
    return Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(Price());
}

void MineDefenseSlotItemBuyPanel::ClickDia() {
    // The balance is checked again, as the grey state was set only once in Init. Too few diamonds
    // leave the popup open.
    if (IsAffordable()) Answer(offer.onDiamonds);
}
