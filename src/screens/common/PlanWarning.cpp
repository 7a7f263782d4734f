/*
 * Reads the player's return reservation and, if one is set, puts its stage into the warning text.
 */
#include "screens/common/PlanWarning.h"

#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

std::string PlanWarning() {
    const auto plan = Global::Data::User().GetReturnReservation();
    return plan.isReturnReservation ? Text::Format(Util::UIText("UI_SHOP_STAYS_BEHIND"), plan.reservationStage) : "";
}
