/*
 * Makes the members of the service locator and ties the lower floors to the GameManager. Start
 * first runs MakeMembers, then installs ManagerLink as the Core::Application, and at last
 * subscribes to the notices of the server connection. From then on calls from below go through
 * ManagerLink, while notices of the server go straight to the GameManager, to an error popup or to
 * the inquiry. The GameManager must exist before Start runs.
 */
#include "app/frame/Locator.h"

#include "app/frame/GameManager.h"
#include "battle/managers/Background.h"
#include "battle/managers/Battle.h"
#include "battle/managers/Random.h"
#include "core/Global.h"
#include "core/links/Application.h"
#include "core/scene/Resource.h"
#include "core/scene/Scene.h"
#include "model/rules/ArmBox.h"
#include "model/social/Guild.h"
#include "model/social/Ranking.h"
#include "model/user/ErrorPopup.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "modes/Scenario.h"
#include "net/connection/ServerNotices.h"
#include "platform/CPlatform.h"
#include "ui/helpers/Inquiry.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"

namespace {

// Keeps no state of its own. Each call looks up GameManager::Inst() anew and uses it without a
// check, so it may come only while there is a GameManager.
class ManagerLink : public Core::Application {
public:
    void Reload() override { GameManager::Inst()->Reload(); }
    bool IsReloading() const override { return GameManager::Inst()->IsReloading(); }
    int ScenarioEndDelay() override { return GameManager::Inst()->ScenarioEndDelay(); }
    void CompleteGoogleAchievement(int partyLv) override { GameManager::Inst()->CompleteGoogleAchievement(partyLv); }
    void OnSkillLvUp(int idx, int skill, int kind, int level) override {
        GameManager::Inst()->reports.OnSkillLvUp(idx, skill, kind, level);
    }
    void OnPcLevelUp() override { GameManager::Inst()->reports.OnPcLevelUp(); }
    void TellAll() override { GameManager::Inst()->reports.TellAll(); }
    void StartBGM() override { GameManager::Inst()->StartBGM(); }
    void StopBGM() override { GameManager::Inst()->StopBGM(); }
    std::string GetLogMessage() const override { return GameManager::Inst()->GetLogMessage(); }
    void ShowLog() override { GameManager::Inst()->ShowLog(); }
};

// The pools but that of the timers are made by whoever first takes from them.
void MakeMembers() {
    // These calls count only for their side effect: the first access makes the member, and what it
    // returns is dropped.
    Global::Info();

    Global::Data::User();
    Global::Data::Guild();
    Global::Data::Ranking();
    Global::Data::OffRewards();

    Global::Platform();

    Global::Manager::Resource();
    Global::Manager::Scene();
    Global::Manager::Battle().SetMode(Make<App::Game::Scenario>());  // screens ask it for stats before any stage
    Global::Manager::Random();
    Global::Manager::UI();
    Global::Manager::Background();

    Global::Pool::Timer();
    Global::Box::Arms();
    Global::Utils();
    Global::Taps();
    Global::UI::Panel();
}

}  // namespace

void Global::Start() {
    MakeMembers();
    Core::Application::Use<ManagerLink>();

    App::Net::ServerNotices& notices = App::Net::ServerNotices::Inst();
    // Inst() is evaluated here, once, and not when the notice comes, so these two subscriptions
    // stay with the GameManager of this moment.
    notices.ReloadWanted.Add(On(GameManager::Inst(), &GameManager::Reload));
    notices.OutOfStep.Add(On(GameManager::Inst(), &GameManager::ReloadAndTell));
    notices.Refused.Add([](const std::string& result) { App::Data::ShowErrorPopup(result); });
    notices.InquiryWanted.Add([] { Util::InitInquiry(); });
}
