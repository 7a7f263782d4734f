/*
 * Ties the views of characters, helpers and battle pets to what the player owns. Each constructor
 * ends in Check, which takes the base from the inventory and sets isHave only when the unit is
 * found there. The base is also where the stats behind a level-up price come from, so prices can
 * be asked only for an owned unit.
 */
#include "ui/views/UnitKinds.h"

#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "tables/Manager.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"

namespace App::UI {

using Global::Data::User;

// Record is pure virtual in this class, so the constructors of PC and Helper call Check
// themselves, once their own Record is in place.
void GrowingUnit::Check() {
    if (!Record()) return;
    ResetBase();
    isHave = true;
}

// Follows the record without testing it: call it only for an owned unit, as Check does.
void GrowingUnit::ResetBase() {
    iBase = Record()->Tag().As<App::Data::PC>();
}

BigInteger GrowingUnit::Discounted(const BigInteger& price, Enum::STATS stat) const {
    // A stat of 0.25 gives the divisor 125, so a price of 1000 becomes 1000 * 100 / 125 = 800.
    // Multiplying first keeps the whole-number division from losing more than the last fraction; a
    // price of 1 would end at 0 and is raised to 1.
    const int divisor = RoundToInt((iBase->GameStats()[stat] + 1) * 100);
    const BigInteger cost = price * 100 / divisor;
    return cost.IsZero() ? 1 : cost;
}

PC::PC(const TBL::Data::CCharacter& row) : GrowingUnit(row) {
    Check();
}

Ref<Net::Unit> PC::Record() const {
    return User().CharacterInven().GetOr(idx);
}

BigInteger PC::GetLevelUpCost(int level) const {
    return Discounted(Table::Manager::Inst().GetNeedCharLvlUpCost(level), Enum::STATS::HERO_PRICE);
}

void PC::SetInPatry() {
    User().AddPartyUnit(idx);
}

void PC::SetOutPatry() {
    User().DelPartyUnit(idx);
}

Helper::Helper(const TBL::Data::CHelper& row) : GrowingUnit(row) {
    isHelper = true;
    Check();
}

Ref<Net::Unit> Helper::Record() const {
    return User().HelperInven().GetOr(idx);
}

BigInteger Helper::GetLevelUpCost(int level) const {
    return Discounted(Table::Manager::Inst().GetNeedHelperLvlUpCost(level), Enum::STATS::QUEST_PRICE);
}

void Helper::SetInPatry() {
    User().SetPartyHelper(idx);
}

void Helper::SetOutPatry() {
    // There is one place for a helper, so leaving it means writing index 0, where characters are
    // added and removed one by one.
    User().SetPartyHelper(0);
}

Battlepet::Battlepet(const TBL::Data::CCharacter& row) : Unit(row) {
    isbattlepet = true;
    Check();
}

void Battlepet::Check() {
    // Its row is a character's, but ownership is looked up among the battle pets. ResetBase
    // indexes that inventory directly and relies on this test.
    if (!User().BattlePetInven().Contains(idx)) return;
    ResetBase();
    isHave = true;
}

void Battlepet::ResetBase() {
    ibpbase = User().BattlePetInven()[idx]->Tag().As<App::Data::BattlePet>();
}

}  // namespace App::UI
