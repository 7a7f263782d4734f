/*
 * Takes the panels from one scene to the next. LoadScene asks for the scene and then either
 * refreshes the open screens, when the same stage scene is loaded again, or clears them through
 * LeaveScene; StartPanel later opens the screens of the new scene. Messages not yet read are
 * carried over in the waiting queue, and PartyFlags remembers that the party's views must be
 * rebuilt. FollowDay runs with the frame loop and renews what belongs to a day.
 */
#include "battle/mode/SceneRules.h"
#include "core/enums/SLEEP_STATE.h"
#include "core/links/Application.h"
#include "core/scene/Resource.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/content/Scenes.h"
#include "model/rules/BannedWords.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Progress.h"
#include "tables/Tables.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/GuildChatLines.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/GuildChat.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

bool IsStage(std::string_view scene) {
    return Game::SceneRules::Of(scene).isStage;
}

// The account that is on its way leads into a scene of its own, and would cut a fight that began meanwhile.
bool IsOvertaken(std::string_view scene) {
    return Core::Application::Inst().IsReloading() && !Game::SceneRules::Of(scene).scene.empty();
}

}  // namespace

std::string Panel::SceneName() const {
    return Scenes::ActiveName();
}

bool Panel::IsStageScene() const {
    return IsStage(Scenes::ActiveName());
}

void Panel::LoadStageScene(bool bDataReset) {
    LoadScene(Global::Data::User().IsPlayingMap() ? "Planet" : "Scenario", bDataReset);
}

// Map ids below 2 belong to Scenario: 1 loads Scenario, 2 loads Planet.
void Panel::LoadStageScene(int mapId, bool bDataReset) {
    LoadScene(mapId < 2 ? "Scenario" : "Planet", bDataReset);
}

void Panel::LoadScene(std::string_view name, bool bDataReset) {
    if (IsOvertaken(name)) return;
    // The scene loads at the end of the frame. Asking first leaves everything standing when there is none.
    Scenes::Load(name);

    if (bDataReset) {
        Global::UI::Data().UnitClear();
        Global::UI::Data().WeaponClear();
    }
    // A prepared duel is dropped when the way leads anywhere but to PvP, so it cannot carry over
    // into a later fight.
    if (App::Data::User& user = Global::Data::User(); user.pvpNext && name != "PvP") {
        user.pvpNext = nullptr;
        user.pvpInfo = nullptr;
    }
    // The active name is still that of the scene being left, so equality means the same stage
    // scene is loaded again and its panels can stay.
    if (IsStage(name) && name == Scenes::ActiveName()) {
        // Or-ed in, so that a reset still pending is not lost when this load asks for none.
        PartyFlags |= bDataReset;
        return ReloadInPlace();
    }

    // Must precede LeaveScene, as it tells the open guild and chat screens, which are gone
    // afterwards.
    ResetChating(true);
    LeaveScene();
    // Must follow LeaveScene, which puts an open message back into the queue.
    if (name == "Logo") waiting.clear();  // the game begins anew
    if (IsStage(name)) Global::UI::Data().SetUnitInfo(false);
    ConfirmIAP(name);
}

void Panel::ReloadInPlace() {
    RebuildPartyViews();
    // The flight would land in the scene that is gone; the new one begins its own.
    if (const Ref<BasePanel> flight = GetActiveBasePanel(STARTSTAGE_PANEL)) flight->EndPanel(true);
    ReloadOpen();
}

void Panel::ReloadOpen() {
    ForEachOpen([](BasePanel& control) {
        const auto* screen = dynamic_cast<TSBasePanel*>(&control);
        // One Guard per screen, and a screen that is already closing is left to finish.
        if (!screen || !screen->IsClosing()) Guard("reloading a screen", [&] { control.Reload(); });
    });
}

// A day begins here a second late: by then its tickets are there.
void Panel::FollowDay() {
    const auto& clock = Global::Utils();
    // At 00:00:00 the second taken off still gives yesterday's date; at 00:00:01 it gives today's.
    const LocalTime today = clock.ToLocalTime(clock.Secs() - 1).Date();
    LocalTime& last = Global::Info().LastAccess;
    // An empty date means no day is known yet, so the first call does not count as a new day.
    const bool hasBegun = last != LocalTime() && last < today;
    // The later date is kept: if the clock goes back, the same day does not begin twice.
    last = std::max(last, today);
    App::Data::User& user = Global::Data::User();
    if (!hasBegun || !user.IsLoaded()) return;

    // While the party sleeps, this counts for the day on which it went to bed.
    if (const Ref<Net::Sleep>& sleep = user.Sleep(); sleep && sleep->state != Enum::SLEEP_STATE::ASLEEP)
        sleep->useTime = 0;
    user.ResetPvP();
    if (user.Guild() > 0) Global::Data::Guild().SetVisible(true);  // a raid may wait
    RequestDailyQuests();
    // Reloads after the resets above, so screens show the new day. The quests arrive later, and
    // their answer refreshes its own screens.
    ReloadOpen();
}

// Ends and releases the screens of the old scene and empties the lists that refer to them. Waiting
// requests other than messages are dropped.
void Panel::LeaveScene() {
    std::erase_if(waiting, [](const Request& request) { return request.id != POPUP_PANEL; });
    // A message still being read goes to the front with its data, so it reopens ahead of those
    // queued behind it.
    if (const auto message = GetActiveBasePanel(POPUP_PANEL).As<TSBasePanel>(); message && !message->IsClosing())
        waiting.push_front({POPUP_PANEL, message->data});

    for (const Ref<Node>& child : UIRoot()->Children()) {
        if (!child) continue;
        if (const Ref<BasePanel> control = child->Get<BasePanel>()) {
            Guard("ending a screen's scene", [&] { control->EndScene(); });
            // Checked again, since EndScene may have done away with the control; the same holds
            // for the node below.
            if (control) control->EndOpening();
        }
        if (child) Global::Manager::Resource().Release(child);
    }
    openings.clear();
    loadedPanel.clear();
    mainUIDue = false;
    CoroutineManager().AllClear();
    SetCameraBlur(false);
}

void Panel::RebuildPartyViews() {
    // The flag is cleared as it is read, so of several callers after one reset only the first
    // rebuilds.
    if (!std::exchange(PartyFlags, false)) return;
    Global::UI::Data().SetUnitInfo(false);
    UpdateCharBtn();
}

// Outside a stage the scene's rules name one screen; NONE opens nothing.
void Panel::StartPanel(std::string_view name) {
    if (IsStage(name)) return StartStagePanels();
    if (const Id screen = Game::SceneRules::Of(name).screen; screen != NONE) ShowPanel(screen);
}

void Panel::StartStagePanels() {
    ShowPanel(MAIN_PANEL);
    ShowPanel(OPEN_MENU_PANEL);
    // Fetched after ShowPanel, and still null if the main screen could not be built.
    auto* main = As<IMainPanel>(MAIN_PANEL);
    if (main && main->IsQuestButtonShown()) RequestDailyQuests();
    if (main) main->SetRightGrid();

    const App::Data::User& user = Global::Data::User();
    if (static_cast<float>(user.ScenarioReborn()->count) >= Table::Const("Guild_Button_Reborn"))
        ShowPanel(GUILD_CHATING_PANEL);
    if (!user.Nick().empty() && Util::CheckProhibitText(user.Nick())) ShowPanel(NICK_PROHIBIT_PANEL);
    // Takes the newest panel left for later, one per start; older ones stay for the next.
    if (!stackPanel.empty()) {
        const Id pending = stackPanel.back();
        stackPanel.pop_back();
        ShowPanel(pending);
    }
}

// The answer may come after this Panel is gone. The quests are stored on the user in any case; the
// screens are touched only while the lease still holds.
void Panel::RequestDailyQuests() {
    const auto take = [self = Lease(this)](const Net::DailyQuestList::Ack& ack) {
        Global::Data::User().SetDailyQuest(ack.dailyQuestList);
        if (!self) return;
        if (auto* main = self->As<IMainPanel>(MAIN_PANEL)) {
            main->RefreshQuestAlarm();
            main->UpdateTopRightIcons();
        }
        if (const Ref<BasePanel> quests = self->GetActiveBasePanel(DAILY_QUEST_PANEL)) quests->Reload();
    };
    Ask<Net::DailyQuestList>(Make<Net::DailyQuestList::Req>(), take, Net::SILENTLY, {.mayGetLost = true});
}

void Panel::UpdateCharBtn() {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetCharInfoBtnGrp();
}

// If there was nothing to clear, neither the screens are reset nor the lines refilled. A scene
// change asks for the refill, a change of guild does not.
void Panel::ResetChating(bool isSet) {
    if (!GuildChatLines::Inst().Clear()) return;
    if (auto* guild = As<IGuildPanel>(GUILD_PANEL)) guild->ResetChating();
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->ResetChating();
    if (isSet) GuildChatLines::Inst().Fill(GuildChat::LETTERS_PER_LINE);
}

}  // namespace App::UI
