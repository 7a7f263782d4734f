#pragma once

#include "engine/widgets/Arranger.h"

// Puts its shown children into equal cells.
class Grid : public Arranger {
    COMPONENT(Grid, Arranger)

    // HORIZONTAL and VERTICAL: by where the children stand now, from the left or from the top.
    NESTED_NAMED_ENUM(Sorting, NONE, NAME, HORIZONTAL, VERTICAL);

    Vec2 cell{100, 100};
    Sorting sort = Sorting::NONE;

private:
    Layout::Room RoomOfChildren(Vec2, int, int) const override { return {cell.x, cell.y}; }
    Vec2 CellSize(const Node&) const override { return cell; }
    void Sort(std::vector<Cell>& cells) const override;
};
