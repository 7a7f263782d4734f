/*
 * Gives typed access to the components of one node. Each accessor passes its own cache field to
 * Fetch, which looks the component up when the field is empty.
 */
#include "ui/helpers/VantorNode.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Grid.h"
#include "ui/widgets/DropDownMenu.h"
#include "ui/widgets/ZYUISoundPlay.h"

namespace App::UI {

// Needs `go` to be set unless the component is already kept. A miss is not remembered, so the next
// call looks again; a find stays, even if `go` is changed later.
template <class T>
const Ref<T>& VantorNode::Fetch(Ref<T>& kept) const {
    if (!kept) kept = go->Get<T>();
    return kept;
}

const Ref<::Label>& VantorNode::Label() const {
    return Fetch(label);
}

const Ref<::Sprite>& VantorNode::Sprite() const {
    return Fetch(sprite);
}

const Ref<DropDownMenu>& VantorNode::PopupList() const {
    return Fetch(popupList);
}

const Ref<MoveTween>& VantorNode::TweenPosition() const {
    return Fetch(move);
}

const Ref<ScaleTween>& VantorNode::TweenScale() const {
    return Fetch(scale);
}

const Ref<TurnTween>& VantorNode::TweenRotation() const {
    return Fetch(turn);
}

const Ref<ZYUISoundPlay>& VantorNode::SoundPlay() const {
    return Fetch(soundPlay);
}

const Ref<::Grid>& VantorNode::Grid() const {
    return Fetch(grid);
}

}  // namespace App::UI
