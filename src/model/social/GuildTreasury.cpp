/*
 * Works out what the player may give to the guild and books the replies to donations, ore
 * challenges and shop purchases. The Take functions spread one reply over User and Guild, where
 * AmountHeld and GetWeaponMaxCount then read the new amounts.
 */
#include "model/social/GuildTreasury.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

namespace App::Data {

bool IsOfficer() {
    const auto self = Global::Data::Guild().Self();
    // A lower grade number ranks higher; without a guild there is no Self and the answer is false.
    return self && self->grade <= static_cast<int>(Enum::GUILD_MEM_GRD::ADMIN);
}

const BigInteger& AmountHeld(Enum::ASSET money) {
    if (money == Enum::ASSET::GUILD_GOLD) return Global::Data::Guild().GuildGold()->Value();
    return Global::Data::User().Assets()[money]->Value();
}

TBL::Data::CGuildGold WorthOfGift(int weaponIdx) {
    constexpr int DONATION = 4;
    const int grade = Table::Reader().Arms[weaponIdx].RealGrade();
    TBL::Data::CGuildGold worth;
    // If several rows match, the last one wins.
    for (const auto [id, row] : Table::Reader().GuildGold)
        if (row.GuildGoldType() == DONATION && row.GuildGoldOpt() == grade) worth = row;
    return worth;
}

int GetWeaponMaxCount(int weaponIdx) {
    const auto& user = Global::Data::User();
    const auto mine = user.WeaponInven().GetOr(weaponIdx);
    const int points = mine && mine->Count() > 0 ? WorthOfGift(weaponIdx).GuildGoldValue() : 0;
    const int room = Table::ConstInt("WeaponDonation") - user.GetTodayArmsDonationCount();
    // With a limit of 100, 70 points used and 8 a copy, 30 / 8 leaves 3 copies, or 2 if the player
    // owns 2. The test of points keeps out division by zero and a null mine.
    return points > 0 ? std::clamp(room / points, 0, mine->Count()) : 0;
}

void Take(const Net::GuildArmDonation::Req& request, const Net::GuildArmDonation::Ack& ack) {
    Net::Account::Guild::Donation& today = *Global::Data::User().ArmsDonation();
    today.count = ack.donation;
    today.date = ack.date;
    Global::Data::User().AddWeaponInven(request.armIdx, -request.count);
    Global::Data::User().Assets()[Enum::ASSET::STONE]->SetCost(ack.stone->value);

    Guild& guild = Global::Data::Guild();
    guild.GuildGold()->Calculator(WorthOfGift(request.armIdx).GuildGoldValue() * request.count);
    // Makes the next GetNowContribution pass over its stored ranks, which lack this gift.
    guild.SetContributionRefresh(true);
}

void Take(const Net::OreChallengeSet::Ack& ack) {
    Global::Data::User().Assets().ApplyRemain(ack.remain);
    if (ack.oreChallenge) Global::Data::User().SetOreChallenge(ack.oreChallenge);
}

void Take(const Net::GuildShopBuy::Req& request, const Net::GuildShopBuy::Ack& ack) {
    Global::Data::Guild().GuildGold()->SetCost(ack.golds->value);
    // The reply's dayLimit is stored as today's count of the item, provided the counts were loaded
    // before.
    Global::Data::Guild().SetGuildShopCount(request.idx, ack.dayLimit);
}

}  // namespace App::Data
