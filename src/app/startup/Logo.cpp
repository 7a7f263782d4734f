/*
 * Runs two things side by side: a routine that compares the content server's text with the game's
 * review version, and a state machine that waits for the UI pool, plays the logos and loads the
 * title scene. The state machine stands still until the routine raises onLoad, so the server URL
 * is settled before the title can load.
 */
#include "app/startup/Logo.h"

#include "app/frame/GameManager.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/settings/Const.h"
#include "engine/base/Time.h"
#include "engine/system/Http.h"
#include "ui/panels/Panel.h"

DESCRIBE(Logo) {}

void Logo::OnStart() {
    GameManager::Inst()->EndBGM();  // the title has its own
    Start(corWWW());
}

Routine Logo::corWWW() {
    Global::CInfo& info = Global::Info();
    const std::string address = info.ReviewURL();
    AppLogger::Debug("Global.Info.ReviewURL : {0}", address);
    const std::shared_ptr<HttpRequest> request = Http::Get(address);
    while (!request->IsDone()) co_await Wait::Frame();

    if (request->Error().empty()) {
        AppLogger::Debug("Review Version : {0}", request->Text());
        // The whole text must match. A failed request or any other text leaves Branch and URL as
        // they were.
        if (request->Text() == Const::ReviewVersion()) {
            info.Branch = "review";
            info.URL = Global::Settings().reviewUrl;
        }
    }
    AppLogger::Debug("ServerURL:{0}, Branch:{1}", info.URL, info.Branch);
    co_await Wait::Frame();
    onLoad = true;
}

void Logo::OnFrame() {
    constexpr float LONGEST_SHOW = 10;
    if (!onLoad) return;
    switch (state) {
        case LOGO::LOAD:
            if (Node::FindAnywhere("__ui_pool")) state = LOGO::READY;
            break;
        case LOGO::READY:
            if (!std::exchange(openLogo, true)) ShowFirstLogo();
            // Moves on after ten seconds in this state even if the logos have not reported their
            // end.
            if ((timer += Time::Delta()) > LONGEST_SHOW) Finish();
            break;
        case LOGO::END:
            // The message of a line that was lost meanwhile waits for its answer, which starts everything over.
            if (Global::UI::Panel().IsOpen(App::Enum::UI_PANEL::POPUP_PANEL)) return;
            // Stops OnFrame at its first check, so the scene is loaded only once.
            onLoad = false;
            Global::UI::Panel().LoadScene("AppMain", true);
    }
}

void Logo::ShowFirstLogo() {
    Global::UI::Panel().ShowLogo(On(this, &Logo::ShowSecondLogo));
}

void Logo::ShowSecondLogo() {
    Global::UI::Panel().ShowLogo2(On(this, &Logo::Finish));
}
