/*
 * Stands in for the running battle: calls that would act on it are written down as texts in the
 * order they arrive, and questions are answered from public fields that a test may set. Only
 * LoadForce changes an answer as well, since StageNo gives the loaded stage from then on.
 */
#pragma once
#include <string>
#include <vector>

#include "core/links/RunningBattle.h"
#include "engine/base/Text.h"

// A battle that notes what it is told: auto& battle = Core::RunningBattle::Use<RecordedBattle>();
struct RecordedBattle : Core::RunningBattle {
    App::Enum::GAME_MODE Mode() const override { return mode; }
    int StageNo() const override { return stageNo; }
    void Pause(Core::Pauser by) override { calls.push_back(Text::Format("Pause {0}", by)); }
    void Resume(Core::Pauser by) override { calls.push_back(Text::Format("Resume {0}", by)); }
    void LoadForce(int stage, bool bOffMove) override {
        stageNo = stage;
        calls.push_back(Text::Format("LoadForce {0} {1}", stage, bOffMove));
    }
    // Leaves no entry in `calls` and does not change the field: with a reward of 50 it answers 50,
    // or 100 when doubled.
    BigInteger RebornReward(bool isDouble) override { return isDouble ? reward * 2 : reward; }
    BigInteger RebornBaseReward(int) override { return baseReward; }
    void OnRecvMapGameReturn() override { calls.push_back("OnRecvMapGameReturn"); }
    void OnOffReward() override { calls.push_back("OnOffReward"); }
    void OnSystemPopup(int type, int param) override {
        calls.push_back(Text::Format("OnSystemPopup {0} {1}", type, param));
    }

    App::Enum::GAME_MODE mode = App::Enum::GAME_MODE::SCENARIO;
    int stageNo = 1;
    BigInteger reward;
    BigInteger baseReward;
    // One text for each noted call, its name followed by any arguments, such as "OnSystemPopup 2
    // 5".
    std::vector<std::string> calls;
};
