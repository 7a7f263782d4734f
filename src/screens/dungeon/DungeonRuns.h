#pragma once

namespace App::UI {
class Dungeon;
}

App::UI::Dungeon& ChosenDungeon();

// Pays for so many runs of the dungeon that the player has chosen, and enters it at the chosen depth.
void BeginDungeonRuns(int runs);

// The most that can be paid for at once: as many as there are keys, and one without.
int MostDungeonRuns();
