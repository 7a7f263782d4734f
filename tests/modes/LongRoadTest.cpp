/*
 * Plays ten minutes of stages while random taps, rages, party changes, deaths and jumps interfere.
 * In each frame the loop steps the game, checks the party if a stage was just loaded, checks the
 * state and positions, and only then calls Meddle. Because of this order the checks see what the
 * game itself did with the last interference, before the next one comes.
 */
#include "battle/kinds/Helper.h"
#include "engine/base/Dice.h"
#include "tests/support/StageTest.h"

namespace {

// Ten minutes of the road under a restless hand.
class LongRoad : public StageTest {
protected:
    // In each frame; of a hundred seconds there are 6000.
    void Meddle() {
        // One number out of 6000 is drawn for each frame, so a range of ten values strikes about
        // ten times in a hundred seconds. The hero is one of the twelve from 1002 to 1013.
        const int whim = dice.Below(0, 6000), hero = 1002 + dice.Below(0, 12);
        if (whim < 10) {
            mode->BeginRageMode();
        } else if (whim < 30) {
            mode->Helper()->OnClickEvent(false);
        } else if (whim < 33) {
            // A hero in the party is taken out; if that fails, it is added instead.
            if (!user.DelPartyUnit(hero)) user.AddPartyUnit(hero);
        } else if (mode->State() == STAGE_STATE::BATTLE && !mode->IsEnd()) {
            // These need a running fight. Monsters fall for five of the values but heroes for one
            // only, so the road leads onward more often than it is lost.
            if (whim < 38) Kill(UNIT_GROUP::ENEMY);
            if (whim == 38) Kill(UNIT_GROUP::PLAYER);
            if (whim == 39) mode->LoadForce(mode->StageNo() + 1, false);
            if (whim == 40 && !mode->IsJumperDie()) mode->JumpOffReward();
        }
    }

    void ExpectFreshParty() {
        for (const auto& hero : user.PC().Values()) {
            const auto unit = mode->GetUnit(hero->Idx());
            ASSERT_TRUE(unit && !unit->IsDead()) << hero->Idx();
            EXPECT_EQ(unit->NowHP(), unit->MaxHP());
            // Rage lasts over a change of stage, but a unit enters the new one raging only if more
            // than two seconds of it remain.
            EXPECT_EQ(unit->RageMode(), mode->RemainRageTime() > 2);
        }
    }

    Dice dice;
};

TEST_F(LongRoad, NoStageRunsOutOfTimeAndNobodyOutOfThePicture) {
    consts["STAGE_BOX_SPAWN_RATIO"] = 3000;
    consts["STAGE_BOX_SPAWN_DELAY"] = 2;
    consts["RAGEMODE_GAUGE_COOLTIME"] = 20;
    Start(60, 400, [](Practice::Player& player) {
        for (int hero = 1002; hero <= 1013; ++hero) player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, hero);
        for (const auto& [key, hero] : player.account->characters) hero->level.SetValue(120);
        player.account->slots = {HERO, 1003, 1004, 1008};
    });

    size_t begun = 0;
    for (double seconds = 0; seconds < 600 && !HasFailure(); seconds += Loop::FRAME_SECONDS) {
        Loop::Step();
        // The exchange remembers the new number of loads and returns the old one, so the party is
        // examined once for each load and in the very frame it happened.
        if (std::exchange(begun, loads.size()) != loads.size()) ExpectFreshParty();
        // FAIL is accepted only together with IsEnd, that is, when the stage had already been
        // decided.
        EXPECT_TRUE(mode->State() != STAGE_STATE::FAIL || mode->IsEnd()) << "stage " << mode->StageNo();
        for (const auto& unit : mode->UnitsOf(UNIT_GROUP::PLAYER))
            EXPECT_TRUE(mode->State() != STAGE_STATE::BATTLE || unit->Position().x < 45) << unit->Data()->Idx();
        Meddle();
    }
    // The checks would prove little if the road had come to a halt, so more than thirty stages
    // must have been loaded.
    EXPECT_GT(loads.size(), 30u);
}

}  // namespace
