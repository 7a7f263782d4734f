/*
 * Builds the UI roots on first use and decides what shows behind an open panel: the blur, the main
 * screen and the speech bubbles. Blur and main screen depend on shared state, such as the count of
 * sub panels and whether menu or chat is slid open, so a request to uncover can be held back. The
 * blackout has its own root and camera, which SetEnabledUICamera switches opposite to the others.
 */
#include "battle/managers/Battle.h"
#include "battle/mode/SceneRules.h"
#include "battle/units/GameUnit.h"
#include "core/scene/Resource.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Layout.h"
#include "ui/helpers/MobileBlur.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/panels/PanelTable.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

constexpr float RESTING_BLUR_INTERVAL = 0.2f;

// A root belongs to no pool, since pools end with their scene.
Ref<Node> MakeRoot(std::string_view path) {
    const Ref<Node> root = Instantiate(path);
    root->persistent = true;
    return root;
}

// Does nothing unless the running battle is a Manager::Battle with a player party; units without a
// bubble are passed over.
void ShowSpeechBubbles(bool shown) {
    const auto* battle = dynamic_cast<const Manager::Battle*>(&Core::RunningBattle::Inst());
    const auto* party = battle ? battle->Now()->GetUnitList(Enum::UNIT_GROUP::PLAYER) : nullptr;
    if (!party) return;
    for (const auto& unit : *party)
        if (const Ref<Node> bubble = unit->Dialogue()) bubble->SetActive(shown);
}

}  // namespace

const Ref<Node>& Panel::UIRoot() {
    if (!mUIRoot) {
        mUIRoot = MakeRoot("UI/UI Root");
        // Must follow the assignment: InitCameraBlur calls UIRoot again, and with mUIRoot still
        // empty that would recurse without end.
        InitCameraBlur();
    }
    return mUIRoot;
}

Ref<Camera> Panel::UICamera() {
    const Ref<Node> node = UIRoot()->FindChild("Camera");
    return node ? node->Get<Camera>() : nullptr;
}

Ref<Node> Panel::MainCamera() {
    // A miss is not kept, so the next call searches again.
    if (!mMainCamera) mMainCamera = Node::FindAnywhere("Main Camera");
    return mMainCamera;
}

::CoroutineManager& Panel::CoroutineManager() {
    return *UIRoot()->GetOrAdd<::CoroutineManager>();
}

void Panel::ShowBlackoutPanel() {
    if (!blackoutPanel) {
        const Ref<Node> root = MakeRoot("UI/UI Root 2");
        blackoutUICamera = root->GetBelow<Camera>();
        blackoutPanel = Instantiate(PanelTable::Find(BLACKOUT_PANEL)->path, root)->Get<BasePanel>();
    }
    if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL)) menu->SetClose();
    blackoutUICamera->SetEnabled(true);
    blackoutPanel->Init(BLACKOUT_PANEL, {});
}

bool Panel::IsActivePowerSavingMode() const {
    // The panel is kept once built, so its node's active flag tells, not its existence.
    return blackoutPanel && blackoutPanel->GetNode()->IsActive();
}

void Panel::SetEnabledUICamera(bool on) {
    // UICamera also builds the root if need be, so mUIRoot can be used below.
    if (!UICamera()) return;
    if (blackoutUICamera) blackoutUICamera->SetEnabled(!on);
    // The main screen has a camera of its own, which takes touches too.
    for (const Ref<Node>& child : mUIRoot->Children())
        if (const Ref<Camera> camera = child->Get<Camera>()) camera->SetEnabled(on);
}

void Panel::InitCameraBlur() {
    const Ref<Node> camera = UIRoot()->FindChild("CameraMainPanel");
    if (!camera) return;
    camBlur = camera->Get<MobileBlur>();
    SetCameraBlur(false);
}

// Turning on takes effect at once; turning off is only a request. With a sub panel open nothing
// changes, not even the interval; with just the menu or chat slid open the interval drops to 0 but
// the blur stays.
void Panel::SetCameraBlur(bool on) {
    if (!on) {
        if (GetSubBaseCount() > 0) return;
        SetCameraBlurInterval(false);
        if (IsSidePanelOpen()) return;
    }
    if (camBlur) camBlur->SetEnabled(on);
}

void Panel::SetCameraBlurInterval(bool on) {
    if (camBlur) camBlur->SetInterval(on ? RESTING_BLUR_INTERVAL : 0);
}

bool Panel::IsSidePanelOpen() const {
    const auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL);
    const auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL);
    return (menu && menu->IsOpen()) || (chat && chat->IsOpen());
}

void Panel::SetMainPanelUserAssetInfoPanel(int depth, int so) {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetUserAssetInfoPanel(depth, so);
}

void Panel::ToggleMainUI(bool is_show, bool is_immediately) {
    if (SceneName() == "Map") return;
    // A gentle show waits while sub panels are open: with one open, (true, false) only sets
    // mainUIDue, while (true, true) or a hide clears it and goes through now.
    mainUIDue = is_show && !is_immediately && GetSubBaseCount() > 0;
    if (mainUIDue) return;

    switch (Core::RunningBattle::Inst().Mode()) {
        case Enum::GAME_MODE::SCENARIO:
        case Enum::GAME_MODE::PLANET: ToggleMainScreen(is_show, is_immediately); break;
        case Enum::GAME_MODE::NONE:
        case Enum::GAME_MODE::DUNGEON:
        case Enum::GAME_MODE::CAPSULEKINGDOM:
        case Enum::GAME_MODE::MINE_DEFENCE:
        case Enum::GAME_MODE::CAVE: break;  // their screens stay
        default:
            if (const Ref<Node> screen = GetPanel(Game::SceneRules::Of(SceneName()).screen)) screen->SetActive(is_show);
    }
    // Reached also by modes whose screens stay, so their bubbles still hide and show.
    if (!IsOpen(GOODNIGHT_PANEL)) ShowSpeechBubbles(is_show);
}

void Panel::ToggleMainScreen(bool is_show, bool is_immediately) {
    auto* main = As<IMainPanel>(MAIN_PANEL);
    // Comes before the GOODNIGHT_PANEL test, so the quests are requested even while that panel
    // keeps the screen as it is.
    if (is_show && main && main->IsQuestButtonShown()) RequestDailyQuests();
    if (IsOpen(GOODNIGHT_PANEL)) return;
    if (main) main->OnUpdateDisplayFullScreenWindow(is_show, is_immediately);
    auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL);
    if (menu) menu->OnUpdateDisplayFullScreenWindow(is_show);
    if (menu && menu->IsOpen()) return;  // it keeps the chat's tab away itself
    if (auto* chat = As<IGuildChatingPanel>(GUILD_CHATING_PANEL)) chat->OnUpdateDisplayFullScreenWindow(is_show);
}

}  // namespace App::UI
