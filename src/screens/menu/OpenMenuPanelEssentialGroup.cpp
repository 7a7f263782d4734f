/*
 * Keeps the large buttons of the side menu current: the event, the inventory and the return.
 * UpdateUI fills in the return's texts, while the three dot methods switch their dot and report
 * it, so that the menu can sum them up. The event button's visibility is set apart from these,
 * because the sheet's height and the event dot both depend on it.
 */
#include "screens/menu/OpenMenuPanelEssentialGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/EventGifts.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "screens/menu/Boxes.h"
#include "screens/menu/MenuButtons.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

using Global::Data::User;

DESCRIBE(OpenMenuPanelEssentialGroup) {
    FIELD(buttonEvent, notiEvent, buttonInventory, labelBoxCount, notiInventory, buttonReturn, labelReturnKarma,
          returnLockedObj, labelReturnLocked, warpObj, scheduledObj, labelScheduled, notiReturn);
}

void OpenMenuPanelEssentialGroup::OnCreate() {
    MenuButtons::Bind(buttonEvent, App::Enum::UI_PANEL::EVENT_PANEL);
}

void OpenMenuPanelEssentialGroup::UpdateEventButton() {
    buttonEvent->SetActive(User().ScenarioReborn()->count >= Table::ConstInt("Event_UI_Open"));
}

void OpenMenuPanelEssentialGroup::UpdateUI() {
    const bool possible = ReturnTerms::IsPossible();
    // While no return is possible the label reads as a gain of 0, and the lock names the stage to
    // reach.
    labelReturnKarma->SetText("+" + ReturnTerms::Short(possible ? ReturnTerms::Karma() : 0));
    returnLockedObj->SetActive(!possible);
    labelReturnLocked->SetText(Text::Format(Util::UIText("UI_HOME_LOCKED"), Global::Notifier().RebornMinStage()));

    const App::Data::ReturnReservation planned = User().GetReturnReservation();
    scheduledObj->SetActive(planned.isReturnReservation);
    labelScheduled->SetText(Text::Format(Util::UIText("UI_HOME_AT_STAGE"), planned.reservationStage));
}

bool OpenMenuPanelEssentialGroup::UpdateEventDot() {
    // A hidden button gets no dot, so UpdateEventButton has to run before this.
    notiEvent->SetActive(buttonEvent->IsActive() && !App::Data::HasAttendedToday());
    return notiEvent->IsActive();
}

// The dot shows the way to the first return; after that the player knows it.
bool OpenMenuPanelEssentialGroup::UpdateReturnDot() {
    notiReturn->SetActive(User().AllSumRebornCount() == 0 && ReturnTerms::IsPossible());
    return notiReturn->IsActive();
}

bool OpenMenuPanelEssentialGroup::UpdateInventoryDot() {
    // Sealed boxes are left out of the number but can still light the dot: with no normal or pet
    // boxes and one change possible, the label shows 0 and the dot is lit.
    const int count = Boxes::Count(Boxes::Kind::NORMAL) + Boxes::Count(Boxes::Kind::PET);
    labelBoxCount->SetText(std::to_string(count));
    notiInventory->SetActive(count > 0 || Boxes::CanUnseal());
    return notiInventory->IsActive();
}
