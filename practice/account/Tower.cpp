/*
 * Runs the seasons of the capsule tower. Arrive refills the ad rolls and, once the end time is
 * reached, starts a season on floor 1; IsOpen then tells whether the present floor can be played.
 */
#include "practice/account/Tower.h"

#include "model/rules/Tower.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Fight.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"

namespace Practice {

FIELDS_OF(Tower, place, season, continues);

namespace {

constexpr int SEASON_DAYS = 13 * 7;

// The first one closes when CONST says (yymmddhh), and the others follow.
int64_t EndOfSeason() {
    // 24031509 is taken apart into 2024, 03, 15 and 09.
    const int date = Table::ConstInt("Kingdom_ClosingDate");
    const LocalTime now = Global::Utils().ToLocalTime();
    LocalTime end(2000 + date / 1'000'000, date / 10'000 % 100, date / 100 % 100, date % 100);
    // The end lies after the closed time, which IsOpen takes off again: the tower shuts first, and
    // the new season begins when that time is over.
    end = end.AddSeconds(App::Data::CLOSED_SECONDS);
    while (end <= now) end = end.AddDays(SEASON_DAYS);
    // The end is reckoned in local time, so only its distance from now is carried over to the
    // clock of Now().
    return Now() + (end - now);
}

}  // namespace

void Tower::Arrive(Player& player) {
    AdRolls::Refill(*player.account, App::Data::CAPSULE_AD_ROLLS, Table::ConstInt("Kingdom_ADRoll_Count"));
    if (Tower& tower = Of(player); Now() >= tower.place->endTime) tower.BeginSeason(player);
}

// Capsules that nobody has fought for lie there still: they are paid for.
void Tower::BeginSeason(Player& player) {
    Fight::GiveUp(player, GAME_MODE::CAPSULEKINGDOM);
    place->idx = 1;
    place->endTime = EndOfSeason();
    // Raised before use, so the first season has number 1.
    player.account->kingdomSeasons.Set(++season, 0);
}

bool Tower::IsOpen() const {
    const auto floor = Table::Reader().CapsuleKingdom.Find(place->idx);
    const bool isFloor = floor && floor.Visible() != 0 && place->idx <= Table::ConstInt("Kingdom_FloorMax");
    return isFloor && Now() < place->endTime - App::Data::CLOSED_SECONDS;
}

}  // namespace Practice
