/*
 * Shows the current hot deal with its stats and sells it for as long as the panel is open. Texts
 * and button state come from a fresh HotDealOffer on each call, while price, stats and purchase go
 * through the shared HotDeal view. SetData redraws everything, SetButton only the price and the
 * buttons, and OnFrame only the time left. After a purchase the other screens are updated first,
 * then the panel redraws itself and closes if no copies are left.
 */
#include "screens/shop/offers/HotDealPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/main/MainPanel.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/HotDealOffer.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/WeaponStats.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"

DESCRIBE_RECORD(HotDealPanel::Power) {
    FIELD(go, labelTitle, labelStat);
}

DESCRIBE(HotDealPanel) {
    FIELD(labelName, labelGrade, labelCount, labelTime, labelCost, labelLackCost, iconWeapon, ribbonGrade, buttonClose,
          buttonPlusDiamond, buttonBuy, buttonLack, equip, have);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonBuy, ClickBuy);
    CLICK(buttonPlusDiamond, ClickPlusDiamond);
}

namespace {

using App::Enum::ASSET;
using App::Enum::WEAPON_APPLY;
using Global::Data::User;

App::UI::HotDeal& Deal() {
    return Global::UI::Data().HotDeal();
}

}  // namespace

void HotDealPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    SetData();
}

void HotDealPanel::UpdateAsset(ASSET type) {
    // A change of diamonds can only affect the buttons here, so the rest is not redrawn.
    if (type == ASSET::DIAMOND) SetButton();
}

void HotDealPanel::SetData() {
    const ShopFace face = HotDealOffer().Face();
    iconWeapon->SetSprite(face.atlas, face.icon);
    labelName->SetText(face.title);
    labelCount->SetText(face.limit);
    labelTime->SetText(face.time);
    const auto* grade = Global::UI::Data().GradeInfo().Find(face.grade);
    ribbonGrade->SetSpriteName(Text::Format("text_bg_0{0}", face.grade));
    // The label is emptied for an unknown grade, so the word of an earlier deal does not stay.
    labelGrade->SetText(grade ? Util::UIText(grade->text) : "");
    ShowStats(equip, Deal().GetWeaponStats(WEAPON_APPLY::EQUIP));
    ShowStats(have, Deal().GetWeaponStats(WEAPON_APPLY::HAVE));
    SetButton();
}

void HotDealPanel::ShowStats(const std::vector<Power>& lines, const App::StatsList& stats) {
    // Lines beyond the stats are hidden: with 3 lines and 2 stats the third goes dark. Stats
    // beyond the lines are not shown.
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i].go->SetActive(i < stats.size());
        if (i >= stats.size()) continue;
        const App::Stats& stat = *stats[i];
        lines[i].labelTitle->SetText(Util::NameOfStat(stat));
        lines[i].labelStat->SetText(Global::UI::Data().GetGainString(stat.Target(), stat.Type(), stat.GetValue(1, 0)));
    }
}

void HotDealPanel::SetButton() {
    const ShopButton button = HotDealOffer().Button();
    const std::string price = Text::Of(Deal().GetPrice(), "n0");
    // Every state other than BUY shows the lack button, so exactly one of the two is visible; that
    // is why both get the same price.
    buttonBuy->SetActive(button.state == ShopButton::BUY);
    buttonLack->SetActive(button.state != ShopButton::BUY);
    labelCost->SetText(price);
    labelLackCost->SetText(price);
}

void HotDealPanel::OnFrame() {
    if (IsShown()) labelTime->SetText(HotDealOffer().TimeText());
}

void HotDealPanel::ClickBuy() {
    if (IsClosing()) return;
    // The id is taken before the purchase, because the deal may be another one by the time the
    // answer comes.
    const int weapon = User().HotDeal()->Weapon();
    // The refresh of weapon, main screen and cards must happen even if this panel was closed
    // meanwhile; only its own redraw depends on the lease.
    const Action bought = [weapon, self = Lease(this)] {
        Global::UI::Panel().RefrashWeapon(weapon);
        MainPanel::SaveHotDealTTL(User().HotDeal()->TTL());
        ShopPanel::RefreshCards();
        if (self) self->OnBought();
    };
    const auto refused = [](const std::string& result) {
        // An expired deal is renewed without a message; other refusals are shown to the player.
        if (result == "__expired_hot_deal") return Deal().Renew();
        App::Net::ShowRefusal(result);
    };
    // BuyGoods also reports at once when the deal no longer holds this weapon, and then the deal
    // is renewed too.
    if (Deal().BuyGoods(weapon, bought, refused) == App::UI::HotDeal::OTHER_WEAPON) Deal().Renew();
}

void HotDealPanel::OnBought() {
    SetData();
    const App::Net::HotDeal& deal = *User().HotDeal();
    // With a Count of 3 the panel stays open after the first and second purchase and closes after
    // the third.
    if (deal.Buy() >= deal.Count()) EndPanel();
}

// The shop below turns its page. Opened anew, it would forget who waits for the player to leave.
void HotDealPanel::ClickPlusDiamond() {
    EndPanel();
    if (auto* shop = Global::UI::Panel().As<ShopPanel>(UI_PANEL::SHOP_PANEL)) shop->DiaPlusBtnClick();
}
