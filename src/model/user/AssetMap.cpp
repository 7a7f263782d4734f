/*
 * Looks up balances, creating absent ones on demand, and takes over those that the server sends.
 */
#include "model/user/AssetMap.h"

#include <optional>

namespace App::Data {

using Enum::ASSET;

Ref<Asset> AssetMap::operator[](ASSET asset) {
    const Ref<Asset>* entry = Find(asset);
    return entry ? *entry : Add(asset, Make<Asset>(asset, 0));
}

void AssetMap::ApplyRemain(const std::vector<Ref<Net::Asset>>& remain) {
    std::optional<BigInteger> diamonds;
    for (const Ref<Net::Asset>& balance : remain) {
        const auto kind = static_cast<ASSET>(balance->idx);
        if (kind == ASSET::DIAMOND || kind == ASSET::FREE_DIAMOND)
            diamonds = diamonds.value_or(0) + BigInteger(balance->value);
        else
            (*this)[kind]->SetCost(balance->value);
    }
    if (diamonds) (*this)[ASSET::DIAMOND]->SetCost(diamonds->ToNet());
}

}  // namespace App::Data
