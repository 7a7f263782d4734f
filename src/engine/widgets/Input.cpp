/*
 * Queues what the window reports and lets it happen in order when the frame's input phase begins.
 * Those who poll thus see one unchanging state for the rest of the frame. Each queued call updates
 * the state and passes the news on to Touch. Loss of focus is the exception: it reaches Touch at
 * once.
 */
#include "engine/widgets/Input.h"

#include <bitset>

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "engine/widgets/Touch.h"

namespace {
// Buttons or keys: which are held, and which changed in this frame.
struct Switches {
    // False when it already stood so.
    bool Set(int index, bool on) {
        // A key that the keyboard repeats is held already, so it does not go down anew.
        if (held.test(index) == on) return false;
        held[index] = on;
        (on ? down : up).set(index);
        return true;
    }

    // What is held lasts; only the changes belong to a single frame.
    void BeginFrame() { down = up = {}; }

    std::bitset<32> held, down, up;
};

struct InputState {
    InputState() {
        Loop::At(Loop::Phase::INPUT).Add([this] { Step(); });
        Loop::FocusChanged().Add([this](bool gained) {
            if (!gained) LetGo();
        });
    }

    void Step() {
        buttons.BeginFrame();
        keys.BeginFrame();
        // The list is taken out first, so what a handler reports meanwhile waits for the next
        // frame.
        for (const auto& happen : std::exchange(reported, {})) happen();
        // Only presses count; moving the pointer or turning the wheel does not.
        if (buttons.down.any() || keys.down.any()) lastTouch = Time::Real();
        Touch::Step();
    }

    // The interface hears at once, since no frame may come; those who poll see the release in the next one.
    void LetGo() {
        Touch::Cancel();
        keys.held.reset();
        // Replaces whatever was still waiting, so a press reported before the loss does not happen
        // after it. The buttons stay held until this runs, because it turns them into releases.
        reported = {[this] { buttons.up |= std::exchange(buttons.held, {}); }};
    }

    std::vector<std::function<void()>> reported;
    Switches buttons, keys;
    Vec2 pointer;
    double lastTouch = 0;
};

InputState& State() {
    return Service<InputState>();
}

void Report(std::function<void()> happening) {
    State().reported.push_back(std::move(happening));
}
}  // namespace

Vec2 Input::Pointer() {
    return State().pointer;
}

bool Input::WentDown(int button) {
    return State().buttons.down.test(button);
}

bool Input::WentUp(int button) {
    return State().buttons.up.test(button);
}

bool Input::IsHeld(Key key) {
    // After a stroke that began and ended between two frames the key is no longer held, but it
    // still went down.
    return State().keys.held.test(static_cast<int>(key)) || WentDown(key);
}

bool Input::WentDown(Key key) {
    return State().keys.down.test(static_cast<int>(key));
}

bool Input::IsLeftAlone() {
    return Time::Real() - State().lastTouch > 60;
}

void Input::MovePointer(Vec2 point) {
    Report([point] {
        State().pointer = point;
        Touch::PointerMoved(point);
    });
}

void Input::SetButton(int button, bool down) {
    Report([=] {
        // Only a real change gets through: when the focus was lost and the button already let go,
        // a late release does not reach Touch.
        if (State().buttons.Set(button, down) && button == 0) down ? Touch::PointerPressed() : Touch::PointerReleased();
    });
}

void Input::SetKey(Key key, bool down) {
    Report([=] {
        State().keys.Set(static_cast<int>(key), down);
        if (down) Touch::KeyPressed(key);  // also when the keyboard repeats it
    });
}

void Input::TurnWheel(float steps) {
    Report([steps] { Touch::WheelTurned(steps); });
}

void Input::Type(std::string text) {
    // The receiver is sought when the text happens, so a click queued before it can still choose
    // the field.
    Report([text] { Touch::Send(Touch::Selected(), "OnInput", {text}); });
}

void Input::Compose(std::string unfinished) {
    Report([unfinished] { Touch::Send(Touch::Selected(), "OnCompose", {unfinished}); });
}
