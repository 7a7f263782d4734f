/*
 * Draws one card of a hero's costume list and passes its clicks on. Init stores the index, builds
 * a CostumeOffer from the table row and lets it decide which group, background and sale text are
 * visible. The clicks look the row up again by the stored index, so a card that is given another
 * costume through Init acts on the new one.
 */
#include "screens/heroes/costumes/CostumeItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "screens/heroes/costumes/CostumeInfoPanel.h"
#include "tables/Tables.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/panels/Panel.h"

DESCRIBE(CostumeItem) {
    FIELD(costumeEquippedGroup, costumeOffGroup, costumeUnavailableGroup, costumeAvailableGroup, buttonInfo);
    FIELD(buttonReward, bgRed, bgGrey, gridAvailableText, costumeImage, labelUnavailable, labelTitle, useTimeDesc);
    FIELD(buyBtn, wearBtn, wearingBtn);
    CLICK(buttonInfo, ClickInfo);
    // Buying starts on the details panel, so this button opens the same panel as the info button.
    CLICK(buyBtn, ClickInfo);
    CLICK(wearBtn, ClickWear);
    CLICK(wearingBtn, ClickTakeOff);
    CLICK(buttonReward, ClickClaim);
}

TBL::Data::CCostume CostumeItem::Row() const {
    return Table::Reader().Costume[currentCostumeIdx];
}

void CostumeItem::Init(int costume) {
    currentCostumeIdx = costume;
    const auto row = Row();
    labelTitle->SetText(Costumes::TitleOf(row));
    costumeImage->SetSprite(Util::GetCharacterAtlas(Util::GetCharcterIcon(row.Character())), row.SaleImg());
    const CostumeOffer offer(row);
    ShowButtons(offer);
    ShowSaleText(offer);
}

// The states divide the card without overlap: one each for worn, owned, for sale and paid, while
// NO_HERO and NOT_ON_SALE share the unavailable group and the grey background.
void CostumeItem::ShowButtons(const CostumeOffer& offer) {
    using State = CostumeOffer::State;
    costumeEquippedGroup->SetActive(offer.state == State::WORN);
    costumeOffGroup->SetActive(offer.state == State::OWNED);
    costumeAvailableGroup->SetActive(offer.state == State::FOR_SALE);
    buttonReward->SetActive(offer.state == State::PAID);
    const bool isOutOfReach = offer.state == State::NO_HERO || offer.state == State::NOT_ON_SALE;
    costumeUnavailableGroup->SetActive(isOutOfReach);
    labelUnavailable->SetKey(offer.Obstacle());
    bgGrey->SetActive(isOutOfReach);
    bgRed->SetActive(!isOutOfReach);
}

void CostumeItem::ShowSaleText(const CostumeOffer& offer) {
    // isInWindow is also true for a costume without sale dates that hasn't passed its own date, so
    // such a card gets a sale text as well. Without the hero the text is hidden, whatever the
    // dates say.
    const bool isOffered = !offer.IsOwned() && offer.state != CostumeOffer::NO_HERO && offer.isInWindow;
    gridAvailableText->GetNode()->SetActive(isOffered);
    useTimeDesc->SetText(isOffered ? Costumes::SaleTextOf(Row()) : "");
    // The grid is placed again only after its text has changed.
    gridAvailableText->Reposition();
}

void CostumeItem::ClickInfo() {
    Global::UI::Panel().ShowPanel(CostumeInfoPanel::Opening{currentCostumeIdx});
}

void CostumeItem::ClickWear() {
    Costumes::Wear(Row(), true, wearing);
}

void CostumeItem::ClickTakeOff() {
    Costumes::Wear(Row(), false, wearing);
}

void CostumeItem::ClickClaim() {
    // Claiming goes through the same store path as buying. No handler is passed, so the card
    // relies on the refresh that follows the reply.
    Costumes::BuyForMoney(Row().BillingID());
}
