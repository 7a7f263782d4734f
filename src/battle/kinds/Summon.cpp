/*
 * Brings a summoned unit onto the field, places it and plays its entrance. Init builds the unit
 * data first, because the placing, the costume and the closing effect all read it. Reset keeps the
 * same unit for the next stage and only moves it, or ends it when no owner is found.
 * FormationPoint serves both, but PlaceAround measures from where the owner stands and
 * PlaceForStage from the owner's line-up place. isParked links Init with GetNext: the one puts the
 * unit out of view, the other brings it in.
 */
#include "battle/kinds/Summon.h"

#include "battle/kinds/SpawnPoints.h"
#include "battle/mode/GameMode.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Dice.h"
#include "engine/motion/figure/Figure.h"
#include "model/units/NPC.h"
#include "tables/Tables.h"
#include "tables/rows/CCostume.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr float HEIGHT_OF_A_FLYING_SUMMON = 3.5f;
constexpr float PARKING_X = -300, ENTRY_X = -13;
// Stands in for the line-up x when the party group has no row for the owner's Pos.
constexpr float NO_LINE_UP_X = -10;

// Outside a duel, a summoner that is not in the player's group passes on only its group: the level
// comes from the mode and no parent is set. Otherwise level, grade and parent come from the owner.
Ref<App::Data::NPC> MakeData(GameUnit& parent, int monId, const Game::GameMode& mode) {
    const Ref<App::Data::Unit>& owner = parent.Data();
    if (owner->Group != UNIT_GROUP::PLAYER && !mode.Rules().isDuel)
        return Make<App::Data::NPC>(monId, mode.MonLv(), owner->Group);

    const auto data = Make<App::Data::NPC>(monId, owner->Level(), owner->Group);
    data->SetGrade(owner->Grade());
    data->SetParent(&parent, owner);
    return data;
}

}  // namespace

Summon::Summon() {
    isSummon = true;
}

void Summon::Init(GameUnit& parent, int monId, Ref<Game::GameMode> mode, int spawnIdx, int arround_pos_idx) {
    eGENERIC = UNIT_GENERIC::SUMMON_UNIT;
    NPC::Init(MakeData(parent, monId, *mode), mode);
    iNext = GetNext();

    // A row that is not found leaves the unit where it is. For a summoner outside the player's
    // group spawnIdx is ignored.
    if (spawnIdx != 0 && parent.Data()->Group == UNIT_GROUP::PLAYER)
        goViewer->SetWorldPosition(SpawnPoints::ByIdx(spawnIdx).value_or(Position()));
    else
        PlaceAround(parent, arround_pos_idx);

    // Both are needed: rules that let summons enter late, and an owner who is on stand-by at this
    // moment.
    isParked = Rules().summonsEnterLate && parent.Data()->IsStandBy;
    if (isParked) {
        Spawn(Position().WithX(PARKING_X));
    } else if (Rules().runsOnTheSpot) {
        // A draw of 4 puts its original position 0.4 to the left of the owner's.
        const float behind = Dice::Game().Below(1, 11) / 10.0f;
        SetOriginalPos(parent.originalPosition - Vec3(behind, 0));
    }

    ApplyCostume();
    InitSummon();
    if (const int puff = unit->Ani.DieEffect(); puff >= 1)
        ApplyEffect(puff, tpRoot ? tpRoot->WorldPosition() : Position());
}

void Summon::PlaceAround(const GameUnit& parent, int arround_pos_idx) {
    Vec3 place = parent.Position();
    // The point replaces the owner's place except in x, where the two add up: a point at 2 and an
    // owner at 5 give 7.
    if (const auto point = FormationPoint(arround_pos_idx)) place = point->WithX(point->x + place.x);
    if (IsAir()) place.y += HEIGHT_OF_A_FLYING_SUMMON;
    // Set here so that the unit already stands at its place when it turns to the target, and again
    // below with the last shifts.
    goViewer->SetWorldPosition(place);

    target = parent.Target();
    if (target) {
        LookAt(target->Position());
        if (arround_pos_idx < 0) place += Vec3(target->Position().x < place.x ? -1 : 1, 0, place.z);
    }
    if (parent.Data()->Group != UNIT_GROUP::PLAYER) place.z = 0;
    goViewer->SetWorldPosition(place);
}

void Summon::InitSummonPositions(int monId) {
    posList = SpawnPoints::AllAtPos(SpawnPoints::FORMATION, monId);
}

// Its x counts from the owner. None for a single summon, and for a kind without a formation.
std::optional<Vec3> Summon::FormationPoint(int arround_pos_idx) {
    if (arround_pos_idx < 0) return std::nullopt;
    InitSummonPositions(unit->Idx());
    if (posList.empty()) return std::nullopt;
    // An index past the end takes the first point: with three points, index 5 gives the same place
    // as index 0.
    return posList[arround_pos_idx < std::ssize(posList) ? arround_pos_idx : 0];
}

void Summon::Reset(Ref<Game::GameMode> mgr, int arround_pos_idx) {
    const Ref<GameUnit> owner = FindOwner(*mgr);
    if (!owner) return SetTerminated();
    goViewer->SetWorldPosition(PlaceForStage(*owner, arround_pos_idx));
    ResetForStage(mgr);
    ApplyCostume();
}

// Goes by the character of the active skill and asks the given mode, not the parent kept in the
// data, so the answer is a unit of that mode. Without an active skill there is no owner, and Reset
// ends the summon.
Ref<GameUnit> Summon::FindOwner(const Game::GameMode& mode) const {
    const Lease<CActive>& skill = unit.As<App::Data::NPC>()->ActiveSkill;
    return skill ? mode.GetUnit(Global::Pool::GetPCType(skill->Desc.CharIdx())) : nullptr;
}

Vec3 Summon::PlaceForStage(const GameUnit& owner, int arround_pos_idx) {
    if (IsAir()) return owner.Position() + Vec3(0, HEIGHT_OF_A_FLYING_SUMMON);
    const auto point = FormationPoint(arround_pos_idx);
    // Without a formation only x follows the owner; height and depth stay as they were.
    if (!point) return Position().WithX(owner.Position().x);
    const auto lineUp = SpawnPoints::AtPos(SpawnPoints::PARTY, owner.Data()->Desc->Pos);
    // A point at 2 with no line-up row gives 2 - 10 = -8.
    return point->WithX(point->x + (lineUp ? lineUp->x : NO_LINE_UP_X));
}

void Summon::SetTerminated() {
    ResetSummontimer();
    isTerminated = true;
}

Ref<GameUnit> Summon::Parent() const {
    const auto data = unit.As<App::Data::NPC>();
    return data ? data->Parent().As<GameUnit>() : nullptr;
}

bool Summon::IsAir() const {
    return unit->Desc->AirGround == UNIT_TYPE_AIRGROUND::AIR;
}

void Summon::AddDamageValue(const BigInteger& damage) {
    if (const Ref<GameUnit> parent = Parent()) Guard("Summon.AddDamageValue", [&] { parent->AddDamageValue(damage); });
}

void Summon::ApplyCostume() {
    const Ref<GameUnit> parent = Parent();
    // A summon with a parent in the player's group is left as it is. As MakeData sets a parent for
    // the others only in a duel, this dresses the summons of a duel's other side.
    if (!parent || parent->Data()->Group == UNIT_GROUP::PLAYER || parent->CostumeIdx() == CostumeIdx()) return;
    try {
        WearCostume(parent->CostumeIdx());
    } catch (const GameError&) {
        // Most summons have no skin for their owner's costume, and look as they do.
    }
}

// It appears, and in a raid waits for an owner who waits too; then it is a unit like any other.
Routine Summon::GetNext() {
    // Without a "summon" animation it plays "idle" and does not wait. The wait counts down by
    // frame time and breaks off when the unit dies.
    if (!IsDead()) {
        const bool appears = AniPlayTime("summon") > 0;
        const float length = PlayAs(UNIT_ANI::NONE, appears ? "summon" : "idle", false);
        for (float wait = appears ? length : 0; wait > 0 && !IsDead(); wait -= deltaTime()) co_await Wait::Frame();
    }
    if (isParked) {
        // The wait also ends when the parent is gone, so a summon that lost its owner still comes
        // in from the left.
        LookAt({});
        while (Parent() && Parent()->Data()->IsStandBy) co_await Wait::Frame();
        if (!IsDead()) Spawn(Position().WithX(ENTRY_X));
    }
    // Replaces this routine with the ordinary one, so the entrance is played once.
    iNext = GameUnit::GetNext();
}

Routine Summon::BeginDance() {
    const bool isEnemy = unit->Group == UNIT_GROUP::ENEMY;
    // Outside the dance state the routine of a summon that is no enemy never ends by itself; it
    // idles here frame by frame.
    if (!isEnemy && manager->State() != STAGE_STATE::DANCE) {
        while (true) co_await Wait::Frame();
    }
    // A jump is stepped from its own slot, and an enemy runs off in that too.
    if (isEnemy && manager->State() == STAGE_STATE::JUMP)
        pJump = NPC::BeginDance();
    else
        pDance = isEnemy ? NPC::BeginDance() : PCDance();
    co_await Wait::Frame();
}

}  // namespace App::Unit
