#pragma once

#include <map>

#include "battle/mode/GameMode.h"
#include "core/links/RunningBattle.h"

namespace App::Manager {

// Knows the mode that runs and the last one of each kind, and lets the running one hear what the player changes.
// To the floors below it is the Core::RunningBattle.
class Battle : public Core::RunningBattle {
public:
    Battle();

    // Never none: until the first SetMode it is an empty field.
    const Ref<Game::GameMode>& Now() const { return now; }
    void SetMode(Ref<Game::GameMode> mode);

    // The last mode of that kind, also after its scene has gone; none before the first.
    Ref<Game::GameMode> Last(Enum::GAME_MODE kind) const;
    Ref<Game::GameMode> Scenario() const { return Last(Enum::GAME_MODE::SCENARIO); }
    Ref<Game::GameMode> Planet() const { return Last(Enum::GAME_MODE::PLANET); }

    Enum::GAME_MODE Mode() const override { return now->Mode(); }
    int StageNo() const override { return now->StageNo(); }
    void Pause(Core::Pauser by) override { now->Pause(by); }
    void Resume(Core::Pauser by) override { now->Resume(by); }
    void LoadForce(int stageNo, bool bOffMove) override {
        now->LastStageNo = stageNo;
        now->LoadForce(stageNo, bOffMove);
    }
    BigInteger RebornReward(bool isDouble) override { return now->RebornReward(isDouble); }
    BigInteger RebornBaseReward(int stage) override { return now->RebornBaseReward(stage); }
    void OnRecvMapGameReturn() override { now->OnRecvMapGameReturn(); }
    void OnOffReward() override { now->OnOffReward(); }
    void OnSystemPopup(int type, int param) override {
        now->OnSystemPopup(static_cast<Enum::SYSTEMPOPUP_TYPE>(type), param);
    }

private:
    Ref<Game::GameMode> now;
    std::map<Enum::GAME_MODE, Ref<Game::GameMode>> last;
    EventToken LevelUp, GradeUp, SkillUp, WeaponSwap, AssetEvt;
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::Battle& Battle();
}
