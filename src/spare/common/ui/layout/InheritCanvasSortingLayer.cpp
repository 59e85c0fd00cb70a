/*
 * Copies the layer once, at the start, and only if the canvas overrides sorting and has a parent.
 */
#include "spare/common/ui/layout/InheritCanvasSortingLayer.h"
#include "engine/ui/Canvas.h"

REGISTER_TYPE(InheritCanvasSortingLayer);

void InheritCanvasSortingLayer::OnStart() {
    Canvas& own = GetObject().Get<Canvas>();
    if (own.OverridesSorting() && own.ParentCanvas()) own.SetSortingLayer(own.ParentCanvas()->SortingLayer());
}
