#pragma once
#include "core/enums/PC_TYPE.h"
#include "core/pools/Pool.h"
#include "core/pools/WaitTimer.h"
#include "engine/base/Event.h"

// The pools of the service locator. The floors above add theirs, with AllocPC and the like beside the units.
namespace Global::Pool {

inline Core::Pool<Core::WaitTimer>& Timer() {
    return Service<Core::Pool<Core::WaitTimer>>();
}

// When a game scene starts: clears the timers, then raises ResetEvt, on which the pools of units clear themselves.
void Reset();
Event<>& ResetEvt();

constexpr int GetTavikooIndex() {
    return 1004;
}
constexpr int GetOrvelinIndex() {
    return 1008;
}
constexpr int GetBramwickIndex() {
    return 1012;
}
constexpr int GetConstantIndex() {
    return 1014;
}
constexpr bool IsTavikoo(int idx) {
    return idx == GetTavikooIndex();
}
constexpr bool IsOrvelin(int idx) {
    return idx == GetOrvelinIndex();
}

// Character 1014 has none.
constexpr App::Enum::PC_TYPE GetPCType(int idx) {
    return idx >= 1001 && idx <= 1013 ? static_cast<App::Enum::PC_TYPE>(idx - 1000) : App::Enum::PC_TYPE::NONE;
}

}  // namespace Global::Pool
