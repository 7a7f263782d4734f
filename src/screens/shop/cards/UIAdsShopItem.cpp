/*
 * Fills a card that gives a reward box for watching a video. SetAdsShopItem keeps a copy of the
 * table row and writes the texts that stay the same, ShowThing adds the amounts, and ShowButtons
 * chooses between watching and waiting. ShowButtons then runs again each second, so the wait
 * counts down without the rest being redrawn. A click plays the video, and its callback asks the
 * server to open the box, shows the rewards and refreshes the shop.
 */
#include "screens/shop/cards/UIAdsShopItem.h"

#include "core/time/CUtils.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Purchases.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/common/WatchVideo.h"
#include "screens/shop/ShopPanel.h"
#include "screens/shop/cards/ShopOffer.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/RewardNames.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(UIAdsShopItem) {
    FIELD(labelTitle, labelNote, labelAmount, labelOwned, labelCooltime, labelWait, iconItem, buttonWatch, buttonWait);
    METHOD(OnClickButtonWatch);
    METHOD(ShowButtons);
}

using namespace App::Enum;
using App::Net::OpenAdFreeBox;
using Global::Data::User;

namespace {

// What the player has of it, as the wallet shows it.
std::string Owned(REWARD_TYPE reward) {
    // Tickets come from the dungeon view. FREE_DIAMOND is counted as DIAMOND, and other rewards
    // find the asset that bears the same enum name; without one the answer is "0".
    if (reward == REWARD_TYPE::DUNGEON_TICKET) return Text::Of(Global::UI::Data().Dungeon().ticket());
    const auto asset = reward == REWARD_TYPE::FREE_DIAMOND ? ASSET::DIAMOND : ParseEnum<ASSET>(EnumName(reward));
    return asset ? User().Assets()[*asset]->Value().ToString("n0") : "0";
}

// A box that was not opened yet, or a date that does not parse, gives 0. A moment already past
// gives a negative number, so callers compare with 0.
double SecondsToWait(int idx) {
    const auto opened = User().AdFreeBoxOpenNum().GetOr(idx);
    const auto again = opened ? LocalTime::TryParse(opened->date) : std::nullopt;
    return again ? static_cast<double>(again->Seconds() - Global::Utils().ToLocalTime().Seconds()) : 0;
}

// Boxes 1 to 6 map to zones 5 to 10, so box 3 plays zone 7; other indexes share MOVIE_STONE.
ADS_ZONE ZoneOf(int idx) {
    constexpr int ZONES_BEFORE = 4, LAST_WITH_ITS_OWN = 6;
    return idx >= 1 && idx <= LAST_WITH_ITS_OWN ? static_cast<ADS_ZONE>(ZONES_BEFORE + idx) : ADS_ZONE::MOVIE_STONE;
}

void OpenBox(int idx) {
    const auto take = [idx](const OpenAdFreeBox::Ack& ack) {
        App::Data::TakeFreeBox(idx, ack);
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {ack.rewardList}});
        ShopPanel::Refresh();
    };
    Ask<OpenAdFreeBox>(Make<OpenAdFreeBox::Req>(idx), take, {.busySign = true});
}

}  // namespace

void UIAdsShopItem::SetAdsShopItem(const TBL::Data::CADShop& shown) {
    row = shown;
    labelTitle->SetText(Util::UIText(row.Name()));
    labelNote->SetText(Util::UIText(row.Desc()));
    iconItem->SetSpriteName(row.IconSprite());
    labelCooltime->SetText(row.Cooltime() < 1
                               ? Util::UIText("UI_SHOP_NO_LIMIT")
                               : ShopText::Filled("UI_SHOP_AGAIN_AFTER", ShopText::Length(row.Cooltime())));
    ShowThing();
    ShowButtons();
    CallRepeating("ShowButtons", 1, 1);
}

void UIAdsShopItem::ShowThing() {
    const auto* rows = Table::GenData().ArmBox.GetBox(row.BoxID());
    labelAmount->GetNode()->SetActive(rows);
    labelOwned->GetNode()->SetActive(rows);
    if (!rows) return;
    const auto& thing = rows->front();
    const std::string least = Text::Of(thing.RewardCountMin(), "n0"), most = Text::Of(thing.RewardCountMax(), "n0");
    // Equal bounds of 5 give "x5", while 5 and 10 give "x5 ~ x10".
    labelAmount->SetText(Text::Format(least == most ? "x{0}" : "x{0} ~ x{1}", least, most));
    labelOwned->SetText(Util::UIText("UI_OWN_QUANTITY_TEXT") + ": " + Owned(Util::GetRewardTypeByArmsBoxData(thing)));
}

void UIAdsShopItem::ShowButtons() {
    // Without rows for the box both buttons stay hidden, whatever the wait.
    const bool exists = Table::GenData().ArmBox.GetBox(row.BoxID());
    const double wait = SecondsToWait(row.Index());
    buttonWatch->SetActive(exists && wait <= 0);
    buttonWait->SetActive(exists && wait > 0);
    if (wait > 0) labelWait->SetText(ShopText::TimeLeft(wait));
}

void UIAdsShopItem::OnClickButtonWatch() {
    // The index is copied, since row may have been replaced by the time the film ends.
    WatchVideo(ZoneOf(row.Index()), [idx = row.Index()] { OpenBox(idx); });
}
