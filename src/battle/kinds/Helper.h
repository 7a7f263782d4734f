#pragma once

#include "battle/kinds/Follower.h"
#include "core/enums/ASSET.h"

class Sound;

namespace App::Net {
struct ReqBase;
}

namespace App::Unit {

// The helper goblin. On the story map and the planets it earns gold by its quest, and now and then finds a bonus box:
// then the stage ends in a dance, in which taps pay gold, diamonds or stones. Elsewhere it only follows the party.
class Helper : public Follower {
public:
    using Follower::Init;

    Helper();

    // Life and quest: Helper.cpp.

    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    // For the next stage.
    void Reset();
    void Free() override;
    float SetAni(Enum::UNIT_ANI ani, int seq = 0) override;

    // One frame of the quest. The mode calls it, without `bEffect`, while the battle is paused.
    void HelperWorking(bool bEffect);
    void SwitchQuest(bool bSwitch) { bStopQuest = bSwitch; }
    // Seconds since the last payment.
    float NowTime() const { return nowTime; }
    static double GetQuestCoolTime();
    static BigInteger GetQuestReward();

    // Bonus box and dance: HelperDance.cpp.

    // At the start of a stage.
    void CheckGainBonus();
    bool GainBonus() const { return bGainBonus; }
    void OnClickEvent(bool isAuto);

    bool GainStone = false;  // set it, and the stone is shown two seconds later

protected:
    Routine GetNext() override;
    void Follow() override;
    void CheckTimer(float tick) override { timers.CheckTimeOut(tick); }
    void SetOut() override;
    bool WantsToDance() const override { return bGainBonus; }
    void Dance() override;
    void AniKeyEvent(const std::string& name) override;

private:
    enum class DanceState { TO_THE_BOX, DANCING, OVER };

    void ResumeQuest(float coolTime);
    void AwaitStone();
    void GainStoneEffect();
    void GainGold(int syncType, const BigInteger& gold);

    void RollBonus();
    void FindPeriodPackage();
    void RollDiamonds(int left);
    void RollStones();

    void MoveToBonus();
    void RunToBox();
    void StartDance();
    void EndDance();
    void WalkBack();
    void KeepBonusMusic();
    void FadeBonusMusic();
    void StopBonusMusic();

    void TapByItself();
    void GainRewards();
    void GainGoldEffect(bool isAuto);
    void GainRewardEffect();
    Lease<Node> ShowAtRoot(int effectIdx);
    void ApplyDanceReward();

    void CreateGoblin(bool isSpecial);
    Ref<TrackEntry> PlayGoblin(std::string_view name);
    void OnGBAniEnd();
    void ReleaseGoblin();
    // The goblin says that there is something to tap.
    void CallForTaps(bool calls);

    std::string aniPrefix;
    float nowTime = 0;
    bool firstTimeWorking = true;
    bool bStopQuest = false;
    bool isWorking = false;
    float stoneWait = 0;

    bool bGainBonus = false;
    DanceState danceState = DanceState::TO_THE_BOX;
    std::optional<float> danceX;  // where the box stands
    float danceToIdle = 0;        // seconds left for the walk back
    BigInteger goldRewards;       // what the taps share
    Enum::ASSET gainType{};       // of the extra reward
    int addedRewards = 0;         // the extra reward that is still to be paid
    int gainRewards = 0;          // and what was paid
    bool bJacpotGain = false;
    bool bPeriodIap = false;                         // a period package taps for the player
    bool bGainStone = false;                         // and adds stones
    int maxCount = 0, touchCount = 0, nowCount = 0;  // taps: allowed, made, paid
    int autoClick = 0;
    float autoClickWait = 0;

    Ref<Sound> speaker;
    Ref<Sound> bgPlay;  // the speaker, while the bonus music plays
    float volume = 0;
    Lease<Node> box, goblin;
};

}  // namespace App::Unit
