/*
 * Fills the nodes of one parcel from its Billing row and wires the two buttons. Init reads the row
 * first, because SetData takes the ArmsBoxID from it and the purchase the ProductID. SetData is
 * also handed to the purchase as its bought action, so it must be able to run repeatedly on the
 * same nodes.
 */
#include "screens/shop/ShopItemPackageEventGrp.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "net/connection/RunningEvents.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CAccountLv.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/ProductSale.h"
#include "ui/panels/Panel.h"

namespace {

std::string BonusOfParty(const TBL::Data::CArmsBoxDesc& box) {
    const int level = Table::GenData().AccountLv.PartyLv();
    const auto row = Table::GenData().AccountLv.GetOr(level);
    // No text unless the level has a row, its ArmsboxLv is above 1 and the box has a BoxLvBonus of
    // 1. ArmsboxDesc is a share, so 0.5 is written as 50%.
    if (!row || row.ArmsboxLv() <= 1 || box.BoxLvBonus() != 1) return {};
    return Text::Format("{0} {1} [FFEE5DFF]{2} {3}%[-] {4}", Util::UIText("UI_ETC_001"), level,
                        Util::UIText("UI_ETC_109"), Text::Of(row.ArmsboxDesc() * 100), Util::UIText("UI_ETC_110"));
}

}  // namespace

void ShopItemPackageEventGrp::Init(int productId) {
    item = Table::Reader().Billing[productId];
    SetData();
    SetClickEvent();
}

void ShopItemPackageEventGrp::SetData() {
    for (const char* icon : {"SPBox", "SPWeaponIcon", "SPHolyIcon", "SPCharacterIcon"})
        nodes[icon].go->SetActive(false);
    const int places = nodes["GOInBoxInfo"].go->ChildCount();
    // The names count from 1: with three children, SPPackage1 to SPPackage3 and LBPackage1 to
    // LBPackage3 are turned on.
    for (int i = 1; i <= places; ++i)
        for (const char* part : {"SPPackage", "LBPackage"}) nodes[part + Text::Of(i)].go->SetActive(true);
    nodes["LBPartyBonusInfo"].Label()->SetText(BonusOfParty(Table::GenData().ArmsBoxDesc[item.ArmsBoxID()]));
}

void ShopItemPackageEventGrp::SetClickEvent() {
    const auto& events = Global::Events();
    nodes["GOInfoBtnGrp"].go->SetActive(events && !events->GetIAPEvent(1).empty());
    Util::Clicks(nodes["GOInfoBtnGrp"].go).Set(&OnClickInfoBtn);
    ClickList& buy = Util::Clicks(nodes["GOBuyBtnGrp"].go);
    // Without this, a second Init would make one click buy twice.
    buy.Clear();
    buy.Add(On(this, &ShopItemPackageEventGrp::OnClickBuyBtn));
}

void ShopItemPackageEventGrp::OnClickInfoBtn() {
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::EVENT_PAYMENT_INFO_PANEL);
}

void ShopItemPackageEventGrp::OnClickBuyBtn() {
    ProductSale::Buy(item.ProductID(), App::Enum::ShopItemType::PackageItem,
                     {.bought = On(this, &ShopItemPackageEventGrp::SetData)});
}
