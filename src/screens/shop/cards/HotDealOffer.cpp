/*
 * Shows the user's current hot deal as a card and opens its panels. Nothing is kept between calls:
 * each reading of the deal goes through User().HotDeal(), and its weapon id is looked up in the
 * Arms table. Whether that row is found decides between a real offer and a mere announcement
 * without button or question mark.
 */
#include "screens/shop/cards/HotDealOffer.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/user/User.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"
#include "ui/views/Unit.h"

using enum App::Enum::UI_PANEL;
using Global::Data::User;

namespace {

TBL::Data::CArms Weapon() {
    return Table::Reader().Arms.Find(User().HotDeal()->Weapon());
}

}  // namespace

ShopFace HotDealOffer::Face() const {
    ShopFace face;
    face.picture = ShopFace::Picture::Weapon;
    face.sale = Util::UIText("UI_SHOP_DEAL");
    const auto weapon = Weapon();
    if (!weapon) {
        face.note = Util::UIText("UI_SHOP_DEAL_COMING");
        face.limit = face.time = " ";  // not for ever, and not as often as one likes
        return face;
    }

    const App::Net::HotDeal& deal = *User().HotDeal();
    face.atlas = "Atlas/Common/" + weapon.AtlasName();
    face.icon = weapon.ArmIcon();
    face.grade = weapon.Grade();
    face.title = weapon.Name();
    if (const auto owner = Util::GetUnitByWeapon(deal.Weapon()))
        face.note = ShopText::Filled("UI_SHOP_DEAL_NOTE", owner->Desc().Name);
    // With a count of 3 and 1 bought, the text gets 2 and 3.
    face.limit = Text::Format(Util::UIText("UI_SHOP_LEFT"), deal.Count() - deal.Buy(), deal.Count());
    face.time = TimeText();
    return face;
}

std::string HotDealOffer::TimeText() const {
    const App::Net::HotDeal& deal = *User().HotDeal();
    // TTL is a moment on the clock of Secs(), not a length, hence the subtraction. When all pieces
    // are bought the countdown stays, only under another text.
    return ShopText::Filled(deal.Buy() < deal.Count() ? "UI_REMAIN_OBJECT_TEXT" : "UI_ATFER_TEXT",
                            ShopText::TimeLeft(static_cast<double>(deal.TTL() - Global::Utils().Secs())));
}

ShopButton HotDealOffer::Button() const {
    const App::Net::HotDeal& deal = *User().HotDeal();
    if (!Weapon()) return {};
    // Checked before the price, so a deal that is used up shows as done even when diamonds are
    // short.
    if (deal.Buy() >= deal.Count()) return {ShopButton::DONE, Util::UIText("UI_ArmShop_014"), {}};
    return ShopButton::At(Global::UI::Data().HotDeal().GetPrice(), App::Enum::ASSET::DIAMOND);
}

void HotDealOffer::Press(const Action&) {
    Global::UI::Panel().ShowPanel(HOTDEAL_PANEL);
}

Action HotDealOffer::Question(const Action& changed) {
    const auto weapon = Weapon();
    if (!weapon) return {};
    // The id is copied because the action outlives the row held in this method.
    return [changed, id = weapon.ID()] {
        Global::UI::Panel().ShowPanel(
            WeaponUpPanel::Opening{.weapon = id, .type = WeaponUpPanel::PanelType::HotDeal, .onBought = changed});
    };
}
