/*
 * Declares the layout for a single line of children, with Row and Column as its two directions.
 * The settings are kept for width and height, not for along and across, so the same flag means
 * something else in a Row than in a Column. Each setter marks the layout only if the value really
 * changes.
 */
#pragma once
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

// Places children in a row or column. By default they keep their size. With SetsSize(), they grow up to their preferred
// size. With Spreads(), they also share the space that is left.
class LineLayout : public LayoutGroup {
public:
    float Spacing() const { return m_spacing; }
    void SetSpacing(float spacing) { Write(m_spacing, spacing); }
    bool SetsSize(Axis axis) const { return axis == Axis::Horizontal ? m_setWidths : m_setHeights; }
    void SetSetsSize(Axis axis, bool sets) { Write(axis == Axis::Horizontal ? m_setWidths : m_setHeights, sets); }
    bool Spreads(Axis axis) const { return axis == Axis::Horizontal ? m_spreadWidths : m_spreadHeights; }
    // Gives a weight of 1 to children that have none of their own. Without SetsSize() on the same
    // axis, only the child's cell grows, and the child is aligned inside it.
    void SetSpreads(Axis axis, bool spreads) {
        Write(axis == Axis::Horizontal ? m_spreadWidths : m_spreadHeights, spreads);
    }

protected:
    explicit LineLayout(Axis direction) : m_direction(direction) {}

    Extent Measure(Children children, Axis axis) override;
    void Place(Children children, Axis axis, float start, float room) override;

private:
    void PlaceInLine(Children children, float start, float room);
    Extent ExtentOfChild(Rectangle& child, Axis axis) const;
    void PlaceInCell(Rectangle& child, Axis axis, float start, float cell, float size) const;

    // Fixed by the subclass's constructor, so it is not among the described fields below.
    const Axis m_direction;
    float m_spacing = 0;
    bool m_setWidths = false, m_setHeights = false, m_spreadWidths = false, m_spreadHeights = false;

    DESCRIBE(LineLayout, LayoutGroup, m_spacing, m_setWidths, m_setHeights, m_spreadWidths, m_spreadHeights)
};

class Row final : public LineLayout {
public:
    Row() : LineLayout(Axis::Horizontal) {}
    DESCRIBE(Row, LineLayout)
};

class Column final : public LineLayout {
public:
    Column() : LineLayout(Axis::Vertical) {}
    DESCRIBE(Column, LineLayout)
};

}
