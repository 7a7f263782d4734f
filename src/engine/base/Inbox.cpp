/*
 * A locked queue of work that is swapped out whole and then run unlocked, so work that posts more
 * neither deadlocks nor prolongs the present run.
 */
#include "engine/base/Inbox.h"

#include <mutex>

#include "engine/base/Error.h"

namespace {
std::mutex lock;
std::vector<std::function<void()>> posted;

std::vector<std::function<void()>> Take() {
    const std::scoped_lock hold(lock);
    return std::exchange(posted, {});
}
}  // namespace

void Inbox::Post(std::function<void()> work) {
    const std::scoped_lock hold(lock);
    posted.push_back(std::move(work));
}

void Inbox::Drain() {
    for (const auto& work : Take()) Guard("inbox", work);
}

void Inbox::Discard() {
    Take();
}
