/*
 * Shows either a present for the player's account state or a package for sale, in one set of
 * widgets. SetData chooses by isGift, and the present goes first when both exist. Taking the
 * present clears isGift in ShowTaken, and the group then redraws with the package if there is one.
 * A purchase leads to RefreshEventPanel, which puts in the next package or hands control back to
 * the EventPanel above. The account state is read anew from the user each time and selects titles,
 * rewards and texts.
 */
#include "screens/events/welcome/UserAccountStateEventGrp.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/EventGifts.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/common/StoreProduct.h"
#include "screens/events/EventPanel.h"
#include "screens/events/PresentFace.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CAccountPackageText.h"
#include "tables/rows/CAccountReward.h"
#include "tables/rows/CAccountRewardText.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/FarEnd.h"
#include "ui/helpers/OfferPopup.h"
#include "ui/helpers/ProductSale.h"
#include "ui/helpers/Sales.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

DESCRIBE_RECORD(UserAccountStateEventGrp::Item) {
    FIELD(go, iconItem, labelName, labelAmount);
}

DESCRIBE(UserAccountStateEventGrp) {
    FIELD(items, titleGroupGift, titleGroupPackage, btnGetGift, btnPurchaseItem, btnClaimItem, btnInfo, titlesGift,
          titlesPackage, bannerImage, labelSubTilte, labelDesc, labelTimeLeft, iconCurrency, labelPrice, labelCurrency);
    CLICK(btnGetGift, OnClickGetGift);
    CLICK(btnPurchaseItem, OnClickPurchase);
    CLICK(btnClaimItem, OnClickPurchase);
    CLICK(btnInfo, OnClickInfo);
}

using App::Enum::REWARD_TYPE;
using App::Net::GetRewardForAccountState;

namespace {

int State() {
    return static_cast<int>(Global::Data::User().AccountState());
}

// The amount for returning karma is not taken from the table row but from the value given to Init,
// such as x500 for 500. Other rewards keep the amount that PresentFace gives them.
PresentFace FaceOf(const TBL::Data::CAccountReward& row, int64_t karma) {
    const auto type = static_cast<REWARD_TYPE>(row.EventType());
    PresentFace face = PresentFace::Of(type, row.ClassType(), row.RewardCount());
    if (type == REWARD_TYPE::RETURN_USER_KARMA) face.amount = "x" + BigInteger(karma).ToDisplay(false);
    return face;
}

void ShowTitle(const std::vector<Ref<Sprite>>& titles) {
    // States count from 1, the list of titles from 0.
    Util::ShowOnly(titles, State() - 1);
}

// The constant is written yymmdd.
std::string DueText() {
    // Six digits are forced with leading zeros: 90105 becomes 090105, which splits into 09, 01 and
    // 05. Without them the cuts below would fall in the wrong places.
    const std::string digits = Text::Format("{0:000000}", Table::ConstInt("UserStateEvent_DueDate"));
    const std::string year = digits.substr(0, 2), month = digits.substr(2, 2), day = digits.substr(4, 2);
    // Here 240131 is read as 2024-01-31. A date that counts as the far end gives an empty text, so
    // no deadline appears. Digits that do not parse as a date are still shown as they stand.
    if (const auto end = LocalTime::TryParse("20" + year + "-" + month + "-" + day); end && Util::IsFarEnd(*end))
        return {};
    return Text::Format(Util::UIText("UI_UserStateEvent_DueDate"),
                        Text::Format(Util::UIText("UI_EVENT_TEXT_05"), year, month, day));
}

}  // namespace

void UserAccountStateEventGrp::Init(const TBL::Data::CBilling& package, int64_t exp, bool isGiftWaiting) {
    item = package;
    rewardExp = exp;
    isGift = isGiftWaiting;
    SetData();
}

void UserAccountStateEventGrp::SetData() {
    titleGroupGift->SetActive(isGift);
    titleGroupPackage->SetActive(!isGift);
    btnGetGift->SetActive(isGift);
    btnInfo->SetActive(!isGift && item);
    bannerImage->SetSpriteName(isGift ? "event_deco_0301" : "event_deco_0302");
    isGift ? ShowGift() : ShowPackage();
    // With neither a present nor a package there is nothing to describe, and the labels keep what
    // they had.
    if (isGift || item) ShowTexts();
}

void UserAccountStateEventGrp::ShowGift() {
    ShowTitle(titlesGift);
    btnPurchaseItem->SetActive(false);
    btnClaimItem->SetActive(false);
    labelSubTilte->SetText("");
    std::vector<PresentFace> faces;
    // More than one row may match the state, and each becomes an item.
    for (const auto [id, row] : Table::Reader().AccountReward)
        if (row.ConditionUserType() == State()) faces.push_back(FaceOf(row, rewardExp));
    ShowItems(faces);
}

void UserAccountStateEventGrp::ShowPackage() {
    ShowTitle(titlesPackage);
    if (!item) return;
    std::vector<PresentFace> faces;
    // A package whose box has no list shows no items but keeps its name and price.
    if (const auto* rows = Table::GenData().ArmBox.GetBox(item.ArmsBoxID()))
        for (const auto& row : *rows) faces.push_back(PresentFace::Of(row));
    ShowItems(faces);
    labelSubTilte->SetText(item.ProductName());
    ShowPrice();

    const bool isPaid = Util::IsPaid(item);
    // A package already paid for swaps the price button for the claim button. Both lead to
    // OnClickPurchase.
    btnClaimItem->SetActive(isPaid);
    btnPurchaseItem->SetActive(!isPaid);
}

void UserAccountStateEventGrp::ShowItems(const std::vector<PresentFace>& faces) {
    // The slots are fixed in the layout. With 4 slots and 2 faces the last two are hidden; faces
    // beyond the last slot are not drawn.
    for (size_t i = 0; i < items.size(); ++i) {
        items[i].go->SetActive(i < faces.size());
        if (i < faces.size()) faces[i].Show(*items[i].iconItem, *items[i].labelName, *items[i].labelAmount);
    }
}

void UserAccountStateEventGrp::ShowPrice() {
    const StoreProduct::Price price = StoreProduct::PriceOf(item);
    iconCurrency->SetSpriteName("icon_money_" + price.currency);
    labelCurrency->SetText(price.sign);
    labelPrice->SetText(price.number);
    // The price known now is drawn at once, and drawn again when the store check calls back. The
    // lease covers the case that the group has gone by then.
    StoreProduct::CheckStore([self = Lease(this)] {
        if (self) self->ShowPrice();
    });
}

void UserAccountStateEventGrp::ShowTexts() {
    // Generic because the two tables have different row types. The first row for the player's
    // state wins; without one the old description stays.
    const auto showTip = [this](const auto& table) {
        for (const auto [id, row] : table)
            if (row.ConditionUserType() == State()) return labelDesc->SetText(row.Tip());
    };
    isGift ? showTip(Table::Reader().AccountRewardText) : showTip(Table::Reader().AccountPackageText);
    labelTimeLeft->SetText(DueText());
}

void UserAccountStateEventGrp::OnClickGetGift() {
    const auto take = [self = Lease(this)](const GetRewardForAccountState::Ack& ack) {
        // Booked before anything is drawn, and also when the group no longer exists.
        App::Data::Take(ack);
        if (self) self->ShowTaken(ack);
    };
    Ask<GetRewardForAccountState>(Make<GetRewardForAccountState::Req>(), take, {.covered = true});
}

void UserAccountStateEventGrp::ShowTaken(const GetRewardForAccountState::Ack& ack) {
    // Both fields have to change before SetData, which would otherwise draw the present again.
    rewardExp = 0;
    isGift = false;
    Global::UI::Panel().ShowPanel(
        App::UI::RewardsOpening{.rewards = {ack.rewards}, .karma = ack.karma ? ack.karma->cost : ""});
    if (item) SetData();
    if (const auto window = GetNode()->GetAbove<EventPanel>(); window->IsShown()) window->RefreshJoinGet(true);
}

void UserAccountStateEventGrp::OnClickPurchase() {
    ProductSale::Buy(item.ProductID(), App::Enum::ShopItemType::Normal,
                     {.bought = On(this, &UserAccountStateEventGrp::RefreshEventPanel)});
}

void UserAccountStateEventGrp::OnClickInfo() {
    Global::UI::Panel().ShowPanel(
        CommonPercentInfoPanel::Opening{.product = item.ProductID(), .title = item.ProductName()});
}

// A basket that was bought makes way for the next one, or the window turns to something else.
void UserAccountStateEventGrp::RefreshEventPanel() {
    // While another package is on offer the group stays and the window around it is left alone.
    // Otherwise the window, if still shown, picks its tab and fills itself again.
    if (const auto next = EventUtil::GetSpecialPackageItem()) {
        item = next;
        return SetData();
    }
    const auto window = GetNode()->GetAbove<EventPanel>();
    if (!window->IsShown()) return;
    window->SetOpenTab(true);
    window->SetData();
}
