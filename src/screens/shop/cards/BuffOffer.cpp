/*
 * Presents a buff of the Shop table as a card of the shop. Face gathers the texts, Button decides
 * what the player can do now, and Press does it: it opens a popup for diamonds, or starts a film
 * and calls `changed` when the answer comes. Level, price and waiting time come from the shared
 * BuffShop view through Item() at each call. The sleep item has branches of its own in all three,
 * since it is not bought by level or price here.
 */
#include "screens/shop/cards/BuffOffer.h"

#include "core/enums/SHOP_BUFF.h"
#include "core/enums/SHOP_EVENT.h"
#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "model/rules/ShopTime.h"
#include "model/rules/SleepWatch.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/shop/buffs/BuffShopBuyPanel.h"
#include "screens/shop/buffs/BuffTerms.h"
#include "screens/sleep/GoodnightShopPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/views/BuffShopMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"

using enum App::Enum::UI_PANEL;
using App::Enum::SHOP_BUFF;
using App::UI::BuffShop;
using Global::Data::User;

namespace {

constexpr int FOR_A_FILM = 3;  // of the column BuyingCash

// Seconds for which what was bought still works.
double EffectLeft(const BuffShop& item) {
    // An item that was never bought has no record to read a time from.
    if (!item.BuffShopItem()) return 0;
    // AUTO_LEVEL_UP takes its time from the purchase record, the other types from TTL.
    return item.Info().Type() == SHOP_BUFF::AUTO_LEVEL_UP ? App::ShopTime::SecondsLeft(*item.BuffShopItem())
                                                          : item.TTL();
}

}  // namespace

const BuffShop& BuffOffer::Item() const {
    return *Global::UI::Data().BuffShop()[id];
}

ShopFace BuffOffer::Face() const {
    const BuffShop& item = Item();
    const auto row = item.Info();
    ShopFace face;
    face.icon = row.IconName();
    if (id == GOOD_NIGHT) {
        face.title = Util::UIText("UI_SLEEPMODE_SHOPITEM_TITLE_TEXT");
        face.note = Util::UIText("UI_SLEEPMODE_SHOPITEM_TIME_TEXT");
        face.limit = Util::UIText("UI_SLEEP_SLEEPABLE_TIME");
        // The rest of the sleep comes in minutes and TimeLeft takes seconds, so 90 becomes 5400.
        face.time = ShopText::TimeLeft(App::Game::SleepMinutesLeft() * 60.0);
        return face;
    }
    face.title = row.Name();
    face.note = BuffTerms::EffectText(item);
    face.amount = BuffTerms::LevelText(item);
    if (row.HasIconarrowcolor() && !row.Iconarrowcolor().empty())
        face.arrow = {Util::ConvertColor(row.Iconarrowcolor()), row.Iconarrowdirection() == 1};
    // Both this and the next line write the limit. For a buff with a cool-down and a highest
    // level, the level is what remains.
    if (row.Cooltime() > 0) face.limit = ShopText::Filled("UI_SHOP_AGAIN_AFTER", ShopText::Length(row.Cooltime()));
    if (row.MaxLevel() > 0) face.limit = Text::Format(Util::UIText("UI_SHOP_LEVEL_OF"), item.Level(), row.MaxLevel());
    face.time = TimeText();
    if (const auto events = Global::Events())
        if (const auto sale = events->GetEvent(App::Enum::SHOP_EVENT::GOODS, id)) face.sale = sale.ShopMessage();
    return face;
}

std::string BuffOffer::TimeText() const {
    const auto row = Item().Info();
    const auto events = Global::Events();
    const int64_t saleEnd = events ? events->GetEventEndTime(App::Enum::SHOP_EVENT::GOODS, id) : 0;
    // One line has room for one time, and the first that applies is shown: the end of a sale, what
    // is left of the effect, how long a purchase lasts, or that it is for good. A sale thus hides
    // the time left of a running buff.
    if (saleEnd > 0)
        return ShopText::Filled("UI_SHOP_SALE_ENDS",
                                ShopText::TimeLeft(static_cast<double>(saleEnd - Global::Utils().Secs())));
    if (const double left = EffectLeft(Item()); left > 0)
        return ShopText::Filled("UI_REMAIN_OBJECT_TEXT", ShopText::TimeLeft(left));
    if (row.Lifetime() > 0) return ShopText::Filled("UI_SHOP_LASTS", ShopText::Length(row.Lifetime()));
    // CHAR_LVL_UP is left out although it may have a highest level, so its line stays empty.
    const bool isForGood = row.MaxLevel() > 0 && row.Type() != SHOP_BUFF::CHAR_LVL_UP;
    return isForGood ? Util::UIText("UI_SHOP_FOR_GOOD") : "";
}

ShopButton BuffOffer::Button() const {
    const BuffShop& item = Item();
    const auto row = item.Info();
    const bool isFilm = row.BuyingCash() == FOR_A_FILM, isLevelled = BuffTerms::GrowsByLevels(row);
    const auto opensAt = [](int level) {
        return ShopButton{ShopButton::LOCKED, ShopText::Filled("UI_PARTY_LV_NEED_TEXT", Text::Of(level)), {}};
    };
    // The order of these tests decides which obstacle the player reads. The party's level goes
    // first and locks the sleep item too.
    if (User().PartyLv() < row.ReqTeamLv()) return opensAt(row.ReqTeamLv());
    if (id == GOOD_NIGHT) return {ShopButton::SLEEP, Util::UIText("UI_SLEEPMODE_SHOPITEM_BUTTON_TEXT"), {}};
    if (BuffTerms::IsAtHighestLevel(item)) return {ShopButton::DONE, Util::UIText("UI_ETC_048"), {}};
    // Films are free of this rule, and so are buffs that do not grow by levels. At item level 20
    // with a factor of 2, the button names party level 11.
    if (!isFilm && isLevelled && BuffTerms::WaitsForParty(item)) return opensAt(BuffTerms::PartyLevelForNext(item));
    if (isFilm && row.Type() == SHOP_BUFF::TIME_SCALE_UP && Global::UI::Data().GameSpeed().IsPeriodSpd())
        return {ShopButton::DONE, Util::UIText("UI_PURCHASE_IMPOSSIBLE_TEXT"), {}};
    // Applies to films and diamonds alike, so it has to come before the film's button, which would
    // otherwise be offered during a cool-down.
    if (const double wait = BuffTerms::WaitLeft(item); wait > 0)
        return {ShopButton::WAIT, Util::UIText("UI_SHOP_AGAIN_IN"), ShopText::TimeLeft(wait)};
    if (isFilm) return {ShopButton::FILM, Util::UIText("UI_ADS_VIEW_TEXT"), {}};

    const int price = item.GetPrice(), regular = item.GetPrice(true);
    std::string word;
    if (isLevelled && item.Level() > 0) word = Util::UIText("UI_UPGRADE_TEXT");
    // Comes second on purpose of the order: in a sale the regular price takes the place of the
    // word for an upgrade.
    if (price < regular) word = ShopText::Filled("UI_SHOP_INSTEAD", Text::Of(regular, "n0"));
    return ShopButton::At(price, App::Enum::ASSET::DIAMOND, word);
}

void BuffOffer::Press(const Action& changed) {
    App::UI::Panel& panels = Global::UI::Panel();
    if (id == GOOD_NIGHT) {
        const int needed = Table::ConstInt("SleepMode_MaxStage_Limit");
        // The deepest stage reached has to be at least the number in the table; below it, an error
        // names that number.
        if (User().MaxLv() >= needed) return panels.ShowPanel(GoodnightShopPanel::Opening{User().CurrentMapID()});
        return panels.ShowError(ShopText::Filled("UI_SLEEPMODE_MAX_STAGE_LACK", Text::Of(needed)));
    }
    const auto row = Item().Info();
    // The popup gets the row and looks up level and price itself.
    if (row.BuyingCash() != FOR_A_FILM) return panels.ShowPanel(BuffShopBuyPanel::Opening{row});
    // `changed` runs whether or not the film brought the buff, so the card is brought up to date
    // in both cases. It is captured by copy, because the answer can come after Press has returned.
    Global::UI::Data().BuffShop().BuyGoodByAD(id, [changed](bool) { changed(); });
}
