#pragma once

#include <optional>
#include <vector>

#include "battle/kinds/KindLinks.h"
#include "modes/stage/BeginReport.h"
#include "modes/stage/StageFormulas.h"
#include "modes/stage/StageReach.h"
#include "modes/stage/StageRules.h"
#include "net/connection/Ask.h"

namespace TBL::Data {
struct CLevelDesign;
struct CStillImage;
}  // namespace TBL::Data

namespace App::Data {
class PC;
}

namespace App::Game {

// The endless road of the story map and the planets (docs/stages.md): a clear loads the next stage, a loss the one
// before. Each heading names the file of its bodies.
class StageMode : public StageFormulas, public Unit::StageBeginSender {
public:
    // The `forReborn` of a begin report.
    static constexpr int BY_LOAD = 0, BEFORE_REQUEST = 1, AFTER_RETURN = 100;

    // Loading: StageMode.cpp.

    // With `anim` the party drops in its house, and the battle waits for that.
    void Load(int no, bool anim);
    // Clears the field, and loads that stage a moment later.
    void LoadForce(int stageNo, bool bOffMove) override;
    void RunAway() override;
    void OnPcSkill(const Ref<Unit::GameUnit>& sender, const Arg& argv) override;
    // The highest stage that the party reaches while the player is away.
    int MaxEnableLv();
    // The scene ends: settles gold and rewards, and empties the field for good.
    void Leave();

    // Units: StageModeUnits.cpp.

    void InitHelper() override;
    void PCLevelUpEvent(int charIdx, int level, int type) override;

    // The begin report: StageModeBegin.cpp.

    void SendBegin(int forReborn, Action onSuccess, Handler<const std::string&> onRefused = nullptr) override;
    // Before the game is closed or put away: a party that was changed would else travel with the next stage.
    void ReportParty();

    // The end of a stage, and gold: StageModeEnd.cpp.

    Ref<Net::AssetApplyGold::Req> SyncForGolds(bool bForce) override;
    void ReportGold() override;

    // Pictures and dialogues: StageModeStory.cpp.

    // A touch; it closes a picture that allows it.
    void StopStillImage();
    // Whether this device has shown the story's first picture.
    static bool GetStillImageView();
    static void SaveStillImageView(int isAlreadyView);

    // Rage: StageModeRage.cpp.

    using GameMode::BeginRageMode;
    bool BeginRageMode() override;

    // Returns: StageModeReturn.cpp.

    using GameMode::RebornReward;
    BigInteger RebornReward(int stage, bool isDoubleReward) override;
    BigInteger RebornBaseReward(int stage) override;

    bool HasBoss() const { return hasBoss; }

    Ref<Node> StillImage;  // the scene's holder for pictures

protected:
    using StillImageList = std::vector<TBL::Data::CStillImage>;

    explicit StageMode(const StageRules& rules);

    void NextTick() override;
    void OnUnitDead(Unit::GameUnit& unit) override;
    bool BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const override;
    void OnBattleEnd(bool pcWin) override;
    void CheckLoadStage() override;
    int GetRageCount() override;
    float GetRageGuage() override;

    // Shows the first of pImageList; the state is `next` once it has closed.
    void ShowImage(Enum::STAGE_STATE next);

    const StillImageList* pImageList = nullptr;   // of Table::GenData(); waiting or showing
    const StillImageList* missedImage = nullptr;  // came under an open window
    bool hasBoss = false;
    bool isSendBegin = false;  // something has changed since the last begin that was sent

private:
    bool IsRunning() const;
    int MapId() const;
    void BuildField(bool anim);
    void StopStage();

    void InitNPC();
    TBL::Data::CLevelDesign LineUp() const;
    void InitPC();
    void InitBattlePet();
    void InitStandBy();
    void CallStandBy(const Ref<Net::Character>& record);

    void ReportBegin();
    bool IsNamedStage() const;
    void ShowMimic();
    void CloseMimic(bool instantly);
    void OnBeginRecv(const Net::ScenarioBegin::Ack& ack, const BeginReport::Req& req, int forReborn);
    void OnBeginFailed(const std::string& result, const BeginReport::Req& req);
    bool TakeOffReward(const Ref<Net::CheckOffRewardAck>& offs, int forReborn);
    static void WaitForShowOffReward();

    bool WaitsForStory() const;
    bool IsImageDue();
    void GoOnAt(int no);
    void FinishWon();
    void FinishLost();
    void ReportEnd(bool pcWin);
    void OnEndRecv(const Net::ScenarioEnd::Ack& ack);
    bool IsRewardUnclaimed(const Net::ScenarioEnd::Req& req) const;
    void ApplyClearRewards();

    TBL::Data::CMapReward RewardRow(int no) const;
    void CheckRandDialogue();
    void CheckImageExpire();
    void CloseImage();

    void CheckRageMode();

    double RebornFormula(int stage) const;
    void AutoReturnReservation(int stage);

    const StageRules& rules;
    BeginReport beginReport;
    Net::Gate reporting;  // closed while it waits for its answer
    StageReach reach;
    std::optional<Net::RewardList> clearRewards;  // held back until the stage is over

    bool hasLeft = false;
    double unreadSince = 0;    // when a planned return began to wait for a window
    bool isMimic = false;      // the box of guild candy shows
    int passiveLevelDown = 0;  // levels taken off this stage's monsters
    int gainStone = 0;         // found by stand-by skills, and in no report yet
    float playTime = 0;        // since the last load
    float startPosition = -10;
    int64_t prevSyncTime = 0;

    float imageTime = 0;
    Enum::STAGE_STATE nextSt = Enum::STAGE_STATE::IDLE;
};

}  // namespace App::Game
