/*
 * Runs the panel over a dungeon fight. Init adds the speed button, shows as many rage slots as the
 * table sets and makes a card for each fighter who joined, then fills in the account's pictures
 * and level. During the fight it marks the cards of the dead, reports the remaining time and sends
 * both the give-up button and the back button to the quit panel.
 */
#include "screens/dungeon/DgMainPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "model/user/User.h"
#include "modes/dungeon/Dungeon.h"
#include "screens/lobbies/DgCharItem.h"
#include "screens/shop/speed/GameSpdBtn.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/widgets/Rows.h"

DESCRIBE(DgMainPanel) {
    FIELD(GOPartyGrp, GOGameSpdGrp, SPAccountIcon, SPAccountBg, LBPartyLv);
}

using Global::Data::User;

void DgMainPanel::Init(UI_PANEL id, const Args& arguments) {
    FightPanel::Init(id, arguments);
    // Made only once, so another Init on the same panel does not add a second button.
    if (!gameSpd) gameSpd = Template::Find("UI/Button/GameSpd").Instantiate(GOGameSpdGrp)->Get<GameSpdBtn>();
    SetRageSlots();
    SetCharItem();
    SetAccountInfo();
    UpdateGameSpdIcon();
}

void DgMainPanel::SetRageSlots() {
    // The parent of each flame is switched, so whatever else hangs under it goes too. With a table
    // value of 3, slots 0 to 2 are shown.
    for (int i = 0; i < std::ssize(rageFronts); ++i)
        rageFronts[i]->GetNode()->Parent()->SetActive(i < Table::ConstInt("Dungeon_Rage_Count"));
}

void DgMainPanel::SetCharItem() {
    const auto fighters = InOrder(User().GetDungeon(User().CurrentDungeon)->Joins());
    charItems = Rows<DgCharItem>(GOPartyGrp, Template::Find("UI/Dungeon/DgCharItem"), fighters.size());
    // Cards and fighters share one order, so the index pairs them; the card gets the unit of the
    // view, found by the fighter's idx.
    for (size_t i = 0; i < fighters.size(); ++i) charItems[i]->Init(Global::UI::Data().Unit()[fighters[i].idx]);
}

void DgMainPanel::SetAccountInfo() {
    SPAccountIcon->SetSpriteName(App::UI::Data::GetAccountIcon());
    SPAccountBg->SetSpriteName(App::UI::Data::GetAccountBg());
    LBPartyLv->SetText(Text::Of(User().PartyLv()));
}

void DgMainPanel::UpdateGameSpdIcon() {
    // Needs the button that Init creates, so it must not be called earlier.
    gameSpd->ResetGameSpeed();
}

float DgMainPanel::RemainTime() const {
    const auto fight = Global::Manager::Battle().Now().As<App::Game::Dungeon>();
    // 0 when the current mode is not a dungeon.
    return fight ? fight->RemainTime() : 0;
}

void DgMainPanel::SetDeadPC(int charIdx) {
    for (const auto& item : charItems)
        if (item->Shows(charIdx)) item->DeadPc();
}

void DgMainPanel::OnClickGiveUpButton() {
    Global::UI::Panel().ShowPanel(UI_PANEL::DUNGEON_QUIT_PANEL);
}

bool DgMainPanel::ActionAndroidBackButton() {
    OnClickGiveUpButton();
    return true;
}

void DgMainPanel::OnShowRewardInventory(bool is_show) {
    constexpr int MAKES_ROOM = 30;
    // Only tweens of this group move, and is_show is handed on to them; other tweens below the
    // panel are left alone.
    for (const auto& tween : GetNode()->GetAllBelow<Tween>())
        if (tween->group == MAKES_ROOM) tween->Play(is_show);
}
