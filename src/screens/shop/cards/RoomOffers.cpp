/*
 * Gathers the offers of a back room from the ArmsShop and Billing tables and from the running
 * events. Of picks the sources by room id and by whether the hero has joined; the Add functions
 * each append a sorted group, so the order of the calls is the order of the cards. The lists are
 * built afresh on each call, and RoomOffer counts them for its card.
 */
#include "screens/shop/cards/RoomOffers.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/WARE.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/records/EventMap.h"
#include "screens/shop/cards/BoxOffer.h"
#include "screens/shop/cards/PairOffer.h"
#include "screens/shop/cards/ProductOffer.h"
#include "screens/shop/cards/RoomOffer.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CCharacter.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Sales.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"

namespace RoomOffers {
namespace {

using App::Enum::ShopItemType;
using App::Enum::WARE, App::Enum::WARE_SHOP;
using Global::Data::User;
using TBL::Data::CArmsShop;
using TBL::Data::CBilling;
using Offers = std::vector<Ref<ShopOffer>>;

constexpr int EVENT_BOX = 13;  // of the column EventType

// Duel coins are of use to those who duel.
bool IsWithinReach(const CArmsShop& row) {
    // Wares sold for anything but duel coins pass; those for duel coins need a league above 0.
    return row.SellType() != static_cast<int>(App::Enum::ASSET::PVP_COIN) || User().PvP()->league > 0;
}

// Takes the rows that satisfy `belongs` and are within reach. The stable sort leaves rows with an
// equal Sort in table order.
void AddBoxes(Offers& offers, ShopItemType kind, const std::function<bool(const CArmsShop&)>& belongs) {
    std::vector<CArmsShop> rows;
    for (const auto row : Table::Reader().ArmsShop.Values())
        if (belongs(row) && IsWithinReach(row)) rows.push_back(row);
    std::ranges::stable_sort(rows, {}, &CArmsShop::Sort);
    for (const CArmsShop& row : rows) offers.push_back(Make<BoxOffer>(row, kind));
}

// A product that opens as a box of an event has a card like the boxes.
ShopItemType KindOf(const CBilling& product) {
    const auto* rows = Table::GenData().ArmBox.GetBox(product.ArmsBoxID());
    // The first row of the box decides for the whole product. A missing or empty box makes it an
    // ordinary package.
    const bool isEventBox = rows && !rows->empty() && rows->front().EventType() == EVENT_BOX;
    return isEventBox ? ShopItemType::CharacterWeaponPack : ShopItemType::PackageItem;
}

// `hero` is the column to compare with `id`: ConditionChar for one who has joined,
// ConditionNoneChar for one who has not.
void AddProducts(Offers& offers, int (CBilling::*hero)() const, int id) {
    std::vector<CBilling> rows;
    for (const auto row : Table::Reader().Billing.Values())
        if (std::invoke(hero, row) == id && Util::IsForSale(row)) rows.push_back(row);
    std::ranges::stable_sort(rows, {}, &CBilling::Sorting);
    for (const CBilling& row : rows) offers.push_back(Make<ProductOffer>(row, KindOf(row)));
}

void AddHero(Offers& offers, int hero) {
    // Guards the call from OfPets, which checks only that the pet is missing; Of has asked
    // already.
    if (!Util::MayHire(hero)) return;
    AddBoxes(offers, ShopItemType::CharacterItem,
             [hero](const CArmsShop& row) { return row.Type() == WARE::HERO && row.BoxID() == hero; });
}

// The events of the week's clothes come in pairs.
void AddPickUps(Offers& offers) {
    const auto events =
        Global::Events() ? Global::Events()->GetPickUpBattlePetPartsEvent() : std::vector<Ref<App::Net::EventItem>>();
    // Neighbours in the list form a pair, so with an odd number it is unclear who belongs
    // together, and none is shown.
    if (events.size() % 2 != 0) return;
    for (size_t i = 0; i < events.size(); i += 2)
        if (Table::Reader().ArmsShop.Contains(events[i]->subItem) &&
            Table::Reader().ArmsShop.Contains(events[i + 1]->subItem))
            offers.push_back(Make<PairOffer>(*events[i], *events[i + 1]));
}

std::vector<int> Pets() {
    std::vector<int> pets;
    for (const auto [id, row] : Table::Reader().Character)
        if (row.UnitType() == App::Enum::BATTLE_PET::UNIT_TYPE) pets.push_back(id);
    return pets;
}

// Pairs of the week come first, then pets that can be hired, then things for pets already there.
Offers OfPets() {
    Offers offers;
    AddPickUps(offers);
    const std::vector<int> pets = Pets();
    for (const int pet : pets)
        if (!Util::HasUnit(pet)) AddHero(offers, pet);
    AddBoxes(offers, ShopItemType::ArmBoxItem, [&](const CArmsShop& row) {
        // Pets themselves are sold as HERO rows, which AddHero handles, so they are kept out here.
        return row.ShopType() == WARE_SHOP::PETS && row.Type() != WARE::HERO &&
               std::ranges::count(pets, row.CharCondition()) && Util::HasUnit(row.CharCondition());
    });
    return offers;
}

}  // namespace

Offers Of(int room) {
    // Must come before the test for a joined hero, as PETS is a room and not a hero. A hero who
    // has neither joined nor may be hired gets an empty list.
    if (room == RoomOffer::PETS) return OfPets();
    Offers offers;
    if (room == RoomOffer::CHESTS) {
        AddBoxes(offers, ShopItemType::ArmBoxItem, [](const CArmsShop& row) {
            return row.ShopType() == WARE_SHOP::CHESTS && row.CharCondition() == 0 && row.Type() != WARE::HERO;
        });
    } else if (Util::HasUnit(room)) {
        // The inner function copies room and shop, since it is used after this one has returned.
        const auto isOf = [room](WARE_SHOP shop) {
            return [=](const CArmsShop& row) {
                // Duel wares must also be marked for one hero; the other shops need no such mark.
                return row.CharCondition() == room && row.ShopType() == shop &&
                       (shop != WARE_SHOP::DUELS || row.TypeOption() == App::Enum::FOR_ONE_HERO);
            };
        };
        // One call for each shop keeps the three groups apart; the Sort column orders only within
        // a group.
        for (const auto shop : {WARE_SHOP::CHESTS, WARE_SHOP::WEAPONS, WARE_SHOP::DUELS})
            AddBoxes(offers, ShopItemType::ArmBoxItem, isOf(shop));
        AddProducts(offers, &CBilling::ConditionChar, room);
    } else if (Util::MayHire(room)) {
        AddHero(offers, room);
        AddProducts(offers, &CBilling::ConditionNoneChar, room);
    }
    return offers;
}

std::vector<std::string> WhenPetsJoin() {
    std::vector<std::string> lines;
    const auto add = [&](int pet, const std::string& way) {
        if (!Util::HasUnit(pet)) lines.push_back(Table::Reader().Character[pet].Name() + ": " + way);
    };
    constexpr int GIFT = +App::Enum::BATTLE_PET::CHAR_INDEX_01;
    for (const int pet : Pets())
        if (pet != GIFT) add(pet, Global::UI::Data().Unit()[pet]->Desc().HowToJoin());
    add(GIFT, Util::UIText("UI_Buy_Terms_Info"));
    return lines;
}

}  // namespace RoomOffers
