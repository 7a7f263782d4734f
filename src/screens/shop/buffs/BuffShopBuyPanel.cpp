/*
 * Runs the popup that sells one buff. Init takes the Shop row out of the opening into `info`, and
 * SetData draws the whole popup from it; Reload and the answer to a purchase go through SetData
 * again. The fixed columns come from `info`, while level, price and time left are read through
 * Item() at the moment of drawing. A press goes from ClickBuyItem to the shared BuffShop view and
 * comes back in Next. In between, OnFrame keeps the running time and the sale up to date.
 */
#include "screens/shop/buffs/BuffShopBuyPanel.h"

#include "core/enums/SHOP_BUFF.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "platform/manager/VRELManager.h"
#include "screens/shop/buffs/BuffTerms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/AssetLabel.h"

DESCRIBE_RECORD(BuffShopBuyPanel::MyTicketGroup) {
    FIELD(go, labelAmount);
}

DESCRIBE(BuffShopBuyPanel) {
    FIELD(ticketGroup, tableContents, levelUpArrowObj, tableLevelGroup, labelLevelNow, labelLevelUpgrade,
          labelBuyButton, saleLabelGroup, labelOriginPrice, labelSalePrice, labelNormalCost, GOCloseBtn, GOBuyBtn,
          LBTitle, LBDesc, SPSale);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOBuyBtn, ClickBuyItem);
}

namespace {

using enum App::Enum::SHOP_BUFF;
using App::Enum::ASSET;
using App::Enum::SHOP_EVENT;
using Global::Data::User;

// Gives 0 while there are no events, so 0 stands for "no sale" and SetEventIcon hides the mark on
// it.
int64_t SaleEnd(int buff) {
    const auto& events = Global::Events();
    return events ? events->GetEventEndTime(SHOP_EVENT::GOODS, buff) : 0;
}

std::string PriceText(int price) {
    return Text::Format("{0:n0}", price);
}

}  // namespace

void BuffShopBuyPanel::MyTicketGroup::SetData(ASSET kind) const {
    SetActive(kind == ASSET::REBORN_TICKET);
    if (IsActive()) labelAmount->SetAsset(kind);
}

void BuffShopBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    // Has to be set before SetData, because Item() finds the buff by info.ID().
    info = data.Get<Opening>(0).buff;
    SetData();
}

const App::UI::BuffShop& BuffShopBuyPanel::Item() const {
    return *Global::UI::Data().BuffShop()[info.ID()];
}

// Such a buff has a lifetime but no cool-down. SetDesc adds the time left to its text, and OnFrame
// draws that text anew in each frame.
bool BuffShopBuyPanel::AddsUp() const {
    return info.Lifetime() > 0 && info.Cooltime() == 0;
}

void BuffShopBuyPanel::SetData() {
    // Ending the panel does not cut this method short: the steps below still fill the widgets of a
    // panel that is about to go.
    CheckEndPanel();
    SetTitle();
    SetLevel();
    SetDesc();
    SetCost();
    SetEventIcon();
    SetTicketInfo();
    tableContents->Reposition();
}

void BuffShopBuyPanel::CheckEndPanel() {
    // The test includes the player's diamonds, so the popup also ends after a purchase that leaves
    // too few for the next one.
    const bool isForSale = BuffTerms::IsForSale(Item());
    GOBuyBtn->SetActive(isForSale);
    if (!isForSale) EndPanel();
}

void BuffShopBuyPanel::SetTitle() {
    LBTitle->SetText(info.Name());
}

void BuffShopBuyPanel::SetLevel() {
    const int level = Item().Level();
    const std::string now = GetInfoLevelStr(level);
    // TIME_SCALE_UP drops out through its empty text. The other two types would get a text from
    // the default case of GetInfoLevelStr, so they are named here.
    const bool isShown = !now.empty() && info.Type() != AUTO_LEVEL_UP && info.Type() != REBORN_TICKET;
    // At level 0 nothing was bought yet, so the button keeps the word of a first purchase and no
    // arrow to a next level appears.
    const bool isLevelUp = isShown && level > 0 && BuffTerms::GrowsByLevels(info);
    tableLevelGroup->GetNode()->SetActive(isShown);
    labelBuyButton->SetKey(isLevelUp ? "UI_UPGRADE_TEXT" : "UI_ArmShop_004");
    if (!isShown) return;

    const bool hasNext = isLevelUp && !BuffTerms::IsAtHighestLevel(Item());
    labelLevelNow->SetText(now);
    labelLevelUpgrade->SetText(GetInfoLevelStr(level + 1));
    labelLevelUpgrade->GetNode()->SetActive(hasNext);
    levelUpArrowObj->SetActive(hasNext);
    tableLevelGroup->Reposition();
}

// CHAR_LVL_UP shows its bonus instead of a level: RewardInit at level 0, the computed value from
// level 1 on. In the default case level 0 reads as 1, because that is what the first purchase
// brings.
std::string BuffShopBuyPanel::GetInfoLevelStr(int level) const {
    switch (static_cast<App::Enum::SHOP_BUFF>(info.Type())) {
        case CHAR_LVL_UP:
            return Text::Format("+{0}", level == 0
                                            ? info.RewardInit()
                                            : static_cast<float>(App::Game::GameStats::GetShopBuffValue(level, info)));
        case TIME_SCALE_UP: return {};
        case GOLD_BUY: return BuffTerms::GoldText(info);
        default: return Text::Format(Util::UIText("UI_BUY_PACKAGE_01"), std::max(level, 1));
    }
}

void BuffShopBuyPanel::SetDesc() {
    std::string text = BuffTerms::PopupText(Item());
    if (info.Type() == GOLD_BUY) text += " " + User().Assets()[ASSET::GOLD]->Value().ToDisplay(false);
    if (AddsUp()) {
        // With less than a second left a fixed text follows the description, otherwise a space and
        // the time.
        const auto left = ToInt64(Item().TTL());
        text += left < 1 ? Util::UIText("Map_MobInfoDesc_01")
                         : " " + Util::ConvertSecToTimeString(left, Util::HOURS_MINUTES_SECONDS);
    }
    LBDesc->SetText(text);
}

void BuffShopBuyPanel::SetCost() {
    // GetPrice(true) leaves the sale out, so a difference between the two means that a sale runs.
    // With 80 against 100 the sale group shows both numbers; with 100 and 100 only the normal
    // label is seen. At the highest level each label reads "-".
    const int price = Item().GetPrice(), regular = Item().GetPrice(true);
    const bool isOnSale = price != regular;
    saleLabelGroup->SetActive(isOnSale);
    labelNormalCost->GetNode()->SetActive(!isOnSale);
    const auto text = [&](int amount) { return BuffTerms::IsAtHighestLevel(Item()) ? "-" : PriceText(amount); };
    labelNormalCost->SetText(text(price));
    labelOriginPrice->SetText(text(regular));
    labelSalePrice->SetText(text(price));
}

void BuffShopBuyPanel::SetEventIcon() {
    // Kept so that OnFrame can notice when a sale starts, ends or is moved.
    eventEndTime = SaleEnd(info.ID());
    SPSale->SetActive(eventEndTime != 0);
}

void BuffShopBuyPanel::SetTicketInfo() {
    ticketGroup.SetActive(info.Type() == REBORN_TICKET);
    if (ticketGroup.IsActive()) ticketGroup.SetData(ASSET::REBORN_TICKET);
}

void BuffShopBuyPanel::ClickBuyItem() {
    if (IsClosing()) return;
    // The answer may come when this panel is gone, so the callback tests its lease before it calls
    // Next.
    Global::UI::Data().BuffShop().BuyGoodsByAsset(info.ID(), [self = Lease(this)](bool isSuccess) {
        if (self) self->Next(isSuccess);
    });
}

void BuffShopBuyPanel::Next(bool isSuccess) {
    // Drawn again after a failure too, since price or level may have changed meanwhile. This is
    // also where the panel ends when the next level cannot be bought.
    SetData();
    if (isSuccess && info.ID() == App::UI::GameSpeed::TRIPLE_ITEM) VRELManager::shared()->SendEvent("3x_battle");
}

void BuffShopBuyPanel::OnFrame() {
    if (!IsShown()) return;
    if (AddsUp()) SetDesc();
    // The end time alone tells whether the sale changed. Only then are the mark and the prices set
    // again, which spares that work in the other frames.
    if (SaleEnd(info.ID()) == eventEndTime) return;
    SetEventIcon();
    SetCost();
}
