/*
 * Tests how a raid's rage charges are gained, withheld and spent. The count moves on when it is
 * read, so the tests run the loop in half-second steps and read after each one. The fixture swaps
 * its raid in for the plain field before the battle begins.
 */
#include "core/settings/CInfo.h"
#include "net/records/Rage.h"
#include "tests/battle/mode/ModeTest.h"

namespace {
using App::Enum::GAME_MODE;

struct RagingField : OpenField {
    RagingField() : OpenField(GAME_MODE::RAID) {}
    void OnRageGained() override { ++gained; }
    using GameMode::InitRage, GameMode::rage;

    int gained = 0;
};

// A raid has one charge at the start, three at most, and another after twenty seconds.
class RageTest : public ModeTest {
protected:
    RageTest() {
        // Begin and Hero work through field, so this must come before them.
        field = raid;
        Begin({1001}, {{WALKER}});
        raid->Pause();  // nobody wins meanwhile
        raid->InitRage();
    }

    // Reads the charges all the while, as a screen does that shows them.
    int After(int seconds) {
        for (int i = 0; i < seconds * 2; ++i) Loop::Run(0.5), Watch();
        return Watch();
    }
    int Watch() { return raid->RageCount(); }

    const Ref<RagingField> raid = Open<RagingField>();
};

TEST_F(RageTest, ChargesComeBackWhileTheFightLasts) {
    EXPECT_EQ(After(19), 1);
    // After 19 of 20 seconds the gauge should be about 95, which lies within 90 plus or minus 5.
    EXPECT_NEAR(raid->RageGuage(), 90, 5);
    EXPECT_EQ(After(2), 2);
    EXPECT_EQ(raid->gained, 1);

    raid->SetState(STAGE_STATE::IDLE);
    EXPECT_EQ(After(30), 2);
    raid->SetState(STAGE_STATE::BATTLE);
    Loop::Run(15);
    EXPECT_EQ(Watch(), 2) << "nobody looked for longer than ten seconds";
    Global::Info().OffPauseTime = 1;
    EXPECT_EQ(After(30), 2);
    Global::Info().OffPauseTime = 0;

    raid->SetTimeScale(2);
    // At double speed 11 seconds count as 22, enough for the third charge.
    EXPECT_EQ(After(11), 3);
    EXPECT_EQ(After(30), 3);
    EXPECT_EQ(raid->RageGuage(), 0);
}

TEST_F(RageTest, WhoTurnsTheClockGetsNoMoreCharges) {
    raid->rage->time = 40'000;
    EXPECT_EQ(After(1), 1);
    EXPECT_EQ(After(20), 1);
    // Over these 21 seconds the stored time has to rise by at least 20'000, while no charge is
    // added.
    EXPECT_GE(raid->rage->time, 60'000);
}

TEST_F(RageTest, ACharacterSpendsOneUnlessItRagesAlready) {
    EXPECT_TRUE(raid->BeginRageMode(*Hero()));
    EXPECT_EQ(Watch(), 0);
    // With a charge at hand, the refusal can only come from the hero's running rage.
    raid->rage->count = 1;
    EXPECT_FALSE(raid->BeginRageMode(*Hero()));
    EXPECT_EQ(Watch(), 1);
}

}  // namespace
