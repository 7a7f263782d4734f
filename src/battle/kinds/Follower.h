#pragma once

#include "battle/units/GameUnit.h"

namespace App::Unit {

// The helper, the pet and the battle pets come along without fighting. Each trots up to the rearmost character,
// drops back and comes again; when no character is left it flees, and two seconds later the stage is lost.
class Follower : public GameUnit {
public:
    using GameUnit::Init;
    using GameUnit::Spawn;

    // Sets it up, and puts it at its place.
    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    void Spawn() override;
    int CritValue() override { return critRandom->Next(); }

    // The rearmost character who lives and fights; else none.
    Ref<GameUnit> FindNext() const;

protected:
    enum class MoveStep { NONE, FORWARD, BACK };

    Routine GetNext() override;
    // One frame: the jump, or else Act.
    virtual void Follow();
    // True while the party jumps.
    bool RideJump();
    void ActOnState();

    // When it dances in place of dropping back, and what it does then.
    virtual bool WantsToDance() const { return false; }
    virtual void Dance() {}

    // What it does in IDLE once it has somebody to follow.
    virtual void SetOut();
    virtual float PlaceBehind(const GameUnit& leader) const { return leader.Position().x; }
    virtual void FaceLeader(const GameUnit& leader) { LookAt(leader.Position()); }
    virtual float DrawStepBack() const;
    void TurnBack();

    // Shows the animation in a loop; an empty name keeps the one that plays. Answers the length.
    float LoopAs(Enum::UNIT_ANI ani, const std::string& name);
    // The way that it covers in this frame at that speed.
    float Stride(float speed) const;

    float nextMove = 0;  // seconds until it moves again
    MoveStep moveStep = MoveStep::NONE;

private:
    void Idle();
    void Walk();
    // Whether its wait is over and the way so long that it would not only twitch.
    bool RunsOn(float way, float near, float shortest);
    void StepForward();
    void StepBack();
    void RunAwayStep();

    float moveX = 0;    // where it drops back to
    float runTime = 0;  // seconds until its flight loses the stage
};

}  // namespace App::Unit
