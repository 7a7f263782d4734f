/*
 * Measures how far apart a layer's repeats are and fills the places beside it. OnStart takes the
 * distance from the sprite's bounds and passes it to AddCopy; a static layer returns before that
 * and needs no sprite.
 */
#include "battle/show/ScrollBackgroundLayer.h"

#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Node.h"

DESCRIBE(ScrollBackgroundLayer) {
    FIELD(loopHorizontal, loopVertical, isStatic, verticalParallaxFactor, horizontalParallaxFactor);
}

void ScrollBackgroundLayer::OnStart() {
    isStatic |= horizontalParallaxFactor == 0 && verticalParallaxFactor == 0;
    if (isStatic) {
        horizontalParallaxFactor = verticalParallaxFactor = 0;
        return;
    }
    const Node& node = OwnNode();
    const Vec2 reach = node.Get<Sprite>()->WorldBounds().max - node.WorldPosition().XY();
    const Vec3 scale = node.Parent()->LocalScale();
    // Doubling the reach gives the whole size when the pivot is in the middle. A reach of 6 under
    // a parent scaled by 2 gives 2 * 6 / 2 = 6 in the parent's units.
    distance = {2 * reach.x / scale.x, 2 * reach.y / scale.y};

    if (loopHorizontal) AddCopy({distance.x, 0});
    if (loopVertical) AddCopy({0, distance.y});
    // Looping both ways needs a fourth tile, or the corner between the other two copies would stay
    // empty.
    if (loopHorizontal && loopVertical) AddCopy(distance);
}

void ScrollBackgroundLayer::AddCopy(Vec2 at) {
    const Node& node = OwnNode();
    const Ref<Sprite> original = node.Get<Sprite>();
    const Ref<Node> copy = Node::Create(Text::Format("SubLayer{0}", node.ChildCount()), GetNode());
    const Ref<Sprite> sprite = copy->Add<Sprite>();
    sprite->SetPicture(original->GetPicture());
    sprite->order = original->order;
    copy->size = node.size;
    copy->pivot = node.pivot;
    copy->SetLocalPosition(at);
}
