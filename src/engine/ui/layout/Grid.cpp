/*
 * Lays out children in equal cells, filling each row before the next. Measure() and Place() both
 * take the number of columns from Columns(), so the reported size matches the placement. In
 * Flexible mode that number follows from the rectangle's current width, so the width must be
 * settled before the vertical axis is handled.
 */
#include "engine/ui/layout/Grid.h"
#include "engine/maths/Scalar.h"

namespace engine {

REGISTER_TYPE(Grid);
DOWNLOADABLE(Grid);

namespace {

// Rounds up: 7 cells with 3 in each line need 6 / 3 + 1 = 3 lines.
int LinesFor(int cells, int perLine) { return cells > 0 ? (cells - 1) / std::max(perLine, 1) + 1 : 0; }

}

void Grid::SetConstraint(Constraint constraint, int count) {
    Write(m_constraint, constraint);
    Write(m_count, count);
}

Extent Grid::Measure(Children children, Axis axis) {
    const int cells = int(children.size());
    // The width can't depend on itself here, so the grid asks for one column at least and prefers
    // a square: 10 cells give 4 columns.
    if (axis == Axis::Horizontal && m_constraint == Constraint::Flexible)
        return {Length(1, axis), Length(CeilToInt(std::sqrt(cells)), axis)};
    const int columns = Columns(cells);
    const float length = Length(axis == Axis::Horizontal ? columns : LinesFor(cells, columns), axis);
    return {length, length};
}

void Grid::Place(Children children, Axis axis, float start, float room) {
    const int cells = int(children.size()), columns = Columns(cells);
    const int lines = axis == Axis::Horizontal ? std::min(columns, cells) : LinesFor(cells, columns);
    start += (room - Length(lines, axis)) * Along(RoomBefore(GetAlign()), axis);
    const float step = Along(m_cellSize + m_spacing, axis);
    const int lastRow = (cells - 1) / columns * columns; // index of the last row's first cell
    for (int i = 0; i < cells; ++i) {
        float line = axis == Axis::Horizontal ? i % columns : i / columns;
        // With 7 cells in 3 columns, the last row has one cell, which moves right by (3 - 1) / 2 =
        // 1 column.
        if (m_lastRowInMiddle && axis == Axis::Horizontal && i >= lastRow) line += (lines - (cells - lastRow)) / 2.0f;
        children[i]->SetFromEdge(axis, start + line * step, Along(m_cellSize, axis));
    }
}

int Grid::Columns(int cells) const {
    if (m_constraint == Constraint::FixedColumnCount) return std::max(m_count, 1);
    if (m_constraint == Constraint::FixedRowCount) return std::max(LinesFor(cells, m_count), 1);
    constexpr float rounding = 0.01f;
    // One spacing is added because the last column has no gap after it: cells of 100 with a
    // spacing of 10 fit three times into 320, as 330 / 110 = 3.
    const float room = GetRectangle().Width() - GetPadding().Both(Axis::Horizontal) + m_spacing.x + rounding;
    return std::max(FloorToInt(room / (m_cellSize.x + m_spacing.x)), 1);
}

float Grid::Length(int cells, Axis axis) const {
    return cells > 0 ? cells * Along(m_cellSize, axis) + (cells - 1) * Along(m_spacing, axis) : 0;
}

}
