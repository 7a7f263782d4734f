/*
 * Fills the screen over a raid fight with the team, the boss and the icons of running raid events.
 * The base panel is set up first; then team and boss are both read through the user's RaidIndex,
 * so that index and RaidBegin must be set before the panel opens.
 */
#include "screens/raid/RaidMainPanel.h"

#include "core/time/CUtils.h"
#include "engine/content/Template.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Raids.h"
#include "net/records/EventMap.h"
#include "screens/main/icons/UIEventIconSet.h"
#include "tables/Tables.h"
#include "tables/rows/CGuild_Raid.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RaidMainPanel) {
    FIELD(eventIconContainers);
}

using App::Enum::SHOP_EVENT;
using Global::Data::User;

void RaidMainPanel::Init(UI_PANEL id, const Args& arguments) {
    BossFightPanel::Init(id, arguments);
    const App::Net::Account::RaidJoin& team = *User().RaidJoins()[User().RaidIndex];
    std::vector<Fighter> fighters;
    // Walks the bench backwards but numbers it from one, so a bench of three goes in as 3, 2, 1
    // ahead of the party.
    for (auto order = static_cast<int>(team.standBy.size()); order > 0; --order)
        fighters.push_back({team.standBy[order - 1], false, order});
    std::ranges::copy(InOrder(team.join), std::back_inserter(fighters));

    SetTeamInfo();
    ShowFighters(fighters);
    SetBossInfo(Table::Reader().Guild_Raid[User().RaidIndex].BossID());
    SetEventIconSet();
    buttonGiveUp->SetActive(User().RaidBegin->practice == 1);
}

void RaidMainPanel::SetEventIconSet() {
    const App::Net::EventMap& events = *Global::Events();
    // Moves on only when an event runs, so icons leave no gap: if just the second event runs, it
    // takes slot 0.
    size_t slot = 0;
    for (const SHOP_EVENT kind : {SHOP_EVENT::RAID_REWARD_UP, SHOP_EVENT::RAID_HOLY_UP}) {
        const auto row = events.GetEvent(kind, 0);
        if (!row) continue;
        const auto icon =
            Rows<UIEventIconSet>(eventIconContainers.at(slot++), Template::Find("UI/Common/EventIconSet"), 1).front();
        icon->Init(row.IngameNotify(), events.GetEventEndTime(kind, 0) - Global::Utils().Secs());
    }
    // Empties the containers that no event has claimed.
    for (; slot < eventIconContainers.size(); ++slot) ShowRows(eventIconContainers[slot], {});
}
