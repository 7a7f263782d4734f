/*
 * Turns a test cell, a JSON list of events, into an event map. It decodes in two steps: first into
 * rows of raw JSON, then each raw value as the kind its position calls for.
 */
#pragma once

#include "core/time/CUtils.h"
#include "net/records/EventMap.h"
#include "tests/support/Cases.h"

namespace Cases {

// [[Event row, begin, end], ...]
inline Ref<App::Net::EventMap> Announced(const std::string& cell) {
    std::vector<std::vector<Json::Raw>> entries;
    Json::DecodeInto(cell, entries);
    const auto seconds = [](const Json::Raw& date) {
        std::string text;
        Json::DecodeInto(date.json, text);
        return Global::CUtils::ToSecs(LocalTime::Parse(text));
    };
    const auto events = Make<App::Net::EventMap>();
    for (const auto& entry : entries) {
        const auto item = Make<App::Net::EventItem>();
        // The size is read before the item is added, so the events are numbered from 1 in the
        // order of the cell.
        item->idx = static_cast<int>(events->Size()) + 1;
        item->category = 3;
        item->value = ParseInt(entry.at(0).json);
        item->begin = seconds(entry.at(1));
        item->end = seconds(entry.at(2));
        events->Add(item->idx, item);
    }
    return events;
}

}  // namespace Cases
