#pragma once

#include "battle/kinds/GaugeCharacter.h"

namespace App::Unit {

// Character 1008. Fallen monsters fill its soul gauge; when that is full it opens a fight with its special skill.
class Shaman : public GaugeCharacter {
public:
    static constexpr int SPECIAL_SKILL_SEQUENCE = 3;
    static constexpr int fxSoulGainIdx = 803;

    void Reset(Ref<Game::GameMode> mode) override;
    void Free() override;
    void FindTarget(bool bOnly) override;

    using GameUnit::IsStandBy;
    bool IsSpecialCurrentSkill() const;
    bool IsCanUseSpecialSkill();

    // Rolls whether a kill gives soul.
    bool CheckAddSoulRate();
    void AddSoul();

    void UpdateMainPanel();
    void PlaySoulGainFx();

protected:
    Routine GetNext() override;
    float UseStandBySkill() override;
    void PlaySpecialSkillMoveAnimation(const std::string& eventName) override;

private:
    bool TakeUpSpecialSkill();
    void AimSpecialSkill();

    TweenHandle skillMove;
    Lease<CActive> specialActive;
    int nowSeq = 0;  // of the special skill, once it was taken up in this stage
};

}  // namespace App::Unit
