/*
 * Prepares the entry into a dungeon. Init picks one of two faces: a run that can go on from the
 * chosen level gets a button to continue, and otherwise the player sets a number of runs and
 * starts. That number lives in runs, which SetRuns keeps in range and Refresh draws together with
 * the keys. A start passes the key check, then a question if another run is under way, and then
 * Begin.
 */
#include "screens/dungeon/DgJoinPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/Dungeons.h"
#include "screens/dungeon/DungeonLooks.h"
#include "screens/dungeon/DungeonRuns.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(DgJoinPanel) {
    FIELD(labelTitle, labelTip, labelKeys, labelRuns, labelCost, labelStage, buttonBack, buttonParty, buttonLess,
          buttonMore, signLess, signMore, buttonStart, buttonGoOn, coverStart, runsGroup);
    CLICK(buttonBack, ClickBack);
    CLICK(buttonParty, ClickParty);
    CLICK(buttonLess, ClickLess);
    CLICK(buttonMore, ClickMore);
    CLICK(buttonStart, ClickStart);
    CLICK(buttonGoOn, ClickGoOn);
    METHOD(Refresh);
}

void DgJoinPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    App::UI::Dungeon& chosen = Global::UI::Data().Dungeon();
    const Ref<App::Net::Dungeon> record = chosen.GetDungeon();
    const bool goesOn = App::Data::GoesOn(*record, chosen.level);
    // Done before the title and the tip are built, since both are looked up by the chosen level.
    if (goesOn) chosen.level = record->NowLevel();

    labelTitle->SetText(DungeonLooks::Title(chosen.idx, chosen.level));
    labelTip->SetKey(Table::GenData().Dungeon.Get(chosen.idx, chosen.level).DungeonTip());
    labelStage->SetText(goesOn ? DungeonLooks::Stage(*record) : "");
    runsGroup->SetActive(!goesOn);
    buttonStart->SetActive(!goesOn);
    buttonGoOn->SetActive(goesOn);
    CallRepeating("Refresh", 1, 1);
    // SetRuns also refreshes, so the labels are filled at once and not a second later.
    SetRuns(1);
}

void DgJoinPanel::Refresh() {
    const int keys = Global::UI::Data().Dungeon().ticket();
    labelKeys->SetText(Text::Format("{0}/{1}", keys, Table::Const("Dungeon_Ticket_Max")));
    labelRuns->SetText(Text::Of(runs));
    // One run costs one key, so the cost is the same number as the runs.
    labelCost->SetText(Text::Of(runs));
    coverStart->SetActive(keys < runs);
    signLess->grey = runs <= 1;
    signMore->grey = runs >= MostDungeonRuns();
}

void DgJoinPanel::SetRuns(int wanted) {
    // The less and more buttons ask for one step either way and rely on this clamp: at 1, a step
    // down stays at 1. The clamp needs an upper limit of at least 1.
    runs = std::clamp(wanted, 1, MostDungeonRuns());
    Refresh();
}

void DgJoinPanel::ClickParty() {
    Global::UI::Panel().ShowPanel(UI_PANEL::DUNGEON_PARTY_SELECT_PANEL);
}

// A run that is under way at another depth is lost with its keys.
void DgJoinPanel::ClickStart() {
    const App::UI::Dungeon& chosen = Global::UI::Data().Dungeon();
    // Too few keys open the key sale. Its callback only refreshes the panel, so the player has to
    // press start again afterwards.
    if (chosen.ticket() < runs)
        return Global::UI::Panel().SellTickets(App::Enum::REWARD_TYPE::DUNGEON_TICKET, On(this, &DgJoinPanel::Refresh));
    const Ref<App::Net::Dungeon> record = chosen.GetDungeon();
    // With no run under way nothing can be lost, so the start needs no question.
    if (!App::Data::IsUnderWay(*record)) return Begin();
    Global::UI::Panel().ShowQuestion(Text::Format(Util::UIText("UI_Dungeon_Anew"), record->NowLevel()),
                                     On(this, &DgJoinPanel::Begin));
}

void DgJoinPanel::Begin() {
    BeginDungeonRuns(runs);
}

void DgJoinPanel::ClickGoOn() {
    // A run that goes on loads the scene directly and does not pass through BeginDungeonRuns.
    Global::UI::Panel().LoadScene("Dungeon", false);
}

void DgJoinPanel::ClickBack() {
    // The dungeon list goes onto the stack before the scene load is asked for.
    Global::UI::Panel().stackPanel.push_back(UI_PANEL::DUNGEON_PANEL);
    Global::UI::Panel().LoadStageScene(false);
}

bool DgJoinPanel::ActionAndroidBackButton() {
    ClickBack();
    return true;
}
