/*
 * Hands one press of the back key to a single taker. BackBtnCtrl tries the openings on the back
 * stack first, then the scene's own screens; stage scenes have their own order in
 * BackInStageScene. There a handler that returns true ends the search, while in other scenes the
 * answer of the scene's screen is ignored.
 */
#include "battle/mode/SceneRules.h"
#include "ui/panels/Panel.h"
#include "ui/panels/base/SubBasePanel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

}  // namespace

void Panel::BackBtnCtrl() {
    if (IsActivePowerSavingMode()) return;

    // What lies in front, and of several there the newest.
    Opening* top = nullptr;
    // With >=, equal depths go to the later entry: depths 10, 30, 30 pick the third.
    for (Opening& opening : openings)
        if (opening.onBackStack && (!top || opening.control->OwnNode().depth >= top->control->OwnNode().depth))
            top = &opening;
    if (top) {
        const Ref<BasePanel> control = top->control;
        if (control.As<SubBasePanel>() || control->ActionAndroidBackButton()) return;
        // The next press then passes this panel over and reaches what lies behind it.
        top->onBackStack = false;  // also when it chooses to stay open
        return control->ClickCloseBtn(nullptr);
    }

    if (IsStageScene()) return BackInStageScene();
    const Game::SceneRules& rules = Game::SceneRules::Of(SceneName());
    for (const Id id : rules.above)
        if (const Ref<BasePanel> screen = GetActiveBasePanel(id)) return void(screen->ActionAndroidBackButton());
    if (rules.backOffersQuit) return ShowPanel(GAME_QUIT_PANEL);
    if (const Ref<BasePanel> screen = GetActiveBasePanel(rules.screen)) screen->ActionAndroidBackButton();
}

void Panel::BackInStageScene() {
    if (const Ref<BasePanel> menu = GetActiveBasePanel(OPEN_MENU_PANEL); menu && menu->ActionAndroidBackButton())
        return;
    if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL); menu && menu->IsOpen()) return menu->SetClose();
    // Open toggles, so on an open chat it slides it shut.
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL); chat && chat->IsOpen()) return chat->Open();
    if (const Ref<BasePanel> main = GetActiveBasePanel(MAIN_PANEL); main && main->ActionAndroidBackButton()) return;
    ShowPanel(GAME_QUIT_PANEL);
}

}  // namespace App::UI
