/*
 * Insets both sides of a rectangle equally while its parent is wider than the maximum, and
 * otherwise puts back the original sides.
 */
#include "common/ui/layout/ClampContentWidth.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(ClampContentWidth);

void ClampContentWidth::SetTransformOffsets() {
    Rectangle& target = m_target ? *m_target : GetRectangle();
    const Ref<Rectangle> parent = target.ParentRectangle();
    if (!parent) return;
    // Must be read before the first SetOffsets, or an inset would be taken for the original.
    if (!m_authoredSides) m_authoredSides = {target.LowerLeftOffset().x, target.UpperRightOffset().x};

    const float inset = Round((parent->Width() - m_maximumWidth) / 2);
    const Vector2 sides = parent->Width() > m_maximumWidth ? Vector2(inset, -inset) : *m_authoredSides;
    target.SetOffsets({sides.x, target.LowerLeftOffset().y}, {sides.y, target.UpperRightOffset().y});
}
