/*
 * Fills the screen of one costume and carries out what the player chooses there: buying it with
 * game currency or real money, putting it on or taking it off. SetData builds a CostumeOffer and
 * hands it to the methods that draw the buttons and the times, so both judge the same moment.
 * Answers to equipping and to real-money purchases end in OnAnswer, which redraws the panel or
 * closes it. Callbacks that outlive a click hold a Lease on the panel and check it before touching
 * it.
 */
#include "screens/heroes/costumes/CostumeInfoPanel.h"

#include "core/enums/USE_PERIOD.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/TableLayout.h"
#include "model/units/Wardrobe.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "platform/manager/VRELManager.h"
#include "screens/common/StoreProduct.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CCharSeal.h"
#include "tables/rows/CCostume_Ability.h"
#include "tables/texts/TimeLeft.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(CostumeInfoPanel) {
    FIELD(btnBuy, btnBuyCash, btnEquip, btnUnEquip, closeBtn, tableTag, btnTable, subTitleSlashObj, sealObj);
    FIELD(useAlarmObj, saleAlarmObj, equipedObj, buttonNoneObj, tableTitle, subTitleTable, imageSeal, costumeImage);
    FIELD(labelCurrency, labelNone, titleLabel, infoLabel, useTimeLabel, saleTimeLabel, statList);
    CLICK(closeBtn, ClickCloseBtn);
    CLICK(btnBuy, ClickBuy);
    CLICK(btnBuyCash, ClickBuyCash);
    CLICK(btnEquip, ClickEquip);
    CLICK(btnUnEquip, ClickUnEquip);
}

namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using App::Net::CostumeBuy;
using Global::Data::User;
using TBL::Data::CCostume;

// The costume's description without its last coloured line, which only the shop needs.
std::string DescriptionOf(CCostume row) {
    constexpr std::string_view COLOUR_ENDS = "[-]";
    std::string text = row.Desc();
    if (!text.ends_with(COLOUR_ENDS)) return text;
    // For "Warm coat", a line break and "[ff0000]Sale[-]", this drops the closing "[-]", so that
    // the last '[' left is the one that opens the colour. The text is cut there, and the line
    // break before it goes as well.
    text.resize(text.size() - COLOUR_ENDS.size());
    std::u32string kept = Text::ToCodePoints(text.substr(0, text.rfind('[')));
    // Removing a whole code point, not a byte, keeps a multi-byte character from being cut in
    // half.
    if (!kept.empty()) kept.pop_back();
    return Text::FromCodePoints(kept);
}

// The profile seal that comes with the costume, or nothing.
std::string SealOf(CCostume row) {
    constexpr int COSTUME_BOUGHT = 9;
    for (const auto [id, goal] : Table::Reader().Achievement) {
        // The first achievement of this type that names the costume's group decides. If no seal
        // asks for that achievement, the search ends with an empty name and later achievements
        // aren't tried.
        if (goal.Type() != COSTUME_BOUGHT || goal.Type2() != row.CostumeGID()) continue;
        for (const auto [key, seal] : Table::Reader().CharSeal)
            if (seal.ReqDataID() == goal.ID()) return seal.Icon();
        return {};
    }
    return {};
}

}  // namespace

CCostume CostumeInfoPanel::Row() const {
    return Table::Reader().Costume[costumeIdx];
}

// The index must be stored before SetData, since Row looks the costume up by it.
void CostumeInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const Opening& opening = data.Get<Opening>(0);
    costumeIdx = opening.costume;
    buttonAction = opening.onBought;
    SetData();
}

// The tables are placed once more when the opening animation has ended, in addition to the pass
// that SetData made.
void CostumeInfoPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    LayOut();
}

// Each redraw makes a new offer, because time, ownership and purchases may have changed since the
// last one. The layout comes last, after the texts and the visible buttons have been settled.
void CostumeInfoPanel::SetData() {
    const CostumeOffer offer(Row());
    SetInfo();
    SetButtons(offer);
    SetUseTimeDesc(offer);
    LayOut();
}

void CostumeInfoPanel::LayOut() {
    for (const auto& table : {tableTag, tableTitle, subTitleTable}) table->Reposition();
    btnTable->Reposition();
}

void CostumeInfoPanel::SetInfo() {
    const CCostume row = Row();
    titleLabel->SetText(Costumes::TitleOf(row));
    infoLabel->SetText(DescriptionOf(row));
    HeroFaces::ShowCommon(*costumeImage, row.CharacterIcon());

    const auto abilities = App::UI::Data::GetCostumeAbilitys(row.CostumeGID());
    // The number of lines is fixed by statList. With 2 abilities and 3 lines, the third shows an
    // empty name and "-"; abilities beyond the last line are not shown.
    for (size_t i = 0; i < statList.size(); ++i) {
        if (i < abilities.size())
            statList[i]->Set(static_cast<STAT_TARGET>(abilities[i].Target()), static_cast<STATS>(abilities[i].Type()),
                             abilities[i].Parameter(), App::UI::STATS_UNIT_TYPE::WEAPON);
        else
            statList[i]->Set("", "-");
    }
    const std::string seal = SealOf(row);
    sealObj->SetActive(!seal.empty());
    imageSeal->SetSpriteName(seal);
}

void CostumeInfoPanel::SetButtons(const CostumeOffer& offer) {
    using enum UIButtonSet::ButtonState;
    using State = CostumeOffer::State;
    const CCostume row = Row();
    // A costume that is paid for but not yet claimed counts as for sale here, so it doesn't fall
    // under the text for costumes that cannot be had.
    const bool isForSale = offer.state == State::FOR_SALE || offer.state == State::PAID;
    // The ID is compared with 0 before the Billing table is read, as 0 means that the costume has
    // no product.
    const bool isForMoney =
        isForSale && row.BillingID() != 0 && Util::CheckSalePeriod(Table::Reader().Billing[row.BillingID()]);
    btnEquip->SetActive(offer.state == State::OWNED);
    btnUnEquip->SetActive(offer.state == State::WORN);
    equipedObj->SetActive(offer.state == State::WORN);
    buttonNoneObj->SetActive(!isForSale && !offer.IsOwned());
    labelNone->SetKey(offer.Obstacle());
    btnBuyCash->GetNode()->SetActive(isForMoney);
    // A price of 0 together with a product leaves only the real-money button. A price of 300 with
    // a product can show both, and without a product this button stays even at price 0.
    btnBuy->GetNode()->SetActive(isForSale && !(row.Price() == 0 && row.BillingID() != 0));

    const auto currency = static_cast<App::Enum::ASSET>(row.PriceType());
    btnBuy->SetData(User().Assets()[currency]->CheckCost(row.Price()) ? Enabled : Disabled, Text::Of(row.Price()), {},
                    Util::GetAssetTypeIconName(currency));
    if (isForMoney) SetCashBtn();
}

// Draws the price as it is known now and also gives CheckStore a callback that draws it again. The
// lease turns that callback into nothing once the panel is gone.
void CostumeInfoPanel::SetCashBtn() {
    StoreProduct::CheckStore([self = Lease(this)] {
        if (self) self->SetCashBtn();
    });
    const StoreProduct::Price price = StoreProduct::PriceOf(Table::Reader().Billing[Row().BillingID()]);
    labelCurrency->SetText(Text::Trim(price.sign));
    btnBuyCash->SetData(UIButtonSet::ButtonState::Enabled, price.number);
}

// Writes two texts: how long the costume can be worn, and how long it is sold. An owned costume
// has no sale text.
void CostumeInfoPanel::SetUseTimeDesc(const CostumeOffer& offer) {
    using enum App::Enum::USE_PERIOD;
    constexpr int LARGEST_UNIT = 2;
    const CCostume row = Row();
    std::string use;
    switch (static_cast<App::Enum::USE_PERIOD>(row.UseperiodType())) {
        case FOR_GOOD: use = Util::UIText("UI_Costume_06"); break;
        case FOR_DAYS:
            // An owner sees the days that remain; anyone else sees the length of use the costume
            // would give, reckoned from 0.
            use = offer.IsOwned() ? User().CostumeMap().GetRemainDay(costumeIdx)
                                  : Util::ConvertSecToTimeTypeString(App::Data::EndOfUse(row, 0), LARGEST_UNIT);
            break;
        case UNTIL_A_DATE:
            // A date that cannot be parsed falls back to a default LocalTime, so the label still
            // gets a text.
            use = LocalTime::TryParse(row.UseperiodOpt()).value_or(LocalTime()).ToString("yyyy-MM-dd HH:mm") + " " +
                  Util::UIText("UI_ETC_210");
            break;
    }
    const bool isLimited = row.UseperiodType() != FOR_GOOD;
    const std::string sale = offer.IsOwned() ? "" : Costumes::SaleTextOf(row);
    useTimeLabel->SetText(isLimited ? Util::UIText("UI_Costume_02") + " : " + use : use);
    saleTimeLabel->SetText(sale);
    useAlarmObj->SetActive(isLimited);
    // The alarm needs a real deadline. SaleTextOf can give "UI_Costume_07" even for a costume with
    // a window, when its end is very far off, so the text is compared too.
    saleAlarmObj->SetActive(!sale.empty() && offer.hasWindow && sale != Util::UIText("UI_Costume_07"));
    subTitleSlashObj->SetActive(!use.empty() && !sale.empty());
}

// Buys with game currency. The answer is taken into the user's data before anything redraws, and
// the opener's action is copied into the callback, so it runs even if the panel has been closed
// meanwhile. A refusal shows the error and closes the panel.
void CostumeInfoPanel::ClickBuy() {
    const auto take = [self = Lease(this), then = buttonAction](const CostumeBuy::Ack& ack) {
        App::Data::Take(ack);
        Costumes::Refresh();
        if (then) then();
        if (self) self->SetData();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        App::Data::ShowErrorPopup(result);
        Costumes::Refresh();
        if (self) self->OnAnswer(false);
    };
    Ask<CostumeBuy>(Make<CostumeBuy::Req>(costumeIdx), take, refused, {.covered = true});
}

void CostumeInfoPanel::ClickBuyCash() {
    const int product = Row().BillingID();
    // The sale may have ended since the button was drawn, so the period is checked again; if it's
    // over, the costume panels are refreshed and no purchase starts.
    if (!Util::CheckSalePeriod(Table::Reader().Billing[product])) return Global::UI::Panel().RefreshCostumePanelInfo();
    Costumes::BuyForMoney(product, On(this, &CostumeInfoPanel::OnAnswer));
}

void CostumeInfoPanel::ClickEquip() {
    ChangeClothes(true);
}

void CostumeInfoPanel::ClickUnEquip() {
    ChangeClothes(false);
}

void CostumeInfoPanel::ChangeClothes(bool on) {
    Costumes::Wear(Row(), on, asking, [self = Lease(this)](bool done) {
        if (self) self->OnAnswer(done);
    });
}

// Success redraws the panel with a new offer, for instance turning the equip button into the
// unequip one; failure closes it.
void CostumeInfoPanel::OnAnswer(bool done) {
    if (done)
        SetData();
    else
        EndPanel();
}
