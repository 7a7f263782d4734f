#pragma once

#include "battle/mode/GameMode.h"

namespace App::Data {
class PC;
}

namespace App::Game {

// The plainest mode: a field with two sides, no account and no server. Fill `party` and `monsters`, then Load; a won
// stage is followed by the next and a lost one by the one before, with the same line-up. For tests and for watching.
class Field : public GameMode {
public:
    struct Monster {
        int id;
        int level = 1;
        int pos = 1;  // the place in the line-up
    };

    // With another kind it follows that kind's rules as far as GameMode and the units hold them.
    explicit Field(Enum::GAME_MODE kind = Enum::GAME_MODE::NONE);

    // A character that belongs to no account, with all the skills of its grade learned.
    static Ref<Data::PC> NewCharacter(int idx, int level = 1, int grade = 0);

    void Load(int no = 1);

    // A monster for this stage alone.
    Ref<Unit::NPC> AddMonster(const Monster& monster, int seqNo = 0, int sum = 1);

    void LoadForce(int no, bool bOffMove) override;
    void RunAway() override { LoadForce(std::max(stageNo - 1, 1), false); }

    std::vector<Ref<Data::PC>> party;
    std::vector<Monster> monsters;
    int mapID = 0;  // the StageBG row; 0: no scenery

protected:
    void NextTick() override;

private:
    void PlaceMonsters();
    void PlaceParty();
    void Finish(bool cleared, int next);
};

}  // namespace App::Game
