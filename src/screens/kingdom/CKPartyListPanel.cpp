/*
 * Fills the general party popup with the tower's terms: the present party, the floor's banned
 * heroes and the largest size.
 */
#include "screens/kingdom/CKPartyListPanel.h"

#include "model/rules/Tower.h"
#include "model/user/User.h"
#include "net/records/Kingdom.h"
#include "tables/Tables.h"
#include "tables/rows/CCapsuleKingdom.h"

DESCRIBE(CKPartyListPanel) {}

void CKPartyListPanel::Init(UI_PANEL id, const Args&) {
    const App::Net::Kingdom& kingdom = *Global::Data::User().KingdomInfo;
    UIData terms;
    terms.members = kingdom.joins;
    terms.banned = Table::Reader().CapsuleKingdom[kingdom.idx].BanChar();
    terms.size = App::Data::LargestTowerParty();
    // Looks KingdomInfo up again on confirming, rather than keeping the reference taken above.
    terms.onConfirm = [](const std::vector<int>& party) { Global::Data::User().KingdomInfo->joins = party; };
    PartyListPanel::Init(id, {terms});
}
