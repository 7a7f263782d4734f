/*
 * Draws a mission while its party walks. Init writes what stays the same for one mission, such as
 * its title, figures and road, and starts the diary; UpdateData then follows the progress with the
 * bars, the time, the chances and the walking. Both pass the diary to SetLog. Init has to come
 * first, because Walk animates the figures that SetCharacters places.
 */
#include "screens/missions/progress/MissionInProgressPanelMissionInfoGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Progress.h"
#include "engine/widgets/ScrollView.h"
#include "screens/missions/progress/FindSlots.h"
#include "screens/missions/progress/MissionDiary.h"
#include "screens/missions/progress/MissionInProgressPanelLogListItem.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/helpers/ShowOnly.h"
#include "ui/widgets/Rows.h"
#include "ui/widgets/UISkeletonCharactersManager.h"

DESCRIBE(MissionInProgressPanelLogListItem) {
    FIELD(label);
}

DESCRIBE(MissionInProgressPanelMissionInfoGroup) {
    FIELD(skeletonCharacterManager, progressBarObj, fullBarObj, buttonUp, buttonDown, logItemTable, rewardGrid,
          progressBar, labelGrade, labelMissionTitle, labelProgressTime, labelNumOfRewardChances, logScrollView,
          backgrounds, foregrounds, backgroundTween, foregroundTween);
    CLICK(buttonUp, OnClickButtonArrowUp);
    CLICK(buttonDown, OnClickButtonArrowDown);
}

namespace {

constexpr float FIGURE_SCALE = 57;

}  // namespace

void MissionInProgressPanelMissionInfoGroup::Init(const SoloMission& mission, const std::string& name, int mapId) {
    labelGrade->SetText(MissionUtil::GetMissionGradeString(Table::Reader().Mission[mission.missionTableIndex].Grade()));
    labelMissionTitle->SetText(name);
    SetCharacters(mission.missionInfo->characters);
    // Map ids count from 1 and the pictures from 0, so map 3 picks entry 2. An id of 0 or less
    // would give a negative index and is taken as the first road.
    const int road = std::max(0, mapId - 1);
    for (const auto* pictures : {&backgrounds, &foregrounds}) Util::ShowOnly(*pictures, road);
    SetRewardList({});
    SetLog(mission, MissionUtil::Progress(mission));
    logScrollView->ResetPosition();
}

void MissionInProgressPanelMissionInfoGroup::SetCharacters(const std::vector<int>& heroes) {
    skeletonCharacterManager->Init();
    for (int i = 0; i < std::ssize(heroes); ++i) {
        auto placing = UISkeletonCharactersManager::Placing::OfOwn(heroes[i]);
        // Sets the figures ten units apart in depth, in party order: the first stands at -50, the
        // second at -40, the sixth at 0.
        placing.pos.z = static_cast<float>(10 * i - 50);
        placing.scale = FIGURE_SCALE;
        skeletonCharacterManager->SetCharacter(placing);
    }
    skeletonCharacterManager->RepositionCharacters();
}

void MissionInProgressPanelMissionInfoGroup::UpdateData(const SoloMission& mission,
                                                        const MissionUtil::Progress& progress) {
    fullBarObj->SetActive(progress.isOver);
    progressBarObj->SetActive(!progress.isOver);
    progressBar->SetValue(progress.share);
    labelProgressTime->SetText(Util::ConvertSecToTimeString(progress.seconds, Util::HOURS_MINUTES_SECONDS));
    labelNumOfRewardChances->SetText(Text::Format(Util::UIText("UI_Count_Repeat"), progress.chances));
    SetLog(mission, progress);
    // Repeated at every update, so that the figures and the road stop with the update that finds
    // the mission over.
    Walk(mission.missionInfo->characters, !progress.isOver);
}

void MissionInProgressPanelMissionInfoGroup::SetLog(const SoloMission& mission, const MissionUtil::Progress& progress) {
    const auto lines = MissionDiary::Of(mission, progress);
    const auto rows = Rows<MissionInProgressPanelLogListItem>(
        logItemTable, Template::Find("UI/Mission/MissionInProgressPanelLogListItem"), lines.size());
    // Row i shows line i, so Rows must not hand back more rows than the number of lines it was
    // asked for.
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->label->SetText(lines[i].text);
        rows[i]->label->tint = lines[i].colour;
    }
}

void MissionInProgressPanelMissionInfoGroup::SetRewardList(const App::Net::RewardList& finds) {
    FindSlots(rewardGrid, finds);
}

// The figures run on the spot while the two strips move, so both have to switch together or the
// party would run without getting on.
void MissionInProgressPanelMissionInfoGroup::Walk(const std::vector<int>& heroes, bool on) {
    for (const int hero : heroes) skeletonCharacterManager->SetCharacterAnimation(hero, on ? "run" : "idle", true);
    for (const Ref<Tween>& strip : {backgroundTween, foregroundTween}) strip->SetEnabled(on);
}

void MissionInProgressPanelMissionInfoGroup::OnClickButtonArrowUp() {
    logScrollView->Scroll(1);
}

void MissionInProgressPanelMissionInfoGroup::OnClickButtonArrowDown() {
    logScrollView->Scroll(-1);
}
