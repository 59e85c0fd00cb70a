#include "core/maths/LightweightTransform.h"

void LightweightTransform::SmoothTowards(const LightweightTransform& target, float maxPositionBlend, float maxRotation,
                                         bool snapRotation) {
    m_location = MoveTowards(m_location, target.m_location, maxPositionBlend);
    if (snapRotation) m_orientation = target.m_orientation;
    else if (maxRotation > 0) m_orientation = RotateTowards(m_orientation, target.m_orientation, maxRotation);
}
