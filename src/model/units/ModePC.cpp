/*
 * Builds characters for special modes on top of PC, with their own copy of the stats. An enemy in
 * a match takes weapon levels and costume from the opponent's account in the match data, not from
 * the local user.
 */
#include "model/units/ModePC.h"

#include "model/user/User.h"
#include "net/operations/PvPMatches.h"

namespace App::Data {

using Enum::UNIT_GROUP;

ModePC::ModePC(const Ref<Net::Character>& record, const Ref<Game::GameStatsResult>& stats, int weapon, int holyWeapon)
    : PC(record), gameStats(stats->chars.At(Idx())->stats) {
    pWeapon = weapon;
    pHolyWeapon = holyWeapon;
}

PvP::PvP(const Ref<Net::Character>& record, UNIT_GROUP group, const Ref<Game::GameStatsResult>& stats, int weapon,
         int holyWeapon)
    : ModePC(record, stats, weapon, holyWeapon) {
    if (group != UNIT_GROUP::ENEMY) return;
    // PC has already set up a player's unit; an enemy is turned into an NPC afterwards.
    GENERIC = Enum::UNIT_GENERIC::NPC_UNIT;
    Group = group;
}

int PvP::WeaponLevel(int idx) const {
    const Ref<Net::PvPGameStartAck>& match = Global::Data::User().pvpInfo;
    if (Group != UNIT_GROUP::ENEMY || !match) return PC::WeaponLevel(idx);
    const auto weapon = match->account->weaponInven.GetOr(idx);
    return weapon ? weapon->Level() : 0;
}

int PvP::getCostume() const {
    if (Group != UNIT_GROUP::ENEMY) return PC::getCostume();
    const int worn = iBase->costume;
    const Ref<Net::PvPGameStartAck>& match = Global::Data::User().pvpInfo;  // none once it is over
    // A costume counts only while the match lasts and the opponent's account has it as valid;
    // otherwise 0.
    return worn > 0 && match && match->account->costumeMap.IsValiate(worn) ? worn : 0;
}

}  // namespace App::Data
