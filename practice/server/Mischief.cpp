/*
 * Picks the trick for a message from the first plan that fits, and counts that plan down.
 */
#include "practice/server/Mischief.h"

namespace Practice {

Trick Mischief::Draw(const std::string& api, bool numbered, const std::vector<std::string>& batched) {
    const Trick planned = Take([&](const Planned& plan) {
        return plan.api == api || (plan.api == "*" && numbered) ||
               (plan.trick.kind != Trick::REFUSE && std::ranges::count(batched, plan.api));
    });
    // A plan of kind NONE also leaves the choice to `chooser`.
    return planned.kind == Trick::NONE && chooser ? chooser(api) : planned;
}

Trick Mischief::DrawInsideBatch(const std::string& api) {
    return Take([&](const Planned& plan) { return plan.api == api && plan.trick.kind == Trick::REFUSE; });
}

Trick Mischief::Take(const std::function<bool(const Planned&)>& fits) {
    const auto plan = std::ranges::find_if(plans, fits);
    if (plan == plans.end()) return {};
    // Copied first, since erase destroys the plan.
    const Trick trick = plan->trick;
    // A plan with `times` 2 serves two messages and is gone; ALWAYS is not counted down.
    if (plan->times != ALWAYS && --plan->times < 1) plans.erase(plan);
    return trick;
}

}  // namespace Practice
