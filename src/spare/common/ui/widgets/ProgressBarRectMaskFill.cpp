/*
 * Limits the share to 0 to 1 and turns it into an anchor of the bar's rectangle along the fill
 * axis. Beforehand, it pins the children to the edge where the bar starts, so that they stay in
 * place while the other edge moves.
 */
#include "spare/common/ui/widgets/ProgressBarRectMaskFill.h"
#include "engine/ui/Align.h"
#include "engine/ui/Rectangle.h"
#include <algorithm>

REGISTER_TYPE(ProgressBarRectMaskFill);

void ProgressBarRectMaskFill::SetFillAmount(float share) {
    using enum Direction;
    // The comparison is false for NaN, so NaN gives an empty bar.
    m_normalisedFill = share > 0 ? std::min(share, 1.0f) : 0;
    const Axis axis =
        m_fillDirection == LeftToRight || m_fillDirection == RightToLeft ? Axis::Horizontal : Axis::Vertical;
    const bool fromZero = m_fillDirection == LeftToRight || m_fillDirection == BottomToTop;
    const auto with = [axis](Vector2 vector, float value) {
        Along(vector, axis) = value;
        return vector;
    };

    const float edge = fromZero ? 0 : 1;
    for (Ref<Object> child = GetObject().FirstChild(); child; child = child->NextSibling()) {
        Rectangle& uncovered = Rectangle::Of(*child);
        // Read the length before moving the anchors, and set it again afterwards, so that the
        // child keeps its size.
        const float length = Along(uncovered.Size(), axis);
        uncovered.SetAnchors(with(uncovered.AnchorMin(), edge), with(uncovered.AnchorMax(), edge));
        uncovered.SetPivot(with(uncovered.Pivot(), edge));
        uncovered.SetSize(axis, length);
    }

    Rectangle& mask = GetRectangle();
    // At a fill of 0.25, LeftToRight sets the upper anchor to 0.25, and RightToLeft sets the lower
    // anchor to 0.75.
    if (fromZero) mask.SetAnchorMax(with(mask.AnchorMax(), m_normalisedFill));
    else mask.SetAnchorMin(with(mask.AnchorMin(), 1 - m_normalisedFill));
}
