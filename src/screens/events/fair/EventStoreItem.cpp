/*
 * Fills one card of the fair from one of two kinds of row and sends the click to the purchase that
 * fits. Both Init overloads store their row and empty the other, because OnClick later decides by
 * CCo alone. For a shop row the type picks the body, and the helpers for the types read CAs, so it
 * must be set before they run. The weapon and costume panels get RefreshStore as their callback,
 * which asks the event window to refresh its store.
 */
#include "screens/events/fair/EventStoreItem.h"

#include "core/enums/WARE.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/common/BoxPicture.h"
#include "screens/common/BoxPurchase.h"
#include "screens/events/EventPanel.h"
#include "screens/heroes/costumes/CostumeInfoPanel.h"
#include "screens/party/HeroFaces.h"
#include "screens/shop/cards/BoxOffer.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCharacter.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/Icons.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/panels/Panel.h"

DESCRIBE(EventStoreItem) {
    FIELD(labelTitle, labelSubTitle, labelAmount, labelLimit, labelCost, imgCharSellIcon, imgWeaponIcon, imgSellIcon,
          imgCostume, buttonPurchase, objSoldOut, objAble, objDisAble, objButtonGrp, objProductList, imgPackageList);
    CLICK(buttonPurchase, OnClick);
}

using App::Enum::UI_PANEL;
using Global::Data::User;

namespace {

void RefreshStore() {
    // The window is looked up when the callback runs, not when the card is clicked, so no pointer
    // to it is kept in between; false asks for the things, not the parcels.
    if (auto* window = Global::UI::Panel().As<App::UI::IEventPanel>(UI_PANEL::EVENT_PANEL))
        window->RefreshEventStore(false);
}

}  // namespace

void EventStoreItem::Init(const TBL::Data::CArmsShop& cas) {
    CAs = cas;
    CCo = {};
    SetHead(cas.Name(), cas.Desc(), BoxPurchase::PriceOf(cas), cas.SellType());
    labelAmount->SetText("x1");
    labelLimit->SetText(Text::Format("{0} / {1}", User().ShopBoxMap().GetEventBuyCount(cas.Index()), cas.DayLimit()));
    switch (cas.Type()) {
        case +App::Enum::WARE::BOX:
        case +App::Enum::WARE::PARCEL: return SetPackageItem();
        case +App::Enum::WARE::WEAPON: return SetWeaponItem();
        case +App::Enum::WARE::HERO: return SetCharSellItem();
        default: SetBody(NONE);
    }
}

void EventStoreItem::Init(const TBL::Data::CCostume& cot) {
    CAs = {};
    CCo = cot;
    SetHead(cot.Name(), cot.Desc(), cot.Price(), cot.PriceType());
    labelAmount->SetText("");
    labelLimit->SetText("");
    SetBody(COSTUME);
    imgCostume->SetSprite(cot.CharacterBigIconPath(), cot.CharacterBigIcon());
    // Costumes have no count to compare here; the user's costume map decides.
    SetSoldOut(imgCostume, User().CostumeMap().IsValiate(cot.CostumeID()));
}

void EventStoreItem::SetHead(const std::string& name, const std::string& desc, int price, int money) {
    labelTitle->SetText(name);
    labelSubTitle->SetText(desc);
    labelCost->SetText(Text::Of(price, "n0"));
    imgSellIcon->SetSpriteName(Util::GetAssetTypeIconName(static_cast<App::Enum::ASSET>(money)));
    objDisAble->SetActive(false);
}

void EventStoreItem::SetBody(Body body) {
    // The value serves as the index into objProductList, so Body and that list must keep the same
    // order; NONE lies one past the four bodies.
    Util::ShowOnly(objProductList, body);
}

void EventStoreItem::SetPackageItem() {
    enum Option { OF_BOXES, OF_HEROES, HERO_HIMSELF };
    SetBody(PACKAGE);
    const int option = CAs.TypeOption();
    Util::ShowOnly(imgPackageList, option);
    // Options outside 0 to 2 have no picture, and at() below would throw for them.
    if (option < OF_BOXES || option > HERO_HIMSELF) return;

    const Ref<Sprite>& picture = imgPackageList.at(option);
    // A hero's own parcel finds its picture through CharCondition; the boxes go by BoxID.
    if (option == HERO_HIMSELF)
        HeroFaces::ShowCommon(*picture, Table::Reader().Character.Find(CAs.CharCondition()).CharacterIcon());
    else
        BoxPicture::Show(*picture, CAs.BoxID(), option == OF_HEROES ? BoxPicture::HEROES : BoxPicture::THINGS);
    SetSoldOut(picture, BoxPurchase::IsSoldOut(CAs));
}

void EventStoreItem::SetWeaponItem() {
    constexpr float SIZE = 0.7f;
    SetBody(WEAPON);
    const auto weapon = Table::Reader().Arms[CAs.BoxID()];
    imgWeaponIcon->SetSprite("Atlas/Common/" + weapon.AtlasName(), weapon.ArmIcon());
    imgWeaponIcon->GetNode()->SetLocalScale({SIZE, SIZE, 1});
    SetSoldOut(imgWeaponIcon, BoxPurchase::IsSoldOut(CAs));
}

void EventStoreItem::SetCharSellItem() {
    SetBody(CHARACTER);
    // BoxID is the hero's key here. Without such a hero the picture is left as it was, and the
    // sold-out state is still set.
    if (const auto hero = Table::Reader().Character.Find(CAs.BoxID()))
        imgCharSellIcon->SetSprite(Util::GetCharacterAtlas(Util::GetCharcterIcon(CAs.BoxID())), hero.SaleImg());
    SetSoldOut(imgCharSellIcon, BoxPurchase::IsSoldOut(CAs));
}

void EventStoreItem::SetSoldOut(const Ref<Sprite>& picture, bool isSoldOut) {
    // White undoes the dark tint of an earlier fill. The sold-out mark and the buttons take
    // opposite states, so they are not switched on together.
    picture->tint = isSoldOut ? Util::ConvertColor("50,50,50,255") : Color::White();
    objSoldOut->SetActive(isSoldOut);
    objButtonGrp->SetActive(!isSoldOut);
    objAble->SetActive(!isSoldOut);
}

void EventStoreItem::OnClick() {
    CCo ? OnClickCostumeBuyBtn() : OnClickBuyBtn();
}

void EventStoreItem::OnClickBuyBtn() {
    // A weapon is bought in its own panel; the other types go through BoxOffer.
    if (CAs.Type() != App::Enum::WARE::WEAPON)
        return Make<BoxOffer>(CAs, App::Enum::ShopItemType::Normal)->Press(nullptr);
    Global::UI::Panel().ShowPanel(WeaponUpPanel::Opening{
        .weapon = CAs.BoxID(), .type = WeaponUpPanel::PanelType::EventShop, .onBought = &RefreshStore});
}

void EventStoreItem::OnClickCostumeBuyBtn() {
    Global::UI::Panel().ShowPanel(CostumeInfoPanel::Opening{CCo.CostumeID(), &RefreshStore});
}
