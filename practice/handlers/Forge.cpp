// Spare weapons become dust, and dust with karma becomes mythic weapons.
#include "model/units/Growth.h"
#include "net/operations/Weapons.h"
#include "practice/Handler.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsMythGain.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/C_ArmsBox.h"

namespace Practice {
namespace {

constexpr int FORGE = 99999;  // the box of _ArmsBox whose rows are its odds

// The dust of one copy; refuses a weapon that is no material.
int DustOf(TBL::Data::CArms arms) {
    // The first row that fits in grade, material flag and positive value decides.
    for (const auto [index, row] : Table::Reader().ArmsMythGain)
        if (row.Grade() == arms.RealGrade() && row.IsMaterial() == 1 && row.GetValue() > 0) return row.GetValue();
    throw Refusal(INVALID);
}

bool IsFor(TBL::Data::CArms arms, int hero) {
    return Table::GenData().CharType.GetOr(arms.Type()) == hero;
}

Ref<Character> OwnHero(const Player& player, int idx) {
    Require(player.account->characters.Contains(idx), NOT_OWNED);
    return player.account->characters[idx];
}

// Picks a rarity by weight, then one of the hero's weapons of that rarity with equal chances. The
// roll lies from 0 to CERTAIN - 1, and each ratio is taken off until it falls below zero. If
// CERTAIN were 1000 and the ratios 700 and 300, a roll of 750 would become 50, then -250, and the
// second row would win.
int DrawMythicWeapon(Player& player, int hero) {
    int roll = player.dice.Below(0, Table::Ganerate::CERTAIN);
    for (const auto [id, row] : Table::Reader()._ArmsBox) {
        // The order of the tests matters: rows of other boxes and rows that are certain must drop
        // out before their ratio is taken off the roll.
        if (row.BoxID() != FORGE || row.Ratio() >= Table::Ganerate::CERTAIN || (roll -= row.Ratio()) >= 0) continue;
        std::vector<int> weapons;
        for (const auto [idx, arms] : Table::Reader().Arms)
            if (arms.RealGrade() == row.Rarity() && IsFor(arms, hero)) weapons.push_back(idx);
        Require(!weapons.empty(), NOT_OWNED);
        return weapons[player.dice.Below(0, static_cast<int>(weapons.size()))];
    }
    // Reached when the ratios of the box add up to no more than the roll.
    throw Refusal(NOT_OWNED);
}

// What comes with every weapon.
int DrawKarmaPieces(Dice& dice) {
    int pieces = 0;
    // Takes just the rows that the draw of the weapon passes over. The upper bound of Below is
    // exclusive, hence the + 1: a minimum of 2 and a maximum of 4 give 2, 3 or 4.
    for (const auto [id, row] : Table::Reader()._ArmsBox)
        if (row.BoxID() == FORGE && row.Ratio() >= Table::Ganerate::CERTAIN)
            pieces += dice.Below(row.RewardCountMin(), row.RewardCountMax() + 1);
    return pieces;
}

}  // namespace

HANDLE(ObtainMagicDust) {
    const auto arms = Table::Reader().Arms[req.weaponIdx];
    Require(req.weaponCount > 0 && IsFor(arms, req.characterIdx));
    const Ref<Character> hero = OwnHero(player, req.characterIdx);
    ack.weapon = player.TakeWeapon(req.weaponIdx, req.weaponCount);
    ack.characterIdx = req.characterIdx;
    ack.remainDust = hero->magicDust += DustOf(arms) * req.weaponCount;
}

// All copies of the hero's weapons of these grades.
HANDLE(ObtainMagicDustAll) {
    const Ref<Character> hero = OwnHero(player, req.characterIdx);
    for (const auto& [idx, weapon] : player.account->weaponInven) {
        const auto arms = Table::Reader().Arms[weapon->_i];
        if (!std::ranges::count(req.weaponGrades, arms.RealGrade()) || !IsFor(arms, req.characterIdx)) continue;
        // Empty stacks stay out of the answer, so a request that finds nothing to melt is refused
        // below.
        if (weapon->_c < 1) continue;
        // The exchange empties the stack and hands back its former count: 3 copies at 10 dust each
        // add 30 and leave 0.
        hero->magicDust += DustOf(arms) * std::exchange(weapon->_c, 0);
        ack.weapons.push_back(weapon);
    }
    Require(!ack.weapons.empty(), NOT_ENOUGH);
    ack.characterIdx = req.characterIdx;
    ack.remainDust = hero->magicDust;
}

HANDLE(ObtainMythWeapon) {
    const Ref<Character> hero = OwnHero(player, req.characterIdx);
    Require(req.obtainCount > 0 && player.PartyLv() >= Table::ConstInt("MythArms_ReqTeamLv"));
    // Multiplied in 64 bits, as a large count could overflow an int. The comparison with the
    // hero's dust has to come before the cast back to int.
    const int64_t dust = int64_t{Table::ConstInt("MythArms_ReqMagicDust")} * req.obtainCount;
    Require(dust <= hero->magicDust, NOT_ENOUGH);
    ack.characterIdx = req.characterIdx;
    ack.remainDust = hero->magicDust -= static_cast<int>(dust);
    ack.remainKarma = player.Pay(App::Data::KarmaOf(req.characterIdx),
                                 BigInteger(Table::ConstInt("MythArms_ReqMagicStone")) * req.obtainCount);

    int pieces = 0;
    // Each weapon has its own draw and its own roll for pieces, while the pieces are summed and
    // given once.
    for (int i = 0; i < req.obtainCount; ++i) {
        ack.rewardList.push_back(player.Grant(REWARD_TYPE::ARMS, 1, DrawMythicWeapon(player, req.characterIdx)));
        pieces += DrawKarmaPieces(player.dice);
    }
    ack.remainKarmaPiece = player.Give(ASSET::KARMA_PIECE, pieces);
}

}  // namespace Practice
