/*
 * Clamps the wanted size on each axis separately. An axis whose fit is Unconstrained keeps its
 * size, even outside the limits.
 */
#include "common/ui/layout/ConstrainedContentSizeFitter.h"

REGISTER_TYPE(ConstrainedContentSizeFitter);
DOWNLOADABLE(ConstrainedContentSizeFitter);

void ConstrainedContentSizeFitter::FitAlong(Axis axis) {
    if (GetFit(axis) == Fit::Unconstrained) return;
    GetRectangle().SetSize(axis, Clamp(WantedSize(axis), Along(m_minimumSize, axis), Along(m_maximumSize, axis)));
}
