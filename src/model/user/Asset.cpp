#include "model/user/Asset.h"

#include "engine/widgets/Touch.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;

Ref<Net::AssetTrans> Asset::Action() const {
    const auto action = Make<Net::AssetTrans>();
    action->idx = static_cast<int>(asset);
    if (calculated) {
        action->cost = lastCost.ToNet();
        action->before = lastBefore.ToNet();
        action->after = lastAfter.ToNet();
    }
    return action;
}

void Asset::Calculator(const BigInteger& cost) {
    const BigInteger change = cost.Round();
    lastAfter = value + change;
    lastCost = change;
    lastBefore = value;
    calculated = true;
    value = lastAfter;
    if (asset == ASSET::KARMA && change > 0) Global::Data::User().Assets()[ASSET::KARMA_ACCUM]->Calculator(change);
    Announce();
}

// Where the server was paid, the next price may be another: the second tap of a double tap doesn't pay that.
void Asset::SetCost(std::string_view cost) {
    const BigInteger before = std::exchange(value, BigInteger(cost));
    if (asset != ASSET::GOLD && value < before) Touch::Rest();
    Announce();
}

void Asset::Reborn() {
    if (asset != ASSET::GOLD) return;
    value = 0;
    Announce();
}

void Asset::Announce() {
    constexpr int lastShownKind = 99;
    if (static_cast<int>(asset) > lastShownKind) return;
    const Ref<Asset> keep(this);  // a listener may replace the wallet
    Global::Data::User().OnAssetEvt(asset, value);
}

}  // namespace App::Data
