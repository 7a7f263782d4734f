/*
 * Checks which sounds a battle makes, mostly by comparing the length of Audio::Record() before and
 * after an event. The stage tests share the flow of Start, then a win or a wait for the BATTLE
 * state. The countdown test installs its own Speaker instead and reads off which voices are still
 * playing.
 */
#include "battle/units/GameUnit.h"
#include "engine/audio/Audio.h"
#include "modes/common/Countdown.h"
#include "tests/support/StageTest.h"

namespace {

// PlaySound is called without an object, so this type exists just to make it public.
struct Fighter : App::Unit::GameUnit {
    using GameUnit::PlaySound;
};

// Keeps the voices that were not stopped.
struct Ear : Speaker {
    // The set stays with the test, since the Ear itself is handed over to Audio.
    explicit Ear(std::set<int>& voices) : voices(voices) {}

    void Play(int voice, const AudioClip&, float, float, bool) override { voices.insert(voice); }
    void SetVolume(int, float) override {}
    void Stop(int voice) override { voices.erase(voice); }

    std::set<int>& voices;
};

using StageSounds = StageTest;

TEST_F(StageSounds, AFightWithRageIsHeardOnlyWhileEffectSoundsAreOn) {
    Start();
    for (const bool on : {false, true}) {
        user.Option()->SetEffectMusic(on);
        // The record keeps growing over both rounds, so each round is judged by its growth alone.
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

TEST_F(StageSounds, StepsAreHeardOnlyInThePicture) {
    Start();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    const Ref<App::Unit::GameUnit> hero = mode->GetUnit(HERO);
    for (const bool isSeen : {false, true}) {
        hero->Viewer()->SetWorldPosition({Camera::Main()->ViewCentre().x - (isSeen ? 0 : 1000), 0, 0});
        mode->Pause();
        const size_t before = Audio::Record().size();
        hero->PlayAnimation(App::Enum::UNIT_ANI::RUN, 1);
        Loop::Run(2);
        EXPECT_EQ(Audio::Record().size() > before, isSeen);
    }
}

TEST_F(StageSounds, TheMoreBlowsTheSofterIsEach) {
    // Returns the volume of the last blow. fight(3, 1) makes 12 passes of a quarter second with
    // one blow each, fight(3, 12) makes 144 blows in the same time.
    const auto fight = [](double seconds, int blowsAtOnce) {
        for (double time = 0; time < seconds; time += 0.25, Loop::Run(0.25))
            for (int blow = 0; blow < blowsAtOnce; ++blow)
                Fighter::PlaySound(blow % 2 == 0 ? "Sound/blade_hit_1" : "Sound/blunt_hit_1");
        return Audio::Record().back().volume;
    };
    EXPECT_EQ(fight(3, 1), 1);
    EXPECT_LT(fight(3, 12), 0.6f);
    // Runs straight after the crowded fight, so it also shows that the volume climbs back to full.
    EXPECT_EQ(fight(5, 1), 1);
}

TEST_F(StageSounds, TheCountdownIsHeardOnceAndEndsWithTheFight) {
    std::set<int> voices;
    Audio::Use(std::make_unique<Ear>(voices));
    const Ref<Camera> camera = Node::Create("Camera")->Add<Camera>();
    App::Game::PlayCountdown(camera);
    App::Game::PlayCountdown(camera);
    EXPECT_EQ(voices.size(), 1u);
    App::Game::EndCountdown(camera);
    EXPECT_TRUE(voices.empty());

    App::Game::PlayCountdown(camera);
    // Destroying the camera's node must end the sound without EndCountdown, at the latest after
    // one step.
    camera->GetNode()->Destroy();
    Loop::Step();
    EXPECT_TRUE(voices.empty());
}

}  // namespace
