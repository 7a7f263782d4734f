/*
 * Runs one room behind the weapon page. It marks the chosen face, collects the room's offers and
 * hands them to the ShopPanel above it, which makes the cards. Init lets them slide in, while
 * RefrashItems keeps them in place. Another face or the way back goes through ShopPanel too, which
 * opens the weapon tab again with the new room, or with 0 for none.
 */
#include "screens/shop/CharWeaponShopList.h"

#include "engine/base/Text.h"
#include "engine/motion/tween/TweenKinds.h"
#include "screens/heroes/CharIcon.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/RoomOffer.h"
#include "screens/shop/cards/RoomOffers.h"
#include "tables/texts/UIText.h"

DESCRIBE(CharWeaponShopList) {
    FIELD(buttonBack, characterSelector, icons);
    CLICK(buttonBack, ClickBack);
}

namespace {

ShopPanel& ShopOf(const Component& part) {
    return *part.GetNode()->GetAbove<ShopPanel>();
}

}  // namespace

void CharWeaponShopList::Init(int charIdx) {
    nowCharIdx = charIdx;
    // Hidden until the cards stand; ShopPanel turns it on at the end of FinishCards or of a
    // redraw.
    SetButtonBackActive(false);
    icons->SetListItemClickAction(On(this, &CharWeaponShopList::Choose));
    icons->SelectIcon(charIdx);
    icons->RefrashIcon();
    characterSelector->Get<MoveTween>()->Restart();

    const auto offers = RoomOffers::Of(charIdx);
    ShowCondition(offers.empty());
    ShopOf(*this).SlideIn(offers);
}

void CharWeaponShopList::RefrashItems() {
    icons->RefrashIcon();
    const auto offers = RoomOffers::Of(nowCharIdx);
    ShowCondition(offers.empty());
    ShopOf(*this).ShowOffers(offers);
}

void CharWeaponShopList::SetButtonBackActive(bool on) {
    buttonBack->SetActive(on);
}

void CharWeaponShopList::ShowCondition(bool isEmpty) {
    std::string format;
    if (nowCharIdx == RoomOffer::PETS) {
        const std::vector<std::string> ways = RoomOffers::WhenPetsJoin();
        format = ways.empty() ? Util::UIText("UI_SHOP_PURCHASED_CHAR") : Text::Join(ways, "\n");
    }
    // A room with offers passes -1, which hides both condition groups.
    ShopOf(*this).SetCharacterCondition(isEmpty ? nowCharIdx : -1, format);
}

void CharWeaponShopList::Choose(int charIdx) {
    if (charIdx != nowCharIdx) ShopOf(*this).ShowCharWeaponShop(charIdx);
}

void CharWeaponShopList::ClickBack() {
    ShopOf(*this).SetCharacterCondition(-1, {});
    ShopOf(*this).ShowWeaponShopCharacterList();
}
