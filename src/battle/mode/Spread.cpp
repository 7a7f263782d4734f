#include "battle/mode/Spread.h"

#include <memory_resource>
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

constexpr float APART = 1.3f, PARTY_APART = 1.6f, DUEL_APART = 1.9f, CLOSEST = 0.6f;
constexpr float FACE_TO_FACE = 2, FACE_TO_BOSS = 2.6f;  // between the sides
constexpr float EASE = 7, LEAP_EASE = 30;               // units of the world in a second
constexpr float EDGE = 1.1f, UNDER_BUTTONS = 2;         // of the picture: right of walking foes, and of all others
constexpr float BOSS_REACH = 1.5f;                      // so much wider than others to either side
constexpr float BOSS_FIGHT_REACH = 10;                  // so much of the picture lies behind the middle of the fight
// A unit close behind another one of its row is drawn in the next row, where there is a crowd.
constexpr float CROWDED = 1.4f, SAME_ROW = 0.35f, NEXT_ROW = 0.55f, MIDDLE_ROW = -0.7f;
constexpr float DEPTH = 10;  // for each unit that the feet are higher
constexpr float HEADS = 1;
constexpr float NOBODY = -1000;

// The lists of one step lie in this, on its stack: a frame of a battle asks for no new memory.
struct Room {
    std::array<std::byte, 4096> bytes;
    std::pmr::monotonic_buffer_resource memory{bytes.data(), bytes.size()};
};

using Fighters = std::pmr::vector<const Unit::GameUnit*>;

// Whether a unit flies over the heads of the others. Some float right among them.
bool IsOverhead(const Unit::GameUnit& unit) {
    return unit.Data()->Desc->AirGround == Enum::UNIT_TYPE_AIRGROUND::AIR && unit.Position().y > HEADS;
}

bool IsBoss(const Unit::GameUnit* unit) {
    return unit->Data()->Desc->Type2 == Enum::UNIT_TYPE_SIZE::BOSS;
}

bool StandsInLine(const Unit::GameUnit& unit, UNIT_GROUP side) {
    return unit.Data()->Group == side && !unit.IsDead() && !unit.Data()->IsStandBy && unit.Viewer();
}

// The foe at whom a unit leaps: it lands beside that one's picture.
const Unit::GameUnit* LeapsAt(const Unit::GameUnit& unit) {
    if (unit.State() != UNIT_STATE::ATTACK_ING || !unit.NowSkill()) return nullptr;
    const int type = unit.NowSkill()->Desc.Type();
    const bool leaps =
        type == static_cast<int>(SKILL_TYPE::MOVE_ATTACK) || type == static_cast<int>(SKILL_TYPE::RUN_ATTACK);
    return leaps ? unit.Target().Get() : nullptr;
}

// A unit that still walks in comes from outside the picture.
bool HasArrived(const Unit::GameUnit& unit) {
    return unit.State() != UNIT_STATE::MOVE && unit.State() != UNIT_STATE::MOVE_NO_TARGET;
}

void MoveAside(const Unit::GameUnit& unit, Vec2 to, float most) {
    Vec3& shift = unit.Viewer()->GetOrAdd<Aside>()->shift;
    shift.x += std::clamp(to.x - shift.x, -most, most);
    shift.y += std::clamp(to.y - shift.y, -most, most);
    shift.z = shift.y * DEPTH;
}

// One side of a fight, seen from its front: `back` is the way from there to its rear, 1 or -1.
struct Side {
    UNIT_GROUP group;
    float back, apart;
    float centre, half;  // of the picture as the fight sees it
    float away;          // so far beside the real one

    float At(const Unit::GameUnit& unit) const { return unit.Position().x * back; }
    // The place by which a side is ordered: the one drawn, so that nobody runs through a friend to stand behind him.
    float Place(const Unit::GameUnit* unit) const {
        return At(*unit) + (LeapsAt(*unit) ? 0 : (Spread::Of(*unit).x + away) * back);
    }

    Fighters Line(const UnitList& units, bool isOverhead, Room& room) const {
        Fighters line(&room.memory);
        line.reserve(units.size());
        const auto place = [this](const Unit::GameUnit* unit) { return Place(unit); };
        for (const Ref<Unit::GameUnit>& unit : units)
            if (StandsInLine(*unit, group) && IsOverhead(*unit) == isOverhead)
                line.insert(std::ranges::upper_bound(line, Place(unit.Get()), {}, place), unit.Get());
        return line;
    }
};

// Those of a side who stand beside each other, on the ground or overhead.
struct Row {
    const Side& side;
    Fighters line;
    float border = NOBODY;  // whoever really stands before it has leapt over, and nobody makes way for him

    bool HasCrossed(const Unit::GameUnit* unit) const { return side.At(*unit) < border; }
    const Unit::GameUnit* Middle() const { return line.empty() ? nullptr : line[line.size() / 2]; }

    const Unit::GameUnit* Front() const {
        const auto holds = [this](const Unit::GameUnit* unit) { return !LeapsAt(*unit) && !HasCrossed(unit); };
        const auto first = std::ranges::find_if(line, holds);
        return first == line.end() ? nullptr : *first;
    }
};

// The border between the sides. Should they have changed places, it is for the foes to come back.
void DrawBorder(Row& party, Row& foes) {
    if (!party.Middle() || !foes.Middle()) return;
    const float hero = party.Middle()->Position().x, foe = foes.Middle()->Position().x;
    party.border = hero > foe ? NOBODY : -foe;
    foes.border = hero > foe ? -NOBODY : hero;
}

// Places a row between the foes' front and the edge of the picture. Before a boss and in duels the sides keep apart,
// wherever their leaps have really brought them.
void StandInLine(const Row& row, const Row& foes, bool isApart, float gap, float edge, float seconds) {
    const auto& [side, line, border] = row;
    if (line.empty()) return;
    const float first = side.At(*line.front());
    const Unit::GameUnit *foe = foes.Front(), *own = row.Front();
    // A side stays where it is while the other one is on its way.
    const float front = foe ? gap - foes.side.Place(foe) : isApart && own ? side.Place(own) : first;

    const float middle = side.centre * side.back, end = middle + side.half - edge;
    const float begin = std::max(middle - side.half + EDGE, isApart && !foes.line.empty() ? front : NOBODY);
    auto behind = static_cast<float>(line.size());
    const float room = end - (isApart ? std::max(first, begin) : std::min(first, front));
    const float apart = std::clamp(room / std::max(behind - 1, 1.0f), CLOSEST, side.apart);

    float place = NOBODY, height = NOBODY;
    for (const Unit::GameUnit* unit : line) {
        const float at = side.At(*unit), y = unit->Position().y;
        place = std::max(HasArrived(*unit) ? std::max(at, begin) : at, place + apart);
        const float reach = IsBoss(unit) ? BOSS_REACH : 0;
        if (--behind; HasArrived(*unit)) place = std::min(place, end - std::max(behind * apart, reach));
        const bool isHidden = apart < CROWDED && !IsOverhead(*unit) && std::abs(y - height) < SAME_ROW;
        height = !isHidden ? y : height + (height > MIDDLE_ROW ? -NEXT_ROW : NEXT_ROW);

        const Unit::GameUnit* victim = LeapsAt(*unit);
        const float aside = victim ? Spread::Of(*victim).x : (place - at) * side.back - side.away;
        const bool isQuick = victim || row.HasCrossed(unit);
        MoveAside(*unit, {aside, height - y}, (isQuick ? LEAP_EASE : EASE) * seconds);
    }
}

// How far a fight is drawn beside its place: under a camera that stands, a long one with a boss may wander off to the
// left. The middle one of all who fight tells where it is, so that no single leap moves the others.
float Beside(const GameMode& mode, const Camera& camera, Room& room) {
    if (!mode.Rules().isBossFight) return 0;
    std::pmr::vector<float> places(&room.memory);
    for (const Ref<Unit::GameUnit>& unit : mode.Ctrls().Units())
        if (StandsInLine(*unit, UNIT_GROUP::PLAYER) || StandsInLine(*unit, UNIT_GROUP::ENEMY))
            places.push_back(unit->Position().x);
    if (places.empty()) return 0;
    const auto middle = places.begin() + static_cast<std::ptrdiff_t>(places.size() / 2);
    std::ranges::nth_element(places, middle);
    const float leftmost = camera.ViewCentre().x - std::max(camera.HalfWidth() - BOSS_FIGHT_REACH, 0.0f);
    return std::min(*middle - leftmost, 0.0f);
}

// A unit that strikes looks at the picture of its foe, wherever both really stand.
void FaceFoe(Unit::GameUnit& unit) {
    const Ref<Unit::GameUnit> foe = unit.Target();
    if (unit.State() != UNIT_STATE::ATTACK_ING || !foe || LeapsAt(unit)) return;
    if (foe->Data()->Group == unit.Data()->Group) return;
    const float way = foe->Position().x + Spread::Of(*foe).x - unit.Position().x - Spread::Of(unit).x;
    if (std::abs(way) > CLOSEST / 2) unit.LookAt(unit.Position() + Vec3(way, 0));
}

}  // namespace

void Spread::Step(const GameMode& mode, float seconds) {
    const UnitList& units = mode.Ctrls().Units();
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    if (mode.State() != Enum::STAGE_STATE::BATTLE) {
        for (const Ref<Unit::GameUnit>& unit : units)
            if (Spread::Of(*unit) != Vec3()) MoveAside(*unit, {}, EASE * seconds);
        return;
    }

    const bool isWide = !mode.Rules().cameraFollows;
    Room room;
    const float half = camera->HalfWidth(), away = Beside(mode, *camera, room), centre = camera->ViewCentre().x + away;
    const Side party{UNIT_GROUP::PLAYER, -1, isWide ? DUEL_APART : PARTY_APART, centre, half, away};
    const Side foes{UNIT_GROUP::ENEMY, 1, mode.Rules().isDuel ? DUEL_APART : APART, centre, half, away};
    for (const bool overhead : {false, true}) {
        Row heroes{party, party.Line(units, overhead, room)}, monsters{foes, foes.Line(units, overhead, room)};
        const bool hasBoss = std::ranges::any_of(monsters.line, IsBoss), isApart = hasBoss || mode.Rules().isDuel;
        if (isApart) DrawBorder(heroes, monsters);
        const float gap = hasBoss ? FACE_TO_BOSS : FACE_TO_FACE;
        StandInLine(monsters, heroes, isApart, gap, overhead ? UNDER_BUTTONS : EDGE, seconds);
        StandInLine(heroes, monsters, isApart, gap, mode.Rules().isBossFight ? EDGE : UNDER_BUTTONS, seconds);
    }
    for (const Ref<Unit::GameUnit>& unit : units) FaceFoe(*unit);
}

void Spread::KeepInSight(const Unit::GameUnit& follower, float seconds) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || !follower.Viewer()) return;
    const float leftmost = camera->ViewCentre().x - camera->HalfWidth() + EDGE;
    MoveAside(follower, {std::max(leftmost - follower.Position().x, 0.0f), 0}, EASE * seconds);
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

Vec3 Spread::Of(const Unit::GameUnit& unit) {
    const Ref<Aside> aside = unit.Viewer() ? unit.Viewer()->Get<Aside>() : nullptr;
    return aside ? aside->shift : Vec3();
}

}  // namespace App::Game
