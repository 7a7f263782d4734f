/*
 * Lists the JSON fields of wallet changes and gathers gains.
 */
#include "net/records/Asset.h"

namespace App::Net {

FIELDS_OF(Asset, idx, value, cost);
FIELDS_OF(AssetGain, idx, value);
FIELDS_OF(AssetTrans, idx, cost, before, after);

// Gains of the same idx stay separate entries.
void AssetGainList::Add(int idx, std::string value) {
    auto gain = Make<AssetGain>();
    gain->idx = idx;
    gain->value = std::move(value);
    push_back(gain);
}

}  // namespace App::Net
