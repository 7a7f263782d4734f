/*
 * Opens, tracks and closes the panels. ShowPanel opens a request at once, queues it or drops it;
 * OpenNow builds the screen if needed, runs its Init and copies flags from the panel table into
 * its Opening. Two stores must be kept apart: loadedPanel holds what is built, openings what is
 * open, oldest first. Whether the battle is paused follows from the flags in openings, so entries
 * should leave through RemoveActivePanel while a scene goes on. Queued messages are opened from
 * the frame loop by OpenWaiting.
 */
#include "core/links/Popups.h"
#include "core/links/RunningBattle.h"
#include "core/log/AppLogger.h"
#include "core/scene/Resource.h"
#include "core/settings/Const.h"
#include "engine/content/Template.h"
#include "engine/content/Texts.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "engine/system/Device.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/ServerNotices.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/PanelTable.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/views/Data.h"

namespace App::UI {

namespace {

using enum Enum::UI_PANEL;

// For callers that cannot go on without a row; where a missing row is acceptable, PanelTable::Find
// is asked directly.
const UIPanelData& RowOf(Enum::UI_PANEL panel) {
    if (const UIPanelData* row = PanelTable::Find(panel)) return *row;
    throw GameError("The panel table has no row for " + EnumName(panel));
}

// An id without a row counts as SCREEN, so ShowPanel neither holds it back as BUSY nor queues it
// as a MESSAGE.
PanelKind KindOf(Enum::UI_PANEL panel) {
    const UIPanelData* row = PanelTable::Find(panel);  // a dialog that another screen opens may have no id
    return row ? row->kind : PanelKind::SCREEN;
}

// Check this before IsBeginner, which reads both the user and the table constants.
bool IsPlayerKnown() {
    return Global::Data::User().IsLoaded() && Table::Loaded();
}

// The reborn limit is inclusive, the stage limit is not: with limits of, say, 0 and 50, a player
// with 0 reborns is a beginner at stage 49 and no longer at stage 50.
bool IsBeginner() {
    const App::Data::User& user = Global::Data::User();
    return static_cast<float>(user.ScenarioReborn()->count) <= Table::Const("Combat_Under_UI_Reborn") &&
           static_cast<float>(user.Stage()) < Table::Const("Combat_Under_UI_Stage");
}

// The member is initialised before the constructor's body runs, so Use receives a finished Panel
// although the field stands below it.
struct Installed {
    Installed() { Core::Panels::Use(panel); }
    std::shared_ptr<Panel> panel = std::make_shared<Panel>();
};

}  // namespace

Panel::Panel() {
    Global::UI::Data();  // the battle asks it for the game speed
    Texts::SetSource([](const std::string& key) { return Util::UIText(key); });
    // This follows SetSource, so that labels take their texts from the source just set.
    Label::TakeTextsAnew();
    Loop::At(Loop::Phase::ANIMATE).Add(On(this, &Panel::FollowDay));
    Loop::At(Loop::Phase::ANIMATE).Add(On(this, &Panel::OpenWaiting));
    Net::ServerNotices::Inst().RaidInfoStored.Add(On(this, &Panel::RefreshRaidInfo));
    Net::ServerNotices::Inst().GuildMissionsStored.Add(On(this, &Panel::RefreshGuildMissionInfo));
}

// A panel that is already active or waiting is not opened a second time. A MESSAGE then joins the
// queue unless the same news is there; other kinds are dropped. Checking the queue as well keeps a
// new message from overtaking an older one with the same id.
void Panel::ShowPanel(Id panel, Args data) {
    if (KindOf(panel) == PanelKind::BUSY && Net::ApiTrans::Inst().HasEnded()) return;  // nothing would end it
    if (!IsActive(panel) && !IsWaiting(panel)) return OpenNow({panel, std::move(data)});
    if (KindOf(panel) == PanelKind::MESSAGE && !IsToldAlready(panel, data)) waiting.push_back({panel, std::move(data)});
}

// What was refused again and again all night is read once.
bool Panel::IsToldAlready(Id panel, const Args& data) const {
    if (panel != POPUP_PANEL) return false;
    const auto news = data.Get<Core::MessageOpening>(0);
    const auto isSame = [&](const Args& other) { return other.Get<Core::MessageOpening>(0).text == news.text; };
    const Ref<BasePanel> open = GetActiveBasePanel(panel);
    // A message with an action is kept even when its text is a repeat, because dropping it would
    // lose the action.
    return !news.action && !news.other &&
           ((open && isSame(open->data)) || std::ranges::any_of(waiting, [&](const Request& request) {
                return request.id == panel && isSame(request.data);
            }));
}

void Panel::ShowErrorPanel(const std::exception& ex) {
    ShowError(Util::ErrorText(ex));
}

void Panel::ShowQuestion(const std::string& text, Action yes) {
    ShowPanel(QuestionOpening{.text = text, .yes = std::move(yes)});
}

// Closing comes first; in the other order the shop could be closed along with the rest.
void Panel::GoToShop(ShopOpening opening) {
    CloseAllSubPanel();
    ShowPanel(std::move(opening));
}

void Panel::SellTickets(Enum::REWARD_TYPE kind, Action onBought) {
    ShowPanel(TicketsOpening{.kind = kind, .onBought = std::move(onBought)});
}

// The row is looked up before anything changes, so an unknown id throws with the panels untouched.
void Panel::OpenNow(const Request& request) {
    const Id panel = request.id;
    const UIPanelData& row = RowOf(panel);
    if (row.kind == PanelKind::SCREEN || row.kind == PanelKind::MESSAGE)
        Touch::Select(nullptr);  // a field behind it takes no keys
    const Ref<Node> node = LoadPanel(panel);
    if (!node) return AppLogger::Info("The screen {0} is not built", panel);

    const Ref<BasePanel> control = Loaded(panel);
    node->SetAsLastSibling();
    try {
        control->Init(panel, request.data);
    } catch (const std::exception&) {
        // The half-opened panel is taken back before the error goes on to the caller; otherwise it
        // would still count as open and block later requests.
        RollBack(*control, panel);
        throw;
    }

    // Looked up only after Init, which may close the panel again or open others and so move the
    // entries.
    Opening* opening = Find(panel);
    if (!opening) return;  // it ended itself
    opening->blocksRage = row.isAbleRage;
    opening->onBackStack = row.isAutoClose;
    // The order matters: IsBeginner may read the user and the tables only once IsPlayerKnown has
    // confirmed them.
    opening->holdsBattle = row.isStop && IsPlayerKnown() && IsBeginner();
    if (opening->holdsBattle) Core::RunningBattle::Inst().Pause(Core::Pauser::SCREENS);
}

// The entry goes first, so the panel no longer counts as open even if closing it fails as well.
void Panel::RollBack(BasePanel& control, Id panel) {
    RemoveActivePanel(panel);
    Guard("closing a screen that failed to open", [&] {
        if (auto* animated = dynamic_cast<TSBasePanel*>(&control)) animated->EndPanelImmediately();
        control.EndPanel(true);
    });
}

bool Panel::IsWaiting(Id panel) const {
    return std::ranges::count(waiting, panel, &Request::id) > 0;
}

// Opens at most one request per call: the oldest whose id is not open, so a message still being
// read does not hold up other ids.
void Panel::OpenWaiting() {
    const auto next = std::ranges::find_if(waiting, [this](const Request& request) { return !IsOpen(request.id); });
    if (next == waiting.end()) return;
    const Request request = std::move(*next);
    // The request leaves the queue before it is opened. OpenNow may add to the queue, which would
    // invalidate the iterator, and a request that throws must not come back every frame.
    waiting.erase(next);
    OpenNow(request);
}

// Returns the built node, or builds it; null when the row, the template or the control is missing.
// The node is left inactive and openings is untouched: loading a panel does not open it.
Ref<Node> Panel::LoadPanel(Id panel) {
    if (const Ref<BasePanel> loaded = Loaded(panel)) return loaded->GetNode();
    const UIPanelData* row = PanelTable::Find(panel);
    if (!row || !Template::Find(row->path)) return nullptr;

    const Ref<Node>& root = UIRoot();
    const Ref<Node> node = Global::Manager::Resource().LoadUiResource(row->path, true);
    const Ref<BasePanel> control = node->Get<BasePanel>();
    node->SetActive(false);
    if (!control) {  // its class is not built
        node->Destroy();
        return nullptr;
    }
    node->SetParent(root);
    node->SetLocalScale(Vec3::One());
    Layout::Settle(*node);
    node->SetLocalPosition(Vec3::One());
    // Recorded only when the build is complete, so a failed one is tried again on the next
    // request.
    loadedPanel[panel] = control;
    return node;
}

// Keeps an id from standing in openings twice, which Find relies on. BLACKOUT_PANEL stays out and
// is reached through blackoutPanel.
void Panel::SetActivePanel(Id panel, const Ref<BasePanel>& control) {
    if (panel != BLACKOUT_PANEL && !IsOpen(panel)) openings.push_back({panel, control});
}

void Panel::RemoveActivePanel(Id panel) {
    const Opening* opening = Find(panel);
    if (!opening) return;
    // Read before the erase, after which the pointer is no longer valid.
    const bool heldBattle = opening->holdsBattle;
    std::erase_if(openings, [panel](const Opening& other) { return other.id == panel; });
    // The battle resumes with the last panel that holds it: if two do, closing one leaves GameStop
    // at 1 and the pause stands.
    if (heldBattle && GameStop() == 0) Core::RunningBattle::Inst().Resume(Core::Pauser::SCREENS);
}

// Takes a panel off the list of open ones; unlike End, it does not ask the control to end itself.
// Some ids quit the game instead of, or besides, being closed.
void Panel::ClosePanel(Id panel) {
    if (!IsOpen(panel)) return;
    if (panel == APPLICATION_UPGRADE) {
        Device::Inst().OpenUrl(Const::URL());
        return Loop::Quit();
    }
    if (panel == APPLICATION_QUIT) Loop::Quit();
    if (const auto* check = As<IAutoPreventionPopupPanel>(panel); check && check->IsWarningPopup()) return Loop::Quit();

    RemoveActivePanel(panel);
    const UIPanelData* row = PanelTable::Find(panel);  // a dialog that another screen opens may have no id
    if (row && row->isStopCamera && IsPlayerKnown() && !IsBeginner())
        if (const Ref<Node> camera = MainCamera()) camera->SetActive(true);
}

void Panel::End(Id panel) {
    if (const Ref<BasePanel> control = GetActiveBasePanel(panel)) control->EndPanel();
}

// Closes without the usual ending, sparing the nickname notice, the message popup and controls
// that are no TSBasePanel.
void Panel::CloseAllSubPanel() {
    ForEachOpen([](BasePanel& control) {
        if (control.panel == NICK_PROHIBIT_PANEL || control.panel == POPUP_PANEL) return;
        if (auto* animated = dynamic_cast<TSBasePanel*>(&control)) animated->EndPanelImmediately();
    });
}

// Here the predicate alone chooses among the TSBasePanels, with no id spared, and they end in the
// ordinary way.
void Panel::CloseAllSubPanel(const std::function<bool(TSBasePanel&)>& predicate) {
    ForEachOpen([&](BasePanel& control) {
        auto* animated = dynamic_cast<TSBasePanel*>(&control);
        if (animated && predicate(*animated)) animated->EndPanel();
    });
}

// Closes one panel at a time, newest first: the next is begun when the previous reports its end.
// If that one is still open then, the chain stops.
void Panel::RomoveAllAvtivePanel() {
    if (openings.empty()) return;
    const Ref<BasePanel> newest = openings.back().control;
    newest->onFinshed.Add(this, [this, ended = newest.Get()] {
        ended->onFinshed.Clear();
        if (!IsOpen(ended->panel)) RomoveAllAvtivePanel();
    });
    newest->EndPanel();
}

// Visits the panels open now, oldest first; one that is closed meanwhile is passed over.
void Panel::ForEachOpen(const std::function<void(BasePanel&)>& visit) {
    // Walks over a copy of the ids, since a visit may open or close panels and change openings
    // underway.
    for (const Id id : OpenIds())
        if (const Ref<BasePanel> control = GetActiveBasePanel(id)) visit(*control);
}

std::vector<Panel::Id> Panel::OpenIds() const {
    std::vector<Id> ids;
    for (const Opening& opening : openings) ids.push_back(opening.id);
    return ids;
}

// The pointer holds only until openings changes; do not keep it across a call that opens or closes
// a panel.
const Panel::Opening* Panel::Find(Id panel) const {
    const auto found = std::ranges::find(openings, panel, &Opening::id);
    return found == openings.end() ? nullptr : &*found;
}

Panel::Opening* Panel::Find(Id panel) {
    return const_cast<Opening*>(std::as_const(*this).Find(panel));
}

Ref<BasePanel> Panel::GetActiveBasePanel(Id panel) const {
    const Opening* opening = Find(panel);
    return opening ? opening->control : nullptr;
}

Ref<Node> Panel::GetPanel(Id panel) const {
    const Ref<BasePanel> control = GetActiveBasePanel(panel);
    return control ? control->GetNode() : nullptr;
}

Ref<BasePanel> Panel::Loaded(Id panel) const {
    const auto found = loadedPanel.find(panel);
    return found == loadedPanel.end() ? nullptr : found->second;
}

Object* Panel::Screen(Id panel) const {
    if (panel == BLACKOUT_PANEL && IsActivePowerSavingMode()) return blackoutPanel.Get();
    return GetActiveBasePanel(panel).Get();
}

// Builds the screen if needed without opening it; null when it cannot be built.
Object* Panel::LoadScreen(Id panel) {
    if (panel == BLACKOUT_PANEL) return blackoutPanel.Get();
    LoadPanel(panel);
    return Loaded(panel).Get();
}

bool Panel::IsBackStackEmpty() const {
    return std::ranges::none_of(openings, &Opening::onBackStack);
}

int Panel::RageEvnet() const {
    return static_cast<int>(std::ranges::count_if(openings, &Opening::blocksRage));
}

int Panel::GameStop() const {
    return static_cast<int>(std::ranges::count_if(openings, &Opening::holdsBattle));
}

// Counts open TSBasePanels, leaving out those of kind NOTICE.
int Panel::GetSubBaseCount() const {
    return static_cast<int>(std::ranges::count_if(openings, [](const Opening& opening) {
        return KindOf(opening.id) != PanelKind::NOTICE && opening.control.As<TSBasePanel>();
    }));
}

}  // namespace App::UI

App::UI::Panel& Global::UI::Panel() {
    return *Service<App::UI::Installed>().panel;
}
