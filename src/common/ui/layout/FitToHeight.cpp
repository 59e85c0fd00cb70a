/*
 * Sets scale and size together in each late update, so that the scaled rectangle still covers its
 * parent.
 */
#include "common/ui/layout/FitToHeight.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(FitToHeight);
DOWNLOADABLE(FitToHeight);

void FitToHeight::OnLateUpdate() {
    Rectangle& rectangle = Rectangle::Of(*this);
    const Ref<Rectangle> parent = rectangle.ParentRectangle();
    // A height of 0 would give a scale of 0, by which the size is divided below.
    if (!parent || parent->Height() <= 0) return;

    // A parent 1100 high gives 1100 / 2200 = 0.5, so the rectangle becomes twice as large as the
    // parent before scaling.
    const float scale = std::min(parent->Height() / m_height, m_maxScale);
    if (GetObject().LocalScale().y != scale) GetObject().SetLocalScale(Vector3(scale));
    // SetSizeDelta takes the difference from the parent's size
    rectangle.SetSizeDelta(parent->Size() / scale - parent->Size());
}
