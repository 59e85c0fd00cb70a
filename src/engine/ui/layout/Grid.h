#pragma once
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

// Places the children in cells of equal size, row by row from the top left.
class Grid final : public LayoutGroup {
public:
    ENUMERATION(Constraint, Flexible, FixedColumnCount, FixedRowCount)

    Vector2 CellSize() const { return m_cellSize; }
    void SetCellSize(Vector2 size) { Write(m_cellSize, size); }
    Vector2 Spacing() const { return m_spacing; }
    void SetSpacing(Vector2 spacing) { Write(m_spacing, spacing); }
    Constraint GetConstraint() const { return m_constraint; }
    int ConstraintCount() const { return m_count; }
    void SetConstraint(Constraint constraint, int count);

protected:
    Extent Measure(Children children, Axis axis) override;
    void Place(Children children, Axis axis, float start, float room) override;

private:
    int Columns(int cells) const;
    float Length(int cells, Axis axis) const;

    Vector2 m_cellSize{100}, m_spacing;
    Constraint m_constraint = Constraint::Flexible;
    int m_count = 2;
    bool m_lastRowInMiddle = false; // centres the last row if it has fewer cells than the others

    DESCRIBE(Grid, LayoutGroup, m_cellSize, m_spacing, m_constraint, m_count, m_lastRowInMiddle)
};

}
