/*
 * Fills the weapon shop half of the popup from the current item and its box description, and
 * guards its buy button. SetArmShopData runs the steps in turn, and they share no results, only
 * the popup's fields. Whether the player can buy is worked out once, when the button is set up,
 * and kept as the visibility of SPDisableCover, which the click handler reads later.
 */
#include "core/enums/WARE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "screens/shop/packages/BuyPackageInfoPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/widgets/ZYUIPartclePlay.h"

namespace {

using App::Enum::ASSET;
using App::Enum::WARE;
using Global::Data::User;

}  // namespace

void BuyPackageInfoPanel::SetArmShopData() {
    GOArmBoxInfoGrp->SetActive(true);
    SetArmBoxInfo();
    SetArmShopIcon();
    SetListInfo();
    SetPartyBonus();
    SetArmShopButton();
    SetParticle();
}

void BuyPackageInfoPanel::SetArmBoxInfo() {
    // The description's name goes before the item's own. With neither row the title is blank.
    labelTitle->SetText(desc ? desc.Name() : item ? item.Name() : "");
    LBSubInfoAB->SetText(desc ? desc.Total() : "");
}

void BuyPackageInfoPanel::SetArmShopIcon() {
    // Hide the four pictures first, so that at most one is shown whichever branch returns, and
    // none without an item.
    for (const Ref<Node>& picture :
         {SPABBoxIcon->GetNode(), SPABWeaponIcon->GetNode(), SPABCharacterIcon, GOABOneCharPackageGrp})
        picture->SetActive(false);
    if (!item) return;
    if (item.Type() == WARE::HERO) return SPABCharacterIcon->SetActive(true);
    // A weapon keeps its own picture even when it is meant for one hero, so the type is tested
    // before the option.
    if (item.Type() != WARE::WEAPON && item.TypeOption() == App::Enum::FOR_ONE_HERO) {
        GOABOneCharPackageGrp->SetActive(true);
        const auto hero = Table::Reader().Character.Find(item.CharCondition());
        return SPABOnePackageIcon->SetSpriteName(hero ? hero.CharacterIcon() : "");
    }
    const Ref<Sprite>& picture = item.Type() == WARE::WEAPON ? SPABWeaponIcon : SPABBoxIcon;
    picture->GetNode()->SetActive(true);
    picture->SetSpriteName(desc ? desc.IconSprite() : "");
}

void BuyPackageInfoPanel::SetListInfo() {
    // Unlike the picture, the text does not set weapons apart: a weapon for one hero is described
    // in words too.
    const bool isText = item && (item.Type() == WARE::HERO || item.TypeOption() == App::Enum::FOR_ONE_HERO);
    GOInfoTextGrp->SetActive(isText);
    // This compares the numeric order of WARE, so a new value placed before PARCEL would show the
    // list as well.
    GOInfoGrp->SetActive(item && !isText && item.Type() <= WARE::PARCEL);
    if (isText) LBInfoTextDesc->SetText(item.Desc());
}

void BuyPackageInfoPanel::SetPartyBonus() {
    const int level = Table::GenData().AccountLv.PartyLv();
    const auto* row = Table::GenData().AccountLv.Find(level);
    // The row may be null, and the format below reads it only where this test has passed. The
    // stored bonus is a fraction: 0.5 is shown as 50%.
    const bool hasBonus = row && row->ArmsboxLv() >= 2 && desc && desc.BoxLvBonus() == 1;
    LBABPartyBonusInfo->SetText(hasBonus ? Text::Format("{0} {1} [B0345F]{2} {3}%[-] {4}", Util::UIText("UI_ETC_001"),
                                                        level, Util::UIText("UI_ETC_109"), row->ArmsboxDesc() * 100,
                                                        Util::UIText("UI_ETC_110"))
                                         : "");
}

bool BuyPackageInfoPanel::CanBuyArms() const {
    if (!item || (buyCheckFunc && !buyCheckFunc())) return false;
    const auto& bought = User().ShopBoxMap();
    const auto record = bought.GetOr(item.Index());
    // A limit of zero or less means no limit, and without a record nothing has been bought yet.
    // With a limit of 3, a count of 3 refuses the next purchase.
    if (item.DayLimit() > 0 && record && record->BuyCount() >= item.DayLimit()) return false;
    // SellType names the currency, and holding exactly the price is enough.
    return App::Data::AmountHeld(static_cast<ASSET>(item.SellType())) >= bought.GetBuyPrice(item.Index());
}

void BuyPackageInfoPanel::SetArmShopButton() {
    GOShopBuyBtnGrp->SetActive(static_cast<bool>(item));
    if (!item) return;
    // The cover is not refreshed anywhere else in these steps, so a change of balance or count
    // needs another call of this method.
    SPDisableCover->SetActive(!CanBuyArms());
    SPArmShopIcon->SetSpriteName(Util::GetAssetTypeIconName(static_cast<ASSET>(item.SellType())));
    LBArmShopValue->SetText(Text::Of(User().ShopBoxMap().GetBuyPrice(item.Index()), "n0"));
}

void BuyPackageInfoPanel::SetParticle() {
    if (effect || !item || item.Type() != WARE::PARCEL) return;
    effect = Make<ZYUIPartclePlay>(GOArmsBoxBuyEff, "Effects/UI/eff_UI_trans");
    // It stays still until OnClickBuyArmsShopBtn plays it.
    effect->Stop();
}

void BuyPackageInfoPanel::OnClickBuyArmsShopBtn() {
    if (SPDisableCover->IsActive()) return;
    if (effect) effect->Play();
    OnClickBuyBtn();
}
