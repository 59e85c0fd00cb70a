/*
 * Measures only the segments whose start or end has changed, and stores each length and lookup
 * table in the knot where the segment starts.
 */
#include "core/splines/curves/EditableKnot.h"

namespace Quovell {

float EditableKnot::RecalculateKnotsLength(std::span<EditableKnot* const> knots, bool force) {
    float length = 0;
    for (std::size_t i = 0; i < knots.size(); ++i) {
        // Going forward matters: this reads the flag of knot i + 1 before that knot's own
        // RecalculateLength can clear it.
        const bool endIsDirty = i + 1 < knots.size() && knots[i + 1]->IsLengthDirty();
        if (force || endIsDirty || knots[i]->IsLengthDirty()) knots[i]->RecalculateLength();
        length += knots[i]->Length();
    }
    return length;
}

void EditableKnot::MeasureOn(const SplineRuntimeComponent& spline, int lutCount) {
    m_length = spline.RecalculateKnotLength(spline.GetKnotIndex(*this), m_tLUT, lutCount);
    m_lengthDirty = false;
}

}
