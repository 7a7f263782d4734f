#pragma once

#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/mode/Field.h"
#include "battle/tools/BattleLog.h"

// For tests that set a scene by hand.
namespace Staging {

using App::Unit::GameUnit;

// Puts a unit at a place and stops its clock: it still chooses targets and takes hits, but neither moves nor strikes.
template <class T>
Ref<T> Freeze(Ref<T> unit, float x, float y = 0) {
    unit->Viewer()->SetWorldPosition({x, y, 0});
    unit->SetTimeScale(0);
    return unit;
}

// The attacks that came at a unit, whether they landed or not.
inline int Struck(const Ref<GameUnit>& unit) {
    const std::string name = BattleLog::Word(*unit);
    return BattleLog::Count("hit", {name}) + BattleLog::Count("miss", {name});
}

template <class T>
std::vector<Ref<T>> AllOf(const App::Game::GameMode& mode) {
    std::vector<Ref<T>> found;
    for (const auto& ctrl : mode.Ctrls().All())
        if (const Ref<T> one = ctrl.template As<T>()) found.push_back(one);
    return found;
}

}  // namespace Staging
