#pragma once

#include <vector>

#include "net/records/GameStatsResult.h"
#include "net/records/StatGrowth.h"

namespace App::Net {
struct Account;
struct Character;
struct Deck;
struct Shop;
}  // namespace App::Net
namespace TBL::Data {
struct CPetArmsSet;
struct CShop;
}  // namespace TBL::Data

// Sums up the bonuses of an account: weapons, passives, costumes, shop items, returns, level and lucky coins.
namespace App::Game::GameStats {

using Result = GameStatsResult;
using CStat = Result::CStat;
using StatGrowth::GetWeaponValue;
using StatGrowth::IsADH;

// The key of the transcendence bonuses in Result::weapon.
constexpr int TranscendenceKey = 9999;

// With the saved deck of that DECK_SLOT when the account has it, else with what is equipped. Party level and returns
// are those of Core::Player. Throws when the tables lack a row that a known weapon needs.
Ref<Result> Calculate(const Ref<Net::Account>& account, int deck);

struct Gear {
    int weapon, holyWeapon;
};

// What a hero or the helper takes along from a saved deck. Where it holds nothing for them, because they or their first
// holy weapon came later, it is what they wear now; as it is without a deck.
Gear GearIn(const Ref<Net::Deck>& deck, const Net::Character& unit);

// The story or a planet is being played: only there lucky coins and bought levels count.
bool IsStageMode();

// Never throws.
double GetShopBuffValue(int iLv, TBL::Data::CShop desc);
// A timed item whose time is over.
bool HasRunOut(const Net::Shop& item, TBL::Data::CShop desc);
// Counts a bought item of that level into the buffs.
void AddShopBuff(Net::ShopBuff& buffs, int iLv, TBL::Data::CShop desc);

// How a lucky coin's bonus joins a stat: added, multiplied, or not at all.
float AccumStatValue(Enum::STATS stat, float accumStatValue, float statValue);

// The battle pet that wears a part weapon, or 0.
int GetEquipedBattlePetId(const Ref<Net::Account>& account, int weaponIdx, int deck);

// By the levels of the local player's weapons; `order` is 1 to 4.
bool IsActiveBattlePetSetPassive(TBL::Data::CPetArmsSet armsSet, int order);
std::vector<TBL::Data::CArmsPassive> GetBattlePetSetArmsPassives(TBL::Data::CPetArmsSet armsSet);

}  // namespace App::Game::GameStats
