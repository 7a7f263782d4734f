#pragma once

#include "net/operations/Guilds.h"
#include "tables/rows/CGuildGold.h"

// What members pay to their guild and buy with its gold.
namespace App::Data {

// The master and the officers may.
bool MaySpendGuildGold();

// What a copy of the weapon brings the guild, which is also its points for the day, and its giver; none for one that
// nobody can give.
TBL::Data::CGuildGold WorthOfGift(int weaponIdx);

void Take(const Net::GuildArmDonation::Req& request, const Net::GuildArmDonation::Ack& ack);
void Take(const Net::OreChallengeSet::Ack& ack);
void Take(const Net::GuildShopBuy::Req& request, const Net::GuildShopBuy::Ack& ack);

}  // namespace App::Data
