#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Renderer.h"
#include "engine/motion/effect/EffectData.h"

class Figure;
class Picture;

// Plays a timing text of art/fx: the game's particle system. In the interface its middle lies in the middle of its
// node's box; in the world its node stands where a figure's feet would, and a flight's node is the flying thing.
// It stands still while hidden.
class Effect : public Renderer {
    COMPONENT(Effect, Renderer)

    // A node in world units, named like the effect, that plays whenever it is shown; none when there is no such effect.
    static Ref<Node> Create(std::string_view art, const Ref<Node>& parent = nullptr);

    // For all effects on and below a node.
    static void PlayAll(const Ref<Node>& node);
    static void ClearAll(const Ref<Node>& node);

    // Shows another effect, not yet playing, and looping if it was made so. Throws when there is none of that name.
    void SetArt(std::string_view name);
    const Ref<EffectData>& Data() const { return data; }

    // Plays from the start.
    void Play();
    // Nothing new appears; what is there lives out its time.
    void Stop();
    // Gone at once.
    void Clear();
    bool IsPlaying() const { return playing; }

    // Seconds of one pass.
    float Duration() const;
    // Goes to a moment of the playing.
    void Seek(float seconds) { ms = seconds * 1000.0; }

    // The figure that the text's "figure" lines squash, shift and tint while it plays. Hiding the effect lets go of it.
    void ActOn(const Ref<Figure>& target);
    FigureInfluence InfluenceOn(const Figure& asking) const;

    // What is to be seen now, in the space of the text.
    const std::vector<EffectPiece>& Pieces();

    void OnCreate() override;
    void OnEnable() override;
    void OnAnimate() override;
    void OnDisable() override;
    void OnDestroy() override;
    std::optional<Vec2> NaturalSize(Vec2 settled) const override;
    void Draw(Canvas& canvas) override;
    void DrawBehind(Canvas& canvas) override;

    bool play = false;  // starts whenever it is shown
    bool loop = false;
    float timeScale = 1;
    // Times the written size of each piece, its distance from its centre, and its fall. The node's scale does all
    // three.
    Vec2 startSize{1, 1};
    float startSpeed = 1, gravityModifier = 1;
    // When it has played out by itself.
    Event<> onFinished;

private:
    EffectData::Moment Now() const;
    bool GivesWay() const;
    void DrawPieces(Canvas& canvas, bool under);

    std::string art;
    bool world = false;

    Ref<EffectData> data;
    std::vector<const Picture*> pictures;
    std::vector<EffectPiece> pieces;
    Lease<Figure> figure;
    bool playing = false;
    double ms = 0;
    std::optional<double> stoppedAt;
};
