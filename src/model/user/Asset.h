#pragma once

#include <string_view>

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Ref.h"
#include "net/records/Asset.h"

namespace App::Data {

// One balance of the wallet. Every change raises User::AssetEvt, for the kinds up to 99.
class Asset : public Object {
public:
    Asset(Enum::ASSET asset, const BigInteger& value) : asset(asset), value(value) {}

    Enum::ASSET Kind() const { return asset; }
    const BigInteger& Value() const { return value; }
    Ref<Net::AssetTrans> Action() const;  // the last change made by Calculator

    bool CheckCost(const BigInteger& cost) const { return value >= cost; }
    // A gain when positive, a spending when negative; rounded to a whole number.
    void Calculator(const BigInteger& cost);
    // Takes over a balance that the server sent.
    void SetCost(std::string_view cost);
    // A return takes all gold and nothing else.
    void Reborn();

private:
    void Announce();

    Enum::ASSET asset;
    BigInteger value;
    bool calculated = false;
    BigInteger lastCost, lastBefore, lastAfter;  // numbers, since few ever ask for their texts
};

}  // namespace App::Data
