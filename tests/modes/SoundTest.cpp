#include "engine/audio/Audio.h"
#include "tests/support/StageTest.h"

namespace {

using StageSounds = StageTest;

TEST_F(StageSounds, AFightWithRageIsHeardOnlyWhileEffectSoundsAreOn) {
    Start();
    for (const bool on : {false, true}) {
        user.Option()->SetEffectMusic(on);
        const size_t before = Audio::Record().size();
        ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
        mode->BeginRageMode();
        Loop::Run(5);
        Win();
        EXPECT_EQ(Audio::Record().size() > before, on);
    }
}

TEST_F(StageSounds, AFallingMonsterBursts) {
    Start();
    Win();
    const auto bursts = [](const Audio::Played& played) { return played.clip.starts_with("monster_pop"); };
    EXPECT_TRUE(std::ranges::any_of(Audio::Record(), bursts));
}

}  // namespace
