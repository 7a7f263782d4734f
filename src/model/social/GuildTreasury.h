#pragma once

#include "net/operations/Guilds.h"

// What members pay to their guild and buy with its gold.
namespace App::Data {

// The master and the officers may.
bool MaySpendGuildGold();

void Take(const Net::OreChallengeSet::Ack& ack);
void Take(const Net::GuildShopBuy::Req& request, const Net::GuildShopBuy::Ack& ack);

}  // namespace App::Data
