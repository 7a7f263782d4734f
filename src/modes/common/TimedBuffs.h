#pragma once

#include "engine/base/Numbers.h"
#include "model/user/User.h"

namespace App::Game {

// The timed buffs that run, as a begin request tells them: by shop item, each with the seconds it was used.
template <class BuffTime>
Net::StringMap<Ref<BuffTime>> TimedBuffs() {
    Net::StringMap<Ref<BuffTime>> buffs;
    for (const Ref<Net::Shop>& item : Global::Data::User().ShopTimeBuff()) {
        const auto buff = Make<BuffTime>();
        buff->ttl = ToInt(item->TTL());
        buff->coolTime = ToInt(item->CoolTime());
        buff->time = item->time;
        buffs.Add(item->Index(), buff);
    }
    return buffs;
}

// The same for the road, which counts them: the seconds are taken out, so that no two requests tell them. One that
// fails gives them back.
template <class BuffTime>
Net::StringMap<Ref<BuffTime>> TakeTimedBuffs() {
    const auto buffs = TimedBuffs<BuffTime>();
    for (const Ref<Net::Shop>& item : Global::Data::User().ShopTimeBuff()) item->time = 0;
    return buffs;
}

}  // namespace App::Game
