/*
 * Fills a card with one mission and keeps its progress bar moving while the mission is under way.
 * Init stores the mission and the touch handler, then SetData chooses the look, the texts and,
 * through ShowHeroes, the faces. OnFrame only advances the bar, so a change of state or party
 * shows after another Init. The card's width follows the number of faces.
 */
#include "screens/missions/MissionPointItem.h"

#include "core/enums/MissionState.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Progress.h"
#include "model/rules/MissionUtil.h"
#include "model/user/User.h"
#include "screens/party/HeroFaces.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"
#include "ui/helpers/ShowOnly.h"

DESCRIBE(MissionPointItem) {
    FIELD(mainContainer, bonusObj, bonusFrameObj, stateObjs, button, progressBar, characterIconGrid, characterIcons,
          characterIconFrameObjs, background, labelGrade, labelTitle, labelNumChars, delayTweens);
    OPTIONAL_FIELD(arrowObj);
    CLICK(button, OnClickButton);
}

namespace {

constexpr float WIDTH = 340, WIDTH_OF_A_FACE = 67;

}  // namespace

bool MissionPointItem::IsStarted() const {
    return info->state == App::Enum::MissionState::Started;
}

void MissionPointItem::Init(const Ref<SoloMission>& mission, Handler<const SoloMission&> onTouch, bool hasArrow) {
    info = mission;
    touched = std::move(onTouch);
    if (arrowObj) arrowObj->SetActive(hasArrow);
    SetData();
}

void MissionPointItem::SetData() {
    // The number picks one entry of stateObjs, so the order of that list matters: 0 for not
    // started, 1 for started, 2 for started with its full time reached.
    const size_t look = !IsStarted() ? 0 : Global::Data::User().IsFullTimeMission(info) ? 2 : 1;
    Util::ShowOnly(stateObjs, look);
    progressBar->GetNode()->SetActive(IsStarted());

    const auto row = Table::Reader().Mission[info->missionTableIndex];
    labelGrade->SetText(MissionUtil::GetMissionGradeString(row.Grade()));
    if (const auto about = MissionUtil::GetMissionInfo(row.Type())) labelTitle->SetText(about.Name());
    labelNumChars->SetText(Text::Of(info->maximumCharacterParticipation));
    ShowHeroes();
}

void MissionPointItem::ShowHeroes() {
    const int wished = info->characterIndex;
    if (!IsStarted()) {
        bonusObj->SetActive(wished > 0);
        bonusFrameObj->SetActive(false);
        // At most one face: a wish for hero 7 gives {7}, no wish gives an empty list. Passing the
        // list's size as framedFrom keeps the frame off that face.
        const std::vector<int> faces(wished > 0 ? 1 : 0, wished);
        return ShowFaces(faces, faces.size());
    }

    std::vector<int> party;
    if (info->missionInfo && wished > 0) party = info->missionInfo->characters;
    const auto found = std::ranges::find(party, wished);
    const bool isAlong = found != party.end();
    // Brings the wished hero to the front and keeps the others in order: with 7 wished, {4, 9, 7}
    // becomes {7, 4, 9}.
    if (isAlong) std::rotate(party.begin(), found, found + 1);
    bonusObj->SetActive(isAlong);
    bonusFrameObj->SetActive(isAlong);
    // With the wished hero along, the first place has the bonus frame, so the ordinary frames
    // start at the second.
    ShowFaces(party, isAlong ? 1 : 0);
}

void MissionPointItem::ShowFaces(const std::vector<int>& heroes, size_t framedFrom) {
    // Heroes beyond the number of icons are left out, of the width as well. Three faces make the
    // card 340 + 3 * 67 = 541 wide.
    const size_t count = std::min(heroes.size(), characterIcons.size());
    for (size_t i = 0; i < characterIcons.size(); ++i) {
        characterIcons[i]->GetNode()->SetActive(i < count);
        // Indexed like the icons, so there must be at least as many frames as icons.
        characterIconFrameObjs[i]->SetActive(i >= framedFrom);
        if (i < count) HeroFaces::ShowSmall(*characterIcons[i], HeroFaces::IconOf(heroes[i]));
    }
    characterIconGrid->Reposition();
    Layout::SetWidth(*background, WIDTH + WIDTH_OF_A_FACE * static_cast<float>(count));
}

void MissionPointItem::OnFrame() {
    // Frames may come before Init has set a mission, hence the check of info first.
    if (info && IsStarted() && info->missionInfo) progressBar->SetValue(MissionUtil::Progress(*info).share);
}

void MissionPointItem::PlayShow(int order) {
    for (const Ref<Tween>& tween : mainContainer->GetAll<Tween>()) {
        // Each card waits a little longer than the one before: with a delayTweens of 0.1, order 3
        // starts after 0.3.
        tween->delay = static_cast<float>(order) * delayTweens;
        tween->Restart();
    }
}

void MissionPointItem::OnClickButton() {
    touched(*info);
}
