/*
 * Shows one tutorial mission with its state and reward, and claims it at the server. Init reads
 * the mission and its state and passes it to SetReward for the picture and the name.
 * OnClickConfirm sends the mission's id; the reply is recorded, the list is built again and the
 * reward window opens.
 */
#include "screens/account/goals/TutorialItem.h"

#include "core/enums/REWARD_TYPE.h"
#include "core/pools/GlobalPool.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/rules/TutorialMissions.h"
#include "net/connection/Ask.h"
#include "screens/account/goals/AccountAchievementGroup.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CCharacter.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

DESCRIBE(TutorialItem) {
    FIELD(onObj, offObj, GOBtnGrp, labelCondition, LBTitle, LBReward, LBCompleteCondition, SPRewardIcon,
          SPRewardCommonIcon, SPRewardCharIcon);
    CLICK(GOBtnGrp, OnClickConfirm);
}

using namespace App::Data::TutorialMissions;
using App::Net::RewardItem;
using App::Net::RewardList;
using App::Net::TutorialSet;

void TutorialItem::Init(int idx) {
    nowIdx = idx;
    const TBL::Data::CTutorial mission = Table::Reader().Tutorial[idx];
    const auto state = StateOf(mission);
    // A claimed mission shows the off look, others the on look; the button appears only when there
    // is something to claim.
    onObj->SetActive(state != State::CLAIMED);
    offObj->SetActive(state == State::CLAIMED);
    GOBtnGrp->SetActive(state == State::CLAIMABLE);
    LBTitle->SetText(mission.Name());
    LBCompleteCondition->SetText(mission.Desc());
    labelCondition->SetText(mission.RewardNotice());
    SetReward(mission);
}

// A reward that is no box is the friend who comes along.
void TutorialItem::SetReward(TBL::Data::CTutorial mission) {
    const std::string atlas = mission.AtlasName();
    const bool isFromShop = atlas == "Atlas/Common/Shop Icon", isCommon = atlas == "Atlas/Common/Common Icon";
    // There is one sprite for each of the two atlases and one for the character, and just one of
    // the three is shown. The atlas name alone decides, so a new atlas would fall into the
    // character's case.
    SPRewardIcon->GetNode()->SetActive(isFromShop);
    SPRewardCommonIcon->GetNode()->SetActive(isCommon);
    SPRewardCharIcon->GetNode()->SetActive(!isFromShop && !isCommon);
    if (!isFromShop && !isCommon)
        return LBReward->SetText(Table::Reader().Character[Global::Pool::GetTavikooIndex()].Name());

    (isFromShop ? SPRewardIcon : SPRewardCommonIcon)->SetSprite(atlas, mission.Icon());
    const auto box = Table::GenData().ArmsBoxDesc[mission.Reward()];
    // A reward id without a box in the lookup leaves the label empty.
    LBReward->SetText(box ? box.Name() : "");
}

void TutorialItem::OnClickConfirm() {
    const auto request = Make<TutorialSet::Req>();
    request->idx = nowIdx;
    const auto take = [idx = nowIdx, self = Lease(this)](const TutorialSet::Ack& ack) {
        // The reply must be recorded before the list is reset, as the list is sorted by the
        // states. It is recorded even if the row is gone, and with the id from the time of the
        // click, since the row may show another mission by now.
        Take(idx, ack);
        if (self) self->GetNode()->GetAbove<AccountAchievementGroup>()->ResetTutoList();
        const auto box = Make<RewardItem>(static_cast<int>(App::Enum::REWARD_TYPE::ARMS_BOX), 1, ack.boxID);
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {{box}}});
    };
    Ask<TutorialSet>(request, take, {.covered = true});
}
