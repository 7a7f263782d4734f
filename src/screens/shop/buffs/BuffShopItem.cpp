/*
 * Shows one Shop row as a card and starts its purchases. Init stores the row and calls SetData,
 * which fills the texts, picks one group of buttons by ShownGroup and adds the mark of a sale.
 * OnFrame counts down a cool-down and takes the sale off when it is over. A press either opens a
 * popup or starts a purchase by advertisement, whose answer arrives in Next and draws the card
 * again on success. `isJob` keeps further presses out until that answer.
 */
#include "screens/shop/buffs/BuffShopItem.h"

#include "core/enums/SHOP_BUFF.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/shop/buffs/BuffShopBuyPanel.h"
#include "screens/shop/buffs/BuffTerms.h"
#include "tables/Tables.h"
#include "tables/rows/CEvent.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(BuffShopItem) {
    FIELD(LBTitle, LBLvlInfo, LBBuffDesc, LBSaleTitle, LBSaleCost, LBSolodOutTitle, LBSoldOutCost, LBNotBuyDesc, timer);
    FIELD(SPBuffIcon, SPArrowIcon, GOOnSaleBtnGrp, GOSoldOutBtnGrp, GORegenBtnGrp, GOADGrp, GOADCoverBtn, GONotBuyGrp);
    FIELD(GOEventIcon, GOBuyBtnGrp, GOADBuyBtnGrp, GONotBuyBtnGrp);
    // The three buttons share one handler, which tells them apart by the node that it is given.
    CLICK(GOBuyBtnGrp, BtnClick);
    CLICK(GOADBuyBtnGrp, BtnClick);
    CLICK(GONotBuyBtnGrp, BtnClick);
}

namespace {

using enum App::Enum::SHOP_BUFF;
using App::Enum::ASSET;
using App::Enum::SHOP_EVENT;
using enum App::Enum::UI_PANEL;

constexpr Vec3 ICON_BESIDE_ARROW{-20, 5, 0};
constexpr int ARROW_UP = 1;

}  // namespace

BuffShopItem::BuffShopItem() = default;
BuffShopItem::~BuffShopItem() = default;

void BuffShopItem::OnCreate() {
    // Made once and stopped at once, so that it is first seen when Next plays it after a purchase.
    partclePlay = Make<ZYUIPartclePlay>(GetNode(), "Effects/UI/eff_buff_open");
    partclePlay->Stop();
}

void BuffShopItem::Init(int shopId) {
    idx = shopId;
    info = Table::Reader().Shop[idx];
    SetData();
}

const App::UI::BuffShop& BuffShopItem::Item() const {
    return *Global::UI::Data().BuffShop()[idx];
}

void BuffShopItem::SetData() {
    SetTexts();
    // Has to come before SetEventIcon: SetBtn writes the standard word into LBSaleTitle, and a
    // running sale then replaces it with its own message.
    SetBtn();
    SetBtnActive();
    SetEventIcon();
}

void BuffShopItem::SetTexts() {
    LBTitle->SetText(info.Name());
    LBLvlInfo->SetText(BuffTerms::LevelText(Item()));
    LBBuffDesc->SetText(BuffTerms::EffectText(Item()));
    SPBuffIcon->SetSpriteName(info.IconName());

    const std::string colour = info.Iconarrowcolor();
    SPArrowIcon->GetNode()->SetActive(!colour.empty());
    // Set in both cases, so a card that is given another row does not keep the offset of the one
    // before.
    SPBuffIcon->GetNode()->SetLocalPosition(colour.empty() ? Vec3() : ICON_BESIDE_ARROW);
    if (colour.empty()) return;
    SPArrowIcon->tint = Util::ConvertColor(colour);
    // Any direction other than ARROW_UP turns the arrow upside down.
    SPArrowIcon->GetNode()->SetLocalRotation({0, 0, info.Iconarrowdirection() == ARROW_UP ? 0.0f : 180.0f});
}

void BuffShopItem::SetBtn() {
    const bool isHighest = BuffTerms::IsAtHighestLevel(Item());
    const std::string cost = isHighest ? "-" : Text::Format("{0:n0}", Item().GetPrice());
    // The reason shown on a sold-out button. The highest level goes first, then the party's level.
    // What is left when ShownGroup gives SOLD_OUT is a lack of diamonds, and the second text stays
    // for that.
    std::string obstacle = Util::UIText(isHighest ? "UI_ETC_048" : "UI_Shop_008");
    if (!isHighest && BuffTerms::WaitsForParty(Item()))
        obstacle = Text::Format("{0} : {1}{2}", Util::UIText("UI_ETC_001"), Util::UIText("UI_Character_004"),
                                BuffTerms::PartyLevelForNext(Item()));
    LBSaleTitle->SetKey("UI_ArmShop_004");
    LBSaleCost->SetText(cost);
    LBSolodOutTitle->SetText(obstacle);
    LBSoldOutCost->SetText(cost);
    LBNotBuyDesc->SetText(info.Name());
}

// The first match wins. A cool-down goes before the advertisement, so an item paid by film shows
// its timer while it waits. Items not paid in diamonds never reach IsForSale, so neither levels
// nor diamonds lock them here.
BuffShopItem::Group BuffShopItem::ShownGroup() const {
    if (info.Type() == GOOD_NIGHT) return Group::NOT_BUY;
    if (BuffTerms::WaitLeft(Item()) > 0) return Group::REGEN;
    if (info.BuyingCash() != static_cast<int>(ASSET::DIAMOND)) return Group::AD;
    return BuffTerms::IsForSale(Item()) ? Group::ON_SALE : Group::SOLD_OUT;
}

void BuffShopItem::SetBtnActive() {
    const Group shown = ShownGroup();
    // Follows the group shown, so RunTimer works only while its label can be seen.
    isTimer = shown == Group::REGEN;
    GOOnSaleBtnGrp->SetActive(shown == Group::ON_SALE);
    GOSoldOutBtnGrp->SetActive(shown == Group::SOLD_OUT);
    GORegenBtnGrp->SetActive(shown == Group::REGEN);
    GOADGrp->SetActive(shown == Group::AD);
    GONotBuyGrp->SetActive(shown == Group::NOT_BUY);
    GOADCoverBtn->SetActive(info.Type() == TIME_SCALE_UP && Global::UI::Data().GameSpeed().IsPeriodSpd());
}

void BuffShopItem::SetEventIcon() {
    const auto& events = Global::Events();
    // Without events the row is empty and counts as false, which keeps the next line from reaching
    // through a null pointer.
    const auto sale = events ? events->GetEvent(SHOP_EVENT::GOODS, idx) : TBL::Data::CEvent();
    eventEndTime = sale ? events->GetEventEndTime(SHOP_EVENT::GOODS, idx) : 0;
    GOEventIcon->SetActive(static_cast<bool>(sale));
    if (sale) LBSaleTitle->SetText(sale.ShopMessage());
}

void BuffShopItem::OnFrame() {
    if (isTimer) RunTimer();
    // The sale still counts in its last second, as the time has to be past the end and not just
    // equal to it.
    if (eventEndTime == 0 || Global::Utils().Secs() <= eventEndTime) return;
    SetEventIcon();
    // With no sale left SetEventIcon does not touch the title, so this puts the standard word and
    // the present price back.
    SetBtn();
}

void BuffShopItem::RunTimer() {
    constexpr int64_t DAY = 86400;
    const auto left = ToInt64(BuffTerms::WaitLeft(Item()));
    // SetData lets ShownGroup choose again, and once no wait is left that turns `isTimer` off.
    if (left < 1) SetData();
    // From a whole day on the text goes by units: 86399 seconds still use hours, minutes and
    // seconds, 86400 no longer do.
    timer->SetText(left < DAY ? Util::ConvertSecToTimeString(left, Util::HOURS_MINUTES_SECONDS)
                              : Util::ConvertSecToTimeUnitString(left));
}

void BuffShopItem::BtnClick(const Ref<Node>& go) {
    if (isJob) return;
    App::UI::Panel& panels = Global::UI::Panel();
    // The popup runs its own purchase, so `isJob` stays as it is on this way. Of the three buttons
    // only the one for advertisements gets past both tests.
    if (go == GOBuyBtnGrp) return panels.ShowPanel(BuffShopBuyPanel::Opening{info});
    if (go == GONotBuyBtnGrp) return panels.ShowPanel(GOODNIGHT_SHOP_PANEL);
    ItemBuyAD();
}

void BuffShopItem::ItemBuyAD() {
    // Set before the call, because Next clears it; set afterwards, it would stay on if the answer
    // came within the call.
    isJob = true;
    Global::UI::Data().BuffShop().BuyGoodByAD(idx, On(this, &Self::Next));
}

void BuffShopItem::ItemBuyCost() {
    isJob = true;
    Global::UI::Data().BuffShop().BuyGoodsByAsset(idx, On(this, &Self::Next));
}

void BuffShopItem::Next(bool isSuccess) {
    // Cleared before the result is looked at, so the buttons work again after a failure.
    isJob = false;
    if (!isSuccess) return;
    SetData();
    partclePlay->Play();
}
