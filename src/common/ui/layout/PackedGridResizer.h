#pragma once
#include "core/Engine.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiComponent.h"

// Sets the cell size of the Grid on the same object, so that the children fill the grid. Cells are never smaller than
// m_minWidth and m_minHeight.
class PackedGridResizer : public UiComponent, public RectangleWatcher {
public:
    void UpdateCellSize();
    void OnChildrenChanged() override { UpdateCellSize(); }

protected:
    void OnStart() override { UpdateCellSize(); }

private:
    int m_rows = 1, m_columns = 1; // overwritten if the Grid has a fixed number of rows or columns
    float m_minWidth = 0, m_minHeight = 0;

    DESCRIBE(PackedGridResizer, UiComponent, m_rows, m_columns, m_minWidth, m_minHeight, UpdateCellSize)
};
