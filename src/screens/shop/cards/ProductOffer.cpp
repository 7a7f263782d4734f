/*
 * Turns a billing row into a shop card, its button and its purchase. Face fills the common fields
 * first and then lets the goods type add its own, so those steps may overwrite the icon set
 * before. Button states and sale times come from the sales helpers, while buying and explaining go
 * to ProductSale with the same follow-up action. A running period bonus changes several things at
 * once: note, time text and width.
 */
#include "screens/shop/cards/ProductOffer.h"

#include "core/enums/SALE_PERIOD.h"
#include "core/enums/SALE_TYPE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/time/CUtils.h"
#include "core/time/LocalTime.h"
#include "engine/base/Text.h"
#include "model/rules/Fevers.h"
#include "model/user/User.h"
#include "screens/common/StoreProduct.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/MoneyText.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/FarEnd.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/RewardNames.h"
#include "ui/helpers/Sales.h"

using App::Enum::GOODS_TYPE;
using App::Enum::ShopItemType;
using Global::Data::User;
using TBL::Data::CArmsBox;

namespace {

constexpr int MINUTES_A_DAY = 1440;
constexpr size_t CONTENTS_SHOWN = 5;
constexpr int BOX = 99;  // of the column EventType

// Indexed by SaleType. The empty entries at 0 and 5 mean that no limit is written.
constexpr const char* LIMITS[] = {
    "", "UI_BUY_PACKAGE_02", "UI_BUY_PACKAGE_03", "UI_BUY_PACKAGE_04", "UI_BUY_PACKAGE_05", "", "UI_BUY_PACKAGE_06"};

bool IsMainThing(const CArmsBox& row) {
    return (row.IsMain() == 1 || row.IsMain() == 2) && row.EventType() == BOX;
}

ShopFace::Content SmallThing(const CArmsBox& row) {
    const bool isHeap = row.RewardCountMax() > 1;
    return {Util::GetRewardTypeSmallShopIconName(Util::GetRewardTypeByArmsBoxData(row),
                                                 App::Enum::PlainGrade(row.Rarity()), isHeap),
            "x" + Text::Of(row.RewardCountMax(), "n0")};
}

}  // namespace

ShopFace ProductOffer::Face() const {
    ShopFace face;
    face.title = row.ProductName();
    // A parcel with a main thing replaces this icon later.
    face.icon = Table::GenData().ArmsBoxDesc[row.ArmsBoxID()].IconSprite();
    face.limit = Limit();
    face.time = TimeText();
    // Types 1 and 2 both get a ribbon, but only 2 is praised; the product's own words go before
    // the standard text.
    if (row.SaleIconType() == 1 || row.SaleIconType() == 2) {
        face.isPraised = row.SaleIconType() == 2;
        face.badge = row.SaleString().empty() ? Util::UIText("UI_SHOP_PRAISED") : row.SaleString();
    }
    switch (row.GoodsType()) {
        case +GOODS_TYPE::DIAMONDS: ShowDiamonds(face); break;
        case +GOODS_TYPE::PARCEL: ShowParcel(face); break;
        case +GOODS_TYPE::PERIOD:
        case +GOODS_TYPE::OTHER_PERIOD: ShowPeriod(face); break;
        case +GOODS_TYPE::LANTERN_LEVELS:
            face.amount = Util::UIText("UI_Character_004") + " " + Text::Of(row.GoodsOption(1));
            face.note = row.Description();
            break;
    }
    return face;
}

void ProductOffer::ShowDiamonds(ShopFace& face) const {
    // For "1,180 x2" the card shows 1,180 and, as the doubled amount, 2,360. Without "x2" the
    // description is shown as it stands.
    const int amount = MoneyText::FirstNumber(row.Description());
    const bool isDouble = MoneyText::IsDouble(row.Description());
    face.amount = isDouble ? Text::Of(amount, "n0") : row.Description();
    if (isDouble) face.twice = Text::Of(amount * 2, "n0");
    if (row.SeriesCondition() == 0 && row.SaleString().find("1 + 1") != std::string::npos) face.sale = "1 + 1";
    // Reckoned on the plain amount, not the doubled one. It is empty when the price has no number
    // or the amount is 0, and then the note stays empty.
    const std::string unit = MoneyText::ForHundred(StoreProduct::PriceOf(row).text, amount);
    if (!unit.empty()) face.note = ShopText::Filled("UI_SHOP_UNIT", unit);
}

void ProductOffer::ShowParcel(ShopFace& face) const {
    face.picture = ShopFace::Picture::Parcel;
    face.amount = Table::GenData().ArmsBoxDesc[row.ArmsBoxID()].Name();
    const auto* rows = Table::GenData().ArmBox.GetBox(row.ArmsBoxID());
    // Without a box the card keeps the name and icon of the box description.
    if (!rows) return;
    const auto main = std::ranges::find_if(*rows, IsMainThing);
    if (main != rows->end()) {
        // In a main row the Rarity column serves as the key into ArmsBoxDesc, whereas SmallThing
        // reads it as a grade.
        face.icon = Table::GenData().ArmsBoxDesc[main->Rarity()].IconSprite();
        face.amount = Text::Format("{0} x{1}", Util::GetNameByArmsBoxData(*main), main->RewardCountMax());
    }
    // Only the main row that was found is left out; if there is none, each row may appear, up to
    // five.
    for (auto thing = rows->begin(); thing != rows->end() && face.contents.size() < CONTENTS_SHOWN; ++thing)
        if (thing != main) face.contents.push_back(SmallThing(*thing));
}

void ProductOffer::ShowPeriod(ShopFace& face) const {
    face.picture = ShopFace::Picture::Days;
    // The option holds minutes: 43200 / 1440 gives 30 days.
    face.amount = ShopText::Filled("UI_SHOP_DAYS", Text::Of(row.GoodsOption(0) / MINUTES_A_DAY));
    face.note = Util::UIText(Table::GenData().ArmsBoxDesc[row.ArmsBoxID()].Total());
    face.hasBonus = HasBonus();
    // The bonus note replaces the one above. Its key contains the product id, so each product with
    // a bonus needs a text of its own.
    if (face.hasBonus) face.note = ShopText::Filled(Text::Format("UI_MonthlyVIP_Desc_{0}_1", id), row.ProductName());
}

std::string ProductOffer::Limit() const {
    // The row's own words win over the standard ones, except for NO_LIMIT.
    if (row.SaleType() != App::Enum::SALE_TYPE::NO_LIMIT && !row.SaleString().empty()) return row.SaleString();
    // The range check keeps a SaleType beyond the table from reading outside it.
    const std::string key = row.SaleType() > 0 && row.SaleType() < std::ssize(LIMITS) ? LIMITS[row.SaleType()] : "";
    if (key.empty()) return {};
    const bool countsPurchases = row.SaleType() == App::Enum::SALE_TYPE::DAILY;
    const int each = countsPurchases ? row.ConditionCount() : 1;
    // For daily sales the limit is divided by the count: 10 with a count of 5 allows 2. A count of
    // 0 gives 0 instead of a division by zero.
    return ShopText::Filled(key, Text::Of(each == 0 ? 0 : row.ConditionLimit() / each));
}

// The first case that applies wins: time left for the bonus, then the end of a sale window, then
// the period, either running until a day or the length it would last.
std::string ProductOffer::TimeText() const {
    if (HasBonus())
        return ShopText::Filled(
            "UI_MonthlyVIP_Remain",
            ShopText::TimeLeft(static_cast<double>(App::Data::BonusEnd(id) - Global::Utils().Secs())));
    if (const auto end = LocalTime::TryParse(row.SaleEnd());
        end && row.Saleperiod() == App::Enum::SALE_PERIOD::IN_A_WINDOW && !Util::IsFarEnd(*end))
        return ShopText::Filled("UI_SHOP_UNTIL", Util::DayText(*end));
    if (!IsPeriod()) return {};
    if (const auto end = Util::RunsUntil(row)) return ShopText::Filled("UI_SHOP_RUNS", Util::DayText(*end));
    // Minutes become seconds here; the 64-bit factor keeps the product from overflowing int.
    return ShopText::Filled("UI_SHOP_LASTS", ShopText::Length(int64_t{60} * row.GoodsOption(0)));
}

bool ProductOffer::HasBonus() const {
    return User().IsPeriodBonusActive(id);
}

ShopButton ProductOffer::Button() const {
    // Comes first, so what is already paid can be taken even when the sale period has passed.
    if (Util::IsPaid(row)) return {ShopButton::TAKE, Util::UIText("UI_ETC_091"), {}};
    if (Util::ComesBackNextMonth(row)) return {ShopButton::DONE, Util::UIText("UI_SHOP_NEXT_MONTH"), {}};
    if (!Util::CheckSalePeriod(row)) return {ShopButton::DONE, Util::UIText("UI_PURCHASE_IMPOSSIBLE_TEXT"), {}};
    return {ShopButton::CASH, Util::UIText("UI_ArmShop_004"), StoreProduct::PriceOf(row).text};
}

// Diamonds keep their card, also at the limit of the month. Of all else the list may change, so it is the shop that
// hears of it: the card may be gone by then.
ProductSale::Then ProductOffer::AfterPurchase() const {
    return {.bought = row.GoodsType() == GOODS_TYPE::DIAMONDS ? &ShopPanel::RefreshCards : &ShopPanel::Refresh};
}

void ProductOffer::Press(const Action&) {
    ProductSale::Buy(id, kind, AfterPurchase());
}

Action ProductOffer::Question(const Action&) {
    if (row.GoodsType() == GOODS_TYPE::DIAMONDS) return {};
    // Copies what it needs, so the action does not depend on this card, which a refresh may
    // remove.
    return [id = id, kind = kind, then = AfterPurchase()] { ProductSale::Explain(id, kind, then); };
}

ShopOffer::Width ProductOffer::CardWidth() const {
    // Packs of the kind CharacterWeaponPack are no PackageItem and so keep the normal width.
    if (kind == ShopItemType::PackageItem) return Width::PARCEL;
    return IsPeriod() && HasBonus() ? Width::PAIR : Width::CARD;
}
