#include "model/social/GuildTreasury.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "model/social/Guild.h"
#include "model/user/User.h"

namespace App::Data {
namespace {

User& Player() {
    return Global::Data::User();
}

}  // namespace

bool MaySpendGuildGold() {
    using enum Enum::GUILD_MEM_GRD;
    const auto self = Global::Data::Guild().Self();
    return self && (self->grade == static_cast<int>(MASTER) || self->grade == static_cast<int>(ADMIN));
}

void Take(const Net::OreChallengeSet::Ack& ack) {
    Player().Assets().ApplyRemain(ack.remain);
    if (ack.oreChallenge) Player().SetOreChallenge(ack.oreChallenge);
}

void Take(const Net::GuildShopBuy::Req& request, const Net::GuildShopBuy::Ack& ack) {
    Global::Data::Guild().GuildGold()->SetCost(ack.golds->value);
    Global::Data::Guild().SetGuildShopCount(request.idx, ack.dayLimit);
}

}  // namespace App::Data
