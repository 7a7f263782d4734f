/*
 * Sizes the bubble to its text, then moves and turns it to fit the room around it. The text must
 * be set first, since the size is read from the label, and the room is measured in the parent's
 * space, the same as the given place.
 */
#include "ui/widgets/BubbleTooltip.h"

#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Layout.h"

DESCRIBE(BubbleTooltip) {
    FIELD(label, bubble);
}

// The box of the panel around the tooltip, or else of its parent.
Rect BubbleTooltip::Room() const {
    const Ref<Node> parent = OwnNode().Parent();
    const Ref<DrawPanel> panel = parent->GetAbove<DrawPanel>();
    if (!panel) return parent->Box();
    // Corners 0 and 2 lie opposite each other, so they are enough for the box.
    const auto corners = panel->WorldCorners();
    return {parent->ToLocal(corners[0]).XY(), parent->ToLocal(corners[2]).XY()};
}

void BubbleTooltip::ShowMessage(const std::string& text, const Ref<Node>& target, Vec3 pos, Vec2 bgSize) {
    Target = target;
    label->SetText(text);
    objectWidth = label->GetNode()->size.x;
    objectHeight = label->GetNode()->size.y + 20;
    Layout::SetSize(*bubble, {objectWidth, objectHeight});

    // Taken before the shifts below, so both keep the height that was passed in.
    Pos1 = {0, pos.y, 0};
    Pos2 = {0, pos.y - 0.5f, 0};

    const Rect room = Room();
    // With the room ending at 300, a place of 280 and a width of 50 reach 330: the bubble moves
    // left to 230 and up by the height.
    const bool atRightEdge = room.max.x < pos.x + bgSize.x;
    if (atRightEdge) pos = pos + Vec3{-bgSize.x, bgSize.y, 0};
    // Tests the place as the first shift left it; in a narrow room both shifts can apply.
    if (room.min.x > pos.x - bgSize.x) pos = pos + Vec3{bgSize.x, bgSize.y, 0};

    const Vec3 turn{0, atRightEdge || pos.y > room.min.y ? 180.f : 0, 0};
    OwnNode().SetLocalRotation(turn);
    OwnNode().SetLocalPosition(pos);
    label->GetNode()->SetLocalRotation(turn);  // turned twice, the text stays readable
}
