/*
 * Shows one seal's icon, grey while it is not open, and hands clicks to the
 * AccountUserProfileGroup above it, which then marks the items anew.
 */
#include "screens/account/seals/AccountUserProfileItem.h"

#include "model/user/Notifier.h"
#include "screens/account/seals/AccountUserProfileGroup.h"
#include "screens/account/seals/SealPicture.h"
#include "tables/Tables.h"

DESCRIBE(AccountUserProfileItem) {
    FIELD(GOCheckIcon, GOSelectIcon, SPIcon);
    METHOD(OnClickedSeal);
}

void AccountUserProfileItem::Set(TBL::Data::CCharSeal seal) {
    id = seal.Index();
    // Stored once, so a seal that opens later stays grey until Set runs again.
    openFlag = Global::Notifier().IsSealOpen(seal);
    ShowSeal(*SPIcon, seal.Icon());
    SPIcon->grey = !openFlag;
}

void AccountUserProfileItem::Mark(bool isWorn, bool isLookedAt) {
    GOSelectIcon->SetActive(isWorn);
    GOCheckIcon->SetActive(isLookedAt);
}

void AccountUserProfileItem::OnClickedSeal() {
    GetNode()->GetAbove<AccountUserProfileGroup>()->SetData(Table::Reader().CharSeal[id]);
}
