#pragma once

// Asks for a nickname when the player has none yet, and returns whether there is one.
bool CheckNickname();
