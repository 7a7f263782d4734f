#pragma once

// Tells the server of the fights that it has not confirmed (UntoldFights), and the lobby that waits for it.
void TellOldFights();
