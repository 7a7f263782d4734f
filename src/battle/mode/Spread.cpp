#include "battle/mode/Spread.h"

#include <ranges>

#include "battle/mode/GameMode.h"
#include "battle/units/GameUnit.h"
#include "engine/draw/Aside.h"
#include "engine/draw/Camera.h"

namespace App::Game {
namespace {

using Enum::SKILL_TYPE;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;

constexpr float FOES_APART = 1.3f, PARTY_APART = 1.6f, CLOSEST = 0.6f;
constexpr float EASE = 7, LEAP_EASE = 30;  // units of the world in a second
constexpr float UNDER_BUTTONS = 2;         // at either edge of the picture
constexpr float NOBODY = -1000;

bool StandsInLine(const Unit::GameUnit& unit, UNIT_GROUP side) {
    return unit.Data()->Group == side && !unit.IsDead() && !unit.Data()->IsStandBy && unit.Viewer();
}

// Who leaps at a foe lands beside its picture.
const Unit::GameUnit* LeapsAt(const Unit::GameUnit& unit) {
    if (unit.State() != UNIT_STATE::ATTACK_ING || !unit.NowSkill()) return nullptr;
    const int type = unit.NowSkill()->Desc.Type();
    const bool leaps =
        type == static_cast<int>(SKILL_TYPE::MOVE_ATTACK) || type == static_cast<int>(SKILL_TYPE::RUN_ATTACK);
    return leaps ? unit.Target().Get() : nullptr;
}

void MoveAside(const Unit::GameUnit& unit, float to, float most) {
    Vec2& shift = unit.Viewer()->GetOrAdd<Aside>()->shift;
    shift.x += std::clamp(to - shift.x, -most, most);
}

struct Row {
    UNIT_GROUP side;
    float back;   // the way from the front to the back: 1 or -1
    float apart;  // at most
    float end;    // of the place for who has arrived
};

// Who still walks in comes from outside the picture.
bool HasArrived(const Unit::GameUnit& unit) {
    return unit.State() != UNIT_STATE::MOVE && unit.State() != UNIT_STATE::MOVE_NO_TARGET;
}

// Flyers and walkers each have a line of their own.
template <class Units>
void Line(const Row& row, const Units& fromTheFront, bool isFighting, float seconds) {
    const auto stands = [&](const auto& unit) { return StandsInLine(*unit, row.side); };
    const auto front = std::ranges::find_if(fromTheFront, stands);
    if (front == std::ranges::end(fromTheFront)) return;
    auto behind = static_cast<float>(std::ranges::count_if(fromTheFront, stands));
    const float end = row.end * row.back, room = end - (*front)->Position().x * row.back;
    const float apart = std::clamp(room / std::max(behind - 1, 1.0f), CLOSEST, row.apart);

    std::map<Enum::UNIT_TYPE_AIRGROUND, float> last;
    for (const Ref<Unit::GameUnit>& unit : fromTheFront) {
        if (!stands(unit)) continue;
        float& edge = last.try_emplace(unit->Data()->Desc->AirGround, NOBODY).first->second;
        const float at = unit->Position().x * row.back;
        edge = std::max(at, edge + apart);
        if (--behind; HasArrived(*unit)) edge = std::min(edge, end - behind * apart);
        const Unit::GameUnit* victim = LeapsAt(*unit);
        const float to = !isFighting ? 0 : victim ? Spread::Of(*victim) : (edge - at) * row.back;
        MoveAside(*unit, to, (victim ? LEAP_EASE : EASE) * seconds);
    }
}

}  // namespace

void Spread::Step(const GameMode& mode, float seconds) {
    const bool isFighting = mode.State() == Enum::STAGE_STATE::BATTLE;
    const UnitList& units = mode.Ctrls().Units();
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const float centre = camera->ViewCentre().x, half = camera->HalfWidth() - UNDER_BUTTONS;
    Line({UNIT_GROUP::ENEMY, 1, FOES_APART, centre + half}, units, isFighting, seconds);
    Line({UNIT_GROUP::PLAYER, -1, PARTY_APART, centre - half}, std::views::reverse(units), isFighting, seconds);
}

void Spread::RunOn(GameMode& mode, float seconds) {
    for (const UNIT_GROUP side : {UNIT_GROUP::PLAYER, UNIT_GROUP::BATTLE_PET}) {
        for (const Ref<Unit::GameUnit>& unit : mode.UnitsOf(side)) {
            if (!StandsInLine(*unit, side)) continue;
            const float way = mode.MOVSPD(*unit->Data(), &unit->Buffs(), 0) * unit->TimeScale() * seconds;
            unit->Viewer()->GetOrAdd<Aside>()->shift.x += way;
        }
    }
}

void Spread::Return(const GameMode& mode) {
    for (const Ref<Unit::GameUnit>& unit : mode.Ctrls().Units())
        if (const Ref<Aside> aside = unit->Viewer() ? unit->Viewer()->Get<Aside>() : nullptr) aside->shift = {};
}

float Spread::Of(const Unit::GameUnit& unit) {
    const Ref<Aside> aside = unit.Viewer() ? unit.Viewer()->Get<Aside>() : nullptr;
    return aside ? aside->shift.x : 0;
}

}  // namespace App::Game
