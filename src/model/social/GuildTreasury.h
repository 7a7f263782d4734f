#pragma once

#include "core/enums/ASSET.h"
#include "net/operations/Guilds.h"
#include "tables/rows/CGuildGold.h"

// What members pay to their guild and buy with its gold.
namespace App::Data {

// The master is one, too. Only officers spend the guild's gold, and only they open a raid.
bool IsOfficer();

// What a copy of the weapon brings the guild, which is also its points for the day, and its giver; none for one that
// nobody can give.
TBL::Data::CGuildGold WorthOfGift(int weaponIdx);
// So many copies the player can give today.
int GetWeaponMaxCount(int weaponIdx);

// Of guild gold, what the guild has.
const BigInteger& AmountHeld(Enum::ASSET money);

void Take(const Net::GuildArmDonation::Req& request, const Net::GuildArmDonation::Ack& ack);
void Take(const Net::OreChallengeSet::Ack& ack);
void Take(const Net::GuildShopBuy::Req& request, const Net::GuildShopBuy::Ack& ack);

}  // namespace App::Data
