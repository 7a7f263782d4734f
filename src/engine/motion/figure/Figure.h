#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/motion/figure/FigureDress.h"
#include "engine/motion/figure/FigurePose.h"
#include "engine/motion/figure/TrackEntry.h"

class Effect;
class FigureShadow;

// A paper puppet that plays the animations of its FigureData, one at a time, and tells of their events, drawn or not.
// In the interface it fills its node's box; in the world its feet stand on the node.
class Figure : public Renderer {
    COMPONENT(Figure, Renderer)

    // World units to one unit of a canvas.
    static constexpr float WORLD_UNIT = 0.0145f, BOSS_WORLD_UNIT = 0.0168f;

    // A body in world units, named like the figure; none when there is no such figure. Below it stands "RigRoot/root",
    // which stays at the feet, with "eff_head" (on top of the head, following it) and "shadow" (a FigureShadow).
    static Ref<Node> Create(std::string_view art, const Ref<Node>& parent = nullptr);

    // Shows another figure, in its own skins and without an animation. Throws when there is none of that name.
    void SetArt(std::string_view name);
    // None while it has no art.
    const Ref<FigureData>& Data() const { return data; }

    // Animations. An unknown name is logged, changes nothing and answers none; the name of a pose holds that pose.

    // Plays with the flag `loop`. What runs or loops under that name and flag goes on; an empty name clears.
    Ref<TrackEntry> SetAnimation(std::string_view name);
    Ref<TrackEntry> SetAnimation(std::string_view name, bool looping);
    // Plays always from the start. A figure has the track 0 alone.
    Ref<TrackEntry> Play(int track, std::string_view name, bool looping);
    // Follows `delay` seconds after the next end of a pass of what plays or was queued before.
    Ref<TrackEntry> Queue(int track, std::string_view name, bool looping, float delay = 0);
    // No animation: the figure stays as it stands.
    void ClearAnimation();

    // Also after its end; none, or empty, when there is no animation.
    const Ref<TrackEntry>& Current() const { return current; }
    std::string_view AnimationName() const;
    bool HasAnimation(std::string_view name) const;
    // 0 for an unknown one.
    float Length(std::string_view name) const;

    // Looks. Both put skins on over the figure's own and take off all others; "" and "default" are no skin at all.
    // They throw for a skin that the figure lacks.
    void SetSkin(std::string_view name);
    void SetSkins(std::vector<std::string> names);
    const std::vector<std::string>& Skins() const { return skins; }

    // Shows a picture as large as the canvas in a slot ("weapon"), whatever the skins say; none takes it out again.
    // False when the figure has no such slot.
    bool SetSlotPicture(std::string_view slot, const Picture* picture);
    const Picture* SlotPicture(std::string_view slot) const;

    // Has a node follow the bone's place and turn. Its parent has the figure's place and scale.
    void Follow(std::string_view bone, const Ref<Node>& node);

    // How it stands now.
    const FigurePose& Pose();
    // Takes the figure's canvas to its node's space.
    Affine CanvasToNode() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnAnimate() override;
    void OnDestroy() override;
    std::optional<Vec2> NaturalSize(Vec2 settled) const override;
    void Draw(Canvas& canvas) override;

    bool loop = false;    // for the next SetAnimation
    float timeScale = 1;  // at 0 nothing moves and nothing is told

    // Every event of every pass in order, each pass followed by onComplete. Once a handler has started something else,
    // the rest of that step is dropped. onEnd comes from inside the call that replaces or clears an entry.
    Event<const Ref<TrackEntry>&, const std::string&> onEvent;
    Event<const Ref<TrackEntry>&> onComplete, onEnd;

private:
    friend class Effect;

    // A node that moves with a point of a bone's sheet.
    struct Follower {
        Ref<Node> node;
        int bone = 0;
        Vec2 point;
    };

    Ref<TrackEntry> NewEntry(int track, std::string_view name, bool looping) const;
    void Replace(Ref<TrackEntry> entry);
    void Advance(float step);
    void Place(const Follower& follower, bool turned);
    bool IsAtHand(const Canvas& canvas) const;
    bool HasHeroBox() const;
    Vec2 FeetInBox() const;
    void SetUpRig();

    std::string art, play, skin;
    std::optional<bool> writtenLoop;  // unwritten: as the animation was made
    bool world = false;
    bool castsShadow = true;

    Ref<FigureData> data;
    std::vector<std::string> skins;
    FigureDress dress;

    Ref<TrackEntry> current;
    std::vector<Ref<TrackEntry>> queued;
    FigurePose pose;
    std::vector<float> mixedFrom;  // the bones when the present entry took over; empty without mixing
    bool posed = false;            // `pose` is that of the present moment
    bool moved = false;            // since it was shown; before that there is nothing to mix from
    bool isWhole = false;          // all its parts have been there since it was shown: none appears alone

    std::vector<Follower> followers;
    Follower head;
    Ref<FigureShadow> shadow;
    Lease<Effect> effect;  // the last one that asked to act on it
};
