/*
 * Shows the party of the user's current dungeon and tells the server that the player is at the
 * door.
 */
#include "app/scenes/DungeonJoin.h"

#include "model/user/User.h"
#include "modes/dungeon/Dungeon.h"
#include "net/connection/Ask.h"
#include "ui/panels/Panel.h"

DESCRIBE(DungeonJoin) {}

void DungeonJoin::Begin() {
    game = Play(Make<App::Game::Dungeon>());
    CreateCharacter();
    Global::UI::Panel().StartPanel("DungeonJoin");
    // Nothing waits for this answer, and a failure is not shown.
    Ask<App::Net::DungeonIn>(Make<App::Net::DungeonIn::Req>(), nullptr, App::Net::SILENTLY,
                             {.batched = true, .mayGetLost = true});
}

void DungeonJoin::CreateCharacter() {
    App::Data::User& user = Global::Data::User();
    // Also callable as a PartyStage, even when no game is there.
    if (game) game->ShowParty(user.GetDungeon(user.CurrentDungeon));
}
