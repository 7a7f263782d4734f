/*
 * Offers one golden bell for diamonds or for the guild's gold. Init takes the bell's row and its
 * table entry from the opening, then shows the reward and decides which ways to pay are open. Both
 * buttons end in Buy, which sends the same request with a different currency. Its answer makes the
 * row ring on success, and closes the panel in either case.
 */
#include "screens/guild/season/GoldenBuyPanel.h"

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/GuildUtil.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/guild/GuildPanel.h"
#include "screens/guild/season/GoldenBellItem.h"
#include "screens/guild/season/SeasonWeapon.h"
#include "ui/panels/Panel.h"

DESCRIBE(GoldenBuyPanel) {
    FIELD(GOCloseBtn, GOBuyDiaBtnGrp, GOBuyGuildGoldBtnGrp, GODiaBtnDisCover, GOGuildGoldDisCover, LBTitle);
    FIELD(LBRewardLabel, LBGoldenBellInfo, LBDiaCost, LBGuildGoldCost, SPBellIcon, SPRewardIcon, rewardGround);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOBuyDiaBtnGrp, ClickBuyBtn);
    CLICK(GOBuyGuildGoldBtnGrp, ClickBuyGuildGoldBtn);
    CLICK(GODiaBtnDisCover, OnClickAssetPlusBtn);
}

using App::Enum::ASSET;

void GoldenBuyPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    // The row that opened the panel, kept so that it can ring once the bell is paid for.
    parent = opening.bell;
    item = opening.row;
    LBTitle->SetText(item.ItemName());
    SPBellIcon->SetSpriteName(item.Icon());
    SetGoldenBellInfo();
    SetBuyBtn();
}

void GoldenBuyPanel::SetGoldenBellInfo() {
    const SeasonWeapon reward = SeasonWeapon::In(item);
    // Without a reward its icon, ground and texts stay untouched.
    if (reward.count == 0) return;
    SPRewardIcon->SetSpriteName(reward.Icon());
    rewardGround->tint = reward.Ground();
    LBRewardLabel->SetText(Text::Of(reward.count));
    LBGoldenBellInfo->SetText(reward.Words() + SeasonWeapon::Besides(item));
}

// One bell for diamonds a season and member. Those who lead the guild may ring the others with its gold.
void GoldenBuyPanel::SetBuyBtn() {
    GOBuyDiaBtnGrp->SetActive(!GuildUtil::HasRungForDiamonds());
    // At a price of 100 the cover shows with 99 diamonds and not with 100. A click on it leads to
    // the shop instead of buying.
    GODiaBtnDisCover->SetActive(Global::Data::User().Assets()[ASSET::DIAMOND]->Value() < item.Price());
    for (const auto& label : LBDiaCost) label->SetText(Text::Of(item.Price(), "n0"));

    GOBuyGuildGoldBtnGrp->SetActive(App::Data::IsOfficer());
    // The cost is compared with the guild's gold, not with the player's own assets. Here the cover
    // has no click of its own.
    GOGuildGoldDisCover->SetActive(Global::Data::Guild().GuildGold()->Value() < item.GuildGoldPrice());
    for (const auto& label : LBGuildGoldCost) label->SetText(BigInteger(item.GuildGoldPrice()).ToDisplay());
}

void GoldenBuyPanel::ClickBuyBtn() {
    Buy(ASSET::DIAMOND);
}

void GoldenBuyPanel::ClickBuyGuildGoldBtn() {
    Buy(ASSET::GUILD_GOLD);
}

void GoldenBuyPanel::Buy(ASSET money) {
    // The bell is captured apart from the panel, so that it still rings if the panel is closed
    // before the answer.
    const auto answered = [self = Lease(this), bell = parent](const std::exception* error, const auto&) {
        if (error) App::Data::ShowErrorPopup(error->what());
        if (!error && bell) bell->InitGoldenbell();
        // Done after an error too, so the hub shows the present assets. If the hub is not open,
        // this is skipped.
        if (auto* hub = Global::UI::Panel().As<GuildPanel>(UI_PANEL::GUILD_PANEL)) hub->SetAsset();
        // Comes last and also after an error; to try again the player opens the panel anew.
        if (self) self->EndPanel();
    };
    Global::Data::Guild().GoldenBell(item.ItemID(), static_cast<int>(money), answered);
}

void GoldenBuyPanel::OnClickAssetPlusBtn() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}
