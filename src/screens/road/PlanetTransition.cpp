/*
 * Shows the effect with its sound and starts a timer beside it. The timer and the animation's end
 * both empty the field as they take the callback, so it cannot run twice; the animation's end also
 * destroys the node.
 */
#include "screens/road/PlanetTransition.h"

#include "engine/scene/Node.h"
#include "tables/Sounds.h"

DESCRIBE(PlanetTransition) {
    METHOD(OnCompleteAnimation);
}

namespace {

constexpr float LONGEST_TRANSITION = 2.5f;
constexpr int TRANSITION_SOUND = 10017;

}  // namespace

void PlanetTransition::SetTransition(Action then) {
    GetNode()->SetActive(true);
    callback = std::move(then);
    Start(CallBackLater());
    Table::PlaySound(TRANSITION_SOUND);
}

Routine PlanetTransition::CallBackLater() {
    co_await Wait::Seconds(LONGEST_TRANSITION);
    std::exchange(callback, nullptr)();
}

void PlanetTransition::OnCompleteAnimation() {
    std::exchange(callback, nullptr)();
    GetNode()->Destroy();
}
