/*
 * Decides which buttons and notices stand below a weapon and carries out their clicks. Init()
 * switches every choice off, then turns on what the panel's mode and the weapon's state call for,
 * so it can be run again after any change. Shop offers are read from the panel above, which has to
 * look up its item before it calls Init(). Clicks on level-up and shop purchases are handed to
 * that panel, while hot deals and transcendence are sent from here and reported back to it. Those
 * answers refresh the weapon elsewhere first and touch the panel only if it still exists.
 */
#include "screens/weapons/upgrade/WeaponUpPanelButtonGroup.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Progress.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "screens/weapons/forge/WeaponMythicGetDustsPanel.h"
#include "screens/weapons/transcendence/WeaponTransPanel.h"
#include "screens/weapons/upgrade/WeaponOffer.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsTranscendence.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/HotDeal.h"
#include "ui/views/UIWeapon.h"
#include "ui/widgets/ButtonAnimationControl.h"

DESCRIBE(WeaponUpPanelButtonGroup) {
    FIELD(lackButtonGroup, enchantButtonGroup, maxLevelButtonGroup, fullUpgradeButtonGroup);
    FIELD(buyButtonGroup, buyButtonDisabledGroup, buttonEnchant, buttonBuyWeapon, buttonTrans, buttonTransAble);
    FIELD(buttonTransDisable, buttonSalvage, buttonMultiSalvage, upIconObj, fullProgressObj, lackProgressBar);
    FIELD(labelProgress, labelFullProgress, labelLack, labelCost, labelEnchantCost, labelMaxLevel, labelPrice);
    FIELD(labelBuyDisabled, labelTransPrice, labelTransDisablePrice, tableButtons, iconBuyAsset, iconBuyDisabledAsset);
    FIELD(labelTransLack, iconTransPrice, iconTransDisablePrice, iconStoneLack, iconStoneEnchant);
    CLICK(buttonEnchant, OnClickButtonEnchant);
    CLICK(buttonBuyWeapon, OnClickButtonBuyWeapon);
    CLICK(buttonSalvage, OnClickButtonSalvage);
    CLICK(buttonMultiSalvage, OnClickButtonMultiSalvage);
    CLICK(buttonTransAble, OnClickButtonTrans);
}

using enum App::Enum::UI_PANEL;
using App::Enum::ASSET;
using App::Enum::WeaponEnhanceState;
using Global::Data::User;

namespace {

using PanelType = WeaponUpPanel::PanelType;

constexpr char SOLD_OUT[] = "UI_ArmShop_014";

std::string PriceText(int price) {
    return Text::Of(price, "N0");
}

}  // namespace

Ref<WeaponUpPanel> WeaponUpPanelButtonGroup::Screen() const {
    // Looked up through the node tree at each call instead of being stored, so the group has to
    // sit somewhere under the panel.
    return GetNode()->GetAbove<WeaponUpPanel>();
}

void WeaponUpPanelButtonGroup::Init(int weaponIdx, int type, bool isTranscended) {
    // An unknown weapon leaves the group as it was, with the old index still in place.
    if (!Table::Reader().Arms.Contains(weaponIdx)) return;
    weaponIndex = weaponIdx;
    weaponUpPanelType = type;
    isCompleteWeaponTranscendence = isTranscended;

    // The cases below mostly switch things on, so a button left from the former weapon or mode
    // would stay beside the new ones.
    for (const auto& group : {lackButtonGroup, enchantButtonGroup, maxLevelButtonGroup, fullUpgradeButtonGroup,
                              buyButtonGroup, buyButtonDisabledGroup, buttonTrans, buttonMultiSalvage})
        group->SetActive(false);
    // CanSalvage() reads the index and mode from the fields, which is why they are stored above.
    buttonSalvage->SetActive(CanSalvage());

    const WeaponLook look(weaponIdx, App::UI::WeaponPlace::UPGRADE);
    ShowCopies(look);
    switch (static_cast<PanelType>(type)) {
        case PanelType::WeaponInfo: break;
        case PanelType::HotDeal: ShowHotDeal(); break;
        case PanelType::EventShop:
        case PanelType::CommonShop: ShowShopOffer(); break;
        case PanelType::WeaponTranscendence:
            // A weapon the player does not own has no step to take, so it falls through to the
            // level-up view.
            if (look.owned) {
                ShowTranscendence(look);
                break;
            }
            [[fallthrough]];
        default: ShowLevelUp(look);
    }
    tableButtons->Reposition();
}

// At the level cap the bar has no next level to fill towards, so the bare number of copies takes
// its place.
void WeaponUpPanelButtonGroup::ShowCopies(const WeaponLook& look) {
    const bool atCap = look.state == WeaponEnhanceState::MaxLevel;
    fullProgressObj->SetActive(atCap);
    labelFullProgress->SetText(Text::Of(look.count));
    lackProgressBar->GetNode()->SetActive(!atCap);
    lackProgressBar->SetValue(look.bar);
    labelProgress->SetText(look.progress);
    upIconObj->SetActive(look.isRipe);
}

void WeaponUpPanelButtonGroup::ShowLevelUp(const WeaponLook& look) {
    // A battle pet's part is levelled with another kind of stone than a hero's weapon.
    const bool isPart = Table::Reader().Arms[weaponIndex].Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    const std::string stone = Util::GetAssetTypeCommonIconName(isPart ? ASSET::CAVE_STONE : ASSET::STONE);
    iconStoneEnchant->SetSpriteName(stone);
    iconStoneLack->SetSpriteName(stone);
    // Both labels get the cost, because the state read below decides which group is seen.
    labelEnchantCost->SetText(PriceText(look.cost));
    labelCost->SetText(PriceText(look.cost));

    const bool ready = look.state == WeaponEnhanceState::Enable;
    enchantButtonGroup->SetActive(ready);
    using enum ButtonAnimationControl::ButtonAnimationState;
    if (const auto shine = enchantButtonGroup->Get<ButtonAnimationControl>())
        shine->SetAnimationState(ready ? NOTIFIED : NORMAL);
    lackButtonGroup->SetActive(look.showsLack);
    labelLack->SetKey(look.lack);

    fullUpgradeButtonGroup->SetActive(look.isFinished);
    // The level cap is reached but the weapon is not finished: a further transcendence would raise
    // the cap, and the notice says so.
    if (look.state == WeaponEnhanceState::MaxLevel && !look.isFinished) ShowNotice("UI_TRANSCENDENCE_POSSIBLE_TEXT");
    // Too few copies, but the shop sells this weapon: its offer then appears within the level-up
    // view.
    if (look.state == WeaponEnhanceState::LackOfWeaponAndSale) ShowShopOffer();
}

void WeaponUpPanelButtonGroup::ShowTranscendence(const WeaponLook& look) {
    const auto row = Table::Reader().ArmsTranscendence.Find(Table::Reader().Arms[weaponIndex].Grade());
    // Prices are indexed by steps done: after 2 steps, Price(2) is that of the third. With 5
    // prices, a weapon at step 5 has none left. A step just made also ends here, so the result can
    // be seen without a new offer.
    if (isCompleteWeaponTranscendence || !row || look.step >= row.PriceLength()) return;
    const auto money = static_cast<ASSET>(row.PriceType());
    const int price = row.Price(look.step);
    // What is still missing, in big numbers because the stock may exceed an int: price 300 with
    // 120 owned gives 180, with 500 owned -200, which means affordable.
    const BigInteger lack = BigInteger(price) - User().Assets()[money]->Value();
    const bool isAffordable = lack <= 0;

    buttonTrans->SetActive(true);
    buttonTransAble->SetActive(isAffordable);
    buttonTransDisable->SetActive(!isAffordable);
    labelTransLack->SetText(Text::Format(Util::UIText("UI_SHOP_MORE"), lack.ToString("n0")));
    for (const auto& label : {labelTransPrice, labelTransDisablePrice}) label->SetText(PriceText(price));
    for (const auto& icon : {iconTransPrice, iconTransDisablePrice})
        icon->SetSpriteName(Util::GetAssetTypeCommonIconName(money));
}

// Needs a deal in the user data, since it is read without a check. The price is in diamonds.
void WeaponUpPanelButtonGroup::ShowHotDeal() {
    const App::UI::HotDeal& offer = Global::UI::Data().HotDeal();
    const App::Net::HotDeal& deal = *User().HotDeal();
    const bool isSoldOut = deal.Buy() >= deal.Count();
    ShowBuying({ASSET::DIAMOND, offer.GetPrice()}, !isSoldOut && offer.isCanBuy(), !offer.isCanBuy());
    if (isSoldOut) ShowNotice(SOLD_OUT);
}

void WeaponUpPanelButtonGroup::ShowShopOffer() {
    const WeaponOffer offer(Screen()->Item());
    if (!offer) return;
    // For an existing offer exactly one of three things shows: the buy button, the greyed one when
    // money is short, or the sold-out notice, which wins over a lack of money.
    ShowBuying({offer.money, offer.price}, offer.CanBuy(), !offer.isSoldOut && !offer.isAffordable);
    if (offer.isSoldOut) ShowNotice(SOLD_OUT);
}

void WeaponUpPanelButtonGroup::ShowBuying(Price price, bool canBuy, bool lacksMoney) {
    buyButtonGroup->SetActive(canBuy);
    buyButtonDisabledGroup->SetActive(lacksMoney);
    // Both versions of the button carry the price, so it can be read even when it cannot be paid.
    for (const auto& label : {labelPrice, labelBuyDisabled}) label->SetText(PriceText(price.amount));
    for (const auto& icon : {iconBuyAsset, iconBuyDisabledAsset})
        icon->SetSpriteName(Util::GetAssetTypeIconName(price.money));
}

// The sold-out and transcendence notices share this one group and label, so a later call replaces
// the text of an earlier one.
void WeaponUpPanelButtonGroup::ShowNotice(const char* key) {
    maxLevelButtonGroup->SetActive(true);
    labelMaxLevel->SetKey(key);
}

bool WeaponUpPanelButtonGroup::CanSalvage() const {
    using enum App::Enum::WEAPON_GRADE;
    const auto row = Table::Reader().Arms[weaponIndex];
    // Salvage is offered in the upgrade mode alone, from a set party level on, for grades outside
    // the three named here, and only if mythic data exists for the weapon's type shifted by
    // HEROES_FROM.
    return static_cast<PanelType>(weaponUpPanelType) == PanelType::WeaponUpgrade &&
           User().PartyLv() >= Table::ConstInt("MythArms_ReqTeamLv") && row.Grade() != Holy &&
           row.Grade() != Treasure && row.Grade() != Mythic &&
           MythicWeaponUtil::IsExsistMythicWeaponData(row.Type() + MythicWeaponUtil::HEROES_FROM);
}

void WeaponUpPanelButtonGroup::OnClickButtonEnchant() {
    Screen()->EnhanceWeapon();
}

void WeaponUpPanelButtonGroup::OnClickButtonBuyWeapon() {
    if (static_cast<PanelType>(weaponUpPanelType) != PanelType::HotDeal) {
        // The offer is worked out again at the click, as money or stock may have changed since the
        // button was drawn.
        if (WeaponOffer(Screen()->Item()).CanBuy()) Screen()->BuyItem();
        return;
    }
    App::UI::HotDeal& offer = Global::UI::Data().HotDeal();
    // The index is copied, because the group may show another weapon when the answer comes.
    const auto bought = [screen = Lease(Screen()), weapon = weaponIndex] {
        Global::UI::Panel().RefrashWeapon(weapon);
        if (screen) screen->OnCompleteHotDeal();
    };
    const auto refused = [](const std::string& result) {
        // An expired deal is renewed, and the panel picks up the new one by itself in a later
        // frame.
        if (result == "__expired_hot_deal") Global::UI::Data().HotDeal().Renew();
    };
    // The running deal is for another weapon than the one on show, so the deal is renewed through
    // the panel.
    if (offer.BuyGoods(weaponIndex, bought, refused) == App::UI::HotDeal::OTHER_WEAPON) Screen()->RefreshHotDeal();
}

void WeaponUpPanelButtonGroup::OnClickButtonSalvage() {
    Global::UI::Panel().ShowPanel(WeaponMythicGetDustsPanel::Opening{weaponIndex});
}

void WeaponUpPanelButtonGroup::OnClickButtonMultiSalvage() {
    OnClickButtonSalvage();
}

void WeaponUpPanelButtonGroup::OnClickButtonTrans() {
    // Tests and sets the flag in one go: a second tap before the answer returns here and sends no
    // second request.
    if (std::exchange(isMakingWeaponTrans, true)) return;
    // The button works again whichever opening the answer meets.
    const Action release(this, [this] { isMakingWeaponTrans = false; });
    const auto answered = [release, weapon = weaponIndex, screen = Lease(Screen())](const std::exception* error) {
        // Released before the error is looked at, so a failed request also frees the button.
        release();
        if (error) return App::Data::ShowErrorPopup(error->what());
        // The count goes up before anything is redrawn, since the bonus shown for the grade is
        // worked out from it.
        Global::UI::Data().Weapon().transCount.PlusTransCount(weapon, 1);
        Global::UI::Panel().RefrashWeapon(weapon);
        // If the draw screen is there, it is brought up to date as well, whether or not this panel
        // is still open.
        if (auto* draw = Global::UI::Panel().As<WeaponTransPanel>(WEAPONTRANS_PANEL)) draw->RepositWeaponTrans();
        if (screen) screen->OnCompleteWeaponTranscendence();
    };
    User().WeaponTransBuy(weaponIndex, answered);
}
