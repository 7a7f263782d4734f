#include "screens/road/PlanetTransition.h"

#include "battle/managers/Resource.h"
#include "core/settings/GameOption.h"
#include "engine/scene/Node.h"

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
    GameOption::PlayEffect(Global::Manager::Resource().LoadAudioClip(TRANSITION_SOUND));
}

Routine PlanetTransition::CallBackLater() {
    co_await Wait::Seconds(LONGEST_TRANSITION);
    std::exchange(callback, nullptr)();
}

void PlanetTransition::OnCompleteAnimation() {
    std::exchange(callback, nullptr)();
    GetNode()->Destroy();
}
