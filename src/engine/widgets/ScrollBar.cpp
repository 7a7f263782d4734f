/*
 * Couples a slider to a scroll view both ways. OnLateFrame takes the thumb's share and the value
 * from the view; a change by the finger or by code goes back through MoveView.
 */
#include "engine/widgets/ScrollBar.h"

#include "engine/base/Numbers.h"
#include "engine/widgets/Binding.h"
#include "engine/widgets/ScrollView.h"

namespace {
constexpr float SHORTEST_THUMB = 32;
}

DESCRIBE(ScrollBar) {
    FIELD(of, barSize);
}

void ScrollBar::OnCreate() {
    if (!of.empty() && OwnNode().Parent())
        if (const Ref<Node> list = Binding::FindPart(*OwnNode().Parent(), of)) SetView(list->Get<ScrollView>());
    // Comes after SetView, since it draws along the axis that the view sets.
    Slider::OnCreate();
    onChange.Add(On(this, &ScrollBar::MoveView));
}

void ScrollBar::SetView(const Ref<ScrollView>& scrollView) {
    view = scrollView;
    if (view) flow = view->IsHorizontal() ? Flow::RIGHT : Flow::DOWN;
}

void ScrollBar::MoveView() {
    if (view && !following) view->SetAmount(Value());
}

void ScrollBar::OnLateFrame() {
    if (view) {
        barSize = view->VisibleShare();
        OwnNode().alpha = barSize < 1 ? 1 : 0;
        // Keeps MoveView from sending the value back, since SetAmount would stop the view's glide.
        following = true;
        Guard("scroll bar", [this] { SetValue(view->Amount()); });
        following = false;
    }
    PlaceThumb();
}

void ScrollBar::PlaceThumb() {
    if (!Thumb()) return;
    const float whole = OwnNode().size[Axis()];
    Vec2 size = Thumb()->size;
    // On a bar of 200 a share of 0.1 gives 32, not 20; a bar of 20 is filled by its thumb.
    size[Axis()] = Clamp(whole * barSize, std::min(SHORTEST_THUMB, whole), whole);
    if (size != Thumb()->size) Layout::SetSize(*Thumb(), size);
    Slider::PlaceThumb();
}
