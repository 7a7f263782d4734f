/*
 * Plays clips through the audio engine and checks the result at three depths. One test reads the
 * engine's record of played clips, one swaps in a fake speaker that keeps volumes in a map, and
 * the recording tests write WAV files and look at their samples. Audio::Use sets the speaker that
 * later calls reach, so these tests install theirs before they start a voice. Loop::Step and
 * Loop::Run move time on, and what a sound does as it ends, repeats or is stopped is checked after
 * them.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "engine/audio/Audio.h"
#include "engine/audio/Sound.h"
#include "engine/content/Resources.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ScratchFolder.h"

namespace {

// A device that nobody hears; the library looks only once.
struct AudioTest : EngineTest {
    // Set in the constructor, so that it stands before a test body can open a device. The 1
    // replaces a value that the environment already has.
    AudioTest() { setenv("ALSOFT_DRIVERS", "null", 1); }
};

// Keeps the loudness of each voice that was not stopped.
struct Ear : Speaker {
    // The speaker itself is moved into Audio::Use, so the test keeps the map and reads the voices
    // there.
    explicit Ear(std::map<int, float>& voices) : voices(voices) {}

    void Play(int voice, const AudioClip&, float volume, float, bool) override { voices[voice] = volume; }
    // For a voice that is not in the map, at throws, where the [] of Play would quietly bring the
    // voice back.
    void SetVolume(int voice, float volume) override { voices.at(voice) = volume; }
    void Stop(int voice) override { voices.erase(voice); }

    std::map<int, float>& voices;
};

TEST_F(AudioTest, EverySoundHasALengthAndALevel) {
    EXPECT_NEAR(Audio::Clip("Sound/coin")->length, 0.35f, 0.01);
    EXPECT_GT(Audio::Clip("Sound/ui_tap")->level, 1);
    for (const ResourceFile* file : Resources::List(ResourceKind::SOUND)) {
        Ref<AudioClip> clip = Audio::Clip(file->name);
        EXPECT_TRUE(clip->length > 0.02f && clip->length < 300) << file->name;
    }
}

// A path that leads nowhere is silence that nobody notices.
TEST_F(AudioTest, EverySoundThatATemplateNamesIsThere) {
    for (const ResourceFile* file : Resources::List(ResourceKind::TEMPLATE)) {
        const std::string text = file->Read();
        // The search starts again one character after the last opening quote, so it moves on and
        // ends at npos.
        for (size_t at = 0; (at = text.find("\"Sound/", at)) != text.npos; ++at) {
            // Takes what stands between the quotes. With the opening quote at 10, "Sound/gem"
            // closes at 20, and 20 - 10 - 1 gives its 9 characters.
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
    // A path without a clip must leave no entry in the record, or the first comparison below would
    // fail.
    Audio::PlayOnce("Sound/nothing");
    // One request a frame for 12 frames gives two entries: requests that come too soon are
    // dropped, and the next one let through is another take. The first take heard is 1 although 2
    // was asked for.
    for (int frame = 0; frame < 12; ++frame, Loop::Step()) Audio::PlayOnce("Sound/blunt_hit_2");
    EXPECT_EQ(heard(), "blunt_hit_1 blunt_hit_2 ");
    // No frame passes before this request, so the wait after one sound must not hold back a
    // different one.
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
    // The replay has number 2, and voice 1 must have been stopped when its clip ended, or the map
    // would hold two entries. The speaker gets the volume of the source times the level of the
    // clip.
    EXPECT_THAT(voices, testing::ElementsAre(testing::Pair(2, 0.5f * sound->Clip()->level)));
    sound->GetNode()->SetActive(false);
    EXPECT_TRUE(voices.empty());
}

// Skips the header and reads 16-bit samples in the byte order of the machine. The loop ends at the
// first read that fails, so half a sample at the end is dropped and a file that does not open
// gives an empty list.
std::vector<int16_t> SamplesOf(const std::string& file) {
    constexpr size_t HEADER = 44;
    std::ifstream sound(file, std::ios::binary);
    sound.seekg(HEADER);
    std::vector<int16_t> samples;
    for (int16_t sample; sound.read(reinterpret_cast<char*>(&sample), sizeof sample);) samples.push_back(sample);
    return samples;
}

// What a recording of so many seconds holds: the loudest sample of each file.
struct Heard {
    int music = 0, effects = 0;
};

int LoudestOf(const std::string& file) {
    int loudest = 0;
    // As an int, the lowest sample, -32768, has the absolute value 32768, which 16 bits cannot
    // hold.
    for (const int16_t sample : SamplesOf(file)) loudest = std::max(loudest, std::abs(int(sample)));
    return loudest;
}

template <class Play>
Heard Listen(Play play) {
    const ScratchFolder folder;
    Audio::Use(RecordSound(folder.path));
    play();
    // Takes the recorder away before the files are read. The folder object lives until the result
    // has been built from them.
    Audio::Use(nullptr);
    return {LoudestOf(folder.path + "/music.wav"), LoudestOf(folder.path + "/effects.wav")};
}

TEST_F(AudioTest, ARecordingHoldsWhatPlaysAndNothingThatHasStopped) {
    int music = 0;
    const Heard both = Listen([&] {
        music = Audio::StartVoice(*Audio::Clip("story"), 1, 1, true);
        Audio::StartVoice(*Audio::Clip("Sound/gem"), 1, 1.5f, false);
        Loop::Run(5);
    });
    EXPECT_GT(both.music, 3000);
    EXPECT_GT(both.effects, 3000);
    // Here the tune is stopped before a frame has run, and the gem plays on at volume 0, so both
    // files should be silent but for rounding.
    const Heard stopped = Listen([&] {
        Audio::StopVoice(Audio::StartVoice(*Audio::Clip("story"), 1, 1, true));
        Audio::SetVoiceVolume(Audio::StartVoice(*Audio::Clip("Sound/gem"), 1, 1, false), *Audio::Clip("Sound/gem"), 0);
        Loop::Run(1);
    });
    constexpr int NOISE = 2;  // of the rounding
    EXPECT_LE(std::max(stopped.music, stopped.effects), NOISE);
}

TEST_F(AudioTest, MusicBeginsAnewAfterASilenceAndGoesOnAfterAnotherTune) {
    constexpr size_t SECOND = 96000;
    const ScratchFolder folder;
    Audio::Use(RecordSound(folder.path));
    const auto music = Node::Create("Music")->Add<Sound>();
    music->loop = true;
    // Each call adds two seconds. Story fills seconds 0 to 2, silence 2 to 4, story 4 to 6, boss 6
    // to 8 and story 8 to 10, so second 4 starts the tune after a stop, and second 9 lies in its
    // return after boss.
    const auto play = [&](const char* clip) {
        music->SetClip(Audio::Clip(clip));
        music->Play();
        Loop::Run(2);
    };
    play("story");
    music->Stop();
    Loop::Run(2);
    play("story");
    play("boss");
    play("story");
    Audio::Use(nullptr);

    const std::vector<int16_t> heard = SamplesOf(folder.path + "/music.wav");
    // The comparison of second 9 reads up to sample 10 * SECOND, so a shorter recording must end
    // the test here.
    ASSERT_GE(heard.size(), 10 * SECOND);
    const auto isLikeTheFirst = [&](size_t second) {
        return std::equal(heard.begin(), heard.begin() + SECOND, heard.begin() + static_cast<long>(second * SECOND),
                          [](int one, int other) { return std::abs(one - other) <= 2; });
    };
    EXPECT_TRUE(isLikeTheFirst(4));
    EXPECT_FALSE(isLikeTheFirst(9));
}

TEST_F(AudioTest, TheDeviceTakesMoreSoundsThanItHasVoices) {
    auto warnings = std::make_shared<int>();
    // The listener shares ownership of the counter, which therefore lives as long as the listener
    // stays registered.
    Log::Listeners().Add([warnings](auto&, auto&, LogType type) { *warnings += type == LogType::Warning; });
    Audio::Use(OpenDeviceSpeaker());
    // Pitches alternate between 1.5 and 1, and the first voice loops. Asking for 40 voices, then
    // stopping one and pausing, must log no warning.
    for (int i = 0; i < 40; i++) Audio::StartVoice(*Audio::Clip("Sound/gem"), 1, i % 2 ? 1 : 1.5f, i == 0);
    Audio::StopVoice(1);
    Audio::Pause(true);
    EXPECT_EQ(*warnings, 0);
}

}  // namespace
