/*
 * Slides the side menu of the stage scenes in and out and keeps its groups, its size and its dots
 * up to date. Opening and closing both go through SetOpen, which holds isOpen; the other methods
 * read that flag to decide what to show. Reload first fits the sheet to its content and then calls
 * UpdateUI, which redraws the groups and ends with the dots. The dots come last because they
 * depend on which tiles are locked and which buttons are shown.
 */
#include "screens/menu/OpenMenuPanel.h"

#include "core/settings/Settings.h"
#include "engine/draw/Screen.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Looks.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "net/records/InBox.h"
#include "platform/manager/VRELManager.h"
#include "screens/mail/MailEntry.h"
#include "screens/menu/Boxes.h"
#include "screens/menu/MenuButtons.h"
#include "screens/menu/OpenMenuPanelContentsGroup.h"
#include "screens/menu/OpenMenuPanelEssentialGroup.h"
#include "screens/menu/OpenMenuPanelInventoryGroup.h"
#include "screens/menu/OpenMenuPanelReturnPivotGroup.h"
#include "screens/menu/OpenMenuPanelSmallButtonGroup.h"
#include "screens/returns/ReturnTerms.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/ScreenFit.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildScreens.h"

DESCRIBE(OpenMenuPanel) {
    FIELD(background, menuContainer, sheet, slide, buttonOpen, notiOpen, buttonMail, notiMail, buttonOption,
          buttonCheat, smallButtonGroup, contentsGroup, essentialGroup, returnPivotGroup, inventoryGroup);
    CLICK(buttonOpen, ClickOpen);
    // The background is shown while the menu is open, so the toggle behind this click shuts it.
    CLICK(background, Open);
    CLICK(buttonMail, OnClickButtonMail);
}

namespace {

using Global::Data::User;

constexpr int PLACES_IN_A_ROW = 3;
// The heights of the sheet's rows.
constexpr float LARGE_BUTTONS = 206, PRESENTS = 104, PLACES = 148, SMALL_BUTTONS = 104;
constexpr float WINDOW_WIDTH = 800;

App::UI::IGuildChatingPanel* GuildChat() {
    return Global::UI::Panel().As<App::UI::IGuildChatingPanel>(App::Enum::UI_PANEL::GUILD_CHATING_PANEL);
}

bool HasUnread(const App::Data::User::MailList& mails) {
    return std::ranges::any_of(mails, [](const auto& mail) { return mail->state == App::Net::InBox::WAITING; });
}

}  // namespace

void OpenMenuPanel::OnCreate() {
    Util::Clicks(essentialGroup->buttonReturn).Add(On(this, &Self::OnClickButtonReturn));
    Util::Clicks(essentialGroup->buttonInventory).Add(On(inventoryGroup, &OpenMenuPanelInventoryGroup::Open));
    Screen::Resized().Add(On(this, &Self::FitSheet));
    MenuButtons::Bind(buttonOption, UI_PANEL::OPTION_PANEL);
    MenuButtons::Bind(buttonCheat, UI_PANEL::CHAET_PANEL);
    buttonCheat->SetActive(Global::Settings().workshop);
    // The sheet has to stay active while it slides shut, so it is turned off here at the end.
    // Reading isOpen at that moment, not when the slide began, keeps the sheet if the menu was
    // opened again halfway.
    slide->onFinished.Add(this, [this] { sheet->SetActive(isOpen); });
}

void OpenMenuPanel::Init(UI_PANEL id, const Args& arguments) {
    VerticalBasePanel::Init(id, arguments);
    menuContainer->SetActive(true);
    // isOpen starts as false, so on a fresh menu this leaves the blur and the chat alone but still
    // brings the background, the button's look and both windows into the shut state.
    SetClose();
    UpdateWarpState(false);
    Reload();
    VRELManager::shared()->getBadgeInfo();
}

void OpenMenuPanel::Reload() {
    FitSheet();
    UpdateUI();
}

// The sheet is as high as what it has to offer, and as large as the windows, which open from it.
void OpenMenuPanel::FitSheet() {
    // This has to come first, since the presents row below depends on whether the event button is
    // active.
    essentialGroup->UpdateEventButton();
    // Rounds up to whole rows: 3 tiles give 5 / 3 = 1 row, 4 tiles give 6 / 3 = 2, and no tiles
    // give 2 / 3 = 0.
    const int rows = (contentsGroup->ShownPlaces() + PLACES_IN_A_ROW - 1) / PLACES_IN_A_ROW;
    const bool hasPresentsRow = rows > 0 || essentialGroup->buttonEvent->IsActive();
    // Two rows of places make 206 + 104 + 2 * 148 + 104 = 710. Without places it is 414 with the
    // event button and 310 without it.
    const float height = LARGE_BUTTONS + (hasPresentsRow ? PRESENTS : 0) + rows * PLACES + SMALL_BUTTONS;
    sheet->SetLocalScale(Vec3::All(ScreenFit::GrowthOf(sheet->size.x)));
    Layout::SetSize(*sheet, {sheet->size.x, height});
    ScreenFit::Grow(*returnPivotGroup->GetNode(), WINDOW_WIDTH);
    ScreenFit::Grow(*inventoryGroup->GetNode(), WINDOW_WIDTH);
}

void OpenMenuPanel::ClickOpen() {
    Touch::Rest();
    Open();
}

void OpenMenuPanel::Open() {
    SetOpen(!isOpen);
    slide->Play(isOpen);
    // When shutting, the sheet is left active for the slide; the handler added in OnCreate turns
    // it off.
    if (!isOpen) return;
    sheet->SetActive(true);
    // Needed on each opening, because UpdateUI skips the essential group while the menu is shut
    // and its texts may be out of date.
    UpdateUI();
    // The chat shuts this menu only when it opens, so the two never call each other in a circle.
    if (auto* chat = GuildChat(); chat && chat->IsOpen()) chat->Open();
}

// Shuts at once, without a slide, and so turns the sheet off itself instead of waiting for the
// slide's end.
void OpenMenuPanel::SetClose() {
    SetOpen(false);
    slide->SetEnabled(false);
    slide->ResetToBeginning();
    sheet->SetActive(false);
}

void OpenMenuPanel::SetOpen(bool open) {
    // std::exchange stores the new state and returns the old one, so the blur and the chat hear of
    // real changes only. The lines below run on every call, which makes closing twice harmless to
    // them.
    if (std::exchange(isOpen, open) != open) {
        Global::UI::Panel().SetCameraBlur(open);
        if (auto* chat = GuildChat()) chat->OnUpdateDisplayFullScreenWindow(!open);
    }
    background->SetActive(open);
    buttonOpen->Get<Looks>()->Show(open ? "Open" : "Shut");
    if (open) return;
    returnPivotGroup->Close();
    inventoryGroup->Close();
}

bool OpenMenuPanel::ActionAndroidBackButton() {
    // Has to be read before the windows close, as both would report false afterwards. The sheet
    // itself stays as it is.
    const bool hadWindow = returnPivotGroup->IsOpen() || inventoryGroup->IsOpen();
    returnPivotGroup->Close();
    inventoryGroup->Close();
    return hadWindow;
}

void OpenMenuPanel::OnUpdateDisplayFullScreenWindow(bool is_show) {
    menuContainer->SetActive(is_show);
    // isOpen is left untouched, so a menu that was open gets its background back when it is shown
    // again.
    background->SetActive(is_show && isOpen);
}

void OpenMenuPanel::UpdateAsset(App::Enum::ASSET /*type*/) {
    inventoryGroup->Refresh();
}

// The account holds the boxes by now.
void OpenMenuPanel::InsertReward(int idx, int count) {
    // Rewards that are no boxes change nothing in the inventory or its dots.
    if (count < 1 || Boxes::KindOf(idx) == Boxes::Kind::UNKNOWN) return;
    inventoryGroup->Refresh();
    UpdateNotifiedInfo();
}

void OpenMenuPanel::UpdateUI() {
    // Sets the locks of the tiles, which the PvP dot reads in UpdateNotifiedInfo further down.
    contentsGroup->UpdateUI();
    if (isOpen) essentialGroup->UpdateUI();
    returnPivotGroup->Refresh();
    inventoryGroup->Refresh();
    UpdateNotifiedInfo();
}

void OpenMenuPanel::UpdateWarpState(bool isJumping) {
    essentialGroup->warpObj->SetActive(isJumping);
    // A return cannot be asked for during a jump, so the window goes; OnClickButtonReturn keeps it
    // shut until the jump is over.
    if (isJumping) returnPivotGroup->Close();
}

void OpenMenuPanel::UpdateNotifiedInfo() {
    notiMail->SetActive(buttonMail->IsActive() && (HasUnread(User().InboxList) || HasUnread(User().InboxNoticeList)));
    // Each call also switches its own dot. Collecting the results in an array runs them all,
    // whereas a chain of || would stop at the first lit dot and leave the later ones stale.
    const bool dots[] = {notiMail->IsActive(), contentsGroup->UpdatePvPDot(), essentialGroup->UpdateEventDot(),
                         essentialGroup->UpdateReturnDot(), essentialGroup->UpdateInventoryDot()};
    notiOpen->SetActive(std::ranges::count(dots, true) > 0);
}

void OpenMenuPanel::UpdateNoticeNotifiedInfo(bool isNew) {
    smallButtonGroup->SetNoticeDot(isNew);
}

const Ref<Node>& OpenMenuPanel::getNotiPVP() const {
    return contentsGroup->PvPDot();
}

// The window opens before a return is possible, too: it explains one, and plans one.
void OpenMenuPanel::OnClickButtonReturn() {
    if (!ReturnTerms::IsWarping()) returnPivotGroup->Open();
}

void OpenMenuPanel::OnClickButtonMail() {
    SetClose();
    OpenMailBox();
}
