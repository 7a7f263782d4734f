/*
 * Shows how a cave run ended, from two sources: the rewards and the booster mark come from the
 * CaveResult that the panel is opened with, the distances and the time from the run that is still
 * the current battle. The distance ranks are set in Init, but each row plays only when its
 * animation event calls PlayRow. The close button and Android's back button both load the stage
 * scene.
 */
#include "screens/cave/result/CaveResultPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Label.h"
#include "engine/widgets/ScrollView.h"
#include "model/caves/Caves.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "modes/cave/CaveScreen.h"
#include "screens/ranks/DamageRankContainer.h"
#include "screens/rewards/RewardInfoItem.h"
#include "screens/rewards/RewardTotals.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(CaveResultPanel) {
    FIELD(distanceRankContainer, scrollView, itemTable, objEmpty, scrollObj, objBestScore, buttonClose, useBooster,
          labelDistance, labelBestDistance, labelTime);
    METHOD(OnAnimEventDamageMeter1, OnAnimEventDamageMeter2, OnAnimEventDamageMeter3, OnAnimEventDamageMeter4);
    CLICK(buttonClose, OnClickedClose);
}

void CaveResultPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto result = data.Get<App::Game::CaveResult>(0);
    useBooster->SetActive(result.hasUsedStoneBonus);
    ShowRewards(result.rewards);

    const auto run = Global::Manager::Battle().Now().As<App::Game::Cave>();
    // Without a cave run the rewards are still shown, while distances, time and record are not
    // filled in.
    if (!run) return;
    OrderedMap<int, BigInteger> ways;
    for (const auto& [idx, distance] : run->GetDistanceMap()) ways.Add(idx, FloorToInt(distance));
    distanceRankContainer->SetData(App::Enum::GAME_MODE::CAVE, ways);
    ShowRun(run->CData()->distance, run->CData()->playTime);
}

// The old record still stands beside a new one.
void CaveResultPanel::ShowRun(float distance, int playTime) {
    const auto& record = Global::Data::User().CaveRecord();
    const float best = record ? record->distanceRecord : 0;
    // Rounded down, so 99.9 metres reads as 99 M; the ranks and the noted record use the same
    // whole metres.
    labelDistance->SetText(Text::Format("{0:n0} M", FloorToInt(distance)));
    labelTime->SetText(Text::Format("{0:n0} S", playTime));
    labelBestDistance->SetText(best > 0 ? Text::Format(Util::UIText("UI_Cave_Distance_02"), Text::Of(best, "n0"))
                                        : Util::UIText("UI_CAVE_FIRST_RECORD"));
    // Comes after the old record has been read; the other way round, labelBestDistance could
    // already show the new one.
    objBestScore->SetActive(App::Data::NoteCaveRun(FloorToInt(distance), playTime));
}

void CaveResultPanel::ShowRewards(const App::Net::RewardList& rewards) {
    const App::Net::RewardList shown = RewardTotals::InOrder(RewardTotals::Sum(rewards));
    objEmpty->SetActive(shown.empty());
    scrollObj->SetActive(!shown.empty());
    RewardInfoItem::ShowAll(shown, itemTable, *scrollView);
}

void CaveResultPanel::PlayRow(int place) {
    distanceRankContainer->PlayAnimation(place);
}

void CaveResultPanel::OnClickedClose() {
    Global::UI::Panel().LoadStageScene(false);
}

bool CaveResultPanel::ActionAndroidBackButton() {
    OnClickedClose();
    return true;
}
