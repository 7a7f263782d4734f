#pragma once

// Loads the scene in which the player left off: that of a sleeping party, the map choice after a return, or the stage.
void EnterGame();
