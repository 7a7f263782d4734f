/*
 * Works out prices and seasons from the clock, the tables and the announced events.
 * AnnounceSeasons asks each entry of SEASONS for its present or next span and puts new ones into
 * the event map, from which PriceOf reads. CurrentSeason stores nothing: it counts whole periods
 * from a fixed Monday, so equal times give equal seasons.
 */
#include "practice/account/Calendar.h"

#include "core/enums/GUILD_SEASON_STATE.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CMimicEvent.h"

namespace Practice {

FIELDS_OF(EventNotes, version, events);

namespace {

constexpr int OF_THE_TABLE = 3;  // the category of an event that names its row of the table Event

struct Date {
    int month, day;
};

// The first and the last day of a row of the table Event.
struct SeasonEvent {
    int row;
    Date first, last;

    // The time that runs now, or else the next.
    Ref<EventItem> Next() const {
        // Such a span ends in the year after it began.
        const bool overNewYear = last.month < first.month;
        // Starts a year back, because a span over New Year may still run: on 10 January 2025, the
        // one from 20 December 2024 to 28 February 2025 is found first.
        for (int year = Global::Utils().ToLocalTime().Year() - 1;; ++year) {
            const auto item = Make<EventItem>();
            item->idx = SEASON_EVENTS + row;
            item->category = OF_THE_TABLE;
            item->value = row;
            item->begin = Global::CUtils::ToSecs(LocalTime(year, first.month, first.day));
            // The last second of the last day: midnight of the day after, less one.
            item->end = Global::CUtils::ToSecs(LocalTime(year + overNewYear, last.month, last.day).AddDays(1)) - 1;
            if (item->end >= Now()) return item;
        }
    }

    // Row 21 becomes event 1021 every year, so AnnounceSeasons can compare the new span with the
    // old one.
    static constexpr int SEASON_EVENTS = 1000;  // their ids begin here
};

constexpr SeasonEvent SEASONS[] = {
    {21, {12, 20}, {2, 28}}, {31, {12, 20}, {2, 14}},  // the winter fair, and its tags in the boxes
    {22, {3, 20}, {5, 31}},  {32, {3, 20}, {5, 17}},   // spring
    {23, {6, 20}, {8, 31}},  {33, {6, 20}, {8, 17}},   // summer
    {24, {9, 20}, {11, 30}}, {34, {9, 20}, {11, 16}},  // autumn
    {13, {12, 20}, {1, 2}},                            // two weeks of lanterns
};

}  // namespace

int EventNotes::PriceOf(SHOP_EVENT kind, int item, int regular) const {
    const int price = events->GetLuckyCoinPrice(kind, item, regular);  // 0 is a price, too
    return price == EventMap::None ? regular : price;
}

// Puts each row of the table Event alone into temporary notes and asks for its price there. The
// regular price is the upper limit, and the real events stay untouched.
int EventNotes::LowestPrice(SHOP_EVENT kind, int item, int regular) {
    int lowest = regular;
    for (const auto [id, row] : Table::Reader().Event) {
        const auto sale = Make<EventItem>();
        sale->category = OF_THE_TABLE;
        sale->value = row.Index();
        sale->end = Now();
        EventNotes alone;
        alone.events->Add(1, sale);
        lowest = std::min(lowest, alone.PriceOf(kind, item, regular));
    }
    return lowest;
}

void EventNotes::AnnounceSeasons() {
    for (const SeasonEvent& season : SEASONS) {
        const Ref<EventItem> next = season.Next(), known = events->GetOr(next->idx);
        // Without this comparison every call would raise the version, even with nothing new to
        // tell.
        if (!known || known->begin != next->begin) Announce(next);
    }
}

Ref<Guild::Season> CurrentSeason() {
    using enum GUILD_SEASON_STATE;
    const auto minutes = Table::Reader().MimicEvent.Values().at(0);
    const int64_t length = minutes.Period() * 60;
    const int64_t firstMonday = Global::CUtils::ToSecs(LocalTime(2020, 1, 6));
    // A clock before that Monday gives season 1. With a period of 10,080 minutes, 15 days after it
    // makes past 2 and the season 3.
    const int64_t past = Divide(std::max<int64_t>(0, Now() - firstMonday), length);

    const auto season = Make<Guild::Season>();
    season->idx = static_cast<int>(past) + 1;
    season->begin = firstMonday + past * length;
    season->mimic = season->begin + minutes.Mimic() * 60;
    season->end = season->begin + length;
    // Mimic counts from the beginning, GoldenBell from mimic. The two moments part the season into
    // collecting, calculating and rewarding, and next is when the present phase ends.
    const int64_t pot = season->mimic + minutes.GoldenBell() * 60;
    const auto phase = Now() < season->mimic ? COLLECT : Now() < pot ? CALCULATING : REWARD;
    season->next = phase == COLLECT ? season->mimic : phase == CALCULATING ? pot : season->end;
    season->state = static_cast<int>(phase);
    return season;
}

}  // namespace Practice
