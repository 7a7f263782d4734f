/*
 * Does the side work that goes with a begin reply: refreshes the menu and the main screen, looks
 * for ended packages and follows the guild's season. Nothing is remembered here; which season the
 * player has been told of is kept in Global::Info() between replies. FollowGuildSeason only
 * decides whether there is something to tell, and the caller then opens the alarm through
 * DelayEventAlarm.
 */
#include "modes/stage/BeginChores.h"

#include "core/settings/CInfo.h"
#include "engine/motion/tween/Tweens.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "modes/stage/PeriodPackages.h"
#include "modes/stage/StageMode.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildCandy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

namespace App::Game::BeginChores {
namespace {

using enum Enum::UI_PANEL;

constexpr int SEASON_ENDED = 3;

// The server's answer brings what was found before this report, asleep or on another device.
void EmptyCandy() {
    Data::User& user = Global::Data::User();
    for (const auto [id, candy] : Table::Reader().GuildCandy) user.Assets()[candy.CandyID()]->SetCost("0");
    Global::Data::Guild().MimicCandy(nullptr);
}

}  // namespace

void RefreshMenuDots() {
    if (auto* menu = Global::UI::Panel().As<UI::IOpenMenuPanel>(OPEN_MENU_PANEL)) {
        menu->UpdateNotifiedReborn();
        menu->UpdateNotifiedWeaponGet();
    }
}

void RefreshMainScreen() {
    const UI::Panel& panel = Global::UI::Panel();
    auto* main = panel.As<UI::IMainPanel>(MAIN_PANEL);
    if (!main || panel.IsOpen(ACCOUNT_INFO_PANEL)) return;

    main->RefreshAccountAlarm();
    main->UpdateTopRightIcons();
    // The check may open an offer, so it is left out while the player is in the shop or looking at
    // a package.
    if (!panel.IsOpen(SHOP_PANEL) && !panel.IsOpen(BUY_PACKAGE_INFO_PANEL)) PeriodPackages::CheckEnded();
}

bool FollowGuildSeason(const Ref<Net::Guild::Season>& season, int forReborn) {
    const Data::User& user = Global::Data::User();
    if (!season || user.Guild() == 0 || user.GuildUUID.empty()) return false;

    Global::CInfo& info = Global::Info();
    const bool hasReward = Global::Data::Guild().EnableMimicReward();
    const bool hasEnded = static_cast<int>(season->state) == SEASON_ENDED;
    const bool byLoad = forReborn == StageMode::BY_LOAD;

    // Storing the season's index keeps later loads out of this branch, so they do not announce the
    // same reward again.
    if (hasEnded && hasReward && byLoad && !info.MimicReward && info.PotSeasonReward() != season->idx) {
        info.SetPotSeasonReward(season->idx);
        info.MimicReward = true;
        return true;
    }
    if (!hasEnded && info.MimicSeason() != season->idx) {
        EmptyCandy();
        // Only a load stores the index. After another kind of report the season still counts as
        // new, and the next load empties the candy again and announces it.
        if (byLoad) {
            info.SetMimicSeason(season->idx);
            info.MimicReward = false;
            return true;
        }
    }
    return hasReward && forReborn == StageMode::AFTER_RETURN;
}

void DelayEventAlarm(float timer) {
    Tweens::Later(timer, [] { Global::UI::Panel().ShowPanel(GUILD_EVENT_ALARM_PANEL); });
}

}  // namespace App::Game::BeginChores
