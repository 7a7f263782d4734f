/*
 * Runs coroutines piece by piece, from one wait to the next. A shared State owns each coroutine's
 * frame and notes what it waits for; a co_await in the body reaches that note through
 * await_transform. Advance checks the wait and resumes the body, called by hand, by a routine that
 * awaits this one, or by RoutineRunner at the moments of a frame. Ended routines leave the
 * runner's list at the end of Resume.
 */
#include "engine/scene/Routine.h"

#include "engine/base/Recycled.h"
#include "engine/base/Time.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineRunner.h"

using Moment = RoutineRunner::Moment;

// Owns the coroutine's frame and destroys it once the routine has ended. A frame must not be
// destroyed while its body runs, so a Stop from inside sets ended and leaves the freeing to
// Advance.
class Routine::State : public Object, public Recycled {
public:
    explicit State(std::coroutine_handle<promise_type> body) : body(body) {}
    ~State() override { Free(); }

    bool HasEnded() const { return ended; }
    bool HasBegun() const { return begun; }

    // Resumes the body if what it waits for has come.
    void Advance(Moment moment) {
        if (ended || executing) return;
        // The body may drop the last handle to itself, yet the members are still needed after it
        // returns.
        const Ref<State> keep(this);
        executing = true;
        bool over = false;
        // The first call begins the body without looking at a wait. A false answer from Guard ends
        // the routine.
        if (!Guard("routine", [&] { over = !std::exchange(begun, true) || IsWaitOver(moment); })) ended = true;
        // The check may itself advance an awaited routine, and that one may have stopped this one.
        if (over && !ended) {
            awaited = nullptr;
            body.resume();
            ended = ended || body.done();
        }
        executing = false;
        if (ended) Free();
    }

    void Stop() {
        const Ref<State> keep(this);
        ended = true;
        // A routine that had begun before it was awaited belongs to someone else and runs on.
        if (awaited && drivesAwaited) awaited->Stop();
        if (!executing) Free();
    }

    void WaitFor(Wait next) {
        wait = next;
        frame = Time::FrameCount();
        due = next.seconds + (next.kind == Wait::REAL_TIME ? Time::Real() : Time::Game());
    }

    // Answers whether the body may go on at once.
    bool WaitFor(const Ref<State>& other) {
        if (other && !ended) {
            awaited = other;
            // One that has not begun is driven from here: it runs to its first wait now, and if it
            // ends there this body goes on without a pause.
            drivesAwaited = !other->begun;
            if (drivesAwaited) other->Advance(Moment::BY_HAND);
        }
        // False makes the body suspend. After a Stop that is what returns control to Advance,
        // which frees the frame.
        if (ended || (other && !other->ended)) return false;
        awaited = nullptr;
        return true;
    }

private:
    bool IsWaitOver(Moment moment) {
        if (const Ref<State> other = awaited) {
            if (drivesAwaited) other->Advance(moment);
            return other->ended;
        }
        const bool byHand = moment == Moment::BY_HAND;
        constexpr double SLACK = 1e-6;  // sixty frames of 1/60 s are a second
        // A wait begun in frame 10 passes in frame 11 at the earliest, even for 0 seconds.
        // Stepping by hand skips this rule, but a timed wait must still reach due.
        const bool nextFrame = byHand || (moment == Moment::FRAME && Time::FrameCount() > frame);
        switch (wait.kind) {
            case Wait::FRAME: return nextFrame;
            case Wait::GAME_TIME: return nextFrame && Time::Game() + SLACK >= due;
            case Wait::REAL_TIME: return nextFrame && Time::Real() + SLACK >= due;
            case Wait::PHYSICS: return byHand || moment == Moment::PHYSICS;
            case Wait::END_OF_FRAME: return byHand || moment == Moment::END_OF_FRAME;
        }
        return false;
    }

    void Free() {
        awaited = nullptr;
        // The handle is cleared before destroy(), since destructors of the body's locals may lead
        // back here.
        if (body) std::exchange(body, nullptr).destroy();
    }

    std::coroutine_handle<promise_type> body;
    Wait wait = Wait::Frame();
    int64_t frame = 0;  // in which the wait began
    double due = 0;
    Ref<State> awaited;
    bool drivesAwaited = false;
    bool begun = false;
    bool executing = false;
    bool ended = false;
};

bool Routine::Step() const {
    const Ref<State> stepped = state;  // the step may replace this very handle
    if (!stepped) return false;
    stepped->Advance(Moment::BY_HAND);
    return !stepped->HasEnded();
}

void Routine::Stop() const {
    if (state) state->Stop();
}

bool Routine::IsRunning() const {
    return state && !state->HasEnded();
}

Routine Routine::promise_type::get_return_object() {
    Routine routine;
    routine.state = Make<State>(std::coroutine_handle<promise_type>::from_promise(*this));
    // A plain pointer, because the State owns the frame that holds this promise; a Ref would keep
    // both alive forever.
    state = routine.state.Get();
    return routine;
}

void Routine::promise_type::unhandled_exception() {
    // Rethrows the current exception so that Guard can handle it. The coroutine then goes to its
    // final suspension, where Advance sees done().
    Guard("routine", [] { throw; });
}

Routine::promise_type::Pause Routine::promise_type::await_transform(Wait wait) {
    state->WaitFor(wait);
    return {false};
}

Routine::promise_type::Pause Routine::promise_type::await_transform(const Routine& other) {
    return {state->WaitFor(other.state)};
}

void RoutineRunner::Start(Component& owner, const Routine& routine) {
    if (!routine.IsRunning()) return;
    // Listed before its first step, so that a StopAllOf called from within that step finds it.
    entries.push_back({&owner, routine});
    if (!routine.state->HasBegun()) routine.Step();
}

void RoutineRunner::StopAllOf(const Component& owner) {
    for (size_t i = 0; i < entries.size(); ++i)
        if (entries[i].owner == &owner) entries[i].routine.Stop();
}

void RoutineRunner::StopAll() {
    // Stopping may start further routines, hence the repeat until the list stays empty.
    while (!entries.empty())
        for (const Entry& entry : std::exchange(entries, {})) entry.routine.Stop();
}

void RoutineRunner::Resume(Moment moment) {
    // The count is taken first: routines started during this pass wait for the next one. Indexing
    // copes with a list that grows meanwhile.
    for (size_t i = 0, count = entries.size(); i < count; ++i) entries[i].routine.state->Advance(moment);
    std::erase_if(entries, [](const Entry& entry) { return !entry.routine.IsRunning(); });
}
