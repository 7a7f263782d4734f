/*
 * Draws one offer as a shop card and passes clicks back to it. Show stores the offer and wires the
 * buy button, then Refresh asks the offer for its face, button and halves and spreads them over
 * the nodes. Since a card is reused, each Show method sets both the visible and the hidden case,
 * so nothing of the former offer stays on screen. Tick runs each second and redraws only when some
 * text depends on the time.
 */
#include "screens/shop/cards/UIShopItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Looks.h"
#include "engine/widgets/TableLayout.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/UIShopItemButtonSet.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"

DESCRIBE(UIShopItem) {
    FIELD(labelTitle, labelNote, labelLimit, labelTime, labelAmount, labelBase, labelDouble, labelGrade, labelMain);
    FIELD(labelDays, labelLocked, labelBadge, labelSale, iconItem, iconArrow, iconWeapon, ribbonGrade, imageHero);
    FIELD(iconMain, iconDays, buttonInfo, doubleGroup, bonusGroup, pairGroup, lockedGroup, saleMark, stage, badge);
    FIELD(contents, buttonSet, things, halves);
    CLICK(buttonInfo, OnClickInfo);
    METHOD(Tick);
}
DESCRIBE_RECORD(UIShopItem::Thing) {
    FIELD(go, icon, labelCount);
}
DESCRIBE_RECORD(UIShopItem::Half) {
    FIELD(go, iconItem, labelAmount, labelNote, buttonSet);
}

void UIShopItem::Show(const Ref<ShopOffer>& shown) {
    offer = shown;
    // The lease lets the click do nothing once the card is gone. The offer is read at the click
    // and not captured, so a reused card presses the offer it shows now.
    buttonSet->onBuy = [self = Lease(this)] {
        if (self) self->offer->Press(self->Redraw());
    };
    Refresh();
    CallRepeating("Tick", 1, 1);
}

void UIShopItem::Refresh() {
    const ShopFace face = offer->Face();
    ShowWords(face);
    ShowPicture(face);
    ShowContents(face);
    ShowMarks(face);
    const ShopButton button = offer->Button();
    ShowButton(button);
    // Worked out on each redraw, because a purchase can start or end a wait.
    hasClock = !face.time.empty() || button.state == ShopButton::WAIT;
    // Must follow ShowContents: both switch labelNote, and a pair has to hide it last.
    ShowHalves(offer->Halves());
    // Question is called with an empty action just to learn whether there is anything to ask; the
    // button shows only if it returns something callable.
    buttonInfo->SetActive(static_cast<bool>(offer->Question({})));
}

// An offer that is over closes the info panel and refreshes the shop, and the return keeps this
// card from redrawing the old offer.
void UIShopItem::Tick() {
    if (offer->IsOver()) {
        Global::UI::Panel().End(App::Enum::UI_PANEL::BUY_ITEM_INFO_PNAEL);
        return ShopPanel::Refresh();
    }
    if (hasClock) Refresh();
}

Action UIShopItem::Redraw() {
    return [self = Lease(this)] {
        if (self) self->Refresh();
    };
}

void UIShopItem::OnClickInfo() {
    offer->Question(Redraw())();
}

void UIShopItem::ShowWords(const ShopFace& face) {
    labelTitle->SetText(face.title);
    labelNote->SetText(face.note);
    labelLimit->SetText(face.limit.empty() ? Util::UIText("UI_SHOP_NO_LIMIT") : face.limit);
    labelTime->SetText(face.time.empty() ? Util::UIText("UI_SHOP_NO_END") : face.time);
}

// The value of face.picture is the index into both arrays, so their order must follow that enum.
// Place 3, for one, fills iconMain and labelMain, while places 1 and 2 have no amount label.
void UIShopItem::ShowPicture(const ShopFace& face) {
    stage->Show(EnumName(face.picture));
    const Ref<Sprite> pictures[] = {iconItem, iconWeapon, imageHero, iconMain, iconDays};
    const Ref<Label> amounts[] = {labelAmount, nullptr, nullptr, labelMain, labelDays};
    const auto place = static_cast<size_t>(face.picture);
    pictures[place]->SetSprite(face.atlas, face.icon);
    if (amounts[place]) amounts[place]->SetText(face.amount);

    // A doubled amount replaces the plain one: either labelAmount shows, or doubleGroup with the
    // base and the doubled number.
    labelAmount->GetNode()->SetActive(face.twice.empty());
    doubleGroup->SetActive(!face.twice.empty());
    labelBase->SetText(face.amount);
    labelDouble->SetText(face.twice);
    bonusGroup->SetActive(face.hasBonus);

    iconArrow->GetNode()->SetActive(face.arrow.has_value());
    if (face.arrow) {
        iconArrow->tint = face.arrow->colour;
        // The arrow is drawn pointing up, so down is half a turn.
        iconArrow->GetNode()->SetLocalRotation({0, 0, face.arrow->isUp ? 0.0f : 180.0f});
    }
    const auto* grade = Global::UI::Data().GradeInfo().Find(face.grade);
    ribbonGrade->GetNode()->SetActive(grade);
    labelGrade->GetNode()->SetActive(grade);
    // With an unknown grade the ribbon and its label are already hidden, and their old contents do
    // no harm.
    if (!grade) return;
    ribbonGrade->SetSpriteName(Text::Format("text_bg_0{0}", face.grade));
    labelGrade->SetText(Util::UIText(grade->text));
}

// The card has a fixed number of slots. With 4 slots and 2 contents the last two are hidden;
// contents beyond the slots are not shown.
void UIShopItem::ShowContents(const ShopFace& face) {
    labelNote->GetNode()->SetActive(face.contents.empty());
    contents->GetNode()->SetActive(!face.contents.empty());
    for (size_t i = 0; i < things.size(); ++i) {
        things[i].go->SetActive(i < face.contents.size());
        if (i >= face.contents.size()) continue;
        things[i].icon->SetSpriteName(face.contents[i].icon);
        things[i].labelCount->SetText(face.contents[i].count);
    }
}

void UIShopItem::ShowMarks(const ShopFace& face) {
    badge->GetNode()->SetActive(!face.badge.empty());
    badge->Show(face.isPraised ? "Praised" : "Limited");
    labelBadge->GetNode()->SetActive(!face.badge.empty());
    labelBadge->SetText(face.badge);
    saleMark->SetActive(!face.sale.empty());
    labelSale->SetText(face.sale);
}

void UIShopItem::ShowButton(const ShopButton& button) {
    buttonSet->Show(button);
    // The button set shows nothing for LOCKED, so this group takes its place; the word is set in
    // other states too, but stays hidden.
    lockedGroup->SetActive(button.state == ShopButton::LOCKED);
    labelLocked->SetText(button.word);
}

void UIShopItem::ShowHalves(const std::vector<Ref<ShopOffer>>& offers) {
    pairGroup->SetActive(!offers.empty());
    stage->GetNode()->SetActive(offers.empty());
    if (offers.empty()) return;
    labelNote->GetNode()->SetActive(false);
    for (size_t i = 0; i < halves.size(); ++i) {
        const ShopFace face = offers[i]->Face();
        halves[i].iconItem->SetSprite(face.atlas, face.icon);
        halves[i].labelAmount->SetText(face.amount);
        halves[i].labelNote->SetText(face.title + "\n" + face.note);
        halves[i].buttonSet->Show(offers[i]->Button());
        // Each half presses its own offer, yet the redraw is for the whole card, as one purchase
        // may change both halves.
        halves[i].buttonSet->onBuy = [half = offers[i], redraw = Redraw()] { half->Press(redraw); };
    }
}
