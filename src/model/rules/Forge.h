#pragma once

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"
#include "net/operations/Weapons.h"

namespace App::Data {

// What mythic weapons of a hero are made of: the hero's own magic dust, and karma of the hero's colour.
struct ForgeStock {
    explicit ForgeStock(int hero);

    bool HasDust() const { return dust >= dustForOne; }
    bool HasKarma() const { return karma >= BigInteger(karmaForOne); }
    int Forges() const;  // for how many weapons it lasts

    Enum::ASSET karmaKind;
    int dust, dustForOne;
    BigInteger karma;
    int karmaForOne;
};

// Each writes to the hero and the weapons that the reply names.
void Take(const Net::ObtainMythWeapon::Ack& ack);
void Take(const Net::ObtainMagicDust::Ack& ack);
void Take(const Net::ObtainMagicDustAll::Ack& ack);

}  // namespace App::Data
