#include "tables/Tables.h"
#include "tables/rows/CDungeonLevelData.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

namespace App::UI {
namespace {

using enum Enum::UI_PANEL;

// To the start of the first way that is still open; false when there is none.
bool TakeFirstWay(const Dungeon& chosen, Net::Dungeon& record) {
    for (const auto& [route, start] : chosen.RouteStartIdx) {
        if (std::ranges::count(record.ClearRoute(), route)) continue;
        record.SetNext(start);
        return true;
    }
    return false;
}

}  // namespace

void Panel::DungeonClear(int stageIdx, bool isClear, const Arg& argv) {
    Dungeon& chosen = Global::UI::Data().Dungeon();
    const Ref<Net::Dungeon> record = chosen.dungeon();
    if (isClear && chosen.GetIdxToStageId(stageIdx) >= chosen.MaxStage) {
        CloseAllSubPanel();
        if (record->continueCnt > 1) return ShowPanel(DUNGEON_CLEAR_CHAIN_PANEL);
        if (record->continueCnt >= 0)
            return ShowPanel(DungeonClearOpening{argv.As<Ref<const Net::DungeonClear::Ack>>()});
        chosen.level = record->NowLevel();
        return LoadStageScene(false);
    }
    // A player who is asked about leaving has the time to answer.
    if (record->continueCnt < 2 || IsOpen(DUNGEON_QUIT_PANEL)) return ShowPanel(DungeonForkOpening{stageIdx, isClear});

    // Several runs at once find their way by themselves, and fight for a lost stage again.
    const bool isAtFork = isClear && Table::Reader().DungeonLevelData[stageIdx].Fork() == 1;
    if (isAtFork && !TakeFirstWay(chosen, *record)) return LoadStageScene(false);
    LoadScene("Dungeon", false);
}

}  // namespace App::UI
