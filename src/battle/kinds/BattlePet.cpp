/*
 * Gives the follower behaviour the traits of a pet: a fixed place in line, a look made from its
 * part weapons, and a dance beside the helper. The place is worked out once in Init, and both the
 * running order and the dance places are derived from it.
 */
#include "battle/kinds/BattlePet.h"

#include "battle/kinds/Helper.h"
#include "battle/kinds/SpawnPoints.h"
#include "battle/mode/GameMode.h"
#include "battle/show/SkinAttacher.h"
#include "core/enums/BATTLE_PET.h"
#include "engine/base/Dice.h"
#include "model/units/BattlePet.h"
#include "tables/Tables.h"
#include "tables/rows/Cparts.h"

namespace App::Unit {

using namespace Enum;

namespace {

constexpr float REACH_START_POSITION = -0.3f, REACH_OFFSET_POSITION = -0.9f;
constexpr float DANCE_SPACING = 1.05f;

// Gives 1 to 3 for the three pet ids and -100 for any other id.
int PlaceInLine(int id) {
    const int place = id - +BATTLE_PET::CHAR_INDEX_01 + 1;
    return place >= 1 && id <= BATTLE_PET::CHAR_INDEX_03 ? place : -100;
}

// The first row that fits both part and weapon wins; without one the result is an empty row, which
// Skin passes over.
TBL::Data::Cparts FindPart(int64_t part, int weapon) {
    for (const auto [idx, row] : Table::Reader().parts)
        if (row.Parts() == part && row.ArmsID() == weapon) return row;
    return {};
}

}  // namespace

BattlePet::BattlePet() {
    eGENERIC = UNIT_GENERIC::BATTLE_PET_UNIT;
}

void BattlePet::Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) {
    // The base comes first, because the next two steps read the unit's data.
    Follower::Init(std::move(data), std::move(mode));
    PrimaryIndex = PlaceInLine(unit->Desc->ID);
    Skin();
}

void BattlePet::Reset() {
    Spawn();
    SetState(UNIT_STATE::IDLE);
    SetAni(UNIT_ANI::IDLE);
    LookAt({});
}

void BattlePet::Spawn() {
    if (unit->Desc->Pos == -1) return;
    if (const auto point = SpawnPoints::ByIdx(static_cast<int>(unit->Group), unit->Desc->ID))
        goViewer->SetWorldPosition(*point);
}

void BattlePet::Skin() {
    std::vector<std::string> skins;
    for (const auto& [part, weapon] : unit.As<App::Data::BattlePet>()->Weapon()) {
        const TBL::Data::Cparts row = FindPart(part, weapon);
        if (!row) continue;
        skins.push_back(row.Skin());
        // With several parts, the last one found decides the form.
        unitForm = row.Type() == 2 ? UNIT_FORM::SKIN_FAR : UNIT_FORM::SKIN_NEAR;
    }
    const auto skin = goUnit->GetOrAdd<SkinAttacher>();
    skin->Init();
    skin->SetSkin(skins, "");
}

float BattlePet::PlaceBehind(const GameUnit& leader) const {
    // With the leader at x = 10, the second pet's place is 10 - 0.3 - 2 * 0.9 = 7.9.
    return leader.Position().x + REACH_START_POSITION + PrimaryIndex * REACH_OFFSET_POSITION;
}

float BattlePet::DrawStepBack() const {
    return Dice::Game().Between(0.1f, 1.5f);
}

bool BattlePet::WantsToDance() const {
    return manager->State() == STAGE_STATE::DANCE;
}

void BattlePet::SetOut() {
    if (!WantsToDance()) return Follower::SetOut();
    nextMove = 0;
    _state = UNIT_STATE::DANCE;
}

// The pet stays in this state until the next stage.
void BattlePet::Dance() {
    if (aniNow == UNIT_ANI::IDLE) SetAni(UNIT_ANI::RUN);
    const Ref<Helper> goblin = manager->Helper();
    if (!goblin) return;
    // While the stage dances, the pet runs to its place beside the helper. Once that is over, it
    // looks for a target, and turns back first if it is less than 2 from its place in line behind
    // that target.
    if (WantsToDance()) return RunToDancePlace(goblin->Position().x);

    target = FindNext();
    if (!target) return;
    if (std::abs(PlaceBehind(*target) - Position().x) < 2) TurnBack();
    LookAt(LOOK_RIGHT);
    SetAni(UNIT_ANI::RUN);
}

void BattlePet::RunToDancePlace(float goblinX) {
    if (aniNow != UNIT_ANI::RUN) return;
    const float place = goblinX + PrimaryIndex * DANCE_SPACING;
    const float before = Position().x;
    Move((place < before ? -1 : 1) * Stride(unit->Desc->MOVSPD) * 1.5f);
    // The product is negative only in the step that passes the place. For the first pet and a
    // helper at 10, the place is 11.05: a step from 10.9 to 11.2 passes it, so the pet turns
    // towards it and dances.
    if ((before - place) * (Position().x - place) >= 0) return;
    LookAt({place, 0, 0});
    SetAni(UNIT_ANI::DANCE);
}

}  // namespace App::Unit
