/*
 * Keeps methods with the game time at which they fall due and calls them from the loop. Cancelling
 * only empties an entry's owner; CallDue removes such entries after its pass, so indices hold
 * while methods run.
 */
#include "engine/scene/DelayedCalls.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"

void DelayedCalls::Add(Component& owner, std::string_view method, float seconds, std::optional<float> every) {
    const MethodInfo* found = owner.Type().FindMethod(method);
    if (!found) throw GameError(Text::Format("{0} lists no method {1}", owner.Type().name, method));
    calls.push_back({&owner, found, Time::Game() + seconds, every});
}

void DelayedCalls::Cancel(const Component& owner, std::optional<std::string_view> method) {
    for (Call& call : calls)
        if (call.owner == &owner && (!method || call.method->name == *method)) call.owner = nullptr;
}

bool DelayedCalls::IsPending(const Component& owner, std::string_view method) const {
    return std::ranges::any_of(calls,
                               [&](const Call& call) { return call.owner == &owner && call.method->name == method; });
}

void DelayedCalls::CallDue() {
    const double now = Time::Game();
    // The count is fixed first, so calls added by a called method wait for the next pass.
    for (size_t i = 0, count = calls.size(); i < count; ++i) {
        Call& call = calls[i];
        if (call.due > now || !call.owner) continue;
        // Copied out because the method may add calls, which can move the list.
        const Ref<Component> owner = call.owner;
        const MethodInfo* method = call.method;
        // Settled before the call, so a method can cancel its own repetition. After a stall,
        // missed repetitions are not made up: due at 10, every 0.5, at time 12 it becomes 12, not
        // 10.5.
        if (call.every)
            call.due = std::max(call.due + *call.every, now);
        else
            call.owner = nullptr;
        Guard(method->name, [&] { method->call(*owner, {}); });
    }
    std::erase_if(calls, [](const Call& call) { return !call.owner; });
}
