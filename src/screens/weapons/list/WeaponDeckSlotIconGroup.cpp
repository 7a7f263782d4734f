/*
 * Switches on a mark for each saved deck that contains the given weapon, be it worn by a hero, as
 * a holy weapon too, or by a battle pet.
 */
#include "screens/weapons/list/WeaponDeckSlotIconGroup.h"

#include "model/user/User.h"
#include "net/records/Deck.h"

DESCRIBE(WeaponDeckSlotIconGroup) {
    FIELD(icons);
}

void WeaponDeckSlotIconGroup::SetData(int weaponIdx) {
    size_t place = 0;
    // The checked access throws if there are fewer icons than values of DECK_SLOT.
    for (const auto slot : EnumValues<App::Enum::DECK_SLOT>()) icons.at(place++)->SetActive(IsDeck(slot, weaponIdx));
}

bool WeaponDeckSlotIconGroup::IsDeck(App::Enum::DECK_SLOT deck_slot, int weaponIdx) {
    const auto deck = Global::Data::User().Decks().GetOr(static_cast<int>(deck_slot));
    // A slot without a saved deck gives false, and empty places within a deck are passed over.
    return deck && (std::ranges::any_of(deck->items,
                                        [&](const auto& item) {
                                            return item.second && (item.second->weaponIdx == weaponIdx ||
                                                                   item.second->holyWeaponIdx == weaponIdx);
                                        }) ||
                    std::ranges::any_of(deck->battlePets, [&](const auto& pet) {
                        // The weapons are pairs, compared by their second part; a count above 0
                        // becomes true.
                        return pet.second && std::ranges::count(pet.second->weapons, weaponIdx,
                                                                [](const auto& part) { return part.second; });
                    }));
}
