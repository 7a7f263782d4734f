/*
 * Reports one finished dungeon run: its title, the box and weapon it gave, and buttons to leave or
 * to play again for one key. Init sets the title, moves the chosen level to the record's and
 * starts the refresh of the keys. The rewards come last and only when the opening carries a reply.
 */
#include "screens/dungeon/DgClearPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "modes/dungeon/Dungeon.h"
#include "screens/dungeon/DungeonLooks.h"
#include "screens/dungeon/DungeonRuns.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CArms.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/FightResults.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(DgClearPanel) {
    FIELD(rewards, GOQuitBtnGrp, GORetryBtnGrp, GORetryBtnCover, LBClearTitle, LBRetryCost, LBBoxName, LBWpCnt,
          LBWpName, SPBoxIcon, SPWpIcon);
    CLICK(GOQuitBtnGrp, ClickCloseBtn);
    CLICK(GORetryBtnGrp, ClickRetryBtn);
    METHOD(Refresh);
}

namespace {

// Opens a colour tag for a weapon's name. A grade outside 2 to 6 gets an empty string, so no tag
// is put before the name.
const char* NameColor(int grade) {
    switch (grade) {
        case 2: return "[00FF0CFF]";
        case 3: return "[00DFFFFF]";
        case 4: return "[FF7FF6FF]";
        case 5: return "[FF361FFF]";
        case 6: return "[FFA96AFF]";
        default: return "";
    }
}

}  // namespace

void DgClearPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto ack = data.Get<App::UI::DungeonClearOpening>(0).reply;
    SetTitle();
    ChosenDungeon().level = ChosenDungeon().GetDungeon()->NowLevel();
    CallRepeating("Refresh", 1, 1);
    Refresh();
    // Without a reply the whole reward group is hidden, while title, keys and buttons stay.
    rewards->SetActive(static_cast<bool>(ack));
    if (!ack) return;
    try {
        // An exception here is reported and shown but does not leave Init, so the panel stays open
        // with its buttons.
        SetRewardInfo(*ack);
    } catch (const std::exception& error) {
        ReportException("DgClearPanel", error);
        Global::UI::Panel().ShowErrorPanel(error);
    }
}

// The record may stand at the next one by now.
void DgClearPanel::SetTitle() {
    const auto fight = Global::Manager::Battle().Now().As<App::Game::Dungeon>();
    // The fight's own request tells the level that was played; the record is asked only when the
    // current mode is not a dungeon.
    const int played = fight ? fight->ClearReq().NowLv() : ChosenDungeon().GetDungeon()->NowLevel();
    LBClearTitle->SetText(DungeonLooks::DoneTitle(ChosenDungeon().idx, played));
}

void DgClearPanel::Refresh() {
    const int keys = ChosenDungeon().ticket();
    LBRetryCost->SetText(Text::Format("{0}/1", keys));
    GORetryBtnCover->SetActive(keys < 1);
}

void DgClearPanel::SetRewardInfo(const App::Net::DungeonClear::Ack& ack) {
    const auto box = Table::GenData().ArmsBoxDesc[ack.boxID];
    LBBoxName->SetText(box.Name());
    SPBoxIcon->SetSpriteName(box.IconSprite());

    const auto weapon = Table::Reader().Arms[ack.arm];
    DungeonLooks::ShowWeapon(*SPWpIcon, weapon, weapon.InfoIconSize());
    // Two digits get a space after the X: 9 gives "X9", 10 gives "X 10".
    LBWpCnt->SetText(Text::Format(ack.count > 9 ? "X {0}" : "X{0}", ack.count));
    LBWpName->SetText(NameColor(weapon.Grade()) + std::string(weapon.Name()));
}

void DgClearPanel::ClickCloseBtn(const Ref<Node>&) {
    Global::UI::Panel().LoadStageScene(false);
}

void DgClearPanel::ClickRetryBtn() {
    // The keys are read again at the touch, since the cover may be up to a second old.
    if (ChosenDungeon().ticket() >= 1) BeginDungeonRuns(1);
}
