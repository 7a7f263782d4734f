#pragma once

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/Asset.h"

namespace App::Net {

// A bought item of the Shop table: a buff, a game speed or a package.
struct Shop : Core::Record {
    int _i = 0;
    int _l = 0;
    float _t = 0;
    double _c = 0;
    float time = 0;  // seconds it has run since the last stage report
    HAS_FIELDS;
    HAS_HEIRS(Shop);

    Shop() = default;
    explicit Shop(int idx) : _i(idx) {}

    int Index() const { return _i; }
    int Level() const { return _l; }
    // Seconds that the timed effect still runs.
    float TTL() const { return _t; }
    // Shop types 12, 17 and 18: the server second until which it is active. Others: seconds of cool-down left.
    double CoolTime() const { return _c; }
    void SetLevel(int level) { _l = level; }
    void SetTTL(float seconds) { _t = seconds; }
    void SetCoolTime(double value) { _c = value; }
};

// A shop item just bought or granted.
struct ShopReward : Shop {
    Ref<Asset> golds;  // the gold balance, when the item gave gold
    HAS_FIELDS;
};

using ShopMap = StringMap<Ref<Shop>>;

}  // namespace App::Net
