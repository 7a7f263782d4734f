#pragma once

#include <vector>

#include "engine/base/OrderedMap.h"
#include "model/user/Asset.h"

namespace App::Data {

// The wallet: `Assets()[ASSET::GOLD]->Value()`. DIAMOND shows paid and free diamonds together.
class AssetMap : public OrderedMap<Enum::ASSET, Ref<Asset>> {
public:
    // Makes an entry of 0 for a kind that the account never had.
    Ref<Asset> operator[](Enum::ASSET asset);
    Ref<Asset> operator[](int asset) { return (*this)[static_cast<Enum::ASSET>(asset)]; }

    // Takes over the `remain` list of a reply: each balance as it stands, the diamonds as one sum.
    void ApplyRemain(const std::vector<Ref<Net::Asset>>& remain);
};

}  // namespace App::Data
