#pragma once

class Journey;

// Teaches a journey `monkey STEPS`: a player who touches, drags and types anywhere while the server and the line
// misbehave, and who fails when an exception is logged, a cover stays, a screen can't be left, the wallet is not the
// server's or the battle stands still. `--seed` gives another one (docs/journeys.md).
void TeachMonkey(Journey& journey);
