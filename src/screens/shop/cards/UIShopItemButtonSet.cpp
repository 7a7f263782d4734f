/*
 * Shows the one look that fits the state of a button and hides the other eight. Show first turns
 * all of them off, then lets LookOf pick one and fills the labels that look has. A click runs
 * onBuy, which the owner of the card must set beforehand.
 */
#include "screens/shop/cards/UIShopItemButtonSet.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/Icons.h"

DESCRIBE(UIShopItemButtonSet) {
    FIELD(buy, cash, take, lack, wait, film, visit, sleep, done);
    METHOD(OnClickButtonBuySet);
}

DESCRIBE_RECORD(UIShopItemButtonSet::Look) {
    FIELD(go, labelWord);
    // Looks may lack these, hence the null checks in Show.
    OPTIONAL_FIELD(labelPrice, labelTime, iconCost);
}

// States without a case fall to buy; NONE and LOCKED would too, which is why Show returns before
// asking.
UIShopItemButtonSet::Look& UIShopItemButtonSet::LookOf(ShopButton::State state) {
    switch (state) {
        case ShopButton::CASH: return cash;
        case ShopButton::TAKE: return take;
        case ShopButton::FILM: return film;
        case ShopButton::VISIT: return visit;
        case ShopButton::SLEEP: return sleep;
        case ShopButton::LACK: return lack;
        case ShopButton::WAIT: return wait;
        case ShopButton::DONE: return done;
        default: return buy;
    }
}

void UIShopItemButtonSet::Show(const ShopButton& button) {
    for (const Look* look : {&buy, &cash, &take, &lack, &wait, &film, &visit, &sleep, &done})
        look->go->SetActive(false);
    if (button.state == ShopButton::NONE || button.state == ShopButton::LOCKED) return;
    const Look& look = LookOf(button.state);
    look.go->SetActive(true);
    look.labelWord->SetText(button.word);
    if (look.labelPrice) look.labelPrice->SetText(button.price);
    // The price field also carries the time text, for looks that have a time label.
    if (look.labelTime) look.labelTime->SetText(button.price);
    if (look.iconCost) look.iconCost->SetSpriteName(Util::GetAssetTypeIconName(button.money));
}
