#pragma once

#include "engine/widgets/Arranger.h"

class DrawPanel;

// Lets the finger and the wheel move what lies in the clipping panel of its node, with momentum and a spring at the
// ends. Scrolling moves the node and shifts the panel's clip offset the opposite way, so the view stays where it is.
class ScrollView : public Component {
    COMPONENT(ScrollView, Component)

    bool IsHorizontal() const { return flow == Flow::RIGHT || flow == Flow::LEFT; }
    Ref<DrawPanel> Panel() const;

    // Around what is shown in it now, in the node's own space; none when it is empty.
    std::optional<Rect> ContentBounds() const;

    // How far the clip offset may go along the scrolling axis.
    struct Range {
        float low, high;
    };
    Range Limits() const;

    bool ContentFits() const;
    bool CanDrag() const;

    // Jumps to the start: to the end that `contentPivot` names, if it is set.
    void ResetPosition();

    // How far it has scrolled, from 0 (left, top) to 1; and how much of the content the view holds, up to 1.
    float Amount() const;
    void SetAmount(float amount);
    float VisibleShare() const;

    // Moves the content at once, whatever the limits.
    void MoveBy(Vec2 distance);

    // Glides as by steps of the wheel; positive is toward the start.
    void Scroll(float steps);

    // Brings the view back into the content after that has shrunk.
    void RestrictWithinBounds(bool instant);

    // Ends momentum and any spring.
    void Stop();
    bool IsMoving() const;

    // For Touch: a finger is on it or something in it; and moves it, between two screen points.
    void Hold(bool on);
    void Drag(Vec2 from, Vec2 to);

    Flow flow = Flow::DOWN;
    bool free = false;                   // drags also when all fits
    bool draggable = true;               // off: only code moves it
    std::optional<Anchor> contentPivot;  // where content that fits stands; none: as it was laid out

    // For a list that makes only the rows in view: the box of all of them, in the node's own space.
    std::function<std::optional<Rect>()> wholeContent;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;
    void OnDestroy() override { wholeContent = nullptr; }

    int Axis() const { return IsHorizontal() ? 0 : 1; }
    float Offset() const;
    void SetOffset(float offset);
    float Overshoot() const;
    void Glide(float seconds);

    bool held = false;
    bool gliding = false;
    float velocity = 0;  // of the offset, units a second
    float dragged = 0;   // since the last frame
};
