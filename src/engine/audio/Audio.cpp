/*
 * Loads each sound file once and starts sounds as numbered voices. All functions share one Desk,
 * which holds the speaker, the loaded clips with their levels, the groups of takes and the record.
 * PlayOnce chooses a take and a pitch and passes them to StartVoice, which notes the sound in the
 * record whether or not there is a speaker.
 */
#include "engine/audio/Audio.h"

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/content/Resources.h"
#include "engine/motion/Words.h"

namespace {

constexpr size_t RECORD_LENGTH = 256, LONG_NAME = 64;
// A sound starts again only after this share of its length, within these seconds.
constexpr float SAME_AGAIN = 0.6f, SOONEST = 0.13f, LATEST = 0.25f;
constexpr float SHORT = 0.5f;  // seconds; shorter sounds are noises, longer ones tunes that keep their pitch
constexpr std::array<float, 5> PITCHES{1, 1.05f, 0.97f, 1.02f, 0.94f};
constexpr float LOWEST_PITCH = 0.25f, HIGHEST_PITCH = 4;

// The numbered variants of one sound share the waiting time and the turn, so starting one of them
// also holds back the others.
struct Takes {
    std::vector<Ref<AudioClip>> clips;
    double freeAt = 0;
    size_t turn = 0;
};

// Reads the level table once, when the Desk is first needed. Lines without a second cell or
// without an .ogg name are skipped, of two lines for one name the first counts, and without a
// table the map starts empty.
struct Desk {
    Desk() {
        const ResourceFile* table = Resources::Find(ResourceKind::TEXT, "sounds/levels");
        std::string text = table ? table->Read() : "";
        for (std::string_view line : Words::Of(text, "\r\n")) {
            std::vector<std::string_view> cells = Words::Of(line, "\t");
            if (cells.size() >= 2 && cells[0].ends_with(".ogg"))
                levels.emplace(cells[0].substr(0, cells[0].rfind('.')), Words::Number(cells[1]));
        }
    }

    std::map<std::string, float> levels;
    std::map<const ResourceFile*, Ref<AudioClip>> clips;
    std::map<std::string, Takes> takes;
    std::deque<Audio::Played> record;
    std::unique_ptr<Speaker> speaker;
    int lastVoice = 0;
};

float Loudness(const AudioClip& clip, float volume) {
    return std::clamp(volume, 0.f, 1.f) * clip.level;
}

// blunt_hit_1, _2 and _3 are takes of one sound.
Takes& TakesOf(const Ref<AudioClip>& clip) {
    // "blunt_hit_2" becomes "blunt_hit_"; a name without digits at its end stays whole.
    const std::string stem = clip->name.substr(0, clip->name.find_last_not_of("0123456789") + 1);
    Takes& takes = Service<Desk>().takes[stem];
    if (!takes.clips.empty()) return takes;
    // Numbers must run from 1 without a gap, as the search ends at the first one missing. The clip
    // passed in is used itself only when there is no number 1.
    while (const Ref<AudioClip> take = Audio::Clip(stem + std::to_string(takes.clips.size() + 1)))
        takes.clips.push_back(take);
    if (takes.clips.empty()) takes.clips.push_back(clip);
    return takes;
}

}  // namespace

Ref<AudioClip> Audio::Clip(std::string_view path) {
    const ResourceFile* file = Resources::Find(ResourceKind::SOUND, path);
    if (!file) return nullptr;
    Desk& desk = Service<Desk>();
    Ref<AudioClip>& clip = desk.clips[file];
    // A file that the table does not name gets level 1. If making the clip throws, the slot stays
    // empty and the next call tries again.
    if (!clip) clip = Make<AudioClip>(*file, desk.levels.try_emplace(file->name, 1).first->second);
    return clip;
}

// The same noise over and over sounds like a machine: its takes follow each other, each a little higher or lower.
void Audio::PlayOnce(const Ref<AudioClip>& clip, float volume, float pitch) {
    if (!clip) return;
    Takes& takes = TakesOf(clip);
    const double now = Time::Real();
    if (now < takes.freeAt) return;
    // A sound of 0.3 seconds blocks itself for 0.18; one of 0.1 is raised from 0.06 to 0.13, and
    // one of 2 seconds is cut from 1.2 to 0.25.
    takes.freeAt = now + std::clamp(clip->length * SAME_AGAIN, SOONEST, LATEST);
    const size_t turn = takes.turn++;
    const AudioClip& take = *takes.clips[turn % takes.clips.size()];
    // Only a pitch of exactly 1 is varied; another one was asked for by the caller. With three
    // takes and five pitches the same pair returns after 15 starts.
    if (pitch == 1 && take.length < SHORT) pitch = PITCHES[turn % PITCHES.size()];
    StartVoice(take, volume, pitch, false);
}

void Audio::PlayOnce(std::string_view path, float volume, float pitch) {
    PlayOnce(Clip(path), volume, pitch);
}

void Audio::Use(std::unique_ptr<Speaker> speaker) {
    Service<Desk>().speaker = std::move(speaker);
}

void Audio::Pause(bool on) {
    if (const auto& speaker = Service<Desk>().speaker) speaker->Pause(on);
}

const std::deque<Audio::Played>& Audio::Record() {
    return Service<Desk>().record;
}

int Audio::StartVoice(const AudioClip& clip, float volume, float pitch, bool loop) {
    Desk& desk = Service<Desk>();
    // A full record uses the room of its oldest line again.
    if (desk.record.size() < RECORD_LENGTH)
        desk.record.emplace_back().clip.reserve(LONG_NAME);
    else
        std::ranges::rotate(desk.record, desk.record.begin() + 1);
    // The line may be a reused one that still holds an old sound, so every field must be set here.
    Played& played = desk.record.back();
    played.clip = clip.name;
    played.volume = volume;
    played.loop = loop;
    // Counting up before use makes the first voice 1. The number is given out even without a
    // speaker.
    int voice = ++desk.lastVoice;
    if (desk.speaker)
        desk.speaker->Play(voice, clip, Loudness(clip, volume), std::clamp(pitch, LOWEST_PITCH, HIGHEST_PITCH), loop);
    return voice;
}

void Audio::SetVoiceVolume(int voice, const AudioClip& clip, float volume) {
    if (auto& speaker = Service<Desk>().speaker) speaker->SetVolume(voice, Loudness(clip, volume));
}

void Audio::StopVoice(int voice) {
    // Does not create a Desk just to stop a voice, since without one there is nothing to stop.
    if (Desk* desk = ServiceIfMade<Desk>(); desk && desk->speaker) desk->speaker->Stop(voice);
}

void Audio::Rewind(const AudioClip& clip) {
    if (const auto& speaker = Service<Desk>().speaker) speaker->Rewind(clip);
}
