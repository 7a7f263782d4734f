/*
 * Turns the server's answer to a finished duel into a result screen. Init keeps the reply in
 * resultData, which the three Show methods read for the outcome, the rewards and the new standing.
 * The standing is compared with values the client still holds from before the duel. The screen is
 * left through ClickQuitBtn, whether by the button, the back key or the timer started at the end
 * of Init.
 */
#include "screens/pvp/PvPResultPanel.h"

#include "battle/managers/Battle.h"
#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "modes/pvp/PvP.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(PvPResultPanel) {
    FIELD(winGroup, loseGroup, drawGroup, effectPivot, buttonClose, iconBox, labelPointIcon, labelPoint, labelDiamond,
          labelBuff, labelBoxName, labelBoxCount, labelPoints, labelRanks, winSound, loseSound);
    CLICK(buttonClose, ClickQuitBtn);
    METHOD(ClickQuitBtn);
}

namespace {

constexpr float SECONDS_TO_READ = 5;

enum Outcome { WON = 1, LOST = 2, DRAWN = 3 };

std::string Coloured(bool isGood, const std::string& text) {
    return Text::Format("[{0}]{1}[-]", isGood ? "37FF37" : "FF3737", text);
}

// How much better the player stands than before.
std::string Change(int better) {
    // No change gives a bare dash without colour. Otherwise the sign goes into arrow and colour
    // and the number is shown without it: 3 gives a green "▲ 3", -15 a red "▼ 15".
    if (better == 0) return "-";
    return Coloured(better > 0, Text::Format("{0} {1}", better > 0 ? "▲" : "▼", std::abs(better)));
}

std::string Line(const char* title, int now, int better) {
    return Text::Format("{0}:{1} ({2}) ", Util::UIText(title), now, Change(better));
}

}  // namespace

void PvPResultPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    resultData = data.Get<App::UI::DuelResultOpening>(0).reply;
    ShowOutcome();
    ShowRewards();
    ShowStanding();
    // The name must be the one that ClickQuitBtn hands to CancelCall, or the pending call would
    // outlive a click.
    CallLater("ClickQuitBtn", SECONDS_TO_READ);
}

void PvPResultPanel::ShowOutcome() {
    const int outcome = resultData->pvpResult;
    winGroup->SetActive(outcome == WON);
    loseGroup->SetActive(outcome == LOST);
    drawGroup->SetActive(outcome == DRAWN);
    // A draw shares the sound of a defeat.
    GameOption::PlayEffect(Audio::Clip(outcome == WON ? winSound : loseSound), 0.6f);

    // The effects are made once and kept, so another Init of the same panel does not stack a
    // second pair on the pivot.
    if (partclePalys.empty())
        for (const char* effect : {"Effects/UI/eff_glow", "Effects/UI/eff_win"})
            partclePalys.push_back(Make<ZYUIPartclePlay>(effectPivot, effect));
    // Stopping matters when the same panel showed a win before.
    for (const auto& effect : partclePalys) outcome == WON ? effect->Play() : effect->Stop();
}

void PvPResultPanel::ShowRewards() {
    const int points = resultData->point;
    // A negative number brings its own sign, so just the others get a plus: 0 becomes a green
    // "+0", -5 a red "-5".
    labelPointIcon->SetText(Coloured(points >= 0, Text::Format(points < 0 ? "{0}" : "+{0}", points)));
    labelPoint->SetText(Text::Format(points < 0 ? "{0}" : "X{0}", points));
    labelDiamond->SetText("X" + resultData->diamond->cost);
    labelBuff->SetText(
        Text::Format("X{0}{1}", Table::Const("PvP_Reward_Speedx3_time"), Util::UIText("UI_Character_024")));
    labelBoxCount->SetText("X1");
    // A box ID without a row in the table leaves the icon and the name as they are.
    if (const auto box = Table::GenData().ArmsBoxDesc[resultData->boxID]) {
        iconBox->SetSpriteName(box.IconSprite());
        labelBoxName->SetText(box.Name());
    }
}

// The smaller the rank, the better; the first duel of somebody without one has nothing to compare with.
void PvPResultPanel::ShowStanding() {
    const auto duel = Global::Manager::Battle().Last(App::Enum::GAME_MODE::PVP).As<App::Game::PvP>();
    const int points = resultData->pvp->points, rank = resultData->ranking;
    // This must still be the rank from before the duel; an update of pvpInfo ahead of this line
    // would make the change 0.
    const int before = Global::Data::User().pvpInfo->ranking;
    labelPoints->SetText(Line("UI_ETC_180", points, points - duel->PrevPoint()));
    // A smaller rank is an improvement, hence the reversed subtraction: from 12 to 9 gives 3, an
    // upward arrow. A former rank of 0 means none, and shows the dash.
    labelRanks->SetText(Line("UI_PVP_012", rank, before == 0 ? 0 : before - rank));
}

bool PvPResultPanel::ActionAndroidBackButton() {
    ClickQuitBtn();
    return true;
}

void PvPResultPanel::ClickQuitBtn() {
    // Leaving by hand within the five seconds must drop the timed call, or the stage scene would
    // be loaded a second time.
    CancelCall("ClickQuitBtn");
    Global::UI::Panel().LoadStageScene(false);
}
