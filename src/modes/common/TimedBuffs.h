#pragma once

#include "engine/base/Numbers.h"
#include "model/user/User.h"

namespace App::Game {

// The timed buffs that run, as a begin request tells them: by shop item, each with the seconds for which it ran since
// the last one.
template <class BuffTime>
Net::StringMap<Ref<BuffTime>> TimedBuffs() {
    Net::StringMap<Ref<BuffTime>> buffs;
    for (const Ref<Net::Shop>& item : Global::Data::User().ShopTimeBuff()) {
        const auto buff = Make<BuffTime>();
        buff->ttl = ToInt(item->TTL());
        buff->coolTime = ToInt(item->CoolTime());
        buff->time = std::exchange(item->time, 0);
        buffs.Add(item->Index(), buff);
    }
    return buffs;
}

}  // namespace App::Game
