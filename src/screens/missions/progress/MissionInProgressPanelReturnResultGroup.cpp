/*
 * Fills the result of a finished mission and lets its rewards pop in one after another. SetData
 * writes the texts, the party and the reward slots, which it keeps in rewardItems.
 * StartRewardAnimations then walks through that list, so it needs SetData before it; the end of
 * one slot's tween calls PlayRewardAnimation for the next.
 */
#include "screens/missions/progress/MissionInProgressPanelReturnResultGroup.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/TableLayout.h"
#include "screens/missions/progress/FindSlots.h"
#include "screens/party/HeroFaces.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(MissionInProgressPanelReturnResultGroup) {
    FIELD(objs, icons, backs, tableContents, grid, rewardGrid, labelName, labelTime);
}

namespace {

constexpr float SMALL = 0.8f, POP_SECONDS = 0.25f;

}  // namespace

void MissionInProgressPanelReturnResultGroup::SetData(const Homecoming& home) {
    if (home.hasEndedGuildMission) Global::UI::Panel().ShowToast(Util::UIText("UI_GuildMission_ClearExplore"));
    ShowParty(home.party);
    labelName->SetText(home.mission);
    labelTime->SetText(Util::ConvertSecToTimeString(home.seconds, Util::HOURS_MINUTES_SECONDS));

    const bool hasCoins = home.coins > 0, hasPoints = home.guildPoints > 0;
    // The two flags add up to 0, 1 or 2 further slots behind the finds. With three finds, coins
    // and points there are five: coins take index 3 and points index 4. Without coins, points move
    // up to 3.
    rewardItems = FindSlots(rewardGrid->GetNode(), home.finds, true, hasCoins + hasPoints);
    size_t next = home.finds.size();
    if (hasCoins) {
        rewardItems[next]->Init(App::Enum::REWARD_TYPE::MISSION_COIN, 0, home.coins, static_cast<int>(next), true);
        ++next;
    }
    if (hasPoints) rewardItems[next]->InitGuildMissionPoint(home.guildPoints, static_cast<int>(next), true);
}

void MissionInProgressPanelReturnResultGroup::ShowParty(const std::vector<int>& party) {
    // Goes over the places, not the heroes, so that places without a hero are switched off: two
    // heroes in four places leave indices 2 and 3 hidden.
    for (size_t i = 0; i < objs.size(); ++i) {
        objs[i]->SetActive(i < party.size());
        if (i >= party.size()) continue;
        const std::string icon = HeroFaces::IconOf(party[i]);
        HeroFaces::ShowLarge(*icons[i], icon);
        HeroFaces::ShowGround(*backs[i], icon);
    }
}

void MissionInProgressPanelReturnResultGroup::RepositionGrids() {
    grid->Reposition();
    rewardGrid->Reposition();
    tableContents->Reposition();
}

void MissionInProgressPanelReturnResultGroup::StartRewardAnimations() {
    animCount = 0;
    PlayRewardAnimation();
}

void MissionInProgressPanelReturnResultGroup::PlayRewardAnimation() {
    if (animCount >= rewardItems.size()) return;
    // Counts on before the tween starts, so its end finds the next slot. With three slots the
    // fourth call meets the check above and ends the chain.
    const Ref<CommonItem> item = rewardItems[animCount++];
    item->PlayPutInAnimation();
    rewardGrid->Reposition();
    item->GetNode()->SetLocalScale(Vec3::One() * SMALL);
    Tweens::Scale(item->GetNode(), 1, POP_SECONDS)
        .With(Ease::IN_CIRC)
        .OnComplete(On(this, &MissionInProgressPanelReturnResultGroup::PlayRewardAnimation));
}
