/*
 * Keeps an event's handlers in a shared list that is copied before a change if a raise is walking
 * it.
 */
#include "engine/base/Event.h"

EventToken EventToken::Next() {
    // The first token is 1, as 0 is the empty one.
    static uint64_t last = 0;
    return {++last};
}

bool EventBase::Entry::Hold(Ref<Object>& owner) const {
    if (handler->IsSilent()) return false;
    owner = Ref<Object>::Of(handler->owner.InAnyLife());
    return true;
}

// Also leaves this event with a list that no running raise shares.
template <class Test>
void EventBase::RemoveIf(Test test) {
    // A raise holds a second pointer, so a count above one means the list is in use.
    if (!entries)
        entries = std::make_shared<Entries>();
    else if (entries.use_count() > 1)
        entries = std::make_shared<Entries>(*entries);
    std::erase_if(*entries, test);
}

EventToken EventBase::AddEntry(std::shared_ptr<const HandlerBase> handler) {
    // Drops handlers whose owner is gone, and also makes sure that there is a list, which the
    // lines below need.
    RemoveIf([](const Entry& entry) { return entry.handler->IsSilent(); });
    for (const Entry& entry : *entries)
        if (entry.handler->IsSame(*handler)) return entry.token;
    entries->push_back({std::move(handler), EventToken::Next()});
    return entries->back().token;
}

void EventBase::Remove(EventToken token) {
    RemoveIf([&](const Entry& entry) { return entry.token == token; });
}

void EventBase::RemoveSame(const HandlerBase& handler) {
    RemoveIf([&](const Entry& entry) { return entry.handler->IsSame(handler); });
}

void EventBase::RemoveOwnedBy(const Object* owner) {
    RemoveIf([&](const Entry& entry) { return entry.handler->IsOwnedBy(owner); });
}
