/*
 * Fills the common fight screen with the tower's data: the boss of the account's floor and the
 * heroes who joined.
 */
#include "screens/kingdom/CKMainPanel.h"

#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"

DESCRIBE(CKMainPanel) {}

void CKMainPanel::Init(UI_PANEL id, const Args& arguments) {
    BossFightPanel::Init(id, arguments);
    // Read without a null check, so the account must know its tower state before this screen
    // opens.
    const App::Net::Kingdom& kingdom = *Global::Data::User().KingdomInfo;
    SetTeamInfo();
    SetBossInfo(Table::Reader().CapsuleKingdom[kingdom.idx].BossID());
    ShowFighters(InOrder(kingdom.joins));
}

void CKMainPanel::Refresh() {
    BossFightPanel::Refresh();
    SetGameSpeedBuffSet();
}
