#pragma once

#include "app/scenes/ModeScene.h"
#include "screens/party/DgPartyListPanel.h"

namespace App::Game {
class Dungeon;
}

// The host of the scene at a dungeon's door, where the party stands ready.
class DungeonJoin : public ModeScene, public PartyStage {
    COMPONENT(DungeonJoin, ModeScene)
    void CreateCharacter() override;

protected:
    void Begin() override;

private:
    Lease<App::Game::Dungeon> game;
};
