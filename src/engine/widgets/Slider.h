#pragma once

#include "engine/widgets/Arranger.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Progress.h"

// A bar that the finger sets, with a thumb that runs inside its box. Derived classes may change what a touch means.
class Slider : public Progress {
    COMPONENT(Slider, Progress)

    bool IsHorizontal() const { return flow == Flow::RIGHT || flow == Flow::LEFT; }
    bool IsInverted() const { return flow == Flow::LEFT || flow == Flow::DOWN; }
    const Ref<Node>& Thumb() const { return thumbNode; }

    void Redraw() override;

    // The value that a screen point stands for.
    virtual float ValueAt(Vec2 point) const;
    virtual void OnPress(bool down);
    virtual void OnDrag(Vec2 delta);
    virtual void OnKey(Key key);

    Flow flow = Flow::RIGHT;  // the way in which the value grows
    Event<> onDragFinished;

protected:
    void OnCreate() override;
    void OnLateFrame() override { PlaceThumb(); }
    void OnDestroy() override;

    int Axis() const { return IsHorizontal() ? 0 : 1; }
    virtual void PlaceThumb();

private:
    float ThumbLength() const;

    std::string thumb = "Thumb";
    std::string change;
    Ref<Node> thumbNode;
    float grip = 0;  // how far from its middle the thumb was taken, as a value
};
