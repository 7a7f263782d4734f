#pragma once

#include "screens/shop/cards/ShopOffer.h"

// What the back rooms of the shop have.
namespace RoomOffers {

// The chests for everybody, the things for pets, or one hero's own; of a hero who has not joined, the hero.
std::vector<Ref<ShopOffer>> Of(int room);

// A line for each pet that the player lacks, those first who are for sale one day.
std::vector<std::string> WhenPetsJoin();

}  // namespace RoomOffers
