#pragma once

namespace App::Game {

// What the mine defence asks of MINE_DEFENCE_MAIN_PANEL.
class MineScreen {
public:
    virtual ~MineScreen() = default;
    virtual void SetText(bool all) = 0;
    virtual void SetRemainMonster(int count) = 0;
};

}  // namespace App::Game
