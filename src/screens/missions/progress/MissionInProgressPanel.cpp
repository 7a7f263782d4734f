/*
 * Follows a party under way and brings it home. Refresh takes up a mission and starts an update
 * that repeats every second until hasEnded is set. The return button sends two requests in turn,
 * one to end the mission and one for the guild missions, and their answers fill `home`, which
 * Refresh began with name and party. Then the return animation plays, and the OnAnimEvent methods
 * switch to the result and hand `home` to resultGroup.
 */
#include "screens/missions/progress/MissionInProgressPanel.h"

#include "core/enums/MissionState.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/motion/Animator.h"
#include "model/rules/MissionFinds.h"
#include "model/rules/MissionUtil.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/missions/MissionPanel.h"
#include "screens/missions/progress/MissionInProgressPanelMissionInfoGroup.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/RewardNames.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/UIButtonSet.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(MissionInProgressPanel) {
    FIELD(infoGroup, resultGroup, buttonClose, buttonClose2, buttonReturn, buttonPrev, buttonNext, mainAnimator);
    // CallRepeating names UpdateProgress in a string, so a new name has to be changed there as
    // well as here.
    METHOD(UpdateProgress, OnAnimEventReturnComplete, OnAnimEventSetResultData, OnAnimEventRepositionCharacterGrid,
           OnAnimEventPlayRewardAnimation);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonClose2, ClickCloseBtn);
    CLICK(buttonReturn, OnClickButtonReturn);
    CLICK(buttonPrev, OnClickButtonPrev);
    CLICK(buttonNext, OnClickButtonNext);
}

namespace {

using enum UIButtonSet::ButtonState;
using App::Enum::UI_PANEL;
using App::Net::GuildMissionList;
using App::Net::SoloMissionEnd;
using Global::Data::User;

constexpr int MOST_PLACES = 5;

MissionPanel* Board() {
    return Global::UI::Panel().As<MissionPanel>(UI_PANEL::MISSION_PANEL);
}

std::vector<int64_t> MissionsUnderWay() {
    std::vector<int64_t> started;
    for (const auto& mission : User().Missions())
        if (mission->state == App::Enum::MissionState::Started) started.push_back(mission->index);
    return started;
}

// The current guild mission was that one, and is over, with the player's help.
bool HasEndedWithOurHelp(int64_t guildMission) {
    const auto now = User().GetGuildMission(), before = User().GetPrevGuildMission();
    // 0 stands for no guild mission at the time of the return. The one remembered must now be the
    // previous one and no longer the current one; otherwise it has not ended.
    if (guildMission == 0 || !before || before->index != guildMission || (now && now->index == guildMission))
        return false;
    return std::ranges::count(before->memberInfo, User().GuildUUID, [](const auto& share) { return share->uuid; }) > 0;
}

}  // namespace

void MissionInProgressPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    Refresh(data.Get<Opening>(0).mission);
}

// What the party has brought home stays to be read.
void MissionInProgressPanel::Reload() {
    if (!hasEnded) Refresh(info->index);
}

void MissionInProgressPanel::Refresh(int64_t missionIndex) {
    const auto mission = User().GetMission(missionIndex);
    if (!mission || !mission->missionInfo) return EndPanel();
    info = mission;
    hasEnded = false;
    // No number of chances equals -1, so the first UpdateProgress fills the reward list even when
    // there have been none yet.
    curRewardIdx = -1;
    // Assigning a whole new value also resets the finds, coins and guild points left from a
    // mission shown before.
    home = {.mission = MissionName(), .party = info->missionInfo->characters};
    mainAnimator->Restart("OPEN");

    const auto* board = Board();
    // Without an open board the map id is 0.
    infoGroup->Init(*info, home.mission, board ? board->GetMapIdInWorldMapPointByMissionIdx(info->index) : 0);
    const bool hasNeighbours = MissionsUnderWay().size() > 1;
    buttonPrev->SetActive(hasNeighbours);
    buttonNext->SetActive(hasNeighbours);
    // Called directly as well, since the repeating call comes only after a second and the panel
    // would show old values until then.
    UpdateProgress();
    CallRepeating("UpdateProgress", 1, 1);
}

// The mission's name, in one line.
std::string MissionInProgressPanel::MissionName() const {
    const auto row = Table::Reader().Mission[info->missionTableIndex];
    const auto about = MissionUtil::GetMissionInfo(row.Type());
    return about ? Util::OneLine(about.Name()) : "";
}

void MissionInProgressPanel::ShowNeighbour(int step) {
    const std::vector<int64_t> missions = MissionsUnderWay();
    const auto place = std::ranges::find(missions, info->index) - missions.begin();
    const auto count = std::ssize(missions);
    // Goes round at both ends. Adding count keeps a step back from going negative: with 3
    // missions, place 0 and step -1 give (0 - 1 + 3) % 3 = 2.
    if (count > 1) Refresh(missions[(place + step + count) % count]);
}

void MissionInProgressPanel::UpdateProgress() {
    // Once the party is home its mission may be missing from the user's data, and the check below
    // would close the panel over the result.
    if (hasEnded) return;
    if (!User().GetMission(info->index)) return EndPanel();  // the player has left the guild
    const MissionUtil::Progress progress(*info);
    SetButtonState(progress.seconds);
    infoGroup->UpdateData(*info, progress);
    // The exchange stores the new count and yields the old one, so the list is rebuilt only when a
    // chance has been added, not every second.
    if (std::exchange(curRewardIdx, progress.chances) != progress.chances)
        infoGroup->SetRewardList(App::Data::FindsAfter(*info, progress.chances));
}

void MissionInProgressPanel::SetButtonState(int64_t elapsed) {
    // The constant is in minutes and elapsed in seconds: with 30 minutes and 1000 seconds gone,
    // 1800 - 1000 = 800 seconds are left.
    const int64_t left = ToInt64(Table::Const("Mission_Time_Return") * 60) - elapsed;
    const auto button = buttonReturn->Get<UIButtonSet>();
    if (left <= 0) return button->SetData(Enabled);
    button->SetData(Disabled, Text::Format(Util::UIText("UI_GuildMission_ReqMinElapsed"),
                                           Util::ConvertSecToTimeString(left, Util::MINUTES_SECONDS)));
}

void MissionInProgressPanel::OnClickButtonReturn() {
    // The state set by SetButtonState decides here, so a click before the least time has passed
    // sends nothing.
    if (hasEnded || buttonReturn->Get<UIButtonSet>()->GetState() != Enabled) return;
    const auto guildMission = User().GetGuildMission();
    // Noted before the request, because ending the mission can change the guild's progress. The
    // later difference is the party's share: 120 now and 150 afterwards make 30 points.
    curGuildMissionIndex = guildMission ? guildMission->index : 0;
    prevGuildMissionProgress = guildMission ? guildMission->curProgress : 0;
    Global::Data::Guild().SetVisible(true);

    const auto request = Make<SoloMissionEnd::Req>();
    request->index = info->index;
    // The mission is captured by itself, not read from the panel, so the answer is booked on the
    // right one even if the panel has closed or moved on.
    const auto take = [mission = info, self = Lease(this)](const SoloMissionEnd::Ack& ack) {
        App::Data::Take(ack, mission->index);
        if (auto* board = Board()) board->SetData();
        if (!self) return;
        // Set before the next request goes out, so that neither the repeating update nor Reload
        // touches the panel while the answer is awaited.
        self->hasEnded = true;
        self->home.seconds = MissionUtil::Progress(*mission).seconds;
        self->home.finds = App::Data::SumOfFinds(*mission, ack.rewardList);  // by a late answer more would be due
        if (ack.missionCoin) self->home.coins = ack.missionCoin->cost;
        self->RequestGuildMissionListAndEndMission();
    };
    Ask<SoloMissionEnd>(request, take, {.covered = true});
}

// The party is home whatever this brings: without an answer the guild's share is just not told.
void MissionInProgressPanel::RequestGuildMissionListAndEndMission() {
    const auto take = [self = Lease(this)](const GuildMissionList::Ack& ack) {
        App::Data::Take(ack);
        if (auto* board = Board()) board->SetData();
        if (!self) return;
        // Looked up by the remembered index, as another guild mission may be the current one by
        // now. If it is not found, guildPoints keeps its default.
        if (const auto before = User().GetGuildMission(self->curGuildMissionIndex))
            self->home.guildPoints = before->curProgress - self->prevGuildMissionProgress;
        self->home.hasEndedGuildMission = HasEndedWithOurHelp(self->curGuildMissionIndex);
        self->PlayReturn();
    };
    // A refusal still plays the return, with what the first answer has put into `home`.
    const auto refused = [self = Lease(this)](const std::string&) {
        if (self) self->PlayReturn();
    };
    Ask<GuildMissionList>(Make<GuildMissionList::Req>(), take, refused, {.covered = true, .mayGetLost = true});
}

void MissionInProgressPanel::PlayReturn() {
    mainAnimator->Restart("RETURN");
    if (const auto sound = infoGroup->GetNode()->Get<ZYUISoundPlay>()) sound->OnApply();
}

void MissionInProgressPanel::OnAnimEventReturnComplete() {
    // The clip is chosen by party size within 1 to 5: an empty party plays RESULT_SLOT1, one of
    // seven RESULT_SLOT5. The animator needs a state for each of these numbers.
    const int places = std::clamp(static_cast<int>(home.party.size()), 1, MOST_PLACES);
    mainAnimator->Restart(Text::Format("RESULT_SLOT{0}", places));
}

void MissionInProgressPanel::OnAnimEventSetResultData() {
    // `home` is complete by now, because PlayReturn starts only after the second request has been
    // answered or refused.
    resultGroup->SetData(home);
}

void MissionInProgressPanel::OnAnimEventRepositionCharacterGrid() {
    resultGroup->RepositionGrids();
}

void MissionInProgressPanel::OnAnimEventPlayRewardAnimation() {
    resultGroup->StartRewardAnimations();
}
