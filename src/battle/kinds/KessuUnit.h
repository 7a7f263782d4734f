#pragma once

#include "battle/kinds/PC.h"

namespace App::Unit {

// A character that opens a fight against the n-th nearest enemy, and whose fifth skill runs through the enemy's line
// before it strikes. No character of the present tables is one.
class KessuUnit : public PC {
public:
    enum class FindTargetState { FIND, NOTFIND };

    KessuUnit();

    using PC::Init;
    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    void Reset(Ref<Game::GameMode> mode) override;
    void FindTarget(bool bOnly) override;

protected:
    void UseSkill() override;
    void SkillING() override;
    void OnAttackEndEvent() override;

private:
    void FindFirstTarget();
    void FindNthTarget();
    bool IsSkill(int seqNo) const { return pSkill && pSkill->Idx() == seqNo; }

    bool isFirst = true;
    FindTargetState findState = FindTargetState::FIND;  // NOTFIND while it holds on to its target
    int findTargetOrder;
};

}  // namespace App::Unit
