#pragma once

#include <string>

#include "ui/views/BuffShop.h"

// What the cards and popups of the buff shop agree on: their texts, and what stands between the player and a purchase.
namespace BuffTerms {

using App::UI::BuffShop;
using TBL::Data::CShop;

// The line of a card beside the icon: a level, the gold of this offer, or that it was not bought yet.
std::string LevelText(const BuffShop& item);
// What it does at the player's level, or at level 1 before the first purchase.
std::string EffectText(const BuffShop& item);
// The same in the words of the popup that sells it.
std::string PopupText(const BuffShop& item);
// What an offer of gold brings on the stage being played.
std::string GoldText(const CShop& row);

// Seconds until it can be bought again. The fastest speed can be bought ahead, up to a limit.
double WaitLeft(const BuffShop& item);
// Each purchase is a level more. Others bring gold or tickets at once, or lengthen the time that they last.
bool GrowsByLevels(const CShop& row);
bool IsAtHighestLevel(const BuffShop& item);
// Two levels can be bought for each level of the party.
bool WaitsForParty(const BuffShop& item);
int PartyLevelForNext(const BuffShop& item);
// For diamonds, now: nothing of the above is in the way, and the player has them.
bool IsForSale(const BuffShop& item);

}  // namespace BuffTerms
