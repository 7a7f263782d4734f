/*
 * Makes a critical bag at the first request for its key and returns that same bag afterwards, so
 * its cycle carries on between callers.
 */
#include "battle/managers/Random.h"

#include "engine/base/Service.h"

namespace App::Manager {

Ref<IntRandom> Random::GetCritical(int key) {
    Ref<IntRandom>& bag = criticalMap[key];
    if (!bag) {
        bag = Make<IntRandom>(key);
        bag->Init(1, 100, 1);
    }
    return bag;
}

}  // namespace App::Manager

App::Manager::Random& Global::Manager::Random() {
    return Service<App::Manager::Random>();
}
