/*
 * Divides the rectangle, less the spacing, among the rows and columns that the children occupy,
 * and passes the result to the Grid.
 */
#include "common/ui/layout/PackedGridResizer.h"
#include "engine/ui/layout/Grid.h"
#include <algorithm>

REGISTER_TYPE(PackedGridResizer);

namespace {

float CellLength(float room, float spacing, int cells, float smallest) {
    // Room 320, spacing 10 and 3 cells give (320 - 20) / 3 = 100. If smallest is 120, two cells
    // share the room instead: (320 - 10) / 2 = 155.
    const auto shared = [&](int count) { return (room - spacing * (count - 1)) / count; };
    return shared(cells > 1 && shared(cells) < smallest ? cells - 1 : cells);
}

}

void PackedGridResizer::UpdateCellSize() {
    Grid& grid = GetObject().Get<Grid>();
    if (grid.GetConstraint() == Grid::Constraint::FixedRowCount) m_rows = grid.ConstraintCount();
    if (grid.GetConstraint() == Grid::Constraint::FixedColumnCount) m_columns = grid.ConstraintCount();
    const int children = GetObject().ChildCount();
    // Zero children, rows or columns would lead to a division by zero below.
    if (children == 0 || m_columns < 1 || m_rows < 1) return;

    // The row count is rounded up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
    const int columns = std::min(children, m_columns), rows = std::min(m_rows, (children + m_columns - 1) / m_columns);
    grid.SetCellSize({CellLength(GetRectangle().Width(), grid.Spacing().x, columns, m_minWidth),
                      CellLength(GetRectangle().Height(), grid.Spacing().y, rows, m_minHeight)});
}
