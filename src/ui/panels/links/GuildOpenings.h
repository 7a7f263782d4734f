#pragma once

#include "core/enums/UI_PANEL.h"
#include "net/operations/Raids.h"
#include "net/records/Guild.h"

// What screens of the guild are opened with from outside it.
namespace App::UI {

struct RaidOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::RAID_PANEL;

    Ref<Net::RaidBossInfo::Ack> record;  // none while the guild has never opened a raid
};

// A guild that need not be the player's own.
struct GuildInfoOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::GUILD_INFO_PANEL;

    Ref<Net::Guild> guild;
};

}  // namespace App::UI
