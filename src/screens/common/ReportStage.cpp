/*
 * Pauses the battle, sends a stage report and passes the outcome on, with the small connecting
 * panel shown in between.
 */
#include "screens/common/ReportStage.h"

#include "battle/kinds/KindLinks.h"
#include "battle/managers/Battle.h"
#include "ui/panels/Panel.h"

void ReportStage(const Handler<Standstill>& reported, const App::Net::OnRefused& refused) {
    const Ref<App::Game::GameMode> mode = Global::Manager::Battle().Now();
    const Ref<App::Unit::StageBeginSender> sender = mode.As<App::Unit::StageBeginSender>();
    // A mode that is no StageBeginSender is not paused; the caller goes on at once with a null
    // Standstill.
    if (!sender) return reported(nullptr);

    mode->Pause(Core::Pauser::REPORT);
    Global::UI::Panel().ShowSmallConnectingPanel();
    // The pointer is null, but its deleter still runs when the last copy goes, and that resumes
    // the battle.
    const Standstill standstill(nullptr, [mode](void*) { mode->Resume(Core::Pauser::REPORT); });
    const auto answered = [standstill, reported] {
        Global::UI::Panel().EndSmallConnectingPanel();
        reported(standstill);
    };
    const auto failed = [standstill, refused](const std::string& result) {
        Global::UI::Panel().EndSmallConnectingPanel();
        refused(result);
    };
    sender->SendBegin(0, answered, failed);
}
