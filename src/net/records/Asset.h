#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// One balance of the wallet, as a reply reports it.
struct Asset : Core::Record {
    int idx = 0;        // an ASSET
    std::string value;  // the balance after the operation, as decimal text
    std::string cost;   // the amount that changed
    HAS_FIELDS;
};

// An amount of one asset that was gained.
struct AssetGain : Core::Record {
    int idx = 0;
    std::string value;
    HAS_FIELDS;
};

// Gains gathered until they are handed over all at once.
struct AssetGainList : std::vector<Ref<AssetGain>> {
    void Add(int idx, std::string value);
    void Add(std::string value) { Add(0, std::move(value)); }
    // Moves every entry into the returned list.
    AssetGainList ToNet() { return std::exchange(*this, {}); }
};

// The last change of one wallet entry, as decimal texts.
struct AssetTrans : Core::Record {
    int idx = 0;
    std::string cost;
    std::string before;
    std::string after;
    HAS_FIELDS;
};

}  // namespace App::Net
