/*
 * Starts runs of the chosen dungeon through a server request, and limits how many can be asked for
 * at once.
 */
#include "screens/dungeon/DungeonRuns.h"

#include "model/rules/Dungeons.h"
#include "net/connection/Ask.h"
#include "tables/Tables.h"
#include "tables/rows/CDungeonHold.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

App::UI::Dungeon& ChosenDungeon() {
    return Global::UI::Data().Dungeon();
}

void BeginDungeonRuns(int runs) {
    const App::UI::Dungeon& chosen = ChosenDungeon();
    const auto request = Make<App::Net::DungeonLevelUp::Req>();
    request->idx = chosen.idx;
    request->joins = chosen.GetDungeon()->Joins();
    // A single run is sent as 0 and not as 1, while 3 runs are sent as 3.
    request->continueCnt = runs > 1 ? runs : 0;
    const auto take = [](const App::Net::DungeonLevelUp::Ack& ack) {
        // The reply goes into the player's data before the level is set and the scene loads.
        App::Data::Take(ack);
        Global::UI::Data().Dungeon().SetDungeonLevel();
        Global::UI::Panel().LoadScene("Dungeon", false);
    };
    Ask<App::Net::DungeonLevelUp>(request, take, {.covered = true});
}

int MostDungeonRuns() {
    const int priced = static_cast<int>(Table::Reader().DungeonHold.Count());
    // With 5 keys and 3 priced rows this gives 3, and with no keys it gives 1. The inner max keeps
    // the upper limit from falling below the lower one, which std::clamp does not allow.
    return std::clamp(Global::UI::Data().Dungeon().ticket(), 1, std::max(priced, 1));
}
