#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/motion/figure/KeyTrack.h"

struct ResourceFile;

// One animation of a figure: its length, its events and the keys of all that moves in it.
struct FigureAnimation {
    struct Cue {
        float time;
        std::string name;
    };

    // The five values of a bone; a move's target is bone * CHANNELS + channel.
    enum Channel { TURN, X, Y, SCALE_X, SCALE_Y, CHANNELS };
    // The target of a picture or colour track that holds for every slot.
    static constexpr int EVERY_SLOT = -1;

    std::string name;
    float length = 0;
    bool loop = false;        // made as a loop: its tracks go round on beats of their own
    std::vector<Cue> events;  // in time order

    std::vector<KeyTrack<float>> moves;
    std::vector<KeyTrack<int>> pictures;  // the one for every slot first
    std::vector<KeyTrack<float>> orders;
    std::vector<KeyTrack<Color>> colours;
};

// A figure as its file describes it (docs/figures.md), read once and shared by all that show it.
// Places are those of the canvas: y points down, angles run clockwise.
class FigureData : public Object {
public:
    struct Bone {
        std::string name;
        int parent = -1;
        Vec2 at, pin;
        bool level = false;
    };

    struct Slot {
        std::string name;
        int bone = 0;
        float order = 0;
        Color colour;
        int usual = 0;  // index into pictureNames
    };

    struct Skin {
        struct Entry {
            int slot, name;            // indices into slots and pictureNames
            const ResourceFile* file;  // none: the slot stays empty
            std::string dye;
        };
        std::string name;
        std::vector<Entry> entries;
    };

    // By resource name ("Monster/snuffer_b"; "heroes/1001" is "PC/PC1001"). None when missing; a mistake in the file
    // throws.
    static Ref<FigureData> Find(std::string_view name);

    // None, or -1, when the figure has no such thing.
    const FigureAnimation* FindAnimation(std::string_view name) const;
    const FigureAnimation* FindPose(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;

    std::string name;
    Vec2 size, feet;
    bool isHero = false, isBoss = false;  // by the base figure it is like
    std::vector<Bone> bones;              // parents first
    std::vector<Slot> slots;
    std::vector<Skin> skins;
    std::vector<std::string> wear;  // the skins worn at the start
    std::vector<std::string> pictureNames;
    std::vector<FigureAnimation> animations;
    std::vector<FigureAnimation> poses;                   // each as an animation that holds it
    std::map<std::string, KeyCurve, std::less<>> curves;  // what the keys point to
};
