#include "model/user/Asset.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"

namespace App::Data {

using Enum::ASSET;

namespace {

// What things are sold for. Whatever else costs something has a sound of its own.
bool IsMoney(ASSET asset) {
    using enum ASSET;
    constexpr ASSET COINS[] = {DIAMOND, PVP_COIN, RAID_POINT, GUILD_GOLD};
    return std::ranges::count(COINS, asset) > 0 || (asset >= EVENT_COIN_1 && asset <= EVENT_COIN_11);
}

}  // namespace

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

// The next price of what is sold may be another: the second tap of a double tap doesn't pay that. Levels go on at any
// pace.
void Asset::SetCost(std::string_view cost) {
    const BigInteger before = std::exchange(value, BigInteger(cost));
    if (IsMoney(asset) && value < before) {
        Touch::Rest();
        GameOption::PlayEffect(Audio::Clip("Sound/buy"));
    }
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
