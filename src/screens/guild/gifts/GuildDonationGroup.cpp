#include "screens/guild/gifts/GuildDonationGroup.h"

#include "model/rules/Weapons.h"
#include "screens/guild/gifts/DonationForm.h"
#include "screens/guild/gifts/DonationGrp.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(GuildDonationGroup) {
    FIELD(buttonClose, buttonDetail, form);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonDetail, OnClickDetailBtn);
}

void GuildDonationGroup::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto page = data.Get<Ref<DonationGrp>>(0);
    parentPanel = page;
    page->TopBarSortOrder(true);
    form->Init(page, data.Get<int>(1), [self = Lease(this)] {
        if (self) self->EndPanel();
    });
}

// However it was closed.
void GuildDonationGroup::OnDisable() {
    if (!parentPanel) return;
    parentPanel->TopBarSortOrder(false);
    parentPanel->SetDonationProgress2(0);
}

// The weapon in full; then back to the gift.
void GuildDonationGroup::OnClickDetailBtn() {
    const int weapon = form->WeaponIdx(), owner = App::Data::OwnerOf(Table::Reader().Arms[weapon]);
    const Action back = [page = parentPanel, weapon] {
        if (page) page->OnClickWeaponListItem(weapon);
    };
    Global::UI::Panel().ShowPanel(UI_PANEL::WEAPON_UPGRADE_PANEL,
                                  {std::vector{owner, weapon}, WeaponUpPanel::PanelType::WeaponInfo, Action(), back});
    EndPanel();
}
