#pragma once

// Loads the scene in which the player left off: that of a sleeping party, else the stage.
void EnterGame();
