#pragma once

#include "engine/widgets/Arranger.h"

// Stacks its shown children by their own sizes: a column is as wide as its widest child, a row as high as its highest.
class TableLayout : public Arranger {
    COMPONENT(TableLayout, Arranger)

    Vec2 gap;

private:
    Layout::Room RoomOfChildren(Vec2 settled, int columns, int rows) const override;
    Vec2 CellSize(const Node& child) const override { return ScaledSize(child); }
    Vec2 Gap() const override { return gap; }
    Anchor PlaceInCell() const override { return align; }
};
