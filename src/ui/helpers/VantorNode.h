#pragma once

#include "engine/scene/Node.h"

class DropDownMenu;
class Grid;
class Label;
class MoveTween;
class ScaleTween;
class Sprite;
class TurnTween;
class ZYUISoundPlay;

namespace App::UI {

// One named child of a screen. It fetches its components on first need and keeps them; none where there is none.
class VantorNode {
public:
    VantorNode() = default;
    explicit VantorNode(Ref<Node> node) : go(std::move(node)) {}

    const Ref<::Label>& Label() const;
    const Ref<::Sprite>& Sprite() const;
    const Ref<DropDownMenu>& PopupList() const;
    const Ref<MoveTween>& TweenPosition() const;
    const Ref<ScaleTween>& TweenScale() const;
    const Ref<TurnTween>& TweenRotation() const;
    const Ref<ZYUISoundPlay>& SoundPlay() const;
    const Ref<::Grid>& Grid() const;

    Ref<Node> go;

private:
    template <class T>
    const Ref<T>& Fetch(Ref<T>& kept) const;

    mutable Ref<::Label> label;
    mutable Ref<::Sprite> sprite;
    mutable Ref<DropDownMenu> popupList;
    mutable Ref<MoveTween> move;
    mutable Ref<ScaleTween> scale;
    mutable Ref<TurnTween> turn;
    mutable Ref<ZYUISoundPlay> soundPlay;
    mutable Ref<::Grid> grid;
};

}  // namespace App::UI
