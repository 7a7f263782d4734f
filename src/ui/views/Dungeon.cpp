/*
 * Answers what the dungeon views ask about keys and prices, holds the chosen dungeon and level,
 * and requests new rewards from the server. SetDungeon has to come before the route and stage
 * fields are read, since it fills them; SetDungeonLevel then writes the chosen level into the
 * record. The choice is held twice, in `idx` and in the user's CurrentDungeon: GetDungeon() goes
 * by the former, dungeon() by the latter.
 */
#include "ui/views/Dungeon.h"

#include "core/time/CUtils.h"
#include "model/rules/Dungeons.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CDungeonData.h"
#include "tables/rows/CDungeonLevelData.h"
#include "ui/views/Prices.h"

namespace App::UI {

using Global::Data::User;

namespace {

int KeyPrice(int boughtToday) {
    return Prices::OfTicketOnSale(Enum::CONTENT_PRICE_TYPE::DUNGEON, boughtToday);
}

// The level comes from the record, not from the `level` field of the view.
const Table::Ganerate::DungeonLevels& StagesOf(const Net::Dungeon& record) {
    const Table::Ganerate::Dungeon& dungeons = Table::GenData().Dungeon;
    return dungeons.Levels[dungeons.Get(record.Index(), record.NowLevel()).DungeonID()];
}

}  // namespace

int Dungeon::ticket() const {
    return User().DungeonTicket()->Count();
}

// With a recovery time the keys come one by one and the ticket itself knows the wait. Otherwise
// they come once a day at the hour InitTime, unless the player already holds the maximum.
int Dungeon::TicketRemain() const {
    const auto row = Table::Reader().ContentPrice[static_cast<int>(Enum::CONTENT_PRICE_TYPE::DUNGEON)];
    if (row.RecoverTime() > 0) return static_cast<int>(User().DungeonTicket()->Remain());
    if (ticket() >= row.Max()) return 0;
    const LocalTime now = Global::Utils().ToLocalTime();
    const LocalTime refill = now.Date().AddHours(row.InitTime());
    // With InitTime 5, 03:00 leaves 7200 seconds; 06:00 is past today's refill, so tomorrow's
    // counts and 82800 are left. At 05:00 sharp a whole day is left.
    return static_cast<int>((refill > now ? refill : refill.AddDays(1)) - now);
}

int Dungeon::BuyCount() const {
    return User().DungeonTicket()->BuyCount();
}

int Dungeon::ticketCost() const {
    return KeyPrice(BuyCount());
}

// Adds up key by key, since the price depends on how many were bought: after 3 bought, it sums the
// prices for counts 3 to 12.
int Dungeon::multibuyTicketCost() const {
    int sum = 0;
    for (int more = 0; more < Prices::TICKETS_IN_A_BUNDLE; ++more) sum += KeyPrice(BuyCount() + more);
    return sum;
}

float Dungeon::resetRewardCost() const {
    return Table::Const("Dungeon_Reward_Reset_Price");
}

Ref<Net::Dungeon> Dungeon::dungeon() const {
    return User().GetDungeon(User().CurrentDungeon);
}

Ref<Net::Dungeon> Dungeon::GetDungeon() const {
    return User().Dungeons()[idx];
}

void Dungeon::SetDungeon(int chosen, int chosenLevel) {
    idx = User().CurrentDungeon = chosen;
    level = chosenLevel;
    // Cleared first, because the loop only raises MaxStage and adds routes, and values of the
    // dungeon chosen before would linger.
    MaxStage = 0;
    RouteStartIdx.Clear();
    for (const auto& row : StagesOf(*dungeon())) {
        MaxStage = std::max(MaxStage, row.Stage());
        if (row.Stage() == 2) RouteStartIdx.Add(row.Route(), row.ID());
    }
}

void Dungeon::SetDungeonLevel() {
    GetDungeon()->SetNowLevel(level);
}

int Dungeon::GetIdxToStageId(int rowId) const {
    for (const auto& row : StagesOf(*dungeon()))
        if (row.ID() == rowId) return row.Stage();
    return 1;
}

// The answer goes into the user data before `changed` is called, so the callback sees the new
// rewards.
void Dungeon::RewardReset(Action changed) {
    if (!User().Assets()[Enum::ASSET::DIAMOND]->CheckCost(resetRewardCost())) return;
    const auto request = Make<Net::DungeonReset::Req>();
    request->idx = User().CurrentDungeon;
    const auto take = [changed = std::move(changed)](const Net::DungeonReset::Ack& ack) {
        App::Data::Take(ack);
        changed();
    };
    Ask<Net::DungeonReset>(request, take, {.covered = true});
}

}  // namespace App::UI
