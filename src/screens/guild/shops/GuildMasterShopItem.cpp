/*
 * Shows one offer of the guild's shop and carries its purchase from the tap to the answer. Init
 * sets the picture once and then the figures; RefreshItem can run again at any time after that and
 * leaves the picture alone. A tap opens the info panel, whose buy callback sends the request. The
 * answer goes up to GuildShopGrp, which has the figures redrawn.
 */
#include "screens/guild/shops/GuildMasterShopItem.h"

#include "core/enums/WARE.h"
#include "core/links/Popups.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "net/connection/Ask.h"
#include "screens/common/BoxPurchase.h"
#include "screens/guild/shops/GuildShopGrp.h"
#include "screens/party/HeroFaces.h"
#include "screens/shop/BuyItemInfoPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildMasterShopItem) {
    FIELD(buttonBuy, GOBuyBtn, GOBuyBtnCover, GOBoxPackageBtnGrp, goProductGroups, goBoxPackageGroups, LBTitle);
    FIELD(LBSubTitle, LBBuyCost, LBBuyCostDisabled, LBBuyCountDisabled, LBBuyCount, SPWeaponIcon, SPWeaponShodow,
          SPCharSellIcon);
    FIELD(SPBuyCostIcon, SPBuyCostIconDisabled);
    CLICK(buttonBuy, OnClickBuyBtn);
    CLICK(GOBoxPackageBtnGrp, OnClickBuyBtn);
}

namespace {

using App::Enum::ASSET;
using App::Net::GuildShopBuy;
using Global::Data::Guild;

constexpr char SHOP_ICONS[] = "Atlas/Common/Shop Icon";

}  // namespace

void GuildMasterShopItem::Init(TBL::Data::CArmsShop offer) {
    item = offer;
    SetItem();
    RefreshItem();
}

void GuildMasterShopItem::SetItem() {
    // The values are places in goProductGroups, so their order must match the list.
    enum { HERO_PICTURE, PICTURE };
    const bool isHero = item.Type() == App::Enum::WARE::HERO, isWeapon = item.Type() == App::Enum::WARE::WEAPON;
    Util::ShowOnly(goProductGroups, isHero ? HERO_PICTURE : PICTURE);
    // Everything is hidden first, because the branches below only switch on what they need.
    for (const auto& sprite : goBoxPackageGroups) sprite->GetNode()->SetActive(false);
    for (const auto& sprite : {SPWeaponIcon, SPWeaponShodow}) sprite->GetNode()->SetActive(isWeapon);
    if (isHero) return SPCharSellIcon->SetSprite(SHOP_ICONS, Table::Reader().Character.Find(item.BoxID()).SaleImg());
    isWeapon ? SetCharacterItem() : SetPackageItem();
}

void GuildMasterShopItem::SetPackageItem() {
    const int picture = item.TypeOption();
    // An option outside the list shows no package picture instead of reading past its end.
    if (picture < 0 || picture >= std::ssize(goBoxPackageGroups)) return;
    const Ref<Sprite>& sprite = goBoxPackageGroups[picture];
    sprite->GetNode()->SetActive(true);
    // An offer for one hero shows the face of the hero named by CharCondition; the other options
    // take their icon from the box description.
    if (picture == App::Enum::FOR_ONE_HERO)
        return HeroFaces::ShowLarge(*sprite, HeroFaces::IconOf(item.CharCondition()));
    sprite->SetSprite(SHOP_ICONS, Table::GenData().ArmsBoxDesc[item.BoxID()].IconSprite());
}

void GuildMasterShopItem::SetCharacterItem() {
    // This path is for weapons: BoxID is a key of the Arms table here, while for a hero it is one
    // of the Character table. Both sprites get the same icon and scale, so that they cover each
    // other in shape.
    const auto weapon = Table::Reader().Arms.Find(item.BoxID());
    for (const auto& sprite : {SPWeaponIcon, SPWeaponShodow}) {
        sprite->SetSprite("Atlas/Common/" + weapon.AtlasName(), weapon.ArmIcon());
        sprite->GetNode()->SetLocalScale({weapon.UpgradeIconSize(), weapon.UpgradeIconSize(), 0});
    }
}

void GuildMasterShopItem::RefreshItem() {
    LBTitle->SetText(item.Name());
    LBSubTitle->SetText(Text::Format(Util::UIText("UI_GUILD_MASTER_TEXT_01"), item.DayLimit()));

    const std::string price = BigInteger(BoxPurchase::PriceOf(item)).ToDisplay();
    // The open button and its cover carry the same price and count, so the text stays the same
    // whichever of them shows.
    for (const auto& label : {LBBuyCost, LBBuyCostDisabled}) label->SetText(price);
    for (const auto& icon : {SPBuyCostIcon, SPBuyCostIconDisabled})
        icon->SetSpriteName(Util::GetAssetTypeIconName(static_cast<ASSET>(item.SellType())));

    // With a limit of 5 and 2 already bought, 3 are left and the label is given 3 and 5.
    const int left = item.DayLimit() - Guild().GetGuildShopCount(item.Index());
    for (const auto& label : {LBBuyCount, LBBuyCountDisabled})
        label->SetText(Text::Format(Util::UIText("UI_GUILD_MASTER_TEXT_02"), left, item.DayLimit()));

    GOBuyBtn->SetActive(BuyCheck());
    // The cover is always the opposite of the button, so exactly one of them is switched on.
    GOBuyBtnCover->SetActive(!GOBuyBtn->IsActive());
}

bool GuildMasterShopItem::BuyCheck() const {
    // All three must hold: the rank, the gold and a purchase left today. Gold equal to the price
    // is enough, while a count equal to the limit is not.
    return App::Data::IsOfficer() && Guild().GuildGold()->Value() >= BoxPurchase::PriceOf(item) &&
           Guild().GetGuildShopCount(item.Index()) < item.DayLimit();
}

void GuildMasterShopItem::OnClickBuyBtn() {
    // BuyCheck is not asked here, so the details open for members who cannot buy too. Nothing is
    // sent until the panel calls back.
    Global::UI::Panel().ShowPanel(
        BuyItemInfoPanel::Opening{.item = item, .buy = On(this, &GuildMasterShopItem::OnBuyItem)});
}

void GuildMasterShopItem::OnBuyItem() {
    const auto request = Make<GuildShopBuy::Req>();
    request->idx = item.Index();
    // The request is captured as well, because Take reads it together with the answer.
    const auto take = [self = Lease(this), request](const GuildShopBuy::Ack& ack) {
        App::Data::Take(*request, ack);
        // Runs after Take, so that the redrawn figures include this purchase. The message appears
        // even if the item is gone by then.
        if (self) self->GetNode()->GetAbove<GuildShopGrp>()->SetAsset();
        Global::UI::Panel().ShowPanel(
            Core::MessageOpening{.title = Util::UIText("UI_ETC_279"), .text = Util::UIText("UI_ETC_280")});
    };
    Ask<GuildShopBuy>(request, take, {.covered = true});
}
