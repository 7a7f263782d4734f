/*
 * Shows the planned return as stored with the user and lets the player switch the dragon food on
 * or off. Update reads the reservation and fills the note; SetUseDragonInfo then decides whether
 * the food can be offered at all. A tap changes dragonFood, the reservation and the check mark
 * together, and they have to stay in step.
 */
#include "screens/main/groups/ScheduledReturnGroup.h"

#include "core/pools/GlobalPool.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/StartStage.h"
#include "ui/widgets/UIButtonSet.h"

DESCRIBE_RECORD(ScheduledReturnGroup) {
    FIELD(go, bonusObj, labelText, buttonUseDragon, buttonSetUseDragon, iconCheckUseDragon);
}

namespace {
using ButtonState = UIButtonSet::ButtonState;
constexpr int FOOD = static_cast<int>(App::Enum::ASSET::DRAGON_FOOD_1);

}  // namespace

void ScheduledReturnGroup::Update() {
    Util::Clicks(buttonUseDragon).Add(On(this, &ScheduledReturnGroup::OnClickButtonUseDragon));
    auto& user = Global::Data::User();
    const App::Data::ReturnReservation planned = user.GetReturnReservation();
    SetActive(planned.isReturnReservation);
    dragonFood = planned.dragonFood;
    if (!planned.isReturnReservation) return;

    bonusObj->SetActive(planned.isBonus);
    // A return planned at stage 300 shows 20 at stage 280, and 0 once the stage has been passed.
    labelText->SetText(Text::Format(Util::UIText("UI_REMAIN_STAGE_TEXT", "[{0}]스테이지 남음"),
                                    std::max(planned.reservationStage - user.Stage(), 0)));
    SetUseDragonInfo();
}

void ScheduledReturnGroup::SetUseDragonInfo() {
    auto& user = Global::Data::User();
    const int map = user.GetReturnReservation().targetMapId;
    // The button needs the hero at GetBramwickIndex() in the inventory and no objection from
    // WhyNoStartStage for the target map.
    const bool canFly =
        user.CharacterInven().Contains(Global::Pool::GetBramwickIndex()) && !GameStatUtil::WhyNoStartStage(map, true);
    buttonSetUseDragon->GetNode()->SetActive(canFly);
    if (!canFly) return;

    iconCheckUseDragon->GetNode()->SetActive(dragonFood > 0);
    GameStatUtil::ShowPlannedStartStage(*buttonSetUseDragon, map);
}

void ScheduledReturnGroup::OnClickButtonUseDragon() {
    if (buttonSetUseDragon->GetState() != ButtonState::Enabled) return;
    const bool chosen = dragonFood < 1;
    dragonFood = chosen ? FOOD : 0;
    // Update copies dragonFood from the reservation again, so a choice kept only in this object
    // would be lost at the next call.
    Global::Data::User().SetDragonInScheduledReturnInfo(chosen);
    iconCheckUseDragon->GetNode()->SetActive(chosen);
    UILocalSaveUtil::SetUserUseRecordAssetStartStage(chosen);
}
