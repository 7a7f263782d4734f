#include "modes/stage/BeginChores.h"

#include "core/enums/SLEEP_STATE.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/system/Prefs.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "modes/stage/PeriodPackages.h"
#include "modes/stage/StageMode.h"
#include "net/connection/Ask.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Progress.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildCandy.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

namespace App::Game::BeginChores {
namespace {

using enum Enum::UI_PANEL;

constexpr int SEASON_ENDED = 3;

void FollowWebEvent(UI::IMainPanel& main) {
    const Ref<Net::EventMap> events = Global::Events();
    const bool runs = events && events->IsActiveEvent(Enum::SHOP_EVENT::VREL_WEB_CUSTOM_VIEW, 0);
    if (std::exchange(Global::Info().IsWebEventActive, runs) == runs) return;
    main.ShowWebEventButton(runs);
    main.SetRightGrid();
}

// The season's notice may have to wait for a later report, so the candy has a mark of its own. What was found before
// that report, asleep or on another device, comes from the server.
void EmptyCandyOnce(int season) {
    Data::User& user = Global::Data::User();
    const std::string key = "CandySeason" + user.Uid();
    if (Prefs::GetInt(key, -1) == season) return;
    Prefs::SetInt(key, season);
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
    FollowWebEvent(*main);
    if (!panel.IsOpen(SHOP_PANEL) && !panel.IsOpen(BUY_PACKAGE_INFO_PANEL)) PeriodPackages::CheckEnded();
    BeginNewDay();
}

void BeginNewDay() {
    const LocalTime today = Global::Utils().ToLocalTime().Date();
    if (Global::Info().LastAccess.Date() == today) return;
    Global::Info().LastAccess = today;
    Global::UI::Panel().SetAccountFrame();
    if (Global::Data::User().Guild() > 0) Global::Data::Guild().SetVisible(true);  // a raid may wait
    // While the party sleeps, this counts for the day on which it went to bed.
    if (const Ref<Net::Sleep>& sleep = Global::Data::User().Sleep(); sleep && sleep->state != Enum::SLEEP_STATE::ASLEEP)
        sleep->useTime = 0;
    const auto take = [](const Net::DailyQuestList::Ack& ack) {
        Global::Data::User().SetDailyQuest(ack.dailyQuestList);
        if (auto* main = Global::UI::Panel().As<UI::IMainPanel>(MAIN_PANEL)) {
            main->RefreshQuestAlarm();
            main->RefreshQuestButton();
        }
        if (const auto quests = Global::UI::Panel().GetActiveBasePanel(DAILY_QUEST_PANEL)) quests->Reload();
    };
    Ask<Net::DailyQuestList>(Make<Net::DailyQuestList::Req>(), take, Net::SILENTLY, {.reads = true});
}

bool FollowGuildSeason(const Ref<Net::Guild::Season>& season, int forReborn) {
    const Data::User& user = Global::Data::User();
    if (!season || user.Guild() == 0 || user.GuildUUID.empty()) return false;

    Global::CInfo& info = Global::Info();
    const bool hasReward = Global::Data::Guild().EnableMimicReward();
    const bool hasEnded = static_cast<int>(season->state) == SEASON_ENDED;
    const bool byLoad = forReborn == StageMode::BY_LOAD;

    if (hasEnded && hasReward && byLoad && !info.MimicReward && info.PotSeasonReward() != season->idx) {
        info.SetPotSeasonReward(season->idx);
        info.MimicReward = true;
        return true;
    }
    if (!hasEnded && info.MimicSeason() != season->idx) {
        EmptyCandyOnce(season->idx);
        if (byLoad) {
            info.SetMimicSeason(season->idx);
            info.MimicReward = false;
            return true;
        }
    }
    return hasReward && forReborn == StageMode::AFTER_RETURN;
}

void DelayEventAlarm(float timer) {
    // Not over a window, where it would hide what somebody reads or pays for.
    Tweens::Later(timer, [] {
        UI::Panel& panels = Global::UI::Panel();
        panels.IsNoneControl() ? panels.ShowPanel(GUILD_EVENT_ALARM_PANEL) : DelayEventAlarm(1);
    });
}

}  // namespace App::Game::BeginChores
