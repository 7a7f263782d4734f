#include "battle/mode/SceneRules.h"
#include "core/links/Application.h"
#include "core/scene/Resource.h"
#include "core/time/CUtils.h"
#include "engine/base/Service.h"
#include "engine/content/Scenes.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Progress.h"
#include "tables/Tables.h"
#include "ui/helpers/BannedWords.h"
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

// Stages may end faster than a slow line answers.
struct AskingQuests {
    Net::Gate gate;
};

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
    if (App::Data::User& user = Global::Data::User(); user.pvpNext && name != "PvP") {
        user.pvpNext = nullptr;
        user.pvpInfo = nullptr;
    }
    if (IsStage(name) && name == Scenes::ActiveName()) {
        PartyFlags |= bDataReset;
        return ReloadInPlace();
    }

    ResetChating(true);
    LeaveScene();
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
        if (!screen || !screen->IsClosing()) Guard("reloading a screen", [&] { control.Reload(); });
    });
}

// A day begins here a second late: by then its tickets are there.
int Panel::Today() {
    const auto& clock = Global::Utils();
    return clock.ToLocalTime(clock.Secs() - 1).DateNumber();
}

void Panel::FollowDay() {
    if (std::exchange(day, Today()) != Today()) ReloadOpen();
}

void Panel::LeaveScene() {
    std::erase_if(waiting, [](const Request& request) { return request.id != POPUP_PANEL; });
    if (const auto message = GetActiveBasePanel(POPUP_PANEL).As<TSBasePanel>(); message && !message->IsClosing())
        waiting.push_front({POPUP_PANEL, message->data});

    for (const Ref<Node>& child : UIRoot()->Children()) {
        if (!child) continue;
        if (const Ref<BasePanel> control = child->Get<BasePanel>()) {
            Guard("ending a screen's scene", [&] { control->EndScene(); });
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
    if (!std::exchange(PartyFlags, false)) return;
    Global::UI::Data().SetUnitInfo(false);
    UpdateCharBtn();
}

void Panel::StartPanel(std::string_view name) {
    if (IsStage(name)) return StartStagePanels();
    if (const Id screen = Game::SceneRules::Of(name).screen; screen != NONE) ShowPanel(screen);
}

void Panel::StartStagePanels() {
    ShowPanel(MAIN_PANEL);
    ShowPanel(OPEN_MENU_PANEL);
    RequestDailyQuests(true);
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetRightGrid();

    const App::Data::User& user = Global::Data::User();
    if (static_cast<float>(user.ScenarioReborn()->count) >= Table::Const("Guild_Button_Reborn"))
        ShowPanel(GUILD_CHATING_PANEL);
    if (!user.Nick().empty() && Util::CheckProhibitText(user.Nick())) ShowPanel(NICK_PROHIBIT_PANEL);
    if (!stackPanel.empty()) {
        const Id pending = stackPanel.back();
        stackPanel.pop_back();
        ShowPanel(pending);
    }
}

void Panel::RequestDailyQuests(bool withButton) {
    if (const auto* main = As<IMainPanel>(MAIN_PANEL); !main || !main->IsQuestButtonShown()) return;
    const auto take = [this, withButton](const Net::DailyQuestList::Ack& ack) {
        Global::Data::User().SetDailyQuest(ack.dailyQuestList);
        auto* main = As<IMainPanel>(MAIN_PANEL);
        if (main) main->RefreshQuestAlarm();
        if (main && withButton) main->RefreshQuestButton();
    };
    const Net::Gate* gate = withButton ? nullptr : &Service<AskingQuests>().gate;
    Ask<Net::DailyQuestList>(Make<Net::DailyQuestList::Req>(), take, Net::SILENTLY, {.reads = true, .gate = gate});
}

void Panel::UpdateCharBtn() {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetCharInfoBtnGrp();
}

void Panel::ResetChating(bool isSet) {
    if (!GuildChatLines::Inst().Clear()) return;
    if (auto* guild = As<IGuildPanel>(GUILD_PANEL)) guild->ResetChating();
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->ResetChating();
    if (isSet) GuildChatLines::Inst().Fill(GuildChat::LETTERS_PER_LINE);
}

}  // namespace App::UI
