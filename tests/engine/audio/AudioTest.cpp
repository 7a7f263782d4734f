#include <SDL_mixer.h>

#include <gmock/gmock.h>

#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/content/Resources.h"
#include "tests/support/EngineTest.h"

namespace {

using AudioTest = EngineTest;

// Keeps the loudness of each voice that was not stopped.
struct Ear : Speaker {
    explicit Ear(std::map<int, float>& voices) : voices(voices) {}

    void Play(int voice, const AudioClip&, float volume, float, bool) override { voices[voice] = volume; }
    void SetVolume(int voice, float volume) override { voices.at(voice) = volume; }
    void Stop(int voice) override { voices.erase(voice); }

    std::map<int, float>& voices;
};

TEST_F(AudioTest, EverySoundHasALengthAndALevel) {
    EXPECT_NEAR(Audio::Clip("Sound/coin")->length, 0.35f, 0.01);
    EXPECT_FLOAT_EQ(Audio::Clip("Sound/ui_tap")->level, 1.67f);
    for (const ResourceFile* file : Resources::List(ResourceKind::SOUND)) {
        Ref<AudioClip> clip = Audio::Clip(file->name);
        EXPECT_TRUE(clip->length > 0.02f && clip->length < 300) << file->name;
    }
}

// A path that leads nowhere is silence that nobody notices.
TEST_F(AudioTest, EverySoundThatATemplateNamesIsThere) {
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE)) {
        const std::string text = file->Read();
        for (size_t at = 0; (at = text.find("\"Sound/", at)) != text.npos; ++at) {
            const std::string path = text.substr(at + 1, text.find('"', at + 1) - at - 1);
            EXPECT_TRUE(Audio::Clip(path)) << file->name << ": " << path;
        }
    }
}

TEST_F(AudioTest, ASoundComesAgainAfterAWhileInAnotherTake) {
    const auto heard = [] {
        std::string names;
        for (const Audio::Played& played : Audio::Record()) names += played.clip + " ";
        return names;
    };
    Audio::PlayOnce("Sound/nothing");
    for (int frame = 0; frame < 12; ++frame, Loop::Step()) Audio::PlayOnce("Sound/blunt_hit_2");
    EXPECT_EQ(heard(), "blunt_hit_1 blunt_hit_2 ");
    Audio::PlayOnce("Sound/gem");
    EXPECT_EQ(heard(), "blunt_hit_1 blunt_hit_2 gem ");
}

TEST_F(AudioTest, ASourceEndsWithItsClipOrLoopsUntilItIsHidden) {
    std::map<int, float> voices;
    Audio::Use(std::make_unique<Ear>(voices));
    Ref<Sound> sound = Node::Create("Source")->Add<Sound>();
    sound->SetClip(Audio::Clip("Sound/ui_tap"));
    sound->Play();
    EXPECT_TRUE(sound->IsPlaying());
    Loop::Run(0.1);
    EXPECT_FALSE(sound->IsPlaying());

    sound->loop = true;
    sound->Play();
    sound->SetVolume(0.5f);
    Loop::Run(1);
    EXPECT_TRUE(sound->IsPlaying());
    EXPECT_THAT(voices, testing::ElementsAre(testing::Pair(2, 0.5f * 1.67f)));
    sound->GetNode()->SetActive(false);
    EXPECT_TRUE(voices.empty());
}

TEST_F(AudioTest, TheDeviceDecodesAndTakesMoreSoundsThanItHasChannels) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    auto warnings = std::make_shared<int>();
    Log::Listeners().Add([warnings](auto&, auto&, LogType type) { *warnings += type == LogType::Warning; });
    Audio::Use(OpenDeviceSpeaker());
    for (int i = 0; i < 40; i++) Audio::StartVoice(*Audio::Clip("Sound/gem"), 1, i % 2 ? 1 : 1.5f, i == 0);
    Audio::StopVoice(1);
    EXPECT_EQ(*warnings, 0);
}

TEST_F(AudioTest, MusicIsStreamedAndTheNewestAudiblePieceIsHeard) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Audio::Use(OpenDeviceSpeaker());
    const Ref<AudioClip> story = Audio::Clip("story"), boss = Audio::Clip("boss");
    const auto heard = [] { return Mix_PlayingMusic() ? Mix_MusicDuration(nullptr) : 0; };
    const int first = Audio::StartVoice(*story, 1, 1, true);
    EXPECT_NEAR(heard(), story->length, 0.01);
    const int second = Audio::StartVoice(*boss, 1, 1, true);
    EXPECT_NEAR(heard(), boss->length, 0.01);
    Audio::SetVoiceVolume(first, *story, 0);
    Audio::StopVoice(second);
    EXPECT_EQ(heard(), 0);
    Audio::SetVoiceVolume(first, *story, 1);
    EXPECT_NEAR(heard(), story->length, 0.01);
}

}  // namespace
