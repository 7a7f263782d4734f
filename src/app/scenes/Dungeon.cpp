/*
 * Hosts a dungeon mode, loads the user's current dungeon into it and then starts the "Dungeon"
 * panels.
 */
#include "app/scenes/Dungeon.h"

#include "model/user/User.h"
#include "modes/dungeon/Dungeon.h"
#include "ui/panels/Panel.h"

DESCRIBE(Dungeon) {}

void Dungeon::Begin() {
    App::Data::User& user = Global::Data::User();
    Play(Make<App::Game::Dungeon>())->Load(user.GetDungeon(user.CurrentDungeon));
    Global::UI::Panel().StartPanel("Dungeon");
}
