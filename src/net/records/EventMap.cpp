/*
 * Answers which timed events apply now, from the map of events and the Event table. The two
 * file-local helpers filter by category, time and table row, and the store queries go through
 * them. Payment events are looked up without the table. Nothing is cached: every call walks the
 * map and reads the clock again, so two calls in a row may differ.
 */
#include "net/records/EventMap.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"

namespace App::Net {

FIELDS_OF(EventItem, idx, begin, end, notify, category, group, value, subItem, subValue, image, rewards);

namespace {

using Enum::SHOP_EVENT;

constexpr int PAYMENT_CATEGORY = 2;
constexpr int STORE_CATEGORY = 3;
constexpr auto PET_PARTS_PICK_UP = static_cast<SHOP_EVENT>(15);
constexpr int OPT_IS_FACTOR = 1;

struct StoreEvent {
    Ref<EventItem> item;
    TBL::Data::CEvent row;
};

// Both ends count: with begin 100 and end 200, seconds 100 and 200 are inside. A null item is
// never running, so callers may dereference what passes.
bool IsRunning(const Ref<EventItem>& item, int category) {
    const int64_t now = Global::Utils().Secs();
    return item && item->category == category && item->begin <= now && now <= item->end;
}

// The shop's events of one kind, or of all kinds.
std::vector<StoreEvent> StoreEvents(const EventMap& events, std::optional<SHOP_EVENT> type = std::nullopt) {
    std::vector<StoreEvent> found;
    for (const auto& [id, item] : events) {
        // Checked before the lookup, because `value` is an Event row only for this category.
        if (!IsRunning(item, STORE_CATEGORY)) continue;
        const auto row = Table::Reader().Event.Find(item->value);
        // An event whose row is missing from the table is dropped, so each entry found has both an
        // item and a valid row.
        if (row && (!type || row.TypeID() == static_cast<int>(*type))) found.push_back({item, row});
    }
    return found;
}

StoreEvent First(const EventMap& events, SHOP_EVENT type, int sub) {
    for (const StoreEvent& event : StoreEvents(events, type))
        if (event.row.SubTypeID() == sub) return event;
    // The empty pair makes GetEvent return an empty row and GetEventEndTime return 0.
    return {};
}

// The option either scales the price or replaces it. As a factor, 0.75 turns 30 into 22.5, which
// rounds up to 23; otherwise the option itself is the price and `price` is ignored.
int PriceUnder(TBL::Data::CEvent row, int price) {
    return CeilToInt(row.OptType() == OPT_IS_FACTOR ? static_cast<float>(price) * row.Opt() : row.Opt());
}

}  // namespace

TBL::Data::CEvent EventMap::GetEvent(SHOP_EVENT type, int sub) const {
    return First(*this, type, sub).row;
}

bool EventMap::IsActiveEvent(SHOP_EVENT type, int sub) const {
    return static_cast<bool>(GetEvent(type, sub));
}

int64_t EventMap::GetEventEndTime(SHOP_EVENT type, int sub) const {
    const Ref<EventItem> item = First(*this, type, sub).item;
    return item ? item->end : 0;
}

int EventMap::GetPrice(SHOP_EVENT type, int sub, int price) const {
    const auto row = GetEvent(type, sub);
    return row ? PriceUnder(row, price) : 0;
}

int EventMap::GetLuckyCoinPrice(SHOP_EVENT type, int sub, int price) const {
    const auto row = GetEvent(type, sub);
    return row ? PriceUnder(row, price) : None;
}

std::vector<TBL::Data::CEvent> EventMap::GetList() const {
    std::vector<TBL::Data::CEvent> rows;
    for (const StoreEvent& event : StoreEvents(*this)) rows.push_back(event.row);
    return rows;
}

std::vector<Ref<EventItem>> EventMap::GetStoreEvent(SHOP_EVENT type) const {
    std::vector<Ref<EventItem>> items;
    for (const StoreEvent& event : StoreEvents(*this, type)) items.push_back(event.item);
    return items;
}

int EventMap::GetStoreSubTypeEvent(SHOP_EVENT type) const {
    const auto events = StoreEvents(*this, type);
    // The last match in map order decides here, while GetEvent takes the first.
    return events.empty() ? None : events.back().row.SubTypeID();
}

int EventMap::GetStoreOptTypeEvent(SHOP_EVENT type) const {
    const auto events = StoreEvents(*this, type);
    return events.empty() ? None : events.back().row.OptType();
}

Ref<EventItem> EventMap::GetDailyCountEvent() const {
    const auto items = GetStoreEvent(SHOP_EVENT::DAILY_COUNT);
    return items.empty() ? nullptr : items.front();
}

std::vector<Ref<EventItem>> EventMap::GetPickUpBattlePetPartsEvent() const {
    auto items = GetStoreEvent(PET_PARTS_PICK_UP);
    // IsRunning still admits the second equal to `end`; this removes it. The items are non-null
    // here, as the filter has rejected null ones.
    std::erase_if(items, [](const Ref<EventItem>& item) { return item->end <= Global::Utils().Secs(); });
    return items;
}

std::vector<Ref<EventItem>> EventMap::GetIAPEvent(int group) const {
    std::vector<Ref<EventItem>> items;
    for (const auto& [id, item] : *this)
        if (IsRunning(item, PAYMENT_CATEGORY) && (item->group == group || (group == 1 && item->group == 0)))
            items.push_back(item);
    return items;
}

}  // namespace App::Net
