/*
 * Slides the guild's side panel in and out, and switches its body between the joining buttons and
 * the member group by what UserState finds. SetOpen alone changes isOpen, and with it the blur,
 * the candy calls and the chat mark; Open adds the slide to it, while SetClose jumps to the closed
 * end. Two calls repeat by name: the donation mark from Init on, the candy while the panel is open
 * and the main screen shows. Answers of the server come back through a Lease, as the panel may be
 * gone by then.
 */
#include "screens/guild/chat/GuildChatingPanel.h"

#include "core/enums/GUILD_MEM_GRD.h"
#include "core/settings/CInfo.h"
#include "engine/draw/Screen.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Layout.h"
#include "model/social/Guild.h"
#include "model/user/ErrorPopup.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "screens/common/CheckNickname.h"
#include "screens/guild/GuildCreatePanel.h"
#include "screens/guild/chat/GuildChatingPanelMemberGroup.h"
#include "screens/guild/chat/GuildTalk.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"

DESCRIBE(GuildChatingPanel) {
    FIELD(tweenContainer, joinerGroup, memberGroup, buttonOpen, buttonBackground, leftPivotAnchorObject, goGroupWidget);
    FIELD(buttonJoin, buttonCreate, GOCreateButtonAble, GOJoinButtonAble, GOCreateButtonDisAble, GOJoinButtonDisAble);
    FIELD(iconsOnButtonOpen, notiObjs, openTween);
    CLICK(buttonOpen, PressOpenButton);
    CLICK(buttonBackground, OnClickButtonBackground);
    CLICK(buttonJoin, ClickGuildJoinBtn);
    CLICK(GOJoinButtonAble, ClickGuildJoinBtn);
    CLICK(buttonCreate, ClickGuildCreateBtn);
    CLICK(GOCreateButtonAble, ClickGuildCreateBtn);
    METHOD(SetDonationNotified, UpdateMimicCandy);
}

namespace {

using Global::Data::User;
using enum App::Enum::UI_PANEL;

constexpr int SLIDE_IN = 1, SLIDE_OUT = 2;  // tween groups
constexpr float NOTICE_SECONDS = 10, CANDY_SECONDS = 10;

}  // namespace

void GuildChatingPanel::OnCreate() {
    openTween->onFinished.Add(On(this, &Self::OnSlid));
    Screen::Resized().Add(On(this, &Self::FitWideScreen));
}

void GuildChatingPanel::Init(UI_PANEL id, const Args& arguments) {
    VerticalBasePanel::Init(id, arguments);
    // The tweens of OnUpdateDisplayFullScreenWindow may have left the container changed, so it is
    // put back first.
    tweenContainer->alpha = 1;
    tweenContainer->SetLocalPosition({});
    isCandyUpdating = false;
    // This comes before SetClose: if isOpen is left over from before, the body is put at its open
    // end here, and SetClose then takes it back.
    FitWideScreen();
    SetData();
    SetClose();
    SetChatNotify(true);
    CallRepeating("SetDonationNotified", 0, NOTICE_SECONDS);
}

// Beyond 16:9 the body is wider by half of what the screen has more.
void GuildChatingPanel::FitWideScreen() {
    // With a screen 101 units wider than the design, more is 50: the right edge moves out by 50
    // and the slide ends 50 further left. A narrower screen gives 0.
    const float more = std::floor(std::max(0.f, Screen::Units().x - Screen::DESIGN_SIZE.x) / 2);
    leftPivotAnchorObject->placement.right = -more;
    Layout::Refresh(*leftPivotAnchorObject);
    openTween->to.x = -openTween->GetNode()->size.x - more;
    // Only the open end has moved, so a closed panel needs no correction.
    if (isOpen) openTween->ResetToEnd();
}

GuildChatingPanel::GuildUserState GuildChatingPanel::UserState() {
    // The level is tested first and outweighs a guild the player may have. Joined needs both the
    // guild's number and the member's id; with one of them alone the player counts as Qualified.
    if (User().PartyLv() < Table::ConstInt("Guild_Limit")) return GuildUserState::UnderQualified;
    return User().Guild() != 0 && !User().GuildUUID.empty() ? GuildUserState::Joined : GuildUserState::Qualified;
}

void GuildChatingPanel::SetData() {
    const GuildUserState state = UserState();
    const bool hasJoined = state == GuildUserState::Joined, isTooEarly = state == GuildUserState::UnderQualified;
    joinerGroup->SetActive(!hasJoined);
    memberGroup->GetNode()->SetActive(hasJoined);
    iconsOnButtonOpen.at(0)->SetActive(!hasJoined);
    iconsOnButtonOpen.at(1)->SetActive(hasJoined);
    for (const auto& button : {GOCreateButtonAble, GOJoinButtonAble}) button->SetActive(!isTooEarly);
    for (const auto& cover : {GOCreateButtonDisAble, GOJoinButtonDisAble}) cover->SetActive(isTooEarly);
    if (hasJoined) memberGroup->Init();
}

void GuildChatingPanel::PressOpenButton() {
    // While one of these is open, a press does nothing at all. During a slide it does not turn the
    // panel round, but the data is still set anew.
    for (const UI_PANEL busy : {GAME_INFO_PANEL, DUNGEON_PANEL, CK_PANEL, RAID_PANEL})
        if (Global::UI::Panel().IsOpen(busy)) return;
    if (!openTween->IsEnabled()) Open();
    SetData();
}

void GuildChatingPanel::OnClickButtonBackground() {
    // Open also closes, so the test of isOpen makes the background a way out only.
    if (isOpen && !openTween->IsEnabled()) Open();
}

// Turns the panel over, whichever way it stands. The state changes before the slide starts, since
// both the direction and OnSlid go by isOpen.
void GuildChatingPanel::Open() {
    SetOpen(!isOpen);
    openTween->Play(isOpen);
}

void GuildChatingPanel::Shut() {
    if (isOpen) Open();
    SetData();
}

void GuildChatingPanel::SetClose() {
    SetOpen(false);
    openTween->SetEnabled(false);
    openTween->ResetToBeginning();
    // No slide runs here that could end with this call, so it is made by hand to hide the body.
    OnSlid();
}

void GuildChatingPanel::SetOpen(bool open) {
    // Closing is also asked of a closed panel, as by Init and EndScene. The blur follows real
    // changes only, so such a call leaves the camera alone.
    const bool hasTurned = std::exchange(isOpen, open) != open;
    buttonBackground->SetActive(open);
    if (hasTurned) Global::UI::Panel().SetCameraBlur(open);
    FollowCandy(open);
    if (!open) return;

    // The body must be visible before it slides in. On the way out it stays until OnSlid.
    goGroupWidget->SetActive(true);
    SetChatNotify(false);
    FollowGuild();
    auto* menu = Global::UI::Panel().As<App::UI::IOpenMenuPanel>(OPEN_MENU_PANEL);
    if (menu && menu->IsOpen()) menu->SetClose();
}

void GuildChatingPanel::OnSlid() {
    goGroupWidget->SetActive(isOpen);
}

// The panel stays while the player types: an input method may take the focus.
void GuildChatingPanel::OnFocus(bool gained) {
    if (!gained && isOpen && !memberGroup->talk->IsTyping()) SetClose();
}

void GuildChatingPanel::OnUpdateDisplayFullScreenWindow(bool is_show) {
    FollowCandy(is_show && isOpen);
    // The opposite group is stopped first, or both would pull at the same container.
    for (const Ref<Tween>& tween : Tween::OfGroup(tweenContainer, is_show ? SLIDE_OUT : SLIDE_IN))
        tween->SetEnabled(false);
    Tween::PlayGroup(tweenContainer, is_show ? SLIDE_IN : SLIDE_OUT);
}

void GuildChatingPanel::ResetChating() {
    memberGroup->talk->ResetChating();
}

void GuildChatingPanel::RefreshChatList() {
    memberGroup->talk->RefreshChatList(memberGroup->talk->LettersPerLine());
    FollowGuild();
}

// What the lines tell of can change the player's own rights.
void GuildChatingPanel::FollowGuild() {
    if (isOpen && User().Guild() != 0) Global::Data::Guild().Get();
}

// The last line that was read is kept on the device, so the mark outlives the game's end.
void GuildChatingPanel::SetChatNotify(bool on) {
    const auto& lines = Global::Data::Guild().ChatList();
    // If the kept id is "a" and the last line has "b", a call with true lights the mark. A call
    // with false keeps "b" and puts the mark out, and later calls leave it dark until another line
    // comes. An empty list is never unread.
    const bool isUnread = !lines.empty() && lines.back()->mid != Global::Info().GuildMid();
    if (isUnread && !on) Global::Info().SetGuildMid(lines.back()->mid);
    notiObjs.at(1)->SetActive(isUnread && on);
}

void GuildChatingPanel::SetGuildInOutEvt(int grade) {
    // The dot is lit at once, whatever waits; the next run of SetDonationNotified sets it by the
    // facts.
    notiObjs.at(0)->SetActive(true);
    if (grade == static_cast<int>(App::Enum::GUILD_MEM_GRD::QUIT)) return Shut();
    SetData();
}

void GuildChatingPanel::SetDonationNotified() {
    notiObjs.at(0)->SetActive(UserState() == GuildUserState::Joined && memberGroup->UpdateNotifiedInfo());
}

void GuildChatingPanel::FollowCandy(bool on) {
    on ? CallRepeating("UpdateMimicCandy", 0, CANDY_SECONDS) : CancelCall("UpdateMimicCandy");
}

void GuildChatingPanel::UpdateMimicCandy() {
    // One request at a time. The flag is raised only after the member test has passed, because
    // nothing but an answer or Init lowers it again.
    if (UserState() != GuildUserState::Joined || std::exchange(isCandyUpdating, true)) return;
    Global::Data::Guild().MimicCandy([self = Lease(this)](auto&&...) {
        // The hub is told before self is tested, so it gets its new figures even if this panel is
        // gone.
        if (auto* hub = Global::UI::Panel().As<App::UI::IGuildPanel>(GUILD_PANEL)) hub->SetCandyCost();
        if (!self) return;
        self->isCandyUpdating = false;
        self->memberGroup->SetCandyInfo();
    });
}

bool GuildChatingPanel::MayEnterAGuild() {
    // The nickname is checked only once the level is high enough.
    return UserState() != GuildUserState::UnderQualified && CheckNickname();
}

void GuildChatingPanel::ClickGuildJoinBtn() {
    if (!MayEnterAGuild()) return;
    // The panel stays open until the search has succeeded; after an error the player is still here
    // and can press again.
    const auto found = [self = Lease(this)](const std::exception* error, const auto&) {
        if (error) return App::Data::ShowErrorPopup(error->what());
        if (self) self->Shut();
        Global::UI::Panel().ShowPanel(GUILD_JOIN_PANEL);
    };
    Global::Data::Guild().FindFirst("", Util::GetGlobalZoneID(), found);
}

void GuildChatingPanel::ClickGuildCreateBtn() {
    if (!MayEnterAGuild()) return;
    Shut();
    Global::UI::Panel().ShowPanel(GuildCreatePanel::Opening{GuildCreatePanel::PANEL_TYPE::CREATE});
}
