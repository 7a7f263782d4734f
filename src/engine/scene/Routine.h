#pragma once

#include <coroutine>

#include "engine/base/Recycled.h"
#include "engine/base/Ref.h"

// What a routine can wait for: `co_await Wait::Seconds(2);`
struct Wait {
    enum Kind { FRAME, GAME_TIME, REAL_TIME, PHYSICS, END_OF_FRAME };

    static Wait Frame() { return {FRAME, 0}; }
    static Wait Seconds(double seconds) { return {GAME_TIME, seconds}; }
    static Wait RealSeconds(double seconds) { return {REAL_TIME, seconds}; }
    static Wait Physics() { return {PHYSICS, 0}; }
    static Wait EndOfFrame() { return {END_OF_FRAME, 0}; }

    Kind kind;
    double seconds;
};

// A coroutine, and a handle to it that may be copied. It does nothing until a component starts it (Component::Start),
// another routine awaits it, or its holder steps it by hand. An exception ends that routine alone and is logged.
// A routine may stop itself, or be dropped while it runs: it then ends at its next wait.
// With g++ 12: take arguments by value, keep awaited values in named locals, never make a capturing lambda a coroutine.
class Routine {
public:
    class State;
    struct promise_type;

    Routine() = default;

    // Runs it up to its next wait; every wait for a frame lasts one step. True while it has not ended.
    bool Step() const;

    // Harmless when it has ended.
    void Stop() const;

    // It has not ended yet.
    bool IsRunning() const;
    explicit operator bool() const { return IsRunning(); }

private:
    friend class RoutineRunner;

    Ref<State> state;
};

struct Routine::promise_type : Recycled {
    struct Pause {
        bool await_ready() const noexcept { return over; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}

        bool over;
    };

    promise_type() = default;  // no aggregate, which would be filled with the routine's arguments

    Routine get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    Pause await_transform(Wait wait);

    // One that nobody started runs as a part of this one and stops with it; otherwise this one waits for its end.
    Pause await_transform(const Routine& other);

    State* state = nullptr;
};
