/*
 * Presents a row of ArmsShop as a card of the shop. Face gives the texts and the picture, Button
 * the state and the price, Press opens the popup that fits the kind of ware, and Question offers
 * the chances where the content is uncertain. The row is a fixed copy, while the counters of
 * purchases are read from the user at each call. The meaning of BoxID depends on the type: a
 * weapon, a hero or a box.
 */
#include "screens/shop/cards/BoxOffer.h"

#include "core/enums/WARE.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/user/User.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/common/BoxPurchase.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "screens/shop/offers/SingleOfferPanel.h"
#include "screens/weapons/upgrade/SingleWeaponBuyPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RewardNames.h"
#include "ui/helpers/Sales.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

using enum App::Enum::UI_PANEL;
using App::Enum::ShopItemType;
using App::Enum::WARE;
using Global::Data::User;

namespace {

// Values of the column EventType: what is not one certain thing.
constexpr int UNCERTAIN[] = {2, 3, 6, 13, 99};

std::string AmountIn(int box) {
    const auto* rows = Table::GenData().ArmBox.GetBox(box);
    if (!rows || rows->empty()) return {};
    // Falls back to the first row's largest count when the total is 0. An unknown or empty box
    // gives no text at all.
    const int total = Util::CountThingsInBox(box);
    return Text::Format("x{0}", Text::Of(total > 0 ? total : rows->front().RewardCountMax(), "n0"));
}

// What the next one would cost after this one; 0 when it costs the same, or there is none today.
int NextPrice(const TBL::Data::CArmsShop& row) {
    const App::Net::ShopBoxMap& counters = User().ShopBoxMap();
    // The next price is found by trial: a counter with one purchase more goes into a map of its
    // own, and that map is asked for the price. The player's real counters stay untouched.
    const auto after = Make<App::Net::ShopBox>();
    const Ref<App::Net::ShopBox> now = counters.GetOr(row.Index());
    after->idx = row.Index();
    after->count = (now ? now->BuyCount() : 0) + 1;
    // With a limit of 5 and 4 bought, the trial count is 5, so this purchase is the last one today
    // and no next price is shown. A limit of 0 means none.
    if (row.DayLimit() > 0 && after->count >= row.DayLimit()) return 0;
    after->date = Global::Utils().Secs();
    App::Net::ShopBoxMap then;
    then.Set(after);
    const int next = then.GetBuyPrice(row.Index());
    return next > counters.GetBuyPrice(row.Index()) ? next : 0;
}

}  // namespace

ShopFace BoxOffer::Face() const {
    ShopFace face;
    face.title = row.Name();
    face.note = row.Desc();
    ShowPicture(face);
    // For a hero the limit is written as it stands, without today's count beside it.
    if (row.Type() == WARE::HERO) {
        face.limit = ShopText::Filled("UI_BUY_PACKAGE_02", Text::Of(row.DayLimit()));  // who stays for good
    } else if (row.DayLimit() > 0) {
        // There is no counter before the first purchase, which then reads as 0.
        const auto counter = User().ShopBoxMap().GetOr(id);
        face.limit = Text::Format(Util::UIText("UI_SHOP_TODAY"), counter ? counter->BuyCount() : 0, row.DayLimit());
    }
    // The line that other offers use for time warns of the higher price here.
    if (const int next = NextPrice(row)) face.time = ShopText::Filled("UI_SHOP_NEXT_PRICE", Text::Of(next, "n0"));
    return face;
}

void BoxOffer::ShowPicture(ShopFace& face) const {
    if (row.Type() == WARE::WEAPON) {
        const auto weapon = Table::Reader().Arms.Find(row.BoxID());
        face.picture = ShopFace::Picture::Weapon;
        face.atlas = "Atlas/Common/" + weapon.AtlasName();
        face.icon = weapon.ArmIcon();
        face.grade = weapon.Grade();
    } else if (row.Type() == WARE::HERO) {
        face.picture = ShopFace::Picture::Hero;
        face.icon = Table::Reader().Character.Find(row.BoxID()).SaleImg();
    } else {
        face.icon = Table::GenData().ArmsBoxDesc[row.BoxID()].IconSprite();
        face.amount = AmountIn(row.BoxID());
    }
}

ShopButton BoxOffer::Button() const {
    // Goes first, so a hero who is here already shows as done and not as locked or with a price.
    if (IsSoldOut()) return {ShopButton::DONE, Util::UIText("UI_ArmShop_014"), {}};
    if (row.Type() == WARE::HERO && !Util::MayHire(row.BoxID()))
        return {ShopButton::LOCKED, Global::UI::Data().Unit()[row.BoxID()]->Desc().HowToJoin(), {}};
    const int price = BoxPurchase::PriceOf(row);
    // A regular price of 0, the default, is never above the price, so the word stays empty. With
    // 300 against 200 the button mentions the 300.
    const std::string word =
        regularPrice > price ? ShopText::Filled("UI_SHOP_INSTEAD", Text::Of(regularPrice, "n0")) : std::string();
    return ShopButton::At(price, static_cast<App::Enum::ASSET>(row.SellType()), word);
}

void BoxOffer::Press(const Action&) {
    App::UI::Panel& panels = Global::UI::Panel();
    const bool isDuel = kind == ShopItemType::PVPShopItem, isRaid = kind == ShopItemType::PRODUCT_COMMON_BOX;
    if (row.Type() == WARE::WEAPON) return panels.ShowPanel(SingleWeaponBuyPanel::Opening{row});
    // The popup may outlive this offer, so its callback carries a copy of the row and not `this`.
    if (row.Type() == WARE::PARCEL)
        return panels.ShowPanel(App::UI::PackageOpening{.shopItem = id, .buy = [row = row] { BoxPurchase::Buy(row); }});
    // Only the duel and raid shops have a popup for a single certain thing. The same box elsewhere
    // goes on to the general one below.
    if (row.Type() == WARE::BOX && IsSureThing() && (isDuel || isRaid))
        return panels.ShowPanel(isDuel ? PVP_SHOP_SINGLE_INFO_PANEL : RAID_SHOP_SINGLE_INFO_PANEL,
                                {SingleOfferPanel::Opening{row}});
    panels.ShowPanel(BuyItemInfoPanel::Opening{.item = row});
}

Action BoxOffer::Question(const Action&) {
    // An empty action means that there are no chances to show. Otherwise the action holds its own
    // copy of the row, as it runs later.
    if (row.Type() == WARE::WEAPON || row.Type() == WARE::HERO || IsSureThing()) return {};
    return [row = row] {
        Global::UI::Panel().ShowPanel(CommonPercentInfoPanel::Opening{.shopItem = row.Index(), .title = row.Name()});
    };
}

bool BoxOffer::IsSoldOut() const {
    return (row.Type() == WARE::HERO && Util::HasUnit(row.BoxID())) || BoxPurchase::IsSoldOut(row);
}

bool BoxOffer::IsSureThing() const {
    // Any TypeOption but 0 settles it without a look into the box.
    if (row.TypeOption() != 0) return true;
    const auto* rows = Table::GenData().ArmBox.GetBox(row.BoxID());
    // A single row is not enough: its ratio has to be CERTAIN, and its EventType must not be one
    // that stands for something drawn later. A box that is not found counts as uncertain.
    return rows && rows->size() == 1 && rows->front().Ratio() == Table::Ganerate::CERTAIN &&
           !std::ranges::count(UNCERTAIN, rows->front().EventType());
}
