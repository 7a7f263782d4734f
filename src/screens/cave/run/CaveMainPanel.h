/*
 * Declares the screen shown during a cave run, which is both a panel and a CaveScreen. The
 * overrides take in what happens in the run, such as distance, revivals, forks, buffs and the
 * ready and lose effects, while the private Show methods and click handlers draw the state and
 * pass on what the player does. The Node, Sprite and Label references are widgets, and the fields
 * after them hold the run's own data.
 */
#pragma once

#include "modes/cave/CaveScreen.h"
#include "screens/cave/run/CaveCountdown.h"
#include "ui/panels/base/BasePanel.h"

class PCCaveItem;
class Sprite;
class UIBuffSet;
namespace App::Game {
class Cave;
}

// The run through a cave: how far, how fast, who still stands and what lies ahead. At a fork the player chooses the
// way.
class CaveMainPanel : public BasePanel, public App::Game::CaveScreen {
    COMPONENT(CaveMainPanel, BasePanel)

    struct ForkItem {
        RECORD(ForkItem)
        Ref<Node> pref, button;
        Ref<Label> label;
        Ref<Sprite> sprite;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;

    void ReviveInit(const std::vector<int>& revived) override;
    // Hands on to ShowCoins with `allArrive` false.
    void SetLuckyCoinBuff() override { ShowCoins(false); }
    void DisplayBoxCount(int count, bool doAnim) override;
    void InitMiniMap(const std::vector<int>& rewardDistList, float distance) override;
    void UpdateMiniMap(float distance) override;
    void ShowFork(TBL::Data::CCaveForked fork) override;
    void BeginReadyEffect() override;
    void BeginLoseEffect(std::function<void()> onComplete) override;
    // Switches the warning node on or off and nothing else; the node is used without a null check,
    // so it must be bound before the first call.
    void SetBloodScreen(bool isPlay) override { warnningPanel->SetActive(isPlay); }

private:
    // Static, with a Lease in place of `this`: a lease can be tested after a wait, so the routine
    // can tell whether the panel is still there.
    static Routine CorCave(Lease<CaveMainPanel> self);
    void ShowRun();
    void ShowDistance();
    void ShowDash();
    void SetRageInfo(int count, float gauge);
    void ShowBuffs();
    void ShowCoins(bool allArrive);
    Ref<UIBuffSet> BuffIcon(size_t number) const;

    void OnClickedPause();
    void OnClickedResume();
    void OnClickedReward();
    void OnClickedDash();
    void OnClickedFork(int branch);
    void CloseFork();

    Ref<Node> charGrid01, buttonReturn, buttonDash, minimapHolderGO, forkGrp, goDashGaugeFull;
    Ref<Node> objReadyEffect, objLoseEffect, warnningPanel, boxCollectReward, psCollectReward;
    std::vector<Ref<Node>> buffSetContaniers, backRage;
    std::vector<Ref<Sprite>> frontRage;
    std::vector<ForkItem> forkItems;
    Ref<Sprite> playerAccountIcon, spriteDashGauge1, spriteDashGauge2;
    Ref<Label> labelTeamLevel, labelTimer, labelRemainMonsterCount, labelCollectedRewardCount, labelDistanceNext,
        labelDistanceTotal, labelSpeed, labelPoison, labelLuckyCoinBuffCount, labelForkCountdown;

    Ref<App::Game::Cave> caveMgr;
    std::vector<Ref<PCCaveItem>> charItems;
    std::vector<int> mmpDistList;
    std::vector<Ref<Node>> mmpItems;
    CaveCountdown countdown;
};
