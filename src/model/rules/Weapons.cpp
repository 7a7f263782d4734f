#include "model/rules/Weapons.h"

#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;
using Global::Data::User;

void Take(const Net::WeaponLevelUp::Ack& ack) {
    const Ref<Net::WeaponItem>& weapon = User().WeaponInven()[ack.weapon->Idx()];
    weapon->SetLevel(ack.weapon->Level());
    weapon->SetCount(ack.weapon->Count());
    User().Assets()[ack.stone->idx]->SetCost(ack.stone->value);
    if (ack.remainKaramPiece) User().Assets()[ASSET::KARMA_PIECE]->SetCost(ack.remainKaramPiece->value);
}

}  // namespace App::Data
