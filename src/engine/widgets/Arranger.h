#pragma once

#include "engine/widgets/Layout.h"

// The way from one cell to the next.
NAMED_ENUM(Flow, RIGHT, DOWN, LEFT, UP);

// What grids and tables share: shown children go into the cells of columns and rows. While it is enabled it follows by
// itself, before the next drawing, when children come, go, hide or change their order or size.
class Arranger : public Component {
    COMPONENT(Arranger, Component)

    // Lays the children out now, also while hidden or disabled.
    void Reposition();

    // The same, but only if it is enabled and its children have changed.
    void Follow();

    // The size of the block of cells as last laid out.
    Vec2 BlockSize() const { return block; }

    // For Layout: measures the children and answers the size of the block; then, in the final box, places them.
    Vec2 MeasureCells(Vec2 settled);
    void PlaceCells();
    const Layout::Room& ChildRoom() const { return room; }

    void OnLateFrame() override { Follow(); }

    Flow flow = Flow::RIGHT;
    int line = 0;  // after so many children a new line starts; 0: never
    Anchor align;

protected:
    struct Cell {
        Node* child;
        int column = 0, row = 0;
    };

    bool FlowsSideways() const { return flow == Flow::RIGHT || flow == Flow::LEFT; }
    static Vec2 ScaledSize(const Node& child);

    virtual Layout::Room RoomOfChildren(Vec2 settled, int columns, int rows) const = 0;
    virtual Vec2 CellSize(const Node& child) const = 0;
    virtual Vec2 Gap() const { return {}; }
    virtual Anchor PlaceInCell() const { return {}; }
    virtual void Sort(std::vector<Cell>& /*cells*/) const {}

private:
    void AssignCells();
    size_t Fingerprint() const;

    std::vector<Cell> cells;         // only from MeasureCells to PlaceCells
    std::vector<float> lefts, tops;  // where columns and rows start, and one more for the end
    Layout::Room room;
    Vec2 block;
    size_t arranged = 0;  // the fingerprint of the children as last placed
};
