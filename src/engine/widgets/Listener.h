#pragma once

#include "engine/scene/Node.h"
#include "engine/widgets/Input.h"

// Makes its node take touches, with one handler for each event; assigning replaces it. The first argument is always the
// node: `Listener::Of(node)->onClick = On(this, &ShopPanel::ClickBuy);`. A Button on the same node fires as well.
class Listener : public Component {
    COMPONENT(Listener, Component)

    template <class... A>
    using Slot = Handler<const Ref<Node>&, A...>;

    static Ref<Listener> Of(const Ref<Node>& node) { return node->GetOrAdd<Listener>(); }

    void Clear();

    Slot<> onClick, onDoubleClick, onSubmit;
    Slot<bool> onPress, onHover, onSelect, onTooltip;
    Slot<> onDragStart, onDragEnd, onDragOver, onDragOut;
    Slot<Vec2> onDrag;  // with this one set, a scroll view above stays still
    Slot<const Ref<Node>&> onDrop;
    Slot<float> onScroll;  // likewise
    Slot<Key> onKey;

private:
    void OnCreate() override;
    void OnDestroy() override { Clear(); }

    void OnClick() { onClick(GetNode()); }
    void OnDoubleClick() { onDoubleClick(GetNode()); }
    void OnSubmit() { onSubmit(GetNode()); }
    void OnPress(bool down) { onPress(GetNode(), down); }
    void OnHover(bool over) { onHover(GetNode(), over); }
    void OnSelect(bool selected) { onSelect(GetNode(), selected); }
    void OnTooltip(bool show) { onTooltip(GetNode(), show); }
    void OnDragStart() { onDragStart(GetNode()); }
    void OnDragEnd() { onDragEnd(GetNode()); }
    void OnDragOver() { onDragOver(GetNode()); }
    void OnDragOut() { onDragOut(GetNode()); }
    void OnDrag(Vec2 delta) { onDrag(GetNode(), delta); }
    void OnDrop(const Ref<Node>& dropped) { onDrop(GetNode(), dropped); }
    void OnScroll(float steps) { onScroll(GetNode(), steps); }
    void OnKey(Key key) { onKey(GetNode(), key); }

    std::string click, press, drag, hover;
};
