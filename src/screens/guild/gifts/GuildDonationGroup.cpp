/*
 * Hosts the donation form in a popup and lends it the page's top bar while it is open. Init raises
 * the bar and OnDisable lowers it again, so the two have to stay paired.
 */
#include "screens/guild/gifts/GuildDonationGroup.h"

#include "screens/guild/gifts/DonationForm.h"
#include "screens/guild/gifts/DonationGrp.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildDonationGroup) {
    FIELD(buttonClose, buttonDetail, form);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDetail, OnClickDetailBtn);
}

void GuildDonationGroup::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    parentPanel = opening.page;
    parentPanel->TopBarSortOrder(true);
    form->Init(opening.page, opening.weapon, [self = Lease(this)] {
        if (self) self->EndPanel();
    });
}

// Every way of closing comes by here.
void GuildDonationGroup::OnDisable() {
    // Empty before Init has run, and once the page is gone.
    if (!parentPanel) return;
    parentPanel->TopBarSortOrder(false);
    parentPanel->SetDonationProgress2(0);
}

// Shows the weapon in full, and comes back to the gift.
void GuildDonationGroup::OnClickDetailBtn() {
    const int weapon = form->WeaponIdx();
    // Holds the page and the weapon instead of this popup, which is ended below; coming back opens
    // a new one for the same weapon.
    const auto back = [page = parentPanel, weapon] {
        if (page) page->OnClickWeaponListItem(weapon);
    };
    Global::UI::Panel().ShowPanel(
        WeaponUpPanel::Opening{.weapon = weapon, .type = WeaponUpPanel::PanelType::WeaponInfo, .onClosed = back});
    EndPanel();
}
