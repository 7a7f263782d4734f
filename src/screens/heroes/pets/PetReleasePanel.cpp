/*
 * Shows what a pet leaves behind and asks before it is let go. Init unpacks the opening data into
 * the pet's icon and one row for each reward, with IconOf choosing each picture. The release
 * itself belongs to the caller: the release button only runs the stored callback and closes the
 * panel.
 */
#include "screens/heroes/pets/PetReleasePanel.h"

#include "core/enums/REWARD_TYPE.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/heroes/pets/PetUtil.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "ui/widgets/Rows.h"

DESCRIBE(PetGift) {
    FIELD(icon, count);
}

DESCRIBE(PetReleasePanel) {
    FIELD(buttonRelease, buttonClose, rewardGrid, rewardTemplate, petIcon);
    CLICK(buttonRelease, ClickReleaseBtn);
    CLICK(buttonClose, ClickCloseBtn);
}

namespace {

// A reward that is neither a draught nor a weapon box gets an empty row here, and so an empty
// sprite name.
std::string IconOf(const App::Net::RewardItem& reward) {
    using App::Enum::REWARD_TYPE;
    const auto type = static_cast<REWARD_TYPE>(reward.type);
    if (type == REWARD_TYPE::CHANGE_DRUG) return "icon_change_drug";
    const auto box =
        type == REWARD_TYPE::ARMS_BOX ? Table::GenData().ArmsBoxDesc[reward.value] : TBL::Data::CArmsBoxDesc();
    return box ? box.SmallIconSprite() : std::string();
}

}  // namespace

void PetReleasePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    // Copied into the member because opening is a local that ends with Init, while the click comes
    // later.
    onReleased = opening.onReleased;
    // The pet must still be owned here, since its row is found through the pet inventory.
    PetUtil::SetPetIcon(opening.pet, *petIcon);
    const App::Net::RewardList& rewards = opening.rewards;
    const auto rows = Rows<PetGift>(rewardGrid, rewardTemplate, rewards.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->icon->SetSpriteName(IconOf(*rewards[i]));
        rows[i]->count->SetText(Text::Format("x{0}", rewards[i]->count));
    }
}

void PetReleasePanel::ClickReleaseBtn() {
    onReleased();
    EndPanel();
}
