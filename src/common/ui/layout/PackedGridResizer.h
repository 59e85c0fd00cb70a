#pragma once
#include "core/Engine.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiComponent.h"

// Sizes the cells of the grid on its object so that the children fill it, with one column or row less where the cells
// would get too small.
class PackedGridResizer : public UiComponent, public RectangleWatcher {
public:
    void UpdateCellSize();
    void OnChildrenChanged() override { UpdateCellSize(); }

protected:
    void OnStart() override { UpdateCellSize(); }

private:
    int m_rows = 1, m_columns = 1; // unless the grid fixes them
    float m_minWidth = 0, m_minHeight = 0;

    DESCRIBE(PackedGridResizer, UiComponent, m_rows, m_columns, m_minWidth, m_minHeight, UpdateCellSize)
};
