/*
 * Fills the pause between two dungeon stages. After a won stage that forks, it lays out one card
 * per route with a reset card at the end, and a touch on a route stores the next stage in the
 * record and loads the scene. After a loss, or where the way does not fork, a single card counts
 * down and goes on by itself.
 */
#include "screens/dungeon/DgForkPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "modes/dungeon/Dungeon.h"
#include "screens/dungeon/DgForkNextItemBase.h"
#include "screens/dungeon/DgForkResetItem.h"
#include "screens/dungeon/DgForkRewardItem.h"
#include "screens/dungeon/DungeonRuns.h"
#include "tables/Tables.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DgForkPanel) {
    FIELD(GOForkGrid, GONextGrp, GOCloseBtnGrp, LBTimer);
    CLICK(GOCloseBtnGrp, ClickQuitBtn);
}

namespace {

// Counts route cards only; with the reset card the grid holds up to four.
constexpr size_t MOST_WAYS = 3;

}  // namespace

void DgForkPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    const auto [stage, isWon] = data.Get<App::UI::DungeonForkOpening>(0);
    // A lost stage offers no choice, even where the way forks.
    const bool isFork = isWon && Table::Reader().DungeonLevelData[stage].Fork() == 1;
    GOForkGrid->SetActive(isFork);
    GONextGrp->SetActive(!isFork);
    SetTimer();
    if (isFork)
        UpdateForkRewardIcon();
    else
        Rows<DgForkNextItemBase>(GONextGrp, Template::Find("UI/Dungeon/DgForkNextItem"), 1)[0]->NextAutoTime(!isWon);
}

void DgForkPanel::SetTimer() {
    const auto fight = Global::Manager::Battle().Now().As<App::Game::Dungeon>();
    // Written once at opening, so the time stands still here; it is 0 when the current mode is not
    // a dungeon.
    LBTimer->SetText(Util::ConvertSecToTimeString(fight ? ToInt(fight->RemainTime()) : 0, Util::MINUTES_SECONDS));
}

void DgForkPanel::UpdateForkRewardIcon() {
    const auto rewards = ChosenDungeon().dungeon()->RouteReward();
    // Two routes give two reward cards and the reset card; five routes give three and the reset
    // card.
    std::vector cards(std::min(rewards.Size(), MOST_WAYS), Template::Find("UI/Dungeon/DgForkRewardItem"));
    cards.push_back(Template::Find("UI/Dungeon/DgForkResetItem"));
    const auto shown = ShowRows(GOForkGrid, cards);

    auto card = shown.begin();
    for (const auto& [route, weapon] : rewards) {
        // The last card is the reset card, which has no DgForkRewardItem to fill, so routes beyond
        // the limit are left out.
        if (card == shown.end() - 1) break;
        (*card++)->Get<DgForkRewardItem>()->Init(static_cast<int>(route), weapon,
                                                 On(this, &DgForkPanel::ClickForkNextBtn));
    }
    // The reset card calls this method again after a change, and the row is built anew from the
    // record.
    shown.back()->Get<DgForkResetItem>()->Init(On(this, &DgForkPanel::UpdateForkRewardIcon));
}

void DgForkPanel::ClickForkNextBtn(int route) {
    ChosenDungeon().dungeon()->SetNext(ChosenDungeon().RouteStartIdx.At(route));
    EndPanel(true);
    Global::UI::Panel().LoadScene("Dungeon", false);
}

void DgForkPanel::ClickQuitBtn() {
    Global::UI::Panel().ShowPanel(UI_PANEL::DUNGEON_QUIT_PANEL);
}
