#pragma once

#include "modes/stage/StageMode.h"

namespace App::Game {

// The story map. Its very first stage waits for the comic and the first picture.
class Scenario : public StageMode {
public:
    Scenario() : StageMode(StageRules::STORY) {}

    // Shows the first picture, and the battle after it. The comic calls this when it ends.
    void setInitStillImage();

    // Starts the story anew and shows what the return has paid.
    void Reborn(int stageNo, const BigInteger& reward);

protected:
    void OnReady() override;
};

}  // namespace App::Game
