/*
 * Lists the missions on offer as cards and exchanges them for new ones against a ticket. SetData
 * rebuilds everything from the user's data and runs on opening, on Reload and after the shuffle
 * animation. A touch on a card passes its mission to the open MissionPanel and closes this one.
 * The reset button goes through an optional question to ResetMissions, whose answer updates the
 * data, the board behind and, if it still exists, this panel.
 */
#include "screens/missions/MissionResetPanel.h"

#include "core/enums/MissionState.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "model/rules/MissionUtil.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/missions/MissionPanel.h"
#include "screens/missions/MissionPointItem.h"
#include "screens/missions/MissionRemainingCharacterListItem.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE(MissionResetPanel) {
    FIELD(titleObj, buttonClose, buttonResetMisisons, remainingCharacterGroup, resettingAnimObj, itemGrid, listSet,
          emptySet, remainingCharacterItemGrid, buttonTween, buttonResetMissionsSet, labelGuide1);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonResetMisisons, OnClickButtonResetMissions);
}

namespace {

using App::Enum::UI_PANEL;
using App::Net::SoloMissionRenewal;
using Global::Data::User;

constexpr int NEW_MISSIONS = 5, GRADE_S = 5;
constexpr float SHUFFLE_SECONDS = 0.2f;

int GradeOf(const Ref<App::Net::SoloMission>& mission) {
    return Table::Reader().Mission[mission->missionTableIndex].Grade();
}

// The missions on offer: the hardest first, and of those the largest.
App::Data::User::MissionList MissionsOnOffer() {
    auto missions = User().Missions();
    // Missions without a table row go too, because the sorting below and the cards look that row
    // up.
    std::erase_if(missions, [](const auto& mission) {
        return mission->state != App::Enum::MissionState::UnVailed ||
               !Table::Reader().Mission.Contains(mission->missionTableIndex);
    });
    // Pairs compare by grade first, then by party size: (5, 2) comes before (4, 5), and that
    // before (4, 3). Equal ones keep the order they had.
    std::ranges::stable_sort(missions, std::greater(), [](const auto& mission) {
        return std::pair(GradeOf(mission), mission->maximumCharacterParticipation);
    });
    return missions;
}

// Puts a part at the end of its tween, or at the beginning.
void Place(const Ref<Node>& part, bool second) {
    part->Get<MoveTween>()->Sample(second ? 1 : 0);
}

}  // namespace

void MissionResetPanel::OnCreate() {
    // The button's effect hides itself when its tween is done; ResetMissions shows it again.
    buttonTween->Get<Tween>()->onFinished.Add(this, [this] { buttonTween->SetActive(false); });
}

void MissionResetPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    buttonTween->SetActive(false);
    SetData();
}

void MissionResetPanel::SetData() {
    resettingAnimObj->SetActive(false);
    itemGrid->SetActive(true);
    // Has to run before SetDisplay, which places the list according to whether this group is
    // active.
    MissionRemainingCharacterListItem::ShowAll(remainingCharacterGroup, remainingCharacterItemGrid);
    SetItems();
    SetDisplay(!MissionsOnOffer().empty());
    SetButtonState();
}

void MissionResetPanel::SetItems() {
    const auto missions = MissionsOnOffer();
    const auto cards =
        Rows<MissionPointItem>(itemGrid, Template::Find("UI/Mission/MissionPointItemL"), missions.size());
    for (size_t i = 0; i < cards.size(); ++i) cards[i]->Init(missions[i], On(this, &Self::OnTouchMission), true);
}

void MissionResetPanel::SetDisplay(bool hasMissions) {
    listSet->SetActive(hasMissions);
    emptySet->SetActive(!hasMissions);
    labelGuide1->SetText(Text::Format(Util::UIText("UI_GuildMission_Popup_Refresh_1"), NEW_MISSIONS));
    for (const Ref<Node>& part : {titleObj, buttonClose, buttonResetMisisons}) Place(part, !hasMissions);
    Place(remainingCharacterGroup, hasMissions);
    // The list and the shuffle animation share one place, so that the exchange does not jump. They
    // move to their second place while the group of free heroes is shown.
    for (const Ref<Node>& part : {resettingAnimObj, itemGrid}) Place(part, remainingCharacterGroup->IsActive());
}

void MissionResetPanel::SetButtonState() {
    using enum UIButtonSet::ButtonState;
    buttonResetMissionsSet->SetData(User().MissionResetTicket()->Count() < 1 ? Disabled : Enabled, "1");
}

void MissionResetPanel::OnTouchMission(const App::Net::SoloMission& mission) {
    auto* board = Global::UI::Panel().As<MissionPanel>(UI_PANEL::MISSION_PANEL);
    // Without an open board there is nobody to pass the mission to, and this panel stays.
    if (!board) return;
    board->EnterMissionCharacterList(mission.index);
    EndPanel();
}

void MissionResetPanel::OnClickButtonResetMissions() {
    // The shuffle animation being active marks an exchange in progress, so a tap during it cannot
    // spend another ticket. The count is read afresh here, not taken from the look of the button.
    if (IsClosing() || resettingAnimObj->IsActive() || User().MissionResetTicket()->Count() < 1) return;
    // Only a mission of grade 5 on offer is worth a question; otherwise the exchange starts at
    // once.
    if (std::ranges::count(MissionsOnOffer(), GRADE_S, GradeOf) == 0) return ResetMissions();
    Global::UI::Panel().ShowQuestion(Util::UIText("UI_GuildMission_RefreshAlert"), On(this, &Self::ResetMissions));
}

void MissionResetPanel::ResetMissions() {
    buttonTween->SetActive(true);
    for (const Ref<Tween>& tween : buttonTween->GetAll<Tween>()) tween->Restart();
    Global::Data::Guild().SetVisible(true);
    // The answer may arrive after this panel has gone. The data and the board are brought up to
    // date in any case, and only the animation depends on the lease.
    const auto take = [self = Lease(this)](const SoloMissionRenewal::Ack& ack) {
        App::Data::Take(ack);
        if (auto* board = Global::UI::Panel().As<MissionPanel>(UI_PANEL::MISSION_PANEL)) board->SetData();
        if (self) self->Start(self->PlayResettingAnimation());
    };
    Ask<SoloMissionRenewal>(Make<SoloMissionRenewal::Req>(), take, {.covered = true});
}

Routine MissionResetPanel::PlayResettingAnimation() {
    // The new missions are already in the data here. The list layout is shown even if nothing was
    // on offer before, the cards stay hidden for 0.2 seconds, and SetData then swaps the animation
    // for the new cards.
    SetDisplay(true);
    SetButtonState();
    itemGrid->SetActive(false);
    resettingAnimObj->SetActive(true);
    co_await Wait::Seconds(SHUFFLE_SECONDS);
    SetData();
}
