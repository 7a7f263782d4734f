/*
 * Draws everything random in a cave run from one seeded generator and counts the draws, so that a
 * run can be resumed by skipping as many. Loading a track fills the events by slot and the places
 * of the boxes; the picks then turn an event into monsters, goods or a fork. Some picks return
 * before drawing when the event or list does not fit, others draw regardless, and the sequence
 * depends on that difference.
 */
#include "model/caves/CaveEventManager.h"

#include "core/enums/CAVE_EVENT_TYPE.h"
#include "engine/base/Numbers.h"
#include "tables/Tables.h"
#include "tables/rows/CCave.h"
#include "tables/rows/CCaveRndEventRate.h"

namespace App::Data {

using Enum::CAVE_EVENT_TYPE;

namespace {

constexpr int CAVE_MAX_RATE = 10000;
constexpr int FALLBACK_TRACK = 1, NO_GROUP = -1;
constexpr int OFFERS = 3;
constexpr int BOX_PLACE = 7;  // metres into its slot

bool Is(TBL::Data::CCaveEvent event, CAVE_EVENT_TYPE type) {
    return event.EventType() == static_cast<int>(type);
}

template <class Rows, class Row>
bool Holds(const Rows& rows, const Row& row) {
    return std::ranges::find(rows, row) != rows.end();
}

}  // namespace

// 99.9 metres lie in cave 1, 100 in cave 2. Expects no negative distance.
int CaveEventManager::CaveAt(float distance) {
    return ToInt(std::floor(distance)) / METRES + 1;
}

// 250.5 metres give 250 / 10 = 25, and so slot 5 of cave 3.
int CaveEventManager::SlotAt(float distance) {
    return ToInt(std::floor(distance)) / SLOT_METRES % SLOTS;
}

void CaveEventManager::InitFromSaveData(const Net::CaveData& run, int caveId) {
    // The generator must stand in place before the track is loaded, since that may draw. A coin
    // toss of 1 or more overrides the saved index.
    InitSeed(run.seed, run.luckyCoinToss >= 1 ? run.luckyCoinToss : run.seedIndex);
    LoadTrack(caveId, run.eventId, run.trackId);
}

void CaveEventManager::InitSeed(int seed, int steps) {
    seededRandom = SeededRandom(seed);
    seededRandom.Skip(steps);
    randomIndex = steps;
}

// Every draw has to come through here, or the count no longer matches the generator.
int CaveEventManager::GetSeededRandom(int max) {
    ++randomIndex;
    return seededRandom.Next(max);
}

// The draw is made whatever there is to find.
template <class Rows, class Weight>
auto CaveEventManager::PickWithRate(const Rows& rows, Weight weight) {
    // With rates 5000 and 3000 a draw of 6500 leaves 1500 after the first row and falls below 0 at
    // the second. A draw of 8500 outlasts both and gives an empty row.
    int left = GetSeededRandom(CAVE_MAX_RATE);
    for (const auto& row : rows)
        if ((left -= weight(row)) < 0) return row;
    return typename Rows::value_type();
}

void CaveEventManager::LoadTrack(int caveId, int eventId, int trackId) {
    const auto& tracks = Table::Reader().CaveTrack;
    const auto cave = Table::Reader().Cave.Find(caveId);
    // Only a saved track with both ids set spares the draw. An unknown cave still makes it.
    auto track =
        eventId != 0 && trackId != 0 ? tracks.Find(trackId) : PickTrackWithRate(cave ? cave.TrackGroupID() : NO_GROUP);
    if (!track) track = tracks[FALLBACK_TRACK];

    currentTrackIdx = track.Idx();
    eventList.clear();
    rewardDistList.clear();
    for (const int id : track.EventList()) {
        const auto& event = eventList.emplace_back(Table::Reader().CaveEvent[id]);
        // The index in the list is the slot: a box as third event lies at 2 * 10 + 7 = 27 metres.
        if (Is(event, CAVE_EVENT_TYPE::BOX))
            rewardDistList.push_back(static_cast<int>(eventList.size() - 1) * SLOT_METRES + BOX_PLACE);
    }
}

TBL::Data::CCaveTrack CaveEventManager::PickTrackWithRate(int groupId) {
    return PickWithRate(tables.CaveTrack.GetList(groupId), [](const auto& row) { return row.Rate(); });
}

TBL::Data::CCaveEvent CaveEventManager::GetCaveEvent(int slot) const {
    // Slots past the end of the list give an empty event; a negative one must not be passed.
    return slot < std::ssize(eventList) ? eventList[slot] : TBL::Data::CCaveEvent();
}

const std::vector<TBL::Data::CCavelLevelData>& CaveEventManager::GetCaveLevelData() const {
    return tables.CaveLevelData.GetList(currentLevelId);
}

// Three draws, however few there are to offer.
std::vector<TBL::Data::CCaveBuffInfo> CaveEventManager::PickLuckyCoinCaveBuffInfo(int category) {
    const auto& list = tables.CaveBuffInfo.GetList(category);
    const int count = static_cast<int>(list.size());
    std::vector<TBL::Data::CCaveBuffInfo> offers;
    for (int drawn = 0; drawn < OFFERS; ++drawn) {
        // The range shrinks by one each time and the walk steps over rows already offered: of five
        // rows, draws of 0 and 0 give the first and the second. The range stays at 0 when rows run
        // out.
        int place = GetSeededRandom(std::max(count - drawn, 0));
        while (place + 1 < count && Holds(offers, list[place])) ++place;
        if (place < count) offers.push_back(list[place]);
    }
    return offers;
}

TBL::Data::CCavelLevelInfo CaveEventManager::PickMonsterCaveLevelInfo(TBL::Data::CCaveEvent event) {
    if (!Is(event, CAVE_EVENT_TYPE::BATTLE_NORMAL) && !Is(event, CAVE_EVENT_TYPE::BATTLE_BOSS)) return {};
    const auto& list = tables.CaveLevelInfo.GetList(ToInt(event.Value()));
    if (list.empty()) return {};
    const auto info = list[GetSeededRandom(static_cast<int>(list.size()))];
    // GetCaveLevelData reads this, so it belongs after the pick. Other events leave it as it was.
    currentLevelId = info.LevelID();
    return info;
}

// The range shrinks with every pick, while the walk still passes what was picked: so two rows can fall to one draw.
std::vector<TBL::Data::CCaveShop> CaveEventManager::PickCaveShopProduct(TBL::Data::CCaveEvent event) {
    if (!Is(event, CAVE_EVENT_TYPE::SHOP)) return {};
    // List 0 is on sale in every shop; the event's value may add a second list behind it.
    std::vector<TBL::Data::CCaveShop> source = tables.CaveShop.GetList(0), picked;
    if (event.Value() != 0) {
        const auto& more = tables.CaveShop.GetList(ToInt(event.Value()));
        source.insert(source.end(), more.begin(), more.end());
    }

    int total = 0;
    for (const auto& row : source) total += row.Weight();
    for (int pass = 0; pass < OFFERS; ++pass) {
        int left = GetSeededRandom(total);
        for (const auto& row : source) {
            // With weights 50, 30, 20 and the first row picked, the total is 50. A draw of 40
            // falls below 0 at that first row, which is passed, and the second is taken.
            if ((left -= row.Weight()) >= 0 || Holds(picked, row)) continue;
            picked.push_back(row);
            total -= row.Weight();
            break;
        }
    }
    return picked;
}

TBL::Data::CCaveForked CaveEventManager::PickCaveForked(TBL::Data::CCaveEvent event) {
    if (!Is(event, CAVE_EVENT_TYPE::FORK)) return {};
    return PickWithRate(tables.CaveForked.GetList(ToInt(event.Value())), [](const auto& row) { return row.Rate(); });
}

// Two draws, first the kind and then the event; the second is left out if no kind came up or its
// list is empty.
TBL::Data::CCaveEvent CaveEventManager::PickRndEvent() {
    const auto kind =
        PickWithRate(Table::Reader().CaveRndEventRate.Values(), [](const auto& row) { return row.Weight(); });
    return kind ? PickEvent(kind.Idx()) : TBL::Data::CCaveEvent();
}

TBL::Data::CCaveEvent CaveEventManager::PickEvent(int eventType) {
    const auto& list = tables.CaveEvent.GetList(eventType);
    return list.empty() ? TBL::Data::CCaveEvent() : list[GetSeededRandom(static_cast<int>(list.size()))];
}

}  // namespace App::Data
