#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/enums/SHOP_EVENT.h"
#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/RewardList.h"
#include "tables/rows/CEvent.h"

namespace App::Net {

// One running or announced event.
struct EventItem : Core::Record {
    int idx = 0;
    int64_t begin = 0;
    int64_t end = 0;
    std::string notify;  // text key of the notification at its start
    int category = 0;    // 2: payment, 3: store
    int group = 0;       // of a payment event
    int value = 0;       // of a store event: its Event row
    int subItem = 0;
    int subValue = 0;
    int image = 0;
    RewardList rewards;
    HAS_FIELDS;
};

// The server's timed events by id, and what shops and modes ask of them.
// A store event is one of category 3 that runs now and has a row in the Event table.
struct EventMap : Object, StringMap<Ref<EventItem>> {
    // The answer of the queries that say so when no event matches.
    static constexpr int None = -100;

    // The row of the first store event of that kind and target; empty when there is none.
    TBL::Data::CEvent GetEvent(Enum::SHOP_EVENT type, int sub) const;
    bool IsActiveEvent(Enum::SHOP_EVENT type, int sub) const;
    // 0 without such an event.
    int64_t GetEventEndTime(Enum::SHOP_EVENT type, int sub) const;
    // The price under that event; 0 without one.
    int GetPrice(Enum::SHOP_EVENT type, int sub, int price) const;
    // The same, but `None` without one, since a toss may be free.
    int GetLuckyCoinPrice(Enum::SHOP_EVENT type, int sub, int price) const;

    // The rows of all store events.
    std::vector<TBL::Data::CEvent> GetList() const;
    std::vector<Ref<EventItem>> GetStoreEvent(Enum::SHOP_EVENT type) const;
    // SubTypeID and OptType of the last store event of that kind, or `None`.
    int GetStoreSubTypeEvent(Enum::SHOP_EVENT type) const;
    int GetStoreOptTypeEvent(Enum::SHOP_EVENT type) const;
    Ref<EventItem> GetDailyCountEvent() const;
    // Unlike the others, these are over in their last second.
    std::vector<Ref<EventItem>> GetPickUpBattlePetPartsEvent() const;
    // The running payment events of a group; group 1 includes those without a group.
    std::vector<Ref<EventItem>> GetIAPEvent(int group) const;
};

}  // namespace App::Net
