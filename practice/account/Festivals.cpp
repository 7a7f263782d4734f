/*
 * Applies the world's running events to one player and remembers in the player's Notes what has
 * been done. Arrive resets the purchases for a new fair and mails lantern presents, AddTags adds
 * drops to opened boxes, and CountPayment adds up purchases for each event, which Payments reads
 * back. Fairs, lanterns and payments are told apart by IdOf, so an event that comes round again
 * starts afresh.
 */
#include "practice/account/Festivals.h"

#include "model/rules/EventGifts.h"
#include "practice/account/Calendar.h"
#include "practice/account/Mailbox.h"
#include "tables/Tables.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCountEventReward.h"
#include "tables/rows/CEventCoin.h"

namespace Practice::Festivals {
namespace {

enum PaymentState { UNDER_WAY = 1, REWARDED = 2 };

// One event at two times is two events.
std::string IdOf(const EventItem& event) {
    // Event 1021 that begins at 5000 gives "1021@5000".
    return Text::Format("{0}@{1}", event.idx, event.begin);
}

struct Notes {
    static constexpr const char* PAGE = "festivals";
    std::string fair;                                        // whose purchases are counted
    std::string lanterns;                                    // whose presents were sent
    int lanternsSeen = 0;                                    // up to this count
    OrderedMap<std::string, Ref<EventJoin::Item>> payments;  // by event
    FIELDS(fair, lanterns, lanternsSeen, payments);
};

// The events belong to the world and are only read here; what a player has done with them goes
// into Notes.
const EventMap& Events(Player& player) {
    return *player.world.Read<EventNotes>().events;
}

void OpenFair(Player& player, Notes& notes) {
    const auto fairs = Events(player).GetStoreEvent(SHOP_EVENT::EVENT_SHOP_OPEN);
    // The exchange stores the new id and yields the old one, so the purchases are cleared once for
    // each fair. While no fair runs, the stored id stays.
    if (fairs.empty() || std::exchange(notes.fair, IdOf(*fairs.back())) == IdOf(*fairs.back())) return;
    const int stall = Events(player).GetStoreSubTypeEvent(SHOP_EVENT::EVENT_SHOP_OPEN);
    for (const auto [id, row] : Table::Reader().ArmsShop)
        if (row.ShopType() == stall) player.account->shopBoxMap.Remove(id);
}

void LightLanterns(Player& player, Notes& notes) {
    const auto event = Events(player).GetDailyCountEvent();
    if (!event) return;
    // Another event, or the same one at another time, counts from 0 again.
    if (std::exchange(notes.lanterns, IdOf(*event)) != IdOf(*event)) notes.lanternsSeen = 0;
    // Sends everything between the last count and this one, so days without a visit are made up
    // for: seen 2 and now 5 brings 3, 4 and 5. The new count is stored first, so the next call
    // finds nothing left to send.
    const int now = App::Data::DailyCount(*event), seen = std::exchange(notes.lanternsSeen, now);
    for (const auto [id, row] : Table::Reader().CountEventReward)
        if (row.Accumulated() > seen && row.Accumulated() <= now)
            player.notes.Page<Mailbox>().Send(
                Text::Format("UI_LANTERNS_DAY_{0}", row.Accumulated()), "UI_LANTERNS_DESC",
                {Make<RewardItem>(row.RewardType(), row.RewardAmount(), row.RewardValue())});
}

}  // namespace

void Arrive(Player& player) {
    Notes& notes = player.notes.Page<Notes>();
    OpenFair(player, notes);
    LightLanterns(player, notes);
}

void AddTags(Player& player, int boxId, int count, RewardList& things) {
    const int tag = Events(player).GetStoreOptTypeEvent(SHOP_EVENT::EVENT_ASSET_DROP);
    int found = 0;
    for (const auto [id, row] : Table::Reader().EventCoin) {
        if (row.AssetID() != tag || row.IncludedBoxID() != boxId) continue;
        // Each box rolls for itself: a Rate of 2500 wins on rolls 0 to 2499, a quarter of them.
        // The finds of all boxes and rows are added into one reward.
        for (int box = 0; box < count; ++box)
            if (player.dice.Below(0, 10'000) < row.Rate())
                found += player.dice.Below(row.AmountMin(), row.AmountMax() + 1);
    }
    if (found > 0) things.push_back(Make<RewardItem>(tag, found, 0));
}

// Lists only events that have an entry, which CountPayment makes with the first purchase.
std::vector<Ref<EventJoin::Item>> Payments(Player& player) {
    std::vector<Ref<EventJoin::Item>> items;
    auto& payments = player.notes.Page<Notes>().payments;
    for (const auto& event : Events(player).GetIAPEvent(1))
        if (const auto* item = payments.Find(IdOf(*event))) items.push_back(*item);
    return items;
}

// One purchase counts in full for each event that fits. Both begin and end belong to its time.
void CountPayment(Player& player, int price) {
    constexpr int PAYMENT = 2;  // the category, of which the first group counts
    for (const auto& [id, event] : Events(player)) {
        if (event->category != PAYMENT || event->group > 1 || Now() < event->begin || Now() > event->end) continue;
        // A reference into the map: a missing entry is created empty here and filled on the next
        // line.
        Ref<EventJoin::Item>& item = player.notes.Page<Notes>().payments[IdOf(*event)];
        if (!item) item = Make<EventJoin::Item>();
        item->idx = event->idx;
        item->date = Now();
        item->value += price;
        // The sum goes on growing after the reward, but no second mail is sent.
        if (item->state == REWARDED) continue;
        // For an event with a value of 100, a payment of 60 leaves it under way; another of 50
        // makes 110 and sends the rewards.
        item->state = item->value >= event->value ? REWARDED : UNDER_WAY;
        if (item->state == REWARDED)
            player.notes.Page<Mailbox>().Send("UI_PAYMENT_TITLE", "UI_EVENT_PAYMENT_DESC_TEXT_02", event->rewards);
    }
}

}  // namespace Practice::Festivals
