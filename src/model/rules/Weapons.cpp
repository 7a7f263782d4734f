#include "model/rules/Weapons.h"

#include "core/enums/HELPER.h"
#include "model/user/User.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

int OwnerOf(const TBL::Data::CArms& weapon) {
    const bool isHelpers = weapon.Type() == Enum::HELPER::UNIT_TYPE;
    return (isHelpers ? Table::GenData().HelperType : Table::GenData().CharType).GetOr(weapon.Type());
}

void Take(const Net::WeaponLevelUp::Ack& ack) {
    const Ref<Net::WeaponItem>& weapon = User().WeaponInven()[ack.weapon->Idx()];
    weapon->SetLevel(ack.weapon->Level());
    weapon->SetCount(ack.weapon->Count());
    User().Assets()[ack.stone->idx]->SetCost(ack.stone->value);
    if (ack.remainKaramPiece) User().Assets()[ASSET::KARMA_PIECE]->SetCost(ack.remainKaramPiece->value);
}

}  // namespace App::Data
