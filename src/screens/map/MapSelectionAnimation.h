#pragma once

#include "engine/motion/Curve.h"
#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Node.h"

class DrawPanel;
class MapItem;
class Sprite;

// The window that opens from a map's card until it fills the screen, and shuts again: the clip of its node's panel,
// which is as large as the screen.
class MapSelectionAnimation : public Component {
    COMPONENT(MapSelectionAnimation, Component)

    void Init();  // shut, at once
    void Play(bool forward, Action onEnd);
    bool IsPlaying() const { return static_cast<bool>(tween); }

private:
    void Capture();
    void SetClipSize(Vec2 size);
    Vec2 Centre() const;
    Vec2 OpenSize() const;  // sizeTo, or more where the screen is larger
    void OnCompleteAnimation();

    Ref<MapItem> mapItem;
    Ref<Sprite> sheet;  // lies under the window and shows around it
    Vec2 sizeTo;
    float duration = 0.5f;
    int topDepth = 6;
    Curve curve;

    Ref<DrawPanel> panel;
    Vec2 initValue{0.1f, 0.1f};
    int initDepth = -1;
    Action callback;
    bool isForward = false;
    TweenHandle tween;
};
