/*
 * Draws the doors to the back rooms and opens the one pressed. The room id does all the work: it
 * selects the texts here, the list in RoomOffers and the page that ShopPanel shows.
 */
#include "screens/shop/cards/RoomOffer.h"

#include "engine/base/Text.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/RoomOffers.h"
#include "tables/Tables.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"

ShopFace RoomOffer::Face() const {
    const size_t offers = RoomOffers::Of(id).size();
    ShopFace face;
    face.limit = ShopText::Filled("UI_SHOP_OFFERS", Text::Of(offers));
    if (id == CHESTS) {
        face.icon = "icon_box_ember";
        face.title = Util::UIText("UI_SHOP_CHESTS");
        face.note = Util::UIText("UI_SHOP_CHESTS_NOTE");
        return face;
    }
    // The pets' room takes its picture from the Character table too, under its own id.
    const auto row = Table::Reader().Character.Find(id);
    face.picture = ShopFace::Picture::Hero;
    face.icon = row.SaleImg();
    if (id == PETS) {
        face.title = Util::UIText("UI_PETS");
        face.note = Util::UIText("UI_SHOP_PETS_NOTE");
        // With nothing to offer, the first line on how a pet joins replaces a count of 0.
        if (const auto pets = RoomOffers::WhenPetsJoin(); offers == 0 && !pets.empty()) face.limit = pets.front();
        return face;
    }
    face.title = row.Name();
    face.note = ShopText::Filled("UI_SHOP_HERO_NOTE", row.Name());
    // A hero who has not joined shows how to meet them instead of the count.
    if (!Util::HasUnit(id)) face.limit = Util::HowToMeet(id);
    return face;
}

ShopButton RoomOffer::Button() const {
    return {ShopButton::VISIT, Util::UIText("UI_SHOP_LOOK_IN"), {}};
}

void RoomOffer::Press(const Action&) {
    // When the shop panel is not there, the press does nothing.
    if (auto* shop = Global::UI::Panel().As<ShopPanel>(App::Enum::UI_PANEL::SHOP_PANEL)) shop->ShowCharWeaponShop(id);
}
