#pragma once

#include "core/enums/UI_PANEL.h"
#include "net/operations/Dungeons.h"
#include "net/operations/PvPMatches.h"
#include "net/records/RewardList.h"

// What the screens after a fight are opened with.
namespace App::UI {

struct DuelResultOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::PVP_RESULT_PANEL;

    Ref<const Net::PvPGameEnd::Ack> reply;  // to the duel's report
};

struct TowerResultOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::CK_RESULT_PANEL;

    bool isWon = false;
    Net::RewardList rewards;  // of a win
};

struct RaidResultOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::RAID_RESULT_PANEL;

    bool isKilled = false;
};

struct MineResultOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::MINE_DEFENCE_RESULT_PANEL;

    int lastWave = 0;
    Net::RewardList rewards;
};

// Between two stages of a dungeon.
struct DungeonForkOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::DUNGEON_FORK_PANEL;

    int stage = 0;  // that has ended: its row of DungeonLevelData
    bool isWon = false;
};

// After its last stage.
struct DungeonClearOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::DUNGEON_CLEAR_PANEL;

    Ref<const Net::DungeonClear::Ack> reply;  // none when the win was told earlier
};

}  // namespace App::UI
