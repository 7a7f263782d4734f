#include "engine/widgets/TableLayout.h"

DESCRIBE(TableLayout) {
    FIELD(gap);
}

// Children can stretch only across a single line whose breadth is settled.
Layout::Room TableLayout::RoomOfChildren(Vec2 settled, int columns, int rows) const {
    Layout::Room across;
    if (!FlowsSideways() && columns < 2 && settled.x) across[0] = settled.x;
    if (FlowsSideways() && rows < 2 && settled.y) across[1] = settled.y;
    return across;
}
