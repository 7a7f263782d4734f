/*
 * Chooses the dialogue and still picture that belong to a stage and takes the picture through its
 * life. CheckLoadStage finds both through the reward row. At the end of the stage IsImageDue
 * decides whether the picture can be seen now or moves to missedImage. ShowImage switches to the
 * IMAGE state, and CloseImage returns to the state kept in nextSt.
 */
#include "battle/managers/Random.h"
#include "core/enums/HELPER.h"
#include "engine/base/Numbers.h"
#include "engine/system/Prefs.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "tables/Tables.h"
#include "tables/rows/CDialogue.h"
#include "tables/rows/CMapReward.h"
#include "tables/rows/CStillImage.h"
#include "ui/panels/Panel.h"

namespace App::Game {
namespace {

constexpr char STILL_IMAGE_VIEW[] = "StillImageView";
constexpr float DIALOGUE_SHARES = 10000;

bool HasSpeaker(const TBL::Data::CDialogue& line) {
    Data::User& user = Global::Data::User();
    return line.CharacterID() == Enum::HELPER::CHAR_INDEX ? static_cast<bool>(user.Helper())
                                                          : user.PC().Contains(line.CharacterID());
}

// Without whoever speaks first, somebody would answer a question that nobody has asked.
bool CanBegin(const GameMode::DialogueList& lines) {
    return lines.front().MonsterID() > 0 || HasSpeaker(lines.front());
}

}  // namespace

TBL::Data::CMapReward StageMode::RewardRow(int no) const {
    return rules.followsMapRow ? GetPlanetReward(no) : GetReward(no);
}

// A dialogue that still runs goes on, in place of all that this stage would tell. Once won, it tells no more in this
// run.
void StageMode::CheckLoadStage() {
    if (pDialogue) return;
    GameMode::CheckLoadStage();
    // Cleared before the early returns, so a picture of the stage before is not shown for this
    // one.
    pImageList = nullptr;
    if (Global::Data::User().NowMax() >= stageNo) return;
    const TBL::Data::CMapReward row = RewardRow(stageNo);
    if (!row) return;

    const DialogueList* lines = Table::GenData().Dialogue.Find(row.DialogueID());
    if (lines && CanBegin(*lines)) StartDialogue(*lines);
    pImageList = Table::GenData().StillImage.Find(row.ImageID());
}

void StageMode::CheckRandDialogue() {
    if (pDialogue) return;
    Guard("StageMode.CheckRandDialogue", [this] {
        if (static_cast<float>(Global::Data::User().Reborn()->count) < Table::Const("Rand_Dialogue_Need_Reborn"))
            return;
        isRandomDialogue = false;

        Manager::Random& random = Global::Manager::Random();
        const std::vector<int>& ids = Table::GenData().RandDialogue;
        // A rate of 0.05 becomes 500, and a roll above 500 ends the attempt. The check for an
        // empty list also protects the modulo below.
        if (ToInt(Table::Const("Rand_Dialogue_Rate") * DIALOGUE_SHARES) < random.ArmBox() || ids.empty()) return;
        const DialogueList& lines = Table::GenData().Dialogue[ids[random.ArmBox() % ids.size()]];
        // Stricter than CanBegin: each line needs its speaker present, not just the first.
        if (std::ranges::all_of(lines, HasSpeaker)) StartDialogue(lines, true);
    });
}

// A picture covers everything, so one that comes under an open window or in the dark waits for the first stage that is
// won in sight.
bool StageMode::IsImageDue() {
    const UI::Panel& panel = Global::UI::Panel();
    // A missed picture gets its turn only when the stage has none of its own left.
    if (!pImageList) pImageList = std::exchange(missedImage, nullptr);
    if (!pImageList || (panel.IsNoneControl() && !panel.IsActivePowerSavingMode())) return pImageList;
    // Only one picture can wait; a newer one replaces it.
    missedImage = std::exchange(pImageList, nullptr);
    return false;
}

// Needs a filled pImageList, as IsImageDue ensures. The list is kept while the picture is up,
// since StopStillImage still reads its first row.
void StageMode::ShowImage(Enum::STAGE_STATE next) {
    const TBL::Data::CStillImage& picture = pImageList->front();
    IsShowStill = true;
    nextSt = next;
    imageTime = static_cast<float>(picture.Sustain());
    SetState(Enum::STAGE_STATE::IMAGE);
    Global::UI::Panel().ShowStillImg(picture);
}

void StageMode::CheckImageExpire() {
    if ((imageTime -= deltaTime) < 0) CloseImage();
}

void StageMode::StopStillImage() {
    // IsShowStill is tested first because pImageList may be null when no picture is up.
    if (IsShowStill && pImageList->front().Clickable() >= 1) CloseImage();
}

void StageMode::CloseImage() {
    // Emptied before the state returns to END, or IsImageDue would find the same picture again and
    // the stage would never finish.
    pImageList = nullptr;
    IsShowStill = false;
    SetState(nextSt);
    Global::UI::Panel().CloseStillImg();
}

bool StageMode::GetStillImageView() {
    return Prefs::GetInt(STILL_IMAGE_VIEW) == 1;
}

void StageMode::SaveStillImageView(int isAlreadyView) {
    Prefs::SetInt(STILL_IMAGE_VIEW, isAlreadyView);
}

}  // namespace App::Game
