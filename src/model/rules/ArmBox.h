#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/base/Service.h"
#include "net/records/Pet.h"
#include "net/records/RewardList.h"

namespace App::Game {

// The one place that turns the reward list of a reply into changes of the player's model.
class ArmBox {
public:
    using RewardBox = Net::RewardBox;

    // An entry that fails does not stop the others; the first error is thrown after the last entry.
    void ApplyRewardList(const Net::RewardList& rewardList);
    void ApplyReward(const Ref<Net::Pet>& pet);

    // The weapons of a grade and type; 0 is any grade, and the types of the player's characters.
    std::vector<int> GetArmList(int rarity, int classType);

private:
    std::map<std::pair<int, int>, std::vector<int>> armMap;
};

}  // namespace App::Game

namespace Global::Box {
inline App::Game::ArmBox& Arms() {
    return Service<App::Game::ArmBox>();
}
}  // namespace Global::Box
