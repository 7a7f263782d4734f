/*
 * Decides how a story stage opens, with the comic, the first picture or the battle, and restarts
 * the story after a return. OnReady picks the way in, and the picture's path falls back to the
 * normal start.
 */
#include "modes/Scenario.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CStillImage.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/panels/links/StageScreens.h"

namespace App::Game {

using Enum::STAGE_STATE;

void Scenario::OnReady() {
    const Data::User& user = Global::Data::User();
    UI::Panel& panel = Global::UI::Panel();
    // The comic's end starts the battle.
    if (user.MaxLv() == 1 && !user.IsViewComic && panel.IsComicOpen()) return SetState(STAGE_STATE::IMAGE);
    if (GetStillImageView())
        GameMode::OnReady();
    else
        setInitStillImage();
}

void Scenario::setInitStillImage() {
    Guard("Scenario.setInitStillImage", [this] {
        pImageList = &Table::GenData().StillImage[Table::ConstInt("Init_StillImage_ID")];
        ShowImage(STAGE_STATE::BATTLE);
        // Marked as seen only after ShowImage returns, so an exception there leaves it unseen.
        SaveStillImageView(1);
    });
    if (!IsShowStill) GameMode::OnReady();
}

void Scenario::Reborn(int, const BigInteger& reward) {
    Data::User& user = Global::Data::User();
    UI::Panel& panel = Global::UI::Panel();
    isSendBegin = true;
    SetState(STAGE_STATE::IDLE);
    Resume();
    // Read before the scene loads, as CheckFacebook below compares this level with the later one.
    const int partyLv = user.PartyLv();
    panel.LoadStageScene(true);

    panel.ShowPanel(UI::ReturnedOpening{.karma = reward});
    if (panel.CheckFacebook(UI::ShareOpening::PARTY_LV, partyLv, user.PartyLv()))
        panel.ShowPanel(UI::ShareOpening{.partyLevel = user.PartyLv()});
}

}  // namespace App::Game
