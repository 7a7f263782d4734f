#include "net/records/Account.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"

namespace App::Net {

int Account::JoinItem::Count() const {
    return _d == Global::Utils().ToLocalTime().ToString("yyMMdd") ? _c : 0;
}

void Account::Reborn::Set(const Reborn& other) {
    count = other.count;
    last = other.last;
    lastStage = other.lastStage;
    karmaPerMin = other.karmaPerMin;
    stagePerMin = other.stagePerMin;
}

void Account::JoinItem::Set(const JoinItem& other) {
    _d = other._d;
    _c = other._c;
}

Account::AssetMap& Account::assets() {
    if (!assetMap) {
        AssetMap parsed;
        for (const auto& [id, amount] : _assets) parsed.Add(ParseInt64(id), BigInteger(amount));
        assetMap = std::move(parsed);
    }
    return *assetMap;
}

}  // namespace App::Net
