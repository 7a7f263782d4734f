#include "net/records/Asset.h"

namespace App::Net {

void AssetGainList::Add(int idx, std::string value) {
    auto gain = Make<AssetGain>();
    gain->idx = idx;
    gain->value = std::move(value);
    push_back(gain);
}

}  // namespace App::Net
