/*
 * Asks the server about the sleep and opens the GoodnightPanel with the answer. A refusal shows an
 * error instead, and the reload that follows it leads back to the same question.
 */
#include "app/scenes/Goodnight.h"

#include "app/frame/GameManager.h"
#include "net/connection/Ask.h"
#include "net/operations/Sleeping.h"
#include "screens/sleep/GoodnightPanel.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/UI.h"

DESCRIBE(Goodnight) {}

using App::Enum::UI_PANEL;
using App::Net::SleepGet;

void Goodnight::OnCreate() {
    eMode = App::Enum::GAME_MODE::GOODNIGHT;
}

void Goodnight::OnGameStart() {
    Global::Manager::UI().SetAssetMode();
    const auto show = [](const SleepGet::Ack& ack) {
        Global::UI::Panel().ShowPanel(GoodnightPanel::Opening{Ref(&ack)});
    };
    // The account tells whether the party still sleeps; then this scene begins anew, and asks again.
    const auto refused = [](const std::string& result) {
        const Action again = [] { GameManager::Inst()->Reload(); };
        // The reload is handed to the error message and not started at once, so a lasting refusal
        // does not repeat itself unseen.
        Global::UI::Panel().ShowError(Util::ErrorText(result), again);
    };
    Ask<SleepGet>(Make<SleepGet::Req>(), show, refused, {.covered = true, .mayGetLost = true});
}
