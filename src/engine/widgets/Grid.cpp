/*
 * Sorts a grid's cells before Arranger numbers them; all placing is inherited.
 */
#include "engine/widgets/Grid.h"

DESCRIBE(Grid) {
    FIELD(cell, sort);
}

void Grid::Sort(std::vector<Cell>& cells) const {
    if (sort == Sorting::NONE) return;
    // Stable, so children that tie keep their order in the tree.
    std::stable_sort(cells.begin(), cells.end(), [this](const Cell& a, const Cell& b) {
        if (sort == Sorting::NAME) return a.child->Name() < b.child->Name();
        const Vec3 first = a.child->LocalPosition(), second = b.child->LocalPosition();
        // y points up, so the topmost child has the largest.
        return sort == Sorting::HORIZONTAL ? first.x < second.x : first.y > second.y;
    });
}
