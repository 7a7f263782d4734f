/*
 * Shows the name and holy season of one weapon and leaves the amount and the giving to its form.
 * The form gets OnClickClose as its callback, so a finished gift closes this part just as the
 * button does, and the page resets its weapon list both times.
 */
#include "screens/guild/gifts/DonationDetailGrp.h"

#include "core/enums/WEAPON_GRADE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/guild/gifts/DonationForm.h"
#include "screens/guild/gifts/DonationGrp.h"
#include "tables/Tables.h"
#include "ui/views/Data.h"
#include "ui/views/UIDatabase.h"

DESCRIBE(DonationDetailGrp) {
    FIELD(LBTitle, GOCloseBtn, GOHolySeasonGrp, SPHolySeasonBG, SPHolySeason, form);
    CLICK(GOCloseBtn, OnClickClose);
}

void DonationDetailGrp::Init(const Ref<DonationGrp>& page, int weaponIdx) {
    donationGrp = page;
    GetNode()->SetActive(true);
    const auto weapon = Table::Reader().Arms[weaponIdx];
    LBTitle->SetText(weapon.Name());
    const auto& colours = Global::UI::Data().UIDatabaseInst().holySeasonColor;
    const int season = weapon.HolySeason();
    GOHolySeasonGrp->SetActive(weapon.Grade() == App::Enum::WEAPON_GRADE::Holy);
    // Seasons count from 1, colours from 0: season 1 takes colours[0] and "Icon_HolyS01". A season
    // without a colour leaves the former picture in place.
    if (GOHolySeasonGrp->IsActive() && season >= 1 && season <= std::ssize(colours)) {
        SPHolySeasonBG->tint = colours[season - 1];
        SPHolySeason->SetSpriteName(Text::Format("Icon_HolyS0{0}", season));
    }
    form->Init(page, weaponIdx, On(this, &Self::OnClickClose));
}

void DonationDetailGrp::OnClickClose() {
    if (donationGrp) donationGrp->ResetWeaponList();
    GetNode()->SetActive(false);
}
