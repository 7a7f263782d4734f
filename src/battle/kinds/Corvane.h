#pragma once

#include "battle/kinds/GaugeCharacter.h"

namespace App::Data {
class PC;
}
namespace App::Net {
struct JumpReward;
}

namespace App::Unit {

// Character 1004. Its fourth skill fills a gauge; when that is full, it asks the server for a jump over several stages
// and carries the party there. The mode's PcSkill event tells of the gauge, and of the jump with a Net::JumpReward.
class Corvane : public GaugeCharacter {
public:
    static constexpr int teleport_sequence_number = 4;

    void Reset(Ref<Game::GameMode> mode) override;
    void Free() override;
    void FindTarget(bool bOnly) override;
    float SetAni(Enum::UNIT_ANI ani, int seq = 0) override;

    int StageNoBeforeWarp() const { return stageNoBeforeWarp; }

    Action reservedMethod;  // runs once, when the unit's routine is next made

protected:
    Routine GetNext() override;
    float UseStandBySkill() override;
    void onAniEndEvent(const TrackEntry& track) override;

private:
    bool CanCharge();
    void Charge();
    float Capacity() const;
    int JumpLength(int roll) const;
    void Jump(int stages);
    void AskForJump(int stages);
    void OnJumpTaken(App::Data::PC& character, const Ref<Net::JumpReward>& rewards);
    void ForgetJump();

    int stageNoBeforeWarp = 0;
    Ref<Net::JumpReward> jumpReward;
    Lease<Node> effect;
    bool isJump = false;    // from the decision to the end of its animation
    bool isAsking = false;  // until the server has answered for the last jump
    int nowIdx = 0;         // the skill for which a target was last sought
};

}  // namespace App::Unit
