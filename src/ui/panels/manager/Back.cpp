#include "ui/panels/Panel.h"
#include "ui/panels/base/SubBasePanel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

// With nothing on the back stack, the first of a scene's screens that is open gets the key.
struct BackRule {
    std::string_view scene;
    std::array<Enum::UI_PANEL, 3> screens;
    bool elseOffersQuit = false;
};

constexpr BackRule BACK_RULES[] = {
    {"PvP", {PVP_RESULT_PANEL, PVP_MAIN_PANEL}},
    {"CapsuleKingdom", {CK_RESULT_PANEL, CK_MAIN_PANEL}},
    {"Goodnight", {GOODNIGHT_INFO_PANEL, GOODNIGHT_OUT_PANEL}, true},
    {"Map", {MAP_CLEAN_UP_PANEL, MAP_SELECTION_PANEL}},
    {"MineDefence", {MINE_DEFENCE_RESULT_PANEL, MINE_DEFENCE_MAIN_PANEL}},
    {"Cave", {CAVE_RESULT_PANEL, CAVE_MAIN_PANEL}},
    {"DungeonJoin", {DUNGEON_PARTY_SELECT_PANEL, DUNGEON_JOIN_PANEL}},
    {"Dungeon", {DUNGEON_CLEAR_PANEL, DUNGEON_CLEAR_CHAIN_PANEL, DUNGEON_MAIN_PANEL}},
};

void Follow(const BackRule& rule, Panel& panels) {
    for (const Enum::UI_PANEL id : rule.screens) {
        if (const Ref<BasePanel> screen = panels.GetActiveBasePanel(id)) {
            screen->ActionAndroidBackButton();
            return;
        }
    }
    if (rule.elseOffersQuit) panels.ShowPanel(GAME_QUIT_PANEL);
}

}  // namespace

void Panel::BackBtnCtrl() {
    if (IsActivePowerSavingMode()) return;

    const auto top = std::find_if(openings.rbegin(), openings.rend(), std::mem_fn(&Opening::onBackStack));
    if (top != openings.rend()) {
        const Ref<BasePanel> control = top->control;
        if (control.As<SubBasePanel>() || control->ActionAndroidBackButton()) return;
        top->onBackStack = false;  // also when it chooses to stay open
        return control->ClickCloseBtn(nullptr);
    }

    if (IsStageScene()) return BackInStageScene();
    const std::string scene = SceneName();
    for (const BackRule& rule : BACK_RULES)
        if (rule.scene == scene) Follow(rule, *this);
}

void Panel::BackInStageScene() {
    if (const Ref<BasePanel> menu = GetActiveBasePanel(OPEN_MENU_PANEL); menu && menu->ActionAndroidBackButton())
        return;
    if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL); menu && menu->IsOpen()) return menu->SetClose();
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL); chat && chat->IsOpen()) return chat->Open();
    ShowPanel(GAME_QUIT_PANEL);
}

}  // namespace App::UI
