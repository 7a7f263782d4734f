// Who runs: the party's places, health, speed and buffs.
#include "battle/kinds/PC.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/kinds/UnitPools.h"
#include "battle/mode/Accuracy.h"
#include "engine/base/Numbers.h"
#include "engine/motion/tween/Tweens.h"
#include "model/caves/Caves.h"
#include "model/units/ModePC.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "modes/common/Countdown.h"
#include "modes/common/DeckParty.h"
#include "tables/Tables.h"
#include "tables/rows/CBuff.h"

namespace App::Game {

using Enum::STATS;
using Enum::UNIT_ANI;
using Enum::UNIT_GROUP;
using Unit::GameUnit;

namespace {

constexpr float HIT_CONST = 1;  // of monsters
constexpr float LOW_HEALTH_WARNING = 0.1f;
// Resistance divides the poison, so this floor rules out a division by zero and caps the damage at
// ten times the plain amount.
constexpr float LEAST_RESISTANCE = 0.1f;
constexpr Vec3 OUT_OF_SIGHT{-10000, 1000, 0};
constexpr float FLYING_HEIGHT = 1.8f;
constexpr int REVIVAL_EFFECT = 500002;

// How the party comes in: from how far, and in how many seconds.
struct Entry {
    float way, seconds;
};
// Both come in at the same pace, 10 / 2 = 3 / 0.6 = 5 a second; a run taken up just starts nearer.
constexpr Entry NEW_RUN{10, 2}, TAKEN_UP{3, 0.6f};

// A place that the tables lack is the middle of the field.
Vec3 GetSpawnPos(int number, const GameUnit& unit) {
    // Places count from 0 here and from 1 in the table: the first character reads
    // Cave_BattleEntryPos_1.
    const int place = ToInt(Table::ConstOr(Text::Format("Cave_BattleEntryPos_{0}", number + 1), -100));
    std::optional<Vec3> point = Unit::SpawnPoints::ByIdx(place);
    if (!point) return {};
    if (unit.Data()->Desc->AirGround == Enum::UNIT_TYPE_AIRGROUND::AIR) point->y = FLYING_HEIGHT;
    return *point;
}

}  // namespace

// Summons don't count as members. The dead do, as long as their units are on the field.
UnitList Cave::Party() const {
    UnitList party = UnitsOf(UNIT_GROUP::PLAYER);
    std::erase_if(party, [](const Ref<GameUnit>& unit) { return unit->IsSummon(); });
    return party;
}

void Cave::InitParty() {
    const DeckParty party(Enum::DECK_SLOT::CAVE);
    for (const Ref<Net::CaveMember>& member : record->pcList)
        if (member->hp > 0 && !GetUnit(member->idx)) PlaceMember(party, *member, member->hp);
    isWarningRedOn =
        std::ranges::any_of(Party(), [](const Ref<GameUnit>& unit) { return unit->PercentHP() < LOW_HEALTH_WARNING; });
}

// None for an empty slot, and for a character that the account lacks.
Ref<Unit::PC> Cave::PlaceMember(const DeckParty& party, const Net::CaveMember& member, float hpShare) {
    const auto data = party.Find<Data::CavePC>(member.idx);
    if (!data) return nullptr;
    const Ref<Unit::PC> unit = Global::Pool::AllocPC(member.idx);
    unit->Init(data, this, hpShare);
    // Waits there until PCEntry or ReviveParty gives it a place.
    unit->Spawn(OUT_OF_SIGHT);
    ctrlList.AddUnit(unit);
    // Added only when absent, so a revived character keeps the distance counted in this run.
    if (!charDistance.Contains(member.idx)) charDistance.Add(member.idx, member.distance);

    for (const int coin : member.luckyCoinBuffs.value_or(std::vector<int>()))
        if (const auto row = Table::Reader().CaveBuffInfo.Find(coin)) unit->ApplyBuffs(row.BuffID());
    // Must follow the coins, which can raise the maximum: with a share of 0.5 and a maximum that
    // went from 1000 to 1200, this sets 600. At least 1 is left, so a tiny share doesn't place a
    // dead unit.
    unit->SetHP((unit->MaxHP() * hpShare).max(BigInteger::One).ToNet());  // more health at the most heals nobody
    return unit;
}

void Cave::PCEntry() {
    if (hasSavedData) ShowWarpArrival();
    const Entry entry = hasSavedData ? TAKEN_UP : NEW_RUN;
    int number = 0;
    for (const Ref<GameUnit>& unit : Party()) {
        const Vec3 place = GetSpawnPos(number++, *unit);
        unit->SetOriginalPos(place);
        // Starts to the left of its place by the entry's way and runs there at an even speed.
        unit->Spawn(place - Vec3(entry.way, 0));
        unit->LookAt(GameUnit::LOOK_RIGHT);
        unit->PlayAnimation(UNIT_ANI::RUN, 1);
        Tweens::MoveX(unit->Viewer(), place.x, entry.seconds)
            .With(Ease::LINEAR)
            .OwnedBy(unit)
            .OnComplete([standing = Lease(unit)] { standing->PlayAnimation(UNIT_ANI::IDLE, 1); });
    }
    PlayCountdown(Camera());
}

float Cave::CAVEMOVSPD(const Data::Unit& unit, const BuffList* buffs) {
    return speeds.Of(unit, MOVSPD(unit, buffs, 0), buffs);
}

// The quickest sets the pace.
void Cave::CalculateCaveMovSpd() {
    // Starts from zero, so that a slower party can lower the pace again; an empty one leaves it at
    // 0. It has to be called again whenever buffs change.
    mps = 0;
    for (const Ref<GameUnit>& unit : Party()) mps = std::max(mps, CAVEMOVSPD(*unit->Data(), &unit->Buffs()));
    mps = std::min(mps, speeds.limit);
}

float Cave::HIT(const Data::Unit& unit, const BuffList* buffs) {
    const bool isPlayers = unit.Group == UNIT_GROUP::PLAYER;
    // Players add their stats to the table's rate; for all others the rate is constant, and only
    // buffs change it.
    const float rate = isPlayers ? unit.Desc->HIT + unit.GameStats().Get(STATS::HIT) : HIT_CONST;
    return Accuracy::Hit(rate, buffs);
}

// The result is a divisor. With a stat of 0.5 and a booster of 0.2 it is 1.5 * 1.2 = 1.8, which
// turns 90 poison into 50. Buffs work on a base of 1 and so give a further factor.
float Cave::POISONREDUCE(const Data::Unit& unit, const BuffList* buffs) const {
    float resistance = 1 + unit.GameStats().Get(STATS::POISON);
    if (Data::HasCaveBooster(Enum::CAVE_BOOSTER::POISON_RESIST))
        resistance *= 1 + Table::Const("Cave_BoosterPoisonResist");
    if (buffs) resistance *= buffs->ApplyBuff_FLOAT(STATS::POISON, 1);
    return std::max(resistance, LEAST_RESISTANCE);
}

// The poison bites once a second, but not in a dash.
void Cave::UpdatePoison() {
    // The order matters: the clock is advanced only when the first two tests let it, so it stands
    // still during a pause or a dash and goes on from there.
    if (!IsTimePassing() || IsDashing() || (poisonTime += DeltaTime()) < 1) return;
    // Keeps the rest: 1.02 seconds leave 0.02 for the next bite, so the rhythm doesn't drift with
    // the frame rate.
    poisonTime -= 1;
    float health = 0;
    for (const Ref<GameUnit>& unit : Party()) {
        poisonNet = poisonDmg / POISONREDUCE(*unit->Data(), &unit->Buffs());
        unit->OnPoisonMistDamaged(poisonNet);
        health += unit->PercentHP();
    }
    // Divides by the full size of a party, so those who are missing count as 0. With a size of 3,
    // one survivor at 0.2 gives about 0.07 and turns the warning on.
    SetWarning(health / Table::Const("Cave_PartyMember_Max") < LOW_HEALTH_WARNING);
}

void Cave::SetWarning(bool on) {
    isWarningRedOn = on;
    if (CaveScreen* screen = Screen()) screen->SetBloodScreen(on);
}

void Cave::CountEncounter() {
    // Counts for the event that is current when the gift is taken.
    record->IncrementEncounterCount(currentEvent.Idx());
}

void Cave::HealAllPC(float share) {
    CountEncounter();
    for (const Ref<GameUnit>& unit : Party()) unit->OnHeal(share);
}

void Cave::ReviveAllPC(float share) {
    CountEncounter();
    const std::vector<int> revived = ReviveParty(share);
    if (CaveScreen* screen = Screen()) screen->ReviveInit(revived);
}

// Brings back who is gone, and places everybody anew in the order of the party.
std::vector<int> Cave::ReviveParty(float share) {
    const DeckParty party(Enum::DECK_SLOT::CAVE);
    std::vector<int> revived;
    isWarningRedOn = false;
    int number = 0;
    for (const Ref<Net::CaveMember>& member : record->pcList) {
        Ref<GameUnit> unit = GetUnit(member->idx);
        // The dead unit goes and the reference is emptied, so that the code below places a new
        // one.
        if (unit && unit->IsDead()) RemoveUnit(std::exchange(unit, nullptr));
        if (unit) {
            // The living get only a new place to stand and are not spawned again.
            unit->SetOriginalPos(GetSpawnPos(number++, *unit));
            continue;
        }
        unit = PlaceMember(party, *member, share);
        // Comes before the number is raised, so an empty slot leaves no gap: with the first alive,
        // the second not placed and the third revived, the places are 0 and 1.
        if (!unit) continue;
        const Vec3 place = GetSpawnPos(number++, *unit);
        unit->SetOriginalPos(place);
        // PlaceMember has left the unit out of sight, so it is spawned a second time, where it
        // belongs.
        unit->Spawn(place);
        unit->ApplyEffect(REVIVAL_EFFECT);
        revived.push_back(member->idx);
        isWarningRedOn |= unit->PercentHP() < LOW_HEALTH_WARNING;
    }
    return revived;
}

}  // namespace App::Game
