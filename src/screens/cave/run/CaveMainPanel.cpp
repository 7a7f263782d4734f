/*
 * Draws the display over a cave run and passes the player's taps on to the run in caveMgr. Init
 * sets up party, buffs and labels, then starts a routine that calls ShowRun about ten times a
 * second for the values that change all the time. Box count, minimap, revivals and forks are not
 * part of that routine and change only when their own methods are called. A fork waits for a tap
 * or for the end of its count, and the pause question is not opened meanwhile.
 */
#include "screens/cave/run/CaveMainPanel.h"

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/motion/effect/Effect.h"
#include "engine/motion/tween/Tweens.h"
#include "engine/widgets/Button.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "screens/cave/run/PCCaveItem.h"
#include "screens/main/icons/UIBuffSet.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"
#include "ui/widgets/Rows.h"

DESCRIBE_RECORD(CaveMainPanel::ForkItem) {
    FIELD(pref, button, label, sprite);
}

DESCRIBE(CaveMainPanel) {
    FIELD(charGrid01, buttonReturn, buttonDash, minimapHolderGO, forkGrp, goDashGaugeFull, objReadyEffect,
          objLoseEffect, warnningPanel, boxCollectReward, psCollectReward, buffSetContaniers, backRage, frontRage,
          forkItems, playerAccountIcon, spriteDashGauge1, spriteDashGauge2);
    FIELD(labelTeamLevel, labelTimer, labelRemainMonsterCount, labelCollectedRewardCount, labelDistanceNext,
          labelDistanceTotal, labelSpeed, labelPoison, labelLuckyCoinBuffCount, labelForkCountdown);
    CLICK(buttonReturn, OnClickedPause);
    CLICK(buttonDash, OnClickedDash);
}

namespace {

using Global::Data::User;

constexpr char HUD_ROUTINE[] = "corCaveMainPanel";
constexpr float UPDATE_SECONDS = 0.1f;
constexpr Color AT_THE_LIMIT{0.82f, 0.21f, 0.21f, 1};

}  // namespace

void CaveMainPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    caveMgr = Global::Manager::Battle().Now().As<App::Game::Cave>();
    // The methods below read caveMgr without a check, so a battle that is not a cave has to stop
    // here.
    if (!caveMgr) throw GameError("The cave's screen needs its run");

    for (const Ref<Node>& part : {objReadyEffect, objLoseEffect, warnningPanel}) part->SetActive(false);
    CloseFork();
    playerAccountIcon->SetSpriteName(User().CurrentSealIcon());
    labelTeamLevel->SetText(std::to_string(User().PartyLv()));
    charItems.clear();
    // One item for each cell, in the order of the cells, so that ReviveInit can pair items and
    // party members by index.
    for (const Ref<Node>& cell : charGrid01->Children())
        charItems.push_back(Rows<PCCaveItem>(cell->ChildAt(0), Template::Find("UI/Cave/PCCaveItem"), 1).front());
    ReviveInit({});
    ShowBuffs();
    ShowRun();
    // Started under a fixed name, so that another Init replaces the routine instead of adding a
    // second one.
    Global::UI::Panel().CoroutineManager().Replace(HUD_ROUTINE, CorCave(this));
}

Routine CaveMainPanel::CorCave(Lease<CaveMainPanel> self) {
    // The routine is handed to the manager and not started on the panel, so the lease is what ends
    // it once the panel is gone.
    while (self) {
        Guard("CaveMainPanel", [&] { self->ShowRun(); });
        co_await Wait::Seconds(UPDATE_SECONDS);
    }
}

void CaveMainPanel::ShowRun() {
    SetRageInfo(caveMgr->RageCount(), caveMgr->RageGuage());
    labelTimer->SetText(Util::ConvertSecToTimeString(ToInt(caveMgr->TotalTimeTaken()), Util::MINUTES_SECONDS));
    ShowDistance();
    labelRemainMonsterCount->SetText(std::to_string(caveMgr->GetEnemyCount()));
    ShowDash();
    labelSpeed->SetText(Text::Format("{0:n1} m/s", caveMgr->MoveToPosSpdDisplay()));
    labelSpeed->tint = caveMgr->IsMaxSpd() ? AT_THE_LIMIT : Color::White();
    // A share, so 0.125 reads as 12.50%.
    labelPoison->SetText(Text::Format("{0:n2}%", caveMgr->PoisonNet() * 100));
    for (const Ref<PCCaveItem>& item : charItems) item->ShowHealth();
}

void CaveMainPanel::ShowDistance() {
    constexpr int STEP = App::Data::CaveEventManager::SLOT_METRES;
    const int metres = FloorToInt(caveMgr->TotalDistanceTraveled());
    labelDistanceTotal->SetText(Text::Format("{0}M", metres));
    // With slots of ten metres, 37 gives 3. On the border itself, at 40, it gives a full 10 and
    // never 0.
    labelDistanceNext->SetText(Text::Format("{0}M", STEP - metres % STEP));
}

void CaveMainPanel::ShowDash() {
    const float share = caveMgr->DashGauge() / Table::Const("Cave_DashGuage_Max");
    for (const Ref<Sprite>& gauge : {spriteDashGauge1, spriteDashGauge2}) gauge->SetFill(share);
    goDashGaugeFull->SetActive(caveMgr->CanStartDash());
}

void CaveMainPanel::SetRageInfo(int count, float gauge) {
    // The table may allow more points than the layout has sprites; the smaller number keeps the
    // loop inside frontRage. backRage needs at least as many entries.
    const int most = std::min(Table::ConstInt("Cave_RageGuage_Max"), static_cast<int>(frontRage.size()));
    for (int i = 0; i < most; ++i) {
        backRage[i]->SetActive(i < count);
        // Points already gained are full, the next one shows the gauge in per cent and the rest
        // are empty: a count of 2 with a gauge of 40 gives 1, 1, 0.4, 0.
        frontRage[i]->SetFill(i < count ? 1 : i == count ? gauge / 100 : 0);
    }
}

void CaveMainPanel::ReviveInit(const std::vector<int>& revived) {
    const auto& members = caveMgr->CData()->pcList;
    for (size_t i = 0; i < charItems.size(); ++i) {
        PCCaveItem& item = *charItems[i];
        // Items beyond the party are hidden: with six items and four members, the last two.
        item.GetNode()->SetActive(i < members.size());
        if (i >= members.size()) continue;
        const int idx = members[i]->idx;
        item.Init(idx);
        item.GetNode()->SetName(std::to_string(idx));
        if (std::ranges::find(revived, idx) != revived.end()) item.SetRevive();
    }
}

// The game's speed stands first, then what was bought for the run, then the coins. What finds no place of its own takes
// the last one.
Ref<UIBuffSet> CaveMainPanel::BuffIcon(size_t number) const {
    // With five places, number 7 becomes 4. There must be at least one place, since size() - 1
    // wraps round at zero.
    const Ref<Node>& place = buffSetContaniers[std::min(number, buffSetContaniers.size() - 1)];
    return Rows<UIBuffSet>(place, Template::Find("UI/Common/BuffSet"), 1).front();
}

void CaveMainPanel::ShowBuffs() {
    // Empties every place first, or icons of an earlier draw would stay where fewer are needed
    // now.
    for (const Ref<Node>& place : buffSetContaniers) ShowRows(place, {});
    BuffIcon(0)->SetData(UIBuffSet::BuffType::GameSpeed, Global::UI::Data().GameSpeed().GetSpeed());
    int order = 0;
    for (const int booster : User().CaveInfo->booster) {
        // The 1 leaves place 0 to the game's speed.
        BuffIcon(order + 1)->SetBoosterData(order, booster, 0, true);
        ++order;
    }
    ShowCoins(true);
}

void CaveMainPanel::ShowCoins(bool allArrive) {
    const App::Game::Cave::Buffs& coins = caveMgr->BuffDataList();
    // Coins go on counting where the boosters end: with two boosters the first coin has order 2
    // and stands at place 3.
    int order = static_cast<int>(User().CaveInfo->booster.size());
    for (const auto& coin : coins) {
        // Without allArrive the last flag is true for the newest coin only. An empty list never
        // gets as far as back().
        BuffIcon(order + 1)->SetBoosterData(order, coin->buffId, coin->pcIndex, allArrive || coin == coins.back());
        ++order;
    }
    labelLuckyCoinBuffCount->SetText(Text::Format("{0}/{1}", coins.size(), caveMgr->MostCoinBuffs()));
}

void CaveMainPanel::DisplayBoxCount(int count, bool doAnim) {
    labelCollectedRewardCount->SetText(std::to_string(count));
    if (!doAnim) return;
    Tweens::PunchScale(boxCollectReward, Vec3::One() * 0.8f, 0.5f, 5, 0.3f);
    psCollectReward->SetActive(true);
    Effect::PlayAll(psCollectReward);
}

void CaveMainPanel::InitMiniMap(const std::vector<int>& rewardDistList, float distance) {
    mmpDistList = rewardDistList;
    // One marker for each distance in the same order, as UpdateMiniMap pairs them by index.
    mmpItems = ShowRows(minimapHolderGO, Template::Find("UI/Cave/CaveMinimapMarker"), mmpDistList.size());
    UpdateMiniMap(distance);
}

// The next ten metres fill most of the strip; the rest of the cave shares its end.
void CaveMainPanel::UpdateMiniMap(float distance) {
    // The run's distance goes on growing while the markers stand within one cave, so only the
    // remainder counts: if METRES were 100, 230 would become 30.
    const float here = std::fmod(distance, static_cast<float>(App::Data::CaveEventManager::METRES));
    for (size_t i = 0; i < mmpItems.size(); ++i) {
        const float ahead = static_cast<float>(mmpDistList[i]) - here;
        // What the party has passed is hidden; a marker exactly at its feet still shows.
        mmpItems[i]->SetActive(ahead >= 0);
        // Up to ten metres ahead each metre takes 20 units, beyond that a third of one: 5 metres
        // lie at 100, 10 at 200 and 40 at 210. Both formulas give 200 at ten metres, so a marker
        // does not jump there.
        mmpItems[i]->SetLocalPosition({ahead <= 10 ? 20 * ahead : 200 + (ahead - 10) / 3, 0, 0});
    }
}

void CaveMainPanel::ShowFork(TBL::Data::CCaveForked fork) {
    forkGrp->SetActive(true);
    for (size_t i = 0; i < forkItems.size(); ++i) {
        // The same number picks the sign in the layout, the event in the table and the branch that
        // the run is told.
        const int branch = static_cast<int>(i);
        const auto event = Table::Reader().CaveEvent.Find(fork.CaveEventID(branch));
        const ForkItem& item = forkItems[i];
        // A branch without an event has no sign, and its button is left as it is.
        item.pref->SetActive(static_cast<bool>(event));
        if (!event) continue;
        item.label->SetText(Util::UIText(event.Description()));
        item.sprite->SetSpriteName(event.SignIcon());
        item.button->Get<Button>()->onClick.Set([this, branch] { OnClickedFork(branch); });
    }
    countdown.Start(*this, labelForkCountdown, [this] {
        CloseFork();
        caveMgr->AutoChooseFork();
    });
}

void CaveMainPanel::OnClickedFork(int branch) {
    // Stops the count before the run hears of the choice; otherwise it could choose once more for
    // the same fork.
    CloseFork();
    caveMgr->OnForkClicked(branch);
}

void CaveMainPanel::CloseFork() {
    countdown.Stop();
    forkGrp->SetActive(false);
}

void CaveMainPanel::OnClickedDash() {
    caveMgr->TryStartDash();
}

bool CaveMainPanel::ActionAndroidBackButton() {
    OnClickedPause();
    return true;
}

// A popup that is still closing would give the run back under the next one.
void CaveMainPanel::OnClickedPause() {
    const App::UI::Panel& panels = Global::UI::Panel();
    const bool isBusy = panels.IsOpen(UI_PANEL::CONFRIM_PANEL) || panels.IsOpen(UI_PANEL::CAVE_GOODS_PANEL);
    if (caveMgr->IsCaveEnded() || isBusy || forkGrp->IsActive()) return;

    // Used for both no and close, since either way of leaving the question has to undo the pause
    // set below.
    const Action resume = On(this, &Self::OnClickedResume);
    caveMgr->SetGamePause();
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{.title = "UI_CAVE_POPUP_EXIT_TITLE",
                                                           .text = "UI_CAVE_POPUP_EXIT_DESC",
                                                           .yes = On(this, &Self::OnClickedReward),
                                                           .no = resume,
                                                           .close = resume});
}

void CaveMainPanel::OnClickedResume() {
    caveMgr->SetGameResume();
}

void CaveMainPanel::OnClickedReward() {
    caveMgr->TakeRewards();
}

void CaveMainPanel::BeginReadyEffect() {
    objReadyEffect->SetActive(true);
    objReadyEffect->Get<Animator>()->Restart("UI_minedefense_321start");
}

void CaveMainPanel::BeginLoseEffect(std::function<void()> onComplete) {
    constexpr char CLIP[] = "UI_cave_waveclear";
    objLoseEffect->SetActive(true);
    const Ref<Animator> animator = objLoseEffect->Get<Animator>();
    animator->Restart(CLIP);
    // Waits for the clip's own length, so the call still comes at its end when the clip is made
    // longer or shorter.
    Tweens::Later(this, animator->Length(CLIP), Action(this, std::move(onComplete)));
}
