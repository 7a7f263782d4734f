/*
 * Joins two calendar events into one wide card whose halves are box offers of their own. The pair
 * itself has no button; it adds the shared title, limit and remaining time.
 */
#include "screens/shop/cards/PairOffer.h"

#include "core/time/CUtils.h"
#include "model/user/User.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using App::Enum::ShopItemType;

namespace {

Ref<BoxOffer> HalfOf(const App::Net::EventItem& event) {
    // The event's subItem is the key of the ArmsShop row, which must exist, and subValue is handed
    // on to the box.
    return Make<BoxOffer>(Table::Reader().ArmsShop[event.subItem], ShopItemType::ArmBoxItem, event.subValue);
}

int LeftToday(const BoxOffer& half) {
    const auto counter = Global::Data::User().ShopBoxMap().GetOr(half.id);
    // No counter for this box means none bought yet.
    return half.row.DayLimit() - (counter ? counter->BuyCount() : 0);
}

}  // namespace

// The id and the end come from the first event alone.
PairOffer::PairOffer(const App::Net::EventItem& first, const App::Net::EventItem& second)
    : ShopOffer(ShopItemType::PRODUCT_DOUBLE_ITEM, first.subItem),
      left(HalfOf(first)),
      right(HalfOf(second)),
      eventEnd(first.end) {}

ShopFace PairOffer::Face() const {
    ShopFace face;
    face.title = Util::UIText("UI_SHOP_SALE");
    // The half with fewer left today speaks for both; on a tie it is the left one.
    face.limit = (LeftToday(*left) <= LeftToday(*right) ? left : right)->Face().limit;
    face.time = ShopText::Filled("UI_REMAIN_OBJECT_TEXT",
                                 ShopText::TimeLeft(static_cast<double>(eventEnd - Global::Utils().Secs())));
    return face;
}

Action PairOffer::Question(const Action&) {
    return [id = left->id] {
        using Chances = CommonPercentInfoPanel;
        Global::UI::Panel().ShowPanel(Chances::Opening{.type = Chances::RATE_INFO_TYPE::SEQUENTIAL_PROBABILITY,
                                                       .shopItem = id,
                                                       .title = Util::UIText("UI_SHOP_SALE")});
    };
}

bool PairOffer::IsOver() const {
    // The end second itself already counts as over.
    return eventEnd <= Global::Utils().Secs();
}
