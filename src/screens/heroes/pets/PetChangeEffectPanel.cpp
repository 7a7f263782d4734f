/*
 * Shows a pet's present gifts and the price of changing them, and leaves the change itself to the
 * caller through onWanted. Init stores the pet and the callback and draws everything with Refresh.
 * Refresh is called again once the gifts are new, and compares the user's stock of the drug with
 * the last known one to decide on the sparkle.
 */
#include "screens/heroes/pets/PetChangeEffectPanel.h"

#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/effect/Effect.h"
#include "model/user/User.h"
#include "screens/heroes/StatLine.h"
#include "screens/heroes/pets/PetUtil.h"
#include "tables/Tables.h"
#include "tables/rows/CPets.h"
#include "tables/rows/CPetsPassive.h"

DESCRIBE(PetChangeEffectPanel) {
    FIELD(buttonChange, buttonClose, particleGrp, objInactive, petIcon, labelLevel, labelName, labelCost);
    FIELD(effectRows);
    CLICK(buttonChange, ClickEffectChangeBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

using App::Enum::ASSET;
using Global::Data::User;

namespace {

BigInteger Drugs() {
    return User().Assets()[ASSET::CHANGE_DRUG]->Value();
}

}  // namespace

void PetChangeEffectPanel::OnCreate() {
    effect = Instantiate("Effects/UI/eff_UI_gradeup", particleGrp);
}

void PetChangeEffectPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    petId = opening.pet;
    onWanted = opening.onWanted;
    // This has to come before Refresh, or the panel could sparkle on opening, as the count would
    // differ from the field's first value.
    drugsBefore = Drugs();
    Refresh();
}

void PetChangeEffectPanel::Refresh() {
    const auto pet = User().PetInven()[petId];
    PetUtil::SetPetIcon(petId, *petIcon);
    labelLevel->SetText(Text::Format("Lv.{0}", pet->level.ToInt()));
    labelName->SetText(Table::Reader().Pets[pet->idx].Name());

    // All rows are hidden first, so rows left over from a longer list do not stay.
    for (const Ref<StatLine>& row : effectRows) row->GetNode()->SetActive(false);
    size_t shown = 0;
    for (const auto& gift : pet->passiveList) {
        const auto row = Table::Reader().PetsPassive.Find(gift->id);
        // Base skills and gifts without a table row take up no line. Gifts beyond the rows of the
        // template are dropped: with 4 rows, a fifth gift is not shown.
        if (gift->baseSkill || !row || shown == effectRows.size()) continue;
        const Ref<StatLine>& line = effectRows[shown++];
        const auto target = static_cast<App::Enum::STAT_TARGET>(row.Target());
        const auto stat = static_cast<App::Enum::STATS>(row.Type());
        line->GetNode()->SetActive(true);
        line->Set(PetUtil::GetStatTypeString(target, stat), PetUtil::GetStatValueString(target, stat, gift->value));
    }
    ShowCost();
    // exchange stores the new count and hands back the old one. From 5 to 4 the effect plays, and
    // the next Refresh is quiet if the count is still 4.
    if (std::exchange(drugsBefore, Drugs()) != Drugs()) Effect::PlayAll(effect);
}

void PetChangeEffectPanel::ShowCost() {
    const int cost = PetUtil::GetChangeEffectCost(petId);
    labelCost->SetText(cost < 1 ? "-" : Text::Of(cost));
    // A cost below 1 shows a dash and no inactive mark, whatever CanChangeEffect would say.
    objInactive->SetActive(cost >= 1 && !PetUtil::CanChangeEffect(petId));
}

// Leaves drugsBefore alone, so that the next Refresh still notices that the count has changed.
void PetChangeEffectPanel::UpdateAsset(ASSET type) {
    if (type == ASSET::CHANGE_DRUG) ShowCost();
}

void PetChangeEffectPanel::ClickEffectChangeBtn() {
    onWanted();
}
