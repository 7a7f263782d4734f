#pragma once

#include "ui/views/BuffShopMap.h"

// What a watched film earns in the shop. It was paid with time, so the device notes it until the server has answered:
// neither a crash nor a lost answer takes it away.
namespace App::UI::FilmRewards {

enum class Kind { BUFF, BOX };  // a row of Shop, or of ADShop

// Asks for it. `next` hears once whether the account has it; the player knows why not.
void Claim(Kind kind, int idx, ActionIsSuccess next);

// With each stage that begins: what an account that has come anew lacks is asked for again.
void ClaimAgain();

}  // namespace App::UI::FilmRewards
