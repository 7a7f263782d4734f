#pragma once

#include "battle/kinds/Follower.h"

namespace App::Unit {

// One of the three battle pets: it keeps its place in line, dances beside the helper and looks like the parts it wears.
class BattlePet : public Follower {
public:
    using Follower::Init;
    using Follower::Spawn;

    BattlePet();

    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    // For the next stage.
    void Reset();
    void Spawn() override;
    // Dresses it anew, after a change of its part weapons.
    void Skin();
    int CritValue() override { return 0; }

    int PrimaryIndex = 0;  // its place in line, from 1

protected:
    bool WantsToDance() const override;
    void Dance() override;
    void SetOut() override;
    float PlaceBehind(const GameUnit& leader) const override;
    void FaceLeader(const GameUnit& /*leader*/) override { LookAt(LOOK_RIGHT); }
    float DrawStepBack() const override;

private:
    void RunToDancePlace(float goblinX);
};

}  // namespace App::Unit
