#pragma once

#include <string>

#include "battle/mode/Field.h"
#include "engine/scene/Node.h"

// The scene of the plain field: roots, camera and the step of each frame. As the template scenes/Field it lines up
// what its fields name; a test calls Create and hands it a mode of its own.
class FieldScene : public Component {
    COMPONENT(FieldScene, Component)

    // Make the mode after this, so that it finds a place for its scenery.
    static Ref<FieldScene> Create();

    // Makes the mode the running one, and steps it in every frame from now on.
    void Play(Ref<App::Game::GameMode> playing);

    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;

    std::string party;     // ids of characters
    std::string monsters;  // ids of monsters, each at the next place
    int level = 1, grade = 0, monsterLevel = 1;
    int mapID = 1;
    bool printsLog = false;

private:
    Ref<App::Game::Field> LineUp() const;
    Routine Run();

    Ref<App::Game::GameMode> mode;
};
